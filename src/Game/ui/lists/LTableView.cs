namespace Lui;

/// <summary>
/// A long list of equally large cells in one row or column. Only visible cells exist; a source fills them again for each index
/// that becomes visible.
/// </summary>
[ForScripts]
public partial class LTableView : LScrollView
{
    /// <summary>Units a second.</summary>
    public static float AUTO_RELOCATE_SPPED = 100;

    [Stored] public int cellsCount;
    [Stored] public Vector2 cellsSize;

    /// <summary>Whether a drag ends with a whole cell at the view's edge.</summary>
    [Stored] public bool autoRelocate;

    /// <summary>Unused by the core; scripts read and write it.</summary>
    public LTableViewCell cellTemplate = new();

    /// <summary>Gets a free cell, or null if a new one is needed, and an index. Returns the cell to show.</summary>
    public Func<LTableViewCell?, int, LTableViewCell?>? onDataSourceAdapterHandler;

    /// <summary>Called at the end of a movement with the index in the middle.</summary>
    public Action<int>? onCenterIndexChange;

    protected float autoRelocateSpeed = AUTO_RELOCATE_SPPED;

    private readonly CellStock<LTableViewCell> cells;

    /// <summary>The view's size for which the content was laid out.</summary>
    private Vector2 fittedSize;

    /// <summary>The number of cells for which it was laid out; a script may change `cellsCount` before it reloads.</summary>
    private int fittedCount;

    /// <summary>Parts of a notch by which the wheel was turned.</summary>
    private Vector2 turned;

    public LTableView()
    {
        direction = ScrollDirection.HORIZONTAL;
        cells = new CellStock<LTableViewCell>(newestFirst: true, VisibleRange, updateCellAtIndex, PlaceCell);
    }

    protected bool IsHorizontal => direction == ScrollDirection.HORIZONTAL;

    private float CellLength => IsHorizontal ? cellsSize.X : cellsSize.Y;

    /// <summary>Requests every visible cell again. A vertical list scrolls to the top.</summary>
    public virtual void reloadData()
    {
        cells.FreeAll(container, cellsCount);
        FitContainer();
        setContentOffsetToTop();
        onScrolling();
        relocateContainer();
        cells.HideFree();
    }

    /// <summary>Shows an index that isn't visible yet.</summary>
    public virtual void updateCellAtIndex(int idx) => cells.Show(idx, onDataSourceAdapterHandler);

    public LTableViewCell? cellAtIndex(int idx) => cells.Find(idx);

    /// <summary>Scrolls to an index, so that it is in the middle if the list is long enough.</summary>
    public void SetCenter(int center)
    {
        FollowSize();
        var end = CellLength * (center + cells.Shown.Count / 2 + 1);
        var offset = IsHorizontal ? new Vector2(View.Width - end, 0) : new Vector2(0, end - ContentHeight);
        validateOffset(ref offset);
        setContentOffset(offset);
    }

    /// <summary>Destroys the visible cells, which return only with the next reload.</summary>
    public void removeAllFromUsed() => cells.DestroyShown();

    public void removeAllFromFreed() => cells.DestroyFree();

    /// <summary>
    /// The wheel, too, leaves a whole cell at the view's edge. A touchpad turns it by parts of a notch, which add up.
    /// </summary>
    protected override Vector2 WayOfWheel(Vector2 notches)
    {
        if (!autoRelocate) return base.WayOfWheel(notches);
        turned += notches;
        var whole = new Vector2((int)turned.X, (int)turned.Y);
        turned -= whole;
        return whole * CellLength;
    }

    protected override void OnStep() => FollowSize();

    private protected override void FollowSize()
    {
        if (!IsDestroyed && cells.Shown.Count > 0 && View.Size != fittedSize) LayOutAgain(fittedSize, FitContainer);
    }

    protected override void onScrolling()
    {
        // The end of an input in a row may fill the list anew while its panel is being destroyed.
        if (cellsCount == 0 || IsDestroyed) return;
        cells.Update();
        base.onScrolling();
    }

