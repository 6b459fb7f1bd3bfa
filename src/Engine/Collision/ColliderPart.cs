using System.Numerics;
using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>One convex piece of a collider in the broad phase.</summary>
internal sealed class ColliderPart(Collider owner) : IDynamicTreeProxy
{
    public Collider Owner { get; } = owner;

    public Solid Solid { get; private set; }

    public Vector3 Position { get; private set; }

    public Quaternion Rotation { get; private set; } = Quaternion.Identity;

    public JBoundingBox WorldBoundingBox { get; private set; }

    public JVector Velocity => JVector.Zero;

    public int NodePtr { get; set; }

    public int SetIndex { get; set; } = -1;

    public void Place(in Solid solid, Vector3 position, Quaternion rotation)
    {
        (Solid, Position, Rotation) = (solid, position, rotation);
        var bounds = solid.BoundsAt(position, rotation);
        WorldBoundingBox = new JBoundingBox(bounds.Min.ToJVector(), bounds.Max.ToJVector());
    }

    public bool Overlaps(ColliderPart other) => NarrowPhase.Overlap(
        Solid, other.Solid, Rotation.ToJQuaternion(), other.Rotation.ToJQuaternion(), Position.ToJVector(), other.Position.ToJVector());
}
