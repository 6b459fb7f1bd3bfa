using System.Numerics;
using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>A convex part of a collider in the broad phase.</summary>
internal sealed class ColliderPart(Collider owner) : IDynamicTreeProxy
{
    public const float FarthestPlace = 1e7f;

    /// <summary>
    /// The margin of the box in the tree. A moving part is likely to move again, so the tree is only updated when the part leaves
    /// this box.
    /// </summary>
    private const float Leeway = 0.25f;

    private Bounds held;
    private DynamicTree? tree;

    public Collider Owner { get; } = owner;

    public Solid Solid { get; private set; }

    public Vector3 Position { get; private set; }

    public Quaternion Rotation { get; private set; } = Quaternion.Identity;

    public Bounds Bounds { get; private set; }

    /// <summary>The object's layer, with which most nearby parts can be excluded quickly.</summary>
    public int Layer { get; private set; }

    public bool IsInTree => tree is not null;

    public JBoundingBox WorldBoundingBox => new(held.Min.ToJVector(), held.Max.ToJVector());

    public JVector Velocity => JVector.Zero;

    public int NodePtr { get; set; }

    public int SetIndex { get; set; } = -1;

    public void Place(in Solid solid, Vector3 position, Quaternion rotation)
    {
        var bounds = solid.BoundsAt(position, rotation);
        // An invalid or extremely distant position would damage the whole tree, so such a part stays at its last valid position.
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
