using System.Numerics;

namespace Engine;

/// <summary>The point at which a straight line leaves the walkable ground, and the direction of the edge there.</summary>
public readonly record struct NavHit(Vector3 Point, Vector3 EdgeNormal, float Distance);
