namespace Lui;

/// <summary>A list that rests on whole cells and tells which of them lies in the middle.</summary>
public sealed class LPageView : LTableView
{
    /// <summary>Hears of another page in the middle.</summary>
    public Action<int>? onPageChangedHandler;

    public LPageView() => (autoRelocateSpeed, autoRelocate) = (900, true);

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
