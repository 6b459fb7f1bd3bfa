using System.Numerics;

namespace Engine;

/// <summary>Places the active children of its object.</summary>
[ForScripts]
public abstract partial class UiLayoutGroup : UiArranger, ISized
{
    private Vector4 padding;
    private Alignment childAlignment;

    /// <summary>Left, bottom, right, top.</summary>
    [Stored]
    public Vector4 Padding
    {
        get => padding;
        set => Change(ref padding, value);
    }

    [Stored]
    public Alignment ChildAlignment
    {
        get => childAlignment;
        set => Change(ref childAlignment, value);
    }

    public override bool PlacesChildren => true;

    /// <summary>The children that are placed at present.</summary>
    protected List<UiRect> Items { get; } = [];

    public abstract AxisSizes SizesAlong(int axis);

    protected float PaddingAlong(int axis) => axis == 0 ? padding.X + padding.Z : padding.Y + padding.W;

    /// <summary>The padding at the side where the first child is: left or top.</summary>
    protected float PaddingBefore(int axis) => axis == 0 ? padding.X : padding.W;

    protected void CollectItems()
    {
        Items.Clear();
        foreach (var child in Object.Children)
        {
            if (child.IsDestroyed || !child.ActiveInScene || child.Rect is not { } rect) continue;
            if (child.Get<UiLayoutElement>() is { IsRunning: true, IgnoresLayout: true }) continue;
            rect.ArrangedBy = this;
            Items.Add(rect);
        }
    }
}
