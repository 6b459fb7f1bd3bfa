using System.Numerics;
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
            isTrigger = value;
            Collisions.Changed(this);
        }
    }

    /// <summary>The box around it as it stands now.</summary>
    public Bounds WorldBounds
    {
        get
        {
            Refresh();
            var bounds = Bounds.Empty;
            foreach (var part in parts)
                bounds = bounds.With(new Bounds(part.WorldBoundingBox.Min.ToVector3(), part.WorldBoundingBox.Max.ToVector3()));
            return bounds;
        }
    }

    internal ReadOnlySpan<ColliderPart> Parts => CollectionsMarshal.AsSpan(parts);

    /// <summary>Everything that touches it where one of the two is a trigger.</summary>
    internal List<Collider> Touching { get; } = [];

    internal bool IsQueued { get; set; }

    private int seenPose = -1;

    /// <summary>Brings its place in the broad phase up to date with its object.</summary>
    internal void Refresh()
    {
        if (!IsRunning || seenPose == Object.PoseVersion) return;
        Rebuild();
    }

    protected override void OnEnable()
    {
        Object.ReportsMoves = true;
        Rebuild();
        Collisions.Changed(this);
    }

    protected override void OnDisable()
    {
        foreach (var part in parts) Collisions.Tree.RemoveProxy(part);
        parts.Clear();
        Collisions.Left(this);
    }

    /// <summary>Call when a size changed.</summary>
    protected void ShapeChanged()
    {
        if (!IsRunning) return;
        Rebuild();
        Collisions.Changed(this);
    }

    /// <summary>Calls <see cref="Put"/> for each convex piece.</summary>
    private protected abstract void PutParts();

    private protected void Put(int index, in Solid solid, Vector3 position, Quaternion rotation)
    {
        // A pose that is not a number would spoil the whole tree: such a collider stays where it was last seen.
        if (!float.IsFinite(position.X + position.Y + position.Z)) return;
        var isNew = index == parts.Count;
        if (isNew) parts.Add(new ColliderPart(this));
        parts[index].Place(solid, position, rotation);
        if (isNew) Collisions.Tree.AddProxy(parts[index], true);
        else Collisions.Tree.Update(parts[index]);
    }

    private void Rebuild()
    {
        _ = Object.ToWorld;
        seenPose = Object.PoseVersion;
        PutParts();
    }
}
