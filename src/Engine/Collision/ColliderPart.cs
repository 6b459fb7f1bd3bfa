using System.Numerics;
using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>One convex piece of a collider in the broad phase.</summary>
internal sealed class ColliderPart(Collider owner) : IDynamicTreeProxy
{
    public const float FarthestPlace = 1e7f;

    /// <summary>What has moved once will move again: the tree holds it in a larger box, and hears of it only when it leaves that.</summary>
    private const float Leeway = 0.25f;

    private Bounds held;
    private DynamicTree? tree;

    public Collider Owner { get; } = owner;

    public Solid Solid { get; private set; }

    public Vector3 Position { get; private set; }

    public Quaternion Rotation { get; private set; } = Quaternion.Identity;

    public Bounds Bounds { get; private set; }

    /// <summary>Its object's. Most of what lies near is left out by it, at a glance.</summary>
    public int Layer { get; private set; }

    public bool IsInTree => tree is not null;

    public JBoundingBox WorldBoundingBox => new(held.Min.ToJVector(), held.Max.ToJVector());

    public JVector Velocity => JVector.Zero;

    public int NodePtr { get; set; }

    public int SetIndex { get; set; } = -1;

    public void Place(in Solid solid, Vector3 position, Quaternion rotation)
    {
        var bounds = solid.BoundsAt(position, rotation);
        // A pose that is no number or beyond all measure would spoil the whole tree: such a piece stays where it was last seen.
        var reach = Vector3.Max(Vector3.Abs(bounds.Min), Vector3.Abs(bounds.Max));
        if (!(reach is { X: < FarthestPlace, Y: < FarthestPlace, Z: < FarthestPlace })) return;
        (Solid, Position, Rotation, Bounds, Layer) = (solid, position, rotation, bounds, Owner.Object.Layer);
        var home = Owner.IsTrigger ? Collisions.Triggers : Collisions.Solids;
        if (tree != home)
        {
            Remove();
            held = bounds;
            home.AddProxy(this, true);
            tree = home;
        }
        else if (Vector3.Min(held.Min, bounds.Min) != held.Min || Vector3.Max(held.Max, bounds.Max) != held.Max)
        {
            held = new Bounds(bounds.Min - new Vector3(Leeway), bounds.Max + new Vector3(Leeway));
            tree.Update(this);
        }
    }

    public void Remove()
    {
        tree?.RemoveProxy(this);
        tree = null;
    }

    public bool Overlaps(ColliderPart other) => Overlaps(other.Solid, other.Position, other.Rotation);

    public bool Overlaps(in Solid solid, Vector3 position, Quaternion rotation)
    {
        if (Solid.AreCapsules(Solid, solid, out var sum)) return sum.Depth(Position - position, out _) > 0;
        if (Solid.IsCapsule && solid.IsBox) return Solid.ReachesInto(Solid, Position, solid, position, rotation);
        if (Solid.IsBox && solid.IsCapsule) return Solid.ReachesInto(solid, position, Solid, Position, Rotation);
        return NarrowPhase.Overlap(
            Solid, solid, Rotation.ToJQuaternion(), rotation.ToJQuaternion(), Position.ToJVector(), position.ToJVector());
    }
}
