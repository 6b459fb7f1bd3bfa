using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A shape that others touch. Triggers let everything through and tell both sides of enter, stay and exit;
/// the others stop capsule controllers. Rays hit all of them.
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

    /// <summary>The box around it as it stands now.</summary>
    public Bounds WorldBounds
    {
        get
        {
            Collisions.RefreshMoved();
            var bounds = Bounds.Empty;
            foreach (var part in parts)
                if (part.IsInTree) bounds = bounds.With(part.Bounds);
            return bounds;
        }
    }

    internal ReadOnlySpan<ColliderPart> Parts => CollectionsMarshal.AsSpan(parts);

    /// <summary>Everything that touches it where one of the two is a trigger.</summary>
    internal List<Contact> Touches { get; } = [];

    /// <summary>In which lists it stands at the moment.</summary>
    internal bool IsStale, IsMoved, IsTouching;

    /// <summary>The last comparison that met it.</summary>
    internal int Comparison;

    /// <summary>How many convex pieces it has.</summary>
    private protected virtual int PartCount => 1;

    /// <summary>Brings its places in the broad phase up to date with its object and shape.</summary>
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

    /// <summary>Call when a size changed.</summary>
    protected void ShapeChanged() => Collisions.Moved(this);

    private protected abstract void PlacePart(int index, ColliderPart part);
}
