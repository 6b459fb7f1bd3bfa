using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A shape for collisions. Triggers don't stop others, but report enter, stay and exit to both sides; other colliders stop
/// capsule controllers. Rays hit both kinds.
/// </summary>
public abstract partial class Collider : Component
{
    private readonly List<ColliderPart> parts = [];
    private bool isTrigger;

    [Stored]
    public bool IsTrigger
    {
        get => isTrigger;
        set
        {
            if (isTrigger == value) return;
            isTrigger = value;
            Collisions.Moved(this);
        }
    }

    internal ReadOnlySpan<ColliderPart> Parts => CollectionsMarshal.AsSpan(parts);

    /// <summary>All colliders that touch this one, where one of the two is a trigger.</summary>
    internal List<Contact> Touches { get; } = [];

    /// <summary>Whether the collider is in the corresponding lists.</summary>
    internal bool IsStale, IsMoved, IsTouching;

    /// <summary>The number of the last comparison that found this collider.</summary>
    internal int Comparison;

    /// <summary>The number of convex parts.</summary>
    private protected virtual int PartCount => 1;

    /// <summary>Updates its parts in the broad phase from its object and shape.</summary>
    internal void Refresh()
    {
        IsStale = false;
        if (!IsRunning) return;
        var count = PartCount;
        for (var i = count; i < parts.Count; i++) parts[i].Remove();
        if (parts.Count > count) parts.RemoveRange(count, parts.Count - count);
        for (var i = 0; i < count; i++)
        {
            if (i == parts.Count) parts.Add(new ColliderPart(this));
            PlacePart(i, parts[i]);
        }
    }

    protected override void OnEnable()
    {
        Object.ReportsMoves = true;
        ShapeChanged();
    }

    protected override void OnDisable()
    {
        foreach (var part in parts) part.Remove();
        parts.Clear();
        Contacts.Leave(this);
    }

    /// <summary>Must be called after a change of size.</summary>
    protected void ShapeChanged() => Collisions.Moved(this);

    private protected abstract void PlacePart(int index, ColliderPart part);
}
