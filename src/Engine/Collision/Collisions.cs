using System.Numerics;
using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>Raycasts, and the broad phase for all collisions.</summary>
public static class Collisions
{
    private static readonly List<Collider> Stale = [];
    private static readonly List<IDynamicTreeProxy> Found = [];
    private static readonly List<ColliderPart> Near = [];
    private static readonly List<RayHit> RayHits = [];

    /// <summary>
    /// Separate trees, since most searches only need one kind: moving bodies search triggers, walking searches solid colliders.
    /// </summary>
    internal static DynamicTree Solids { get; private set; } = NewTree();

    internal static DynamicTree Triggers { get; private set; } = NewTree();

    /// <summary>Finds the nearest collider on the layers. Colliders that contain the ray's origin are not hit.</summary>
    public static bool Ray(Ray ray, float length, uint layerMask, out RayHit hit)
    {
        hit = default;
        foreach (var at in RayAll(ray, length, layerMask))
            if (hit.Collider is null || at.Distance < hit.Distance) hit = at;
        return hit.Collider is not null;
    }

    /// <summary>Finds all colliders on the layers, in no particular order. The next call reuses the list.</summary>
    public static List<RayHit> RayAll(Ray ray, float length, uint layerMask)
    {
        RayHits.Clear();
        var direction = ray.Direction.Normalized();
        if (direction == Vector3.Zero || !(length > 0)) return RayHits;
        RefreshMoved();
        Found.Clear();
        Solids.Query(Found, ray.Origin.ToJVector(), direction.ToJVector());
        Triggers.Query(Found, ray.Origin.ToJVector(), direction.ToJVector());
        // The trees ignore the length and find everything ahead.
        var way = Bounds.Around([ray.Origin, ray.Origin + direction * Math.Min(length, ColliderPart.FarthestPlace)]);
        foreach (ColliderPart part in Found)
        {
            if ((layerMask & 1u << part.Layer) == 0 || !way.Overlaps(part.Bounds)) continue;
            if (!NarrowPhase.RayCast(part.Solid, part.Rotation.ToJQuaternion(), part.Position.ToJVector(), ray.Origin.ToJVector(),
                direction.ToJVector(), out var distance, out var normal) || distance > length || normal == JVector.Zero) continue;
            AddHit(new RayHit(part.Owner, ray.Origin + direction * distance, normal.ToVector3(), distance));
        }
        return RayHits;
    }

    internal static void ObjectMoved(SceneObject moved)
    {
        foreach (var component in moved.Components)
            if (component is Collider { IsRunning: true } collider) Moved(collider);
    }

    internal static void Moved(Collider collider)
    {
        if (!collider.IsRunning) return;
        Contacts.Recheck(collider);
        if (collider.IsStale) return;
        collider.IsStale = true;
        Stale.Add(collider);
    }

    /// <summary>Updates moved colliders. Must be called before every search.</summary>
    internal static void RefreshMoved()
    {
        if (Stale.Count == 0) return;
        foreach (var collider in Stale)
        {
            try
            {
                collider.Refresh();
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception);
            }
        }
        Stale.Clear();
    }

    /// <summary>Finds the parts on the layers whose boxes overlap this one. The next call reuses the list.</summary>
    internal static List<ColliderPart> Find(in Bounds bounds, uint layers, bool solids, bool triggers)
    {
        var box = new JBoundingBox(bounds.Min.ToJVector(), bounds.Max.ToJVector());
        Found.Clear();
        if (solids) Solids.Query(Found, box);
        if (triggers) Triggers.Query(Found, box);
        Near.Clear();
        foreach (ColliderPart part in Found)
            if ((layers & 1u << part.Layer) != 0 && bounds.Overlaps(part.Bounds)) Near.Add(part);
        return Near;
    }

    internal static void Reset()
    {
        Contacts.Reset();
        Stale.Clear();
        (Solids, Triggers) = (NewTree(), NewTree());
    }

    private static void AddHit(RayHit hit)
    {
        // A mesh is only listed once, with its nearest triangle.
        var known = RayHits.Count - 1;
        while (known >= 0 && RayHits[known].Collider != hit.Collider) known--;
        if (known < 0) RayHits.Add(hit);
        else if (hit.Distance < RayHits[known].Distance) RayHits[known] = hit;
    }

    private static DynamicTree NewTree() => new(static (_, _) => false);
}
