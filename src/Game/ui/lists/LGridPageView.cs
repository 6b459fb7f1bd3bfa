namespace Lui;

/// <summary>A view with pages, each of which holds a grid of small cells.</summary>
public sealed partial class LGridPageView : LPagedView
{
    [Stored] public int gridCellsCount;

    /// <summary>The columns and rows of a page.</summary>
    [Stored] public int cols;
    [Stored] public int rows;
    [Stored] public Vector2 gridCellsSize;

    /// <summary>Gets a free cell, or null if a new one is needed, and the index to show: -1 after the last one.</summary>
    public Func<LGridPageViewCell?, int, LGridPageViewCell>? onGridDataSourceAdapterHandler;

    public LGridPageView() => onDataSourceAdapterHandler = FillPage;

    private int CellsInPage => cols * rows;

    public override void reloadData()
    {
        updatePageCount();
        base.reloadData();
    }

    public void updatePageCount() => cellsCount = gridCellsCount > 0 ? (gridCellsCount - 1) / CellsInPage + 1 : 0;

    public void setPageChangedHandler(Action<int>? action) => onPageChangedHandler = action;

    protected override void onScrolling()
    {
        if (gridCellsCount > 0) base.onScrolling();
    }

    private LGridPageViewPage FillPage(LTableViewCell? free, int index)
    {
        var page = free as LGridPageViewPage ?? new LGridPageViewPage();
        for (var slot = 0; slot < CellsInPage; slot++)
        {
            var number = index * CellsInPage + slot;
            if (number >= gridCellsCount) number = INVALID_INDEX;
            if (slot == page.gridCells.Count)
            {
                page.gridCells.Add(onGridDataSourceAdapterHandler!(null, number));
                page.gridCells[slot].idx = number;
            }
            else
            {
                page.gridCells[slot].idx = number;
                onGridDataSourceAdapterHandler!(page.gridCells[slot], number);
            }
            PlaceInPage(page.gridCells[slot].node!, slot, page);
        }
        // The page may have had more cells before.
        foreach (var surplus in page.gridCells[CellsInPage..]) surplus.node?.Destroy();
        page.gridCells.RemoveRange(CellsInPage, page.gridCells.Count - CellsInPage);
        return page;
    }

    private void PlaceInPage(SceneObject node, int slot, LGridPageViewPage page)
    {
        (node.Rect!.Pivot, node.Rect.Size) = (Vector2.Zero, gridCellsSize);
        node.SetParent(page.node, keepWorldPose: false);
        // From the page's lower left corner, wherever its pivot is.
        node.Rect.AnchoredPosition =
            new Vector2(slot % cols * gridCellsSize.X, View.Height - (slot / cols + 1) * gridCellsSize.Y);
    }
}
