using UIExtend;

namespace com.game.uiBase;

/// <summary>Scrolls to a cell of a grid by its id, and stops at whole rows.</summary>
[ForScripts]
public sealed class FindAndShowChild : SnappingScroll
{
    private readonly List<string> _childrenIdList = [];

    /// <summary>For each cell, the content's y at which the cell is at the top.</summary>
    private readonly List<float> _childrenPosList = [];

    /// <summary>The height of all rows.</summary>
    private float height;

    /// <summary>Further up there would be a gap below the last row.</summary>
    private float HighestPlace => Math.Max(height - _scrollView!.Object.Rect!.Height, 0);

    private float RowStep => _grid!.CellSize.Y + _grid.Spacing.Y;

    private protected override bool IsHorizontal => false;

    private protected override float NearDistance => 100;

    private protected override float Place
    {
        get => _scrollView!.Content!.AnchoredPosition.Y;
        set => _scrollView!.Content!.AnchoredPosition = _scrollView.Content.AnchoredPosition with { Y = value };
    }

    /// <summary>Gives the active cells ids, which become the cells' names.</summary>
    /// <param name="text">Ids separated by ";", at least one for each cell.</param>
    public void SetChildrenIdList(string text)
    {
        _childrenIdList.Clear();
        _childrenIdList.AddRange(text.Split(';', StringSplitOptions.RemoveEmptyEntries));
        _childrenPosList.Clear();
        if (_grid is not { } grid) return;
        foreach (var child in Container.Children)
        {
            if (!child.Active || !child.Exists()) continue;
            child.Name = _childrenIdList[_childrenPosList.Count];
            _childrenPosList.Add(_childrenPosList.Count / grid.LimitCount * RowStep);
        }
        height = _childrenPosList.Count == 0 ? 0 : _childrenPosList[^1] + RowStep;
    }

    public void FindAndShowItemById(string id) => GlideToRow(_childrenPosList[_childrenIdList.IndexOf(id)]);

    /// <summary>The view may have become higher, for example with the window.</summary>
    protected override void OnStep()
    {
        if (IsAtRest && _childrenPosList.Count > 0 && Place > HighestPlace) GlideTo(HighestPlace);
        base.OnStep();
    }

    private protected override void GlideToNearest() => GlideToNearest(Place);

    private protected override void Turn(int cells) => GlideToNearest(Destination + cells * RowStep);

    private protected override void ReportArrival(ScriptListener listener) => listener.Call();

    private void GlideToNearest(float y)
    {
        if (_childrenPosList.Count == 0) return;
        var nearest = _childrenPosList[0];
        foreach (var place in _childrenPosList)
            if (MathF.Abs(place - y) < MathF.Abs(nearest - y)) nearest = place;
        GlideToRow(nearest);
    }

    private void GlideToRow(float y) => GlideTo(Math.Min(y, HighestPlace));
}
