namespace Lui;

/// <summary>A list that tells which of its cells lies in the middle.</summary>
public abstract class LPagedView : LTableView
{
    /// <summary>Hears of another page in the middle.</summary>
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
