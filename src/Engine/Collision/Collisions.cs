using System.Numerics;
using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>
/// The broad phase, rays, and the contacts of triggers. Only what moved since the last frame is looked at:
/// resting colliders cost nothing beyond telling "stay" to those who listen.
/// </summary>
public static class Collisions
{
    private static readonly List<Collider> Moved = [];
    private static readonly List<IDynamicTreeProxy> Found = [];
    private static readonly List<Collider> Overlapping = [];
    private static readonly List<RayHit> RayHits = [];
    private static readonly List<(Collider A, Collider B)> Pairs = [];
    private static readonly List<(Collider A, Collider B)> FreshPairs = [];
    private static readonly List<(Collider A, Collider B, ContactChange Change)> Reports = [];

    internal static DynamicTree Tree { get; private set; } = NewTree();

    /// <summary>The nearest collider on one of the layers.</summary>
    public static bool Ray(Ray ray, float length, uint layerMask, out RayHit hit)
    {
        hit = default;
        foreach (var at in RayAll(ray, length, layerMask))
            if (hit.Collider is null || at.Distance < hit.Distance) hit = at;
        return hit.Collider is not null;
    }

    /// <summary>Every collider on the layers, in no special order. The list is reused by the next call.</summary>
    public static IReadOnlyList<RayHit> RayAll(Ray ray, float length, uint layerMask)
    {
        RayHits.Clear();
        var direction = ray.Direction.Normalized();
        if (direction == Vector3.Zero || !(length > 0)) return RayHits;
        RefreshMoved();
        var end = ray.Origin + direction * length;
        Find(Vector3.Min(ray.Origin, end), Vector3.Max(ray.Origin, end));
        foreach (ColliderPart part in Found)
        {
            if ((layerMask & 1u << part.Owner.Object.Layer) == 0) continue;
            if (!NarrowPhase.RayCast(part.Solid, part.Rotation.ToJQuaternion(), part.Position.ToJVector(), ray.Origin.ToJVector(),
                direction.ToJVector(), out var distance, out var normal) || distance > length) continue;
            AddHit(new RayHit(part.Owner, ray.Origin + direction * distance, normal.ToVector3(), distance));
        }
        return RayHits;
    }

    internal static void ObjectMoved(SceneObject moved)
    {
        foreach (var component in moved.Components)
            if (component is Collider { IsRunning: true } collider) Changed(collider);
    }

    internal static void Changed(Collider collider)
    {
        if (collider.IsQueued || !collider.IsRunning) return;
        collider.IsQueued = true;
        Moved.Add(collider);
    }

    /// <summary>Whoever touched a collider that went away hears of its exit.</summary>
    internal static void Left(Collider collider)
    {
        foreach (var other in collider.Touching)
        {
            other.Touching.Remove(collider);
            Forget(collider, other);
            Reports.Add((collider, other, ContactChange.Exit));
        }
        collider.Touching.Clear();
    }

    /// <summary>Once a frame: exits, then stays of what touched before, then enters.</summary>
    internal static void ReportContacts()
    {
        RefreshMoved();
        for (var i = 0; i < Moved.Count; i++)
        {
            var collider = Moved[i];
            collider.IsQueued = false;
            if (collider.IsRunning) CompareTouching(collider);
        }
        Moved.Clear();
        foreach (var (a, b) in Pairs)
            if (a.Object.HearsContacts || b.Object.HearsContacts) Reports.Add((a, b, ContactChange.Stay));
        foreach (var (a, b) in FreshPairs) Reports.Add((a, b, ContactChange.Enter));
        Pairs.AddRange(FreshPairs);
        FreshPairs.Clear();
        // Answers may add, move or destroy colliders: those changes wait for the next frame.
        for (var i = 0; i < Reports.Count; i++)
        {
            var (a, b, change) = Reports[i];
            Tell(a, b.Object, change);
            Tell(b, a.Object, change);
        }
        Reports.Clear();
    }

    internal static void Reset()
    {
        Moved.Clear();
        Pairs.Clear();
        FreshPairs.Clear();
        Reports.Clear();
        Tree = NewTree();
    }

    /// <summary>Colliders whose box meets this one, into a list that the next call reuses.</summary>
    internal static List<IDynamicTreeProxy> Find(Vector3 min, Vector3 max)
    {
        Found.Clear();
        Tree.Query(Found, new JBoundingBox(min.ToJVector(), max.ToJVector()));
        return Found;
    }

    internal static void RefreshMoved()
    {
        for (var i = 0; i < Moved.Count; i++) Moved[i].Refresh();
    }

    private static void CompareTouching(Collider collider)
    {
        Overlapping.Clear();
        foreach (var part in collider.Parts)
        {
            Find(part.WorldBoundingBox.Min.ToVector3(), part.WorldBoundingBox.Max.ToVector3());
            foreach (ColliderPart near in Found)
            {
                var other = near.Owner;
                if (other == collider || !(collider.IsTrigger || other.IsTrigger) || Overlapping.Contains(other)
                    || !Layers.Meet(collider.Object.Layer, other.Object.Layer) || other.Object == collider.Object) continue;
                if (part.Overlaps(near)) Overlapping.Add(other);
            }
        }
        for (var i = collider.Touching.Count - 1; i >= 0; i--)
        {
            var other = collider.Touching[i];
            if (Overlapping.Remove(other)) continue;
            collider.Touching.RemoveAt(i);
            other.Touching.Remove(collider);
            Forget(collider, other);
            Reports.Add((collider, other, ContactChange.Exit));
        }
        foreach (var other in Overlapping)
        {
            collider.Touching.Add(other);
            other.Touching.Add(collider);
            FreshPairs.Add((collider, other));
        }
    }

    private static void Forget(Collider a, Collider b)
    {
        if (!Pairs.Remove((a, b)) && !Pairs.Remove((b, a)) && !FreshPairs.Remove((a, b))) FreshPairs.Remove((b, a));
    }

    private static void Tell(Collider listener, SceneObject other, ContactChange change)
    {
        var at = listener.Object;
        for (var i = 0; i < at.Components.Length; i++)
            if (at.Components[i].Kind.HearsContacts) at.Components[i].ReportContact(change, other);
    }

    private static void AddHit(RayHit hit)
    {
        // A mesh counts once, at its nearest triangle.
        var known = RayHits.FindIndex(h => h.Collider == hit.Collider);
        if (known < 0) RayHits.Add(hit);
        else if (hit.Distance < RayHits[known].Distance) RayHits[known] = hit;
    }

    private static DynamicTree NewTree() => new(static (_, _) => false);
}
