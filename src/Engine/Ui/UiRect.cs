using System.Numerics;

namespace Engine;

/// <summary>
/// The rectangle of an interface element. Its anchors are points in the parent's rectangle (0 to 1 of its size); it rotates and
/// scales around its pivot (0 to 1 of its own size). All values are up to date when read, without waiting for a layout.
/// </summary>
[ForScripts]
public sealed partial class UiRect : Component
{
    private Vector2 anchorMin = new(0.5f);
    private Vector2 anchorMax = new(0.5f);
    private Vector2 pivot = new(0.5f);
    private Vector2 anchoredPosition;
    private Vector2 sizeOffset = new(100);
    private float depth;
    private Vector2 size;
    private Vector2 anchorPoint;
    private bool stale = true;

    public Vector2 AnchorMin
    {
        get => anchorMin;
        set => Change(ref anchorMin, value);
    }

    public Vector2 AnchorMax
    {
        get => anchorMax;
        set => Change(ref anchorMax, value);
    }

    public Vector2 Pivot
    {
        get => pivot;
        set => Change(ref pivot, value);
    }

    /// <summary>The size in addition to the distance between the anchors: the whole size if both are the same point.</summary>
    public Vector2 SizeOffset
    {
        get => sizeOffset;
        set => Change(ref sizeOffset, value);
    }

    /// <summary>The pivot's position relative to its place between the anchors.</summary>
    public Vector2 AnchoredPosition
    {
        get => anchoredPosition;
        set
        {
            if (anchoredPosition == value) return;
            anchoredPosition = value;
            Object?.InvalidatePose();
        }
    }

    /// <summary>The lower left corner relative to the lower anchor.</summary>
    public Vector2 OffsetMin
    {
        get => anchoredPosition - sizeOffset * pivot;
        set
        {
            var change = value - OffsetMin;
            SizeOffset -= change;
            AnchoredPosition += change * (Vector2.One - pivot);
        }
    }

    /// <summary>The upper right corner relative to the upper anchor.</summary>
    public Vector2 OffsetMax
    {
        get => anchoredPosition + sizeOffset * (Vector2.One - pivot);
        set
        {
            var change = value - OffsetMax;
            SizeOffset += change;
            AnchoredPosition += change * pivot;
        }
    }

    public Vector2 Size
    {
        get
        {
            Refresh();
            return size;
        }
        set
        {
            Refresh();
            SizeOffset += value - size;
        }
    }

    [FastForScripts]
    public float Width
    {
        get => Size.X;
        set => Size = new Vector2(value, Size.Y);
    }

    [FastForScripts]
    public float Height
    {
        get => Size.Y;
        set => Size = new Vector2(Size.X, value);
    }

    /// <summary>The lower left corner in the element's own space, whose origin is the pivot.</summary>
    public Vector2 Min => -Size * pivot;

    public Vector2 Max => Size * (Vector2.One - pivot);

    public Vector2 Centre => Size * (new Vector2(0.5f) - pivot);

    internal Vector3 LocalPosition
    {
        get
        {
            Refresh();
            return new Vector3(anchorPoint + anchoredPosition, depth);
        }
        set
        {
            Refresh();
            depth = value.Z;
            AnchoredPosition = new Vector2(value.X, value.Y) - anchorPoint;
            Object.InvalidatePose();
        }
    }

    /// <summary>Lower left, upper left, upper right, lower right, in the world.</summary>
    [NotForScripts]
    public void GetWorldCorners(Span<Vector3> corners)
    {
        var (min, max, toWorld) = (Min, Max, Object.ToWorld);
        corners[0] = Vector3.Transform(new Vector3(min, 0), toWorld);
        corners[1] = Vector3.Transform(new Vector3(min.X, max.Y, 0), toWorld);
        corners[2] = Vector3.Transform(new Vector3(max, 0), toWorld);
        corners[3] = Vector3.Transform(new Vector3(max.X, min.Y, 0), toWorld);
    }

    /// <summary>Whether a point of the element's own space lies in the rectangle.</summary>
    public bool Contains(Vector2 local) =>
        local.X >= Min.X && local.Y >= Min.Y && local.X <= Max.X && local.Y <= Max.Y;

    /// <summary>Fills the parent's rectangle, except for a margin on every side.</summary>
    public void Fill(float margin = 0)
    {
        (AnchorMin, AnchorMax) = (Vector2.Zero, Vector2.One);
        (AnchoredPosition, SizeOffset) = (Vector2.Zero, new Vector2(-2 * margin));
    }

    public override void VisitStored(StoredVisitor fields)
    {
        base.VisitStored(fields);
        fields.Value("AnchorMin", ref anchorMin);
        fields.Value("AnchorMax", ref anchorMax);
        fields.Value("Pivot", ref pivot);
        fields.Value("AnchoredPosition", ref anchoredPosition);
        fields.Value("SizeOffset", ref sizeOffset);
        fields.Value("Depth", ref depth);
        if (fields.Sets) Object?.InvalidateRect();
    }

    internal bool MarkStale()
    {
        // Even if it is stale already: an empty element's size may not have been read since the last layout.
        if (HasArranger || (ArrangedBy is { } group && group.Object == Object.Parent)) UiLayout.Changed(Object);
        if (stale) return false;
        stale = true;
        return true;
    }

    internal override void Attached()
    {
        var position = Object.LocalPosition;
        Object.Rect = this;
        depth = position.Z;
        anchoredPosition = new Vector2(position.X, position.Y);
        Object.InvalidatePose();
        foreach (var child in Object.Children) child.InvalidateRect();
    }

    internal override void Detached()
    {
        var position = LocalPosition;
        Object.Rect = null;
        Object.LocalPosition = position;
    }

    private void Change(ref Vector2 field, Vector2 value)
    {
        if (field == value) return;
        field = value;
        Object?.InvalidateRect();
    }

    private void Refresh()
    {
        if (!stale) return;
        var parent = Object.Parent?.Rect;
        var around = parent?.Size ?? Vector2.Zero;
        size = (anchorMax - anchorMin) * around + sizeOffset;
        anchorPoint = (anchorMin + (anchorMax - anchorMin) * pivot) * around;
        if (parent is not null) anchorPoint -= parent.pivot * around;
        stale = false;
    }
}
