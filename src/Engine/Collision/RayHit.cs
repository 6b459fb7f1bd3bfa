using System.Numerics;

namespace Engine;

/// <summary>Where a ray met a collider; the object is named, since entities are found by that name.</summary>
public readonly record struct RayHit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance)
{
    public SceneObject Object => Collider.Object;
}