    protected override void onMoveComplete()
    {
        base.onMoveComplete();
        if (onCenterIndexChange is not null && cells.Shown.Count > 0) onCenterIndexChange(CenterIndex());
    }

    protected override void onDraggingScrollEnded()
    {
        if (cellsCount == 0) return;
        if (autoRelocate) SnapToCell();
        base.onDraggingScrollEnded();
    }

    /// <summary>The index of the cell in the middle of the view.</summary>
    protected int IndexInMiddle() => cellBeginIndexFromOffset(direction switch
    {
        ScrollDirection.VERTICAL => getContentOffset() + new Vector2(0, View.Height / 2),
        ScrollDirection.HORIZONTAL => getContentOffset() - new Vector2(View.Width / 2, 0),
        _ => Vector2.Zero,
    });

    /// <summary>The first visible index at an offset.</summary>
    private int cellBeginIndexFromOffset(Vector2 offset) =>
        IndexAt(IsHorizontal ? -offset.X : offset.Y + ContentHeight - View.Height);

    /// <summary>Moves a cell to the position of its index, in either direction.</summary>
    protected void PlaceCell(LTableViewCell cell, int idx)
    {
        var node = cell.node!;
        var rect = node.Rect!;
        (rect.Pivot, rect.Size) = (direction == ScrollDirection.VERTICAL ? Vector2.UnitY : Vector2.Zero, cellsSize);
        node.SetParent(container, keepWorldPose: false);
        node.LocalPosition = new Vector3(cellPositionFromIndex(idx), 0);
    }

    private void FitContainer()
    {
        (fittedSize, fittedCount) = (View.Size, cellsCount);
        setContainerSize(IsHorizontal
            ? new Vector2(cellsSize.X * cellsCount, cellsSize.Y) : new Vector2(cellsSize.X, cellsSize.Y * cellsCount));
        cells.PlaceShown();
    }

    /// <summary>The position of the cell's left edge, or of its upper one.</summary>
    private Vector2 cellPositionFromIndex(int idx) =>
        IsHorizontal ? new Vector2(idx * cellsSize.X, 0)
            : new Vector2(0, Math.Max(cellsSize.Y * fittedCount, View.Height) - idx * cellsSize.Y);

    private (int First, int Last, int Count) VisibleRange()
    {
        var offset = getContentOffset();
        var last = IndexAt(IsHorizontal ? View.Width - offset.X : offset.Y + ContentHeight);
        return (Math.Max(cellBeginIndexFromOffset(offset), 0), last, cellsCount);
    }

    private int IndexAt(float way) =>
        cellsCount == 0 ? INVALID_INDEX : Math.Clamp((int)(way / CellLength), 0, cellsCount - 1);

    /// <summary>Glides until the nearer edge of the first visible cell is at the view's edge.</summary>
    private void SnapToCell()
    {
        // In a vertical list, positions are those of upper edges, and offsets are measured from the view's.
        var viewEdge = IsHorizontal ? Vector2.Zero : new Vector2(0, View.Height);
        var here = viewEdge - cellPositionFromIndex(cellBeginIndexFromOffset(getContentOffset()));
        var cell = IsHorizontal ? new Vector2(-cellsSize.X, 0) : new Vector2(0, cellsSize.Y);
        GlideToNearer(here, here + cell, autoRelocateSpeed);
    }

    /// <summary>The middle of the visible indices, or the next one if the lowest cell ends above the view's lower edge.</summary>
    private int CenterIndex()
    {
        var (shown, lowest) = (cells.Shown, float.PositiveInfinity);
        foreach (var cell in shown) lowest = Math.Min(lowest, cell.node!.Position.Y);
        var place = shown.Count / 2 + (lowest > Object.Position.Y + 0.1f ? 1 : 0);
        return shown[Math.Clamp(place - 1, 0, shown.Count - 1)].idx;
    }
}
