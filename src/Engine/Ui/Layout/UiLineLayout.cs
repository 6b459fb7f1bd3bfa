/*
 * Measures and places a group's items one axis at a time, where axis 0 is the width. SizesAlong
 * combines the items' sizes into what the group itself asks for, and Arrange hands the room inside
 * the padding to ArrangeInLine or ArrangeAcross. Both paths take their numbers from SizesOfItem,
 * so measuring and placing agree, and both call CollectItems before they read Items.
 */
namespace Engine;

/// <summary>Places its children one after another.</summary>
[ForScripts]
public abstract partial class UiLineLayout : UiLayoutGroup
{
    private float spacing;
    private bool setsWidths;
    private bool setsHeights;
    private bool stretchesWidths;
    private bool stretchesHeights;

    [Stored]
    public float Spacing
    {
        get => spacing;
        set => Change(ref spacing, value);
    }

    /// <summary>Whether children get the size that they ask for; otherwise they keep their own.</summary>
    [Stored]
    public bool SetsWidths
    {
        get => setsWidths;
        set => Change(ref setsWidths, value);
    }

    [Stored]
    public bool SetsHeights
    {
        get => setsHeights;
        set => Change(ref setsHeights, value);
    }

    /// <summary>Whether the remaining room is divided among the children.</summary>
    [Stored]
    public bool StretchesWidths
    {
        get => stretchesWidths;
        set => Change(ref stretchesWidths, value);
    }

    [Stored]
    public bool StretchesHeights
    {
        get => stretchesHeights;
        set => Change(ref stretchesHeights, value);
    }

    /// <summary>The axis on which the children are placed one after another.</summary>
    private protected abstract int LineAxis { get; }

    public override AxisSizes SizesAlong(int axis)
    {
        CollectItems();
        var all = new AxisSizes(0, 0, 0);
        foreach (var item in Items)
        {
            var sizes = SizesOfItem(item, axis);
            all = axis == LineAxis ? all.Plus(sizes) : all.Max(sizes);
        }
        // Spacing lies only between items: three items at spacing 10 add 20. Max keeps an empty
        // group from adding a negative gap.
        var around = PaddingAlong(axis) + (axis == LineAxis ? spacing * Math.Max(Items.Count - 1, 0) : 0);
        return new AxisSizes(all.Least + around, all.Preferred + around, all.Flexible);
    }

    public override void Arrange(int axis)
    {
        CollectItems();
        var room = Object.Rect!.Size[axis] - PaddingAlong(axis);
        if (axis == LineAxis) ArrangeInLine(axis, room);
        else ArrangeAcross(axis, room);
    }

    private bool Sets(int axis) => axis == 0 ? setsWidths : setsHeights;

    private AxisSizes SizesOfItem(UiRect item, int axis)
    {
        // An item that keeps its own length has equal least and preferred sizes, so it never
        // shrinks; stretching then widens only its slot.
        var length = Sets(axis) ? 0 : UiLayout.LengthOf(item, axis);
        var sizes = Sets(axis) ? UiLayout.SizesOf(item.Object, axis).Filled() : new AxisSizes(length, length, 0);
        var stretches = axis == 0 ? stretchesWidths : stretchesHeights;
        return stretches ? sizes with { Flexible = Math.Max(sizes.Flexible, 1) } : sizes;
    }

    private void ArrangeInLine(int axis, float room)
    {
        var all = new AxisSizes(0, 0, 0);
        foreach (var item in Items) all = all.Plus(SizesOfItem(item, axis));
        var (least, preferred, flexible) = all;
        room -= spacing * Math.Max(Items.Count - 1, 0);
        // The share of the way from least to preferred that fits: least 100, preferred 200 and
        // room 150 give 0.5. Equal sizes would divide by zero, hence 1.
        var growth = preferred > least ? Math.Clamp((room - least) / (preferred - least), 0, 1) : 1;
        var surplus = Math.Max(room - preferred, 0);
        var at = PaddingBefore(axis);
        // Without flexible items nothing uses up the surplus, so alignment shifts the whole line
        // instead.
        if (flexible == 0) at += surplus * ChildAlignment.FreeBefore()[axis];
        foreach (var item in Items)
        {
            var sizes = SizesOfItem(item, axis);
            var slot = float.Lerp(sizes.Least, sizes.Preferred, growth);
            // Surplus is divided by weight: 60 over weights 1 and 2 gives 20 and 40.
            if (flexible > 0) slot += surplus * sizes.Flexible / flexible;
            var length = Sets(axis) ? slot : sizes.Preferred;
            item.Place(axis, at + (slot - length) * ChildAlignment.FreeBefore()[axis], length);
            at += slot + spacing;
        }
    }

    private void ArrangeAcross(int axis, float room)
    {
        foreach (var item in Items)
        {
            var sizes = SizesOfItem(item, axis);
            // Max keeps the upper bound from falling below the least size when room is short,
            // since Math.Clamp throws on reversed bounds.
            var most = sizes.Flexible > 0 ? Math.Max(room, sizes.Least) : sizes.Preferred;
            var length = Sets(axis) ? Math.Clamp(room, sizes.Least, most) : sizes.Preferred;
            item.Place(axis, PaddingBefore(axis) + (room - length) * ChildAlignment.FreeBefore()[axis], length);
        }
    }
}
