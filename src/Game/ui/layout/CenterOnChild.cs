using UIExtend;

namespace com.game.uiBase;

/// <summary>Stops with one cell of a row in the middle. The first and the last cell only fill the space at the ends.</summary>
[ForScripts]
public sealed class CenterOnChild : SnappingScroll
{
    /// <summary>For each cell, the content's distance from the view's left edge at which the cell is in the middle.</summary>
    private readonly List<float> _childrenPos = [];

    /// <summary>The view's width for which the positions were calculated.</summary>
    private float fittedWidth;

    /// <summary>The number of active cells at the last calculation of the positions.</summary>
    public int ChildCount { get; private set; }

    /// <summary>The index of the cell in the middle.</summary>
    public int ChildIndex { get; private set; } = 1;

    private protected override bool IsHorizontal => true;

    private protected override float NearDistance => 200;

    private float LeftEdge => _scrollView!.Window.Min.X;

    private protected override float Place
    {
        get => Container.LocalPosition.X - LeftEdge;
        set => Container.LocalPosition = Container.LocalPosition with { X = value + LeftEdge };
    }

    /// <summary>Calculates the positions again if the number of active cells has changed.</summary>
    public void CheckChildCount()
    {
        if (_grid is not { } grid) return;
        FollowWidth();
        var count = 0;
        foreach (var child in Container.Children)
            if (child.Active && child.Exists()) count++;
        if (count == ChildCount) return;
        ChildCount = count;
        _childrenPos.Clear();
        if (count == 0) return;
        fittedWidth = _scrollView!.Object.Rect!.Width;
        var first = (fittedWidth - grid.CellSize.X) / 2;
        for (var i = 0; i < Math.Max(count, 2); i++) _childrenPos.Add(first - i * (grid.CellSize.X + grid.Spacing.X));
    }

    public void SetPageIndex(int index)
    {
        ChildIndex = index;
        GlideTo(_childrenPos[index]);
    }

    protected override void OnStep()
    {
        FollowWidth();
        base.OnStep();
    }

    private protected override void GlideToNearest()
    {
        if (_grid is null) return;
        var (target, x) = (0f, Place);
        for (var i = 1; i < _childrenPos.Count - 1; i++)
            if (i == 1 || MathF.Abs(_childrenPos[i] - x) < MathF.Abs(target - x)) (target, ChildIndex) = (_childrenPos[i], i);
        GlideTo(target);
    }

    private protected override void Turn(int cells)
    {
        if (_childrenPos.Count > 2) SetPageIndex(Math.Clamp(ChildIndex + cells, 1, _childrenPos.Count - 2));
    }

    private protected override void ReportArrival(ScriptListener listener) => listener.Call(ChildCount, ChildIndex);

    /// <summary>The middle moves when the view gets another width, for example with the window.</summary>
    private void FollowWidth()
    {
        var growth = _childrenPos.Count == 0 ? 0 : _scrollView!.Object.Rect!.Width - fittedWidth;
        if (growth == 0) return;
        fittedWidth += growth;
        for (var i = 0; i < _childrenPos.Count; i++) _childrenPos[i] += growth / 2;
        MoveBy(growth / 2);
    }
}
