namespace Lui;

/// <summary>A list that reports which cell is in the middle.</summary>
public abstract class LPagedView : LTableView
{
    /// <summary>Called with the new index when another page is in the middle.</summary>
    public Action<int>? onPageChangedHandler;

    public int pageIndex { get; set; }

    protected override void onScrolling()
    {
        if (cellsCount == 0) return;
        base.onScrolling();
        var page = IndexInMiddle();
        if (page == pageIndex) return;
        pageIndex = page;
        onPageChangedHandler?.Invoke(page);
    }
}
