using System.Numerics;

namespace Engine;

/// <summary>The hit of a ray on a collider. Entities are found by the name of `Object`.</summary>
public readonly record struct RayHit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance)
{
    public SceneObject Object => Collider.Object;
}
