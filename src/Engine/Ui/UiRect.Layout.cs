namespace Engine;

public sealed partial class UiRect
{
    /// <summary>The group that placed it last.</summary>
    internal UiLayoutGroup? ArrangedBy { get; set; }

    /// <summary>Whether the object has a component that must run again when the size changes.</summary>
    internal bool HasArranger { get; set; }

    /// <summary>Whether the layout must still run for it in this frame.</summary>
    internal bool AwaitsLayout { get; set; }

    protected override void OnEnable() => UiLayout.Changed(Object.Parent);

    protected override void OnDisable() => UiLayout.Changed(Object.Parent);

    /// <summary>Places the element at the left or upper edge of its parent and sets its length, along one axis.</summary>
    internal void Place(int axis, float inset, float length)
    {
        var edge = axis == 0 ? 0 : 1;
        var (min, max, size, place) = (anchorMin, anchorMax, sizeOffset, anchoredPosition);
        min[axis] = max[axis] = edge;
        size[axis] = length;
        place[axis] = axis == 0 ? inset + length * pivot.X : -inset - length * (1 - pivot.Y);
        (AnchorMin, AnchorMax, SizeOffset, AnchoredPosition) = (min, max, size, place);
    }
}
