namespace Lui;

/// <summary>A vertical list with rows of equally large cells. Only visible cells exist.</summary>
public sealed partial class LGridView : LScrollView
{
    [Stored] public Vector2 cellsSize;
    [Stored] public int cellsCount;
    [Stored] public int cols = 1;

    /// <summary>Whether a drag ends with a whole row at the view's upper edge.</summary>
    [Stored] public bool autoRelocate;

    /// <summary>Unused by the core; panels read and write it.</summary>
    public LGridViewCell cellTemplate = new();

    /// <summary>Gets a free cell, or null if a new one is needed, and an index. Returns the cell to show.</summary>
    public Func<LGridViewCell?, int, LGridViewCell?>? onDataSourceAdapterHandler;

    private readonly CellStock<LGridViewCell> cells;
    private int _rows;

    /// <summary>The view's size for which the content was laid out.</summary>
    private Vector2 fittedSize;

    public LGridView()
    {
        direction = ScrollDirection.VERTICAL;
        cells = new CellStock<LGridViewCell>(
            newestFirst: false, VisibleRange, index => updateCellAtIndex(index, index / cols), PlaceCell);
    }

    /// <summary>Requests every visible cell again and scrolls to the top.</summary>
    public void reloadData()
    {
        cells.FreeAll(container, cellsCount);
        if (cellsCount > 0) FitContainer();
        setContentOffsetToTop();
        relocateContainer();
        cells.HideFree();
    }

    public void updateCellAtIndex(int idx, int row)
    {
        if (cellsCount > 0) cells.Show(idx, onDataSourceAdapterHandler).row = row;
    }

    public LGridViewCell? cellAtIndex(int idx) => cells.Find(idx);

    /// <summary>The visible cells, ordered by index.</summary>
    public List<LGridViewCell> getCells() => [.. cells.Shown];

    /// <summary>Destroys the visible cells, which return only with the next reload.</summary>
    public void removeAllFromUsed() => cells.DestroyShown();

    public void removeAllFromFreed() => cells.DestroyFree();

    protected override void OnStep() => FollowSize();

    private protected override void FollowSize()
    {
        if (!IsDestroyed && cells.Shown.Count > 0 && View.Size != fittedSize) LayOutAgain(fittedSize, FitContainer);
    }

    protected override void onScrolling()
    {
        base.onScrolling();
        // The end of an input in a cell may fill the list anew while its panel is being destroyed.
        if (cellsCount == 0 || IsDestroyed) return;
        cells.Update();
    }

    protected override void onDraggingScrollEnded()
    {
        if (cellsCount == 0) return;
        if (autoRelocate) SnapToRow();
        base.onDraggingScrollEnded();
    }

    private void FitContainer()
    {
        (fittedSize, _rows) = (View.Size, (cellsCount - 1) / cols + 1);
        setContainerSize(new Vector2(cols * cellsSize.X, _rows * cellsSize.Y));
        cells.PlaceShown();
    }

    private void PlaceCell(LGridViewCell cell, int idx)
    {
        var node = cell.node!;
        (node.Rect!.Pivot, node.Rect.Size) = (Vector2.UnitY, cellsSize);
        node.SetParent(container, keepWorldPose: false);
        node.LocalPosition = new Vector3(idx % cols * cellsSize.X, TopOf(idx / cols), 0);
    }

    private (int First, int Last, int Count) VisibleRange() =>
        (RowAt(View.Height) * cols, Math.Min((RowAt(0) + 1) * cols, cellsCount) - 1, cellsCount);

    private float TopOf(int row) => Math.Max(_rows * cellsSize.Y, View.Height) - row * cellsSize.Y;

    /// <summary>The row at a distance above the view's lower edge.</summary>
    private int RowAt(float height) =>
        Math.Clamp((int)((getContentOffset().Y + ContentHeight - height) / cellsSize.Y), 0, Math.Max(_rows, 1) - 1);

    /// <summary>Glides until the nearer edge of the first visible row is at the view's edge.</summary>
    private void SnapToRow()
    {
        var here = new Vector2(0, View.Height - TopOf(RowAt(View.Height)));
        GlideToNearer(here, here + new Vector2(0, cellsSize.Y), LTableView.AUTO_RELOCATE_SPPED);
    }
}
