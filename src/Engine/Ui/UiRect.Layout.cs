namespace Engine;

public sealed partial class UiRect
{
    /// <summary>The group that placed it last.</summary>
    internal UiLayoutGroup? ArrangedBy { get; set; }

    /// <summary>A component that must work again when the size changes.</summary>
    internal bool HasArranger { get; set; }

    /// <summary>Whether its turn in this frame's layout is still to come.</summary>
    internal bool AwaitsLayout { get; set; }

    protected override void OnEnable() => UiLayout.Changed(Object.Parent);

    protected override void OnDisable() => UiLayout.Changed(Object.Parent);

    /// <summary>Hangs the element on the left or upper edge of its parent and sets its length, along one axis only.</summary>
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
