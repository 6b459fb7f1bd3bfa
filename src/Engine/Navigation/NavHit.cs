using System.Numerics;

namespace Engine;

/// <summary>Where a straight line leaves the walkable ground, and the direction in which the edge there faces back.</summary>
public readonly record struct NavHit(Vector3 Point, Vector3 EdgeNormal, float Distance);
