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
    private int childCount;

    /// <summary>The scroll position, the hidden width and the placements of the cells for which cells were excluded.</summary>
    private (float Position, float Hidden, int Placements) seen;

    private SceneObject Container => scrollView!.Content!.Object;

    protected override void OnCreate()
    {
        scrollView = Get<UiScrollView>();
        gridGroup = scrollView?.Content?.Get<UiGridLayout>();
        if (gridGroup is not null) childCount = hasCut ? -1 : Container.ChildCount;
    }

    protected override void OnStep()
    {
        if (!gridGroup.Exists() || !scrollView.Exists()) return;
        if (Container.ChildCount != childCount)
        {
            childCount = Container.ChildCount;
            CacheCells();
        }
        var now = (scrollView.Position.X, scrollView.Content!.Width - scrollView.Window.Width, gridGroup.Placements);
        if (now == seen) return;
        seen = now;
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
        // From the content's left edge to the middles of cells, wherever the pivots are.
        var left = seen.Position * seen.Hidden - gridGroup!.CellSize.X / 2;
        var right = left + scrollView!.Window.Width + gridGroup.CellSize.X;
        foreach (var child in Container.Children)
        {
            if (!child.Active || !idToGraphices.TryGetValue(child, out var graphics)) continue;
            var middle = child.LocalPosition.X + child.Rect!.Centre.X - scrollView.Content!.Min.X;
            var isSeen = left < middle && middle < right;
            for (var i = 0; i < graphics.Count - 1; i++) graphics[i].Enabled = isSeen;
        }
    }
}
