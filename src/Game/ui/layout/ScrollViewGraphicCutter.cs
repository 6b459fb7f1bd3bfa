namespace com.game.uiBase;

/// <summary>
/// Excludes cells of a long row outside the view from drawing. The last graphic of each cell is always drawn. Cells are only
/// searched again when their number has changed.
/// </summary>
[ForScripts]
public sealed partial class ScrollViewGraphicCutter : Component
{
    /// <summary>Whether cells were excluded. Stored, since a copy of the row has the excluded cells, too.</summary>
    [Stored] private bool hasCut;

    private readonly Dictionary<SceneObject, List<UiGraphic>> idToGraphices = [];
    private UiScrollView? scrollView;
    private UiGridLayout? gridGroup;
    private float diffViewPort2Content;
    private float scrollNormalizeValue;
    private int childCount;

    private SceneObject Container => scrollView!.Content!.Object;

    protected override void OnCreate()
    {
        scrollView = Get<UiScrollView>();
        gridGroup = scrollView?.Content?.Get<UiGridLayout>();
        if (gridGroup is null) return;
        (childCount, scrollNormalizeValue) = (hasCut ? -1 : Container.ChildCount, scrollView!.Position.X);
    }

    protected override void OnStep()
    {
        if (!gridGroup.Exists() || !scrollView.Exists()) return;
        var isNew = Container.ChildCount != childCount;
        if (isNew)
        {
            childCount = Container.ChildCount;
            CacheCells();
        }
        var (position, hidden) = (scrollView.Position.X, scrollView.Content!.Width - scrollView.Window.Width);
        if (!isNew && position == scrollNormalizeValue && hidden == diffViewPort2Content) return;
        (scrollNormalizeValue, diffViewPort2Content) = (position, hidden);
        CutCells();
    }

    private void CacheCells()
    {
        // New cells have no places yet, and the content has its former width.
        UiLayout.LayOutNow(scrollView!.Content!);
        foreach (var child in Container.Children)
            if (child.Active) idToGraphices[child] = child.GetAllBelow<UiGraphic>();
        foreach (var cell in idToGraphices.Keys)
            if (cell.IsDestroyed) idToGraphices.Remove(cell);
    }

    private void CutCells()
    {
        hasCut = true;
        var left = scrollNormalizeValue * diffViewPort2Content - gridGroup!.CellSize.X / 2;
        var right = left + scrollView!.Window.Width + gridGroup.CellSize.X;
        foreach (var child in Container.Children)
        {
            if (!child.Active || !idToGraphices.TryGetValue(child, out var graphics)) continue;
            var isSeen = left < child.LocalPosition.X && child.LocalPosition.X < right;
            for (var i = 0; i < graphics.Count - 1; i++) graphics[i].Enabled = isSeen;
        }
    }
}
