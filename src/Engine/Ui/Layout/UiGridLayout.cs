/*
 * Lays the active children out in equal cells, one axis per call of Arrange. Both Arrange and
 * SizesAlong first refresh Items with CollectItems and then ask Shape for the columns and rows, so
 * neither depends on the other having run. Without a limit the columns come from the element's
 * present width, which is why the horizontal pass has to settle before the vertical one.
 */
using System.Numerics;

namespace Engine;

[ForScripts]
public enum GridLimit
{
    /// <summary>As many columns as fit.</summary>
    None,
    Columns,
    Rows,
}

/// <summary>Places its children in cells of one size.</summary>
[ForScripts]
public sealed partial class UiGridLayout : UiLayoutGroup
{
    private Vector2 cellSize = new(100);
    private Vector2 spacing;
    private GridLimit limit;
    private int limitCount = 2;
    private bool fillsColumnsFirst;

    [Stored]
    public Vector2 CellSize
    {
        get => cellSize;
        set => Change(ref cellSize, value);
    }

    [Stored]
    public Vector2 Spacing
    {
        get => spacing;
        set => Change(ref spacing, value);
    }

    [Stored]
    public GridLimit Limit
    {
        get => limit;
        set => Change(ref limit, value);
    }

    /// <summary>How many columns or rows.</summary>
    [Stored]
    public int LimitCount
    {
        get => limitCount;
        // At least 1, because Shape divides by it.
        set => Change(ref limitCount, Math.Max(value, 1));
    }

    /// <summary>Whether the second child is placed below the first one instead of next to it.</summary>
    [Stored]
    public bool FillsColumnsFirst
    {
        get => fillsColumnsFirst;
        set => Change(ref fillsColumnsFirst, value);
    }

    /// <summary>Increased whenever the children are placed.</summary>
    [NotForScripts] public int Placements { get; private set; }

    public override AxisSizes SizesAlong(int axis)
    {
        CollectItems();
        var (columns, rows) = Shape();
        // Without a limit, any number of columns is possible, so a square is preferred.
        var most = axis == 1 ? rows : limit != GridLimit.None ? columns : (int)MathF.Ceiling(MathF.Sqrt(Items.Count));
        // Without a limit the grid can shrink to one column, while five children prefer three.
        // Rows have no such freedom, as the width already decides them.
        var least = limit == GridLimit.None && axis == 0 ? Math.Min(1, Items.Count) : most;
        return new AxisSizes(Length(least), Length(most), 0);

        float Length(int count) => PaddingAlong(axis) + count * cellSize[axis] + Math.Max(count - 1, 0) * spacing[axis];
    }

    public override void Arrange(int axis)
    {
        Placements++;
        CollectItems();
        var (columns, rows) = Shape();
        var count = axis == 0 ? columns : rows;
        var content = count * cellSize[axis] + Math.Max(count - 1, 0) * spacing[axis];
        var free = Object.Rect!.Size[axis] - PaddingAlong(axis) - content;
        // Free room is negative when the cells overflow, which moves the start outwards by the
        // alignment's share.
        var start = PaddingBefore(axis) + free * ChildAlignment.FreeBefore()[axis];
        for (var i = 0; i < Items.Count; i++)
        {
            // With 3 columns and 2 rows, child 3 goes to column 0, row 1 by rows, but to column 1,
            // row 1 by columns.
            var (column, row) = fillsColumnsFirst ? (i / rows, i % rows) : (i % columns, i / columns);
            Items[i].Place(axis, start + (axis == 0 ? column : row) * (cellSize[axis] + spacing[axis]), cellSize[axis]);
        }
    }

    private (int Columns, int Rows) Shape()
    {
        var count = Math.Max(Items.Count, 1);
        if (limit == GridLimit.Rows) return (Across(count, limitCount), Math.Min(limitCount, count));
        // One extra spacing makes up for the last column having none after it, and the small
        // addition absorbs rounding: width 320, cells of 100 and spacing 10 give 330.001 / 110, so
        // 3 columns.
        var room = Object.Rect!.Size.X - PaddingAlong(0) + spacing.X + 0.001f;
        var columns = limit == GridLimit.Columns ? limitCount : Math.Max(1, (int)(room / (cellSize.X + spacing.X)));
        return (Math.Min(columns, count), Across(count, columns));

        // Division rounded up: 7 children at 3 each need 6 / 3 + 1 = 3 lines.
        static int Across(int all, int along) => (all - 1) / along + 1;
    }
}
