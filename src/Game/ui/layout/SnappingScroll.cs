using UIExtend;

namespace com.game.uiBase;

/// <summary>
/// Lets the content of a scroll view glide to a cell, after a drag or by a call. The speed depends on frames, not on seconds.
/// </summary>
[ForScripts]
public abstract class SnappingScroll : Component, IDrag, IEndDrag, IScroll
{
    private const float NearStep = 0.1f, FarStep = 0.04f;

    private bool _centering;
    private bool isDragged;
    private float _movePercent;
    private float _targetPos;
    private ScriptListener? _luaFunc;

    /// <summary>The touch that drags. Others do nothing meanwhile.</summary>
    private PointerEvent? finger;

    /// <summary>Parts of a notch by which the wheel was turned.</summary>
    private float turned;

    private protected UiScrollView? _scrollView { get; private set; }

    private protected UiGridLayout? _grid { get; private set; }

    private protected SceneObject Container => _scrollView!.Content!.Object;

    /// <summary>The direction in which the content scrolls. From the other one it would never return.</summary>
    private protected abstract bool IsHorizontal { get; }

    /// <summary>Beyond this distance, the steps are longer.</summary>
    private protected abstract float NearDistance { get; }

    /// <summary>The content's position on the axis that it scrolls along.</summary>
    private protected abstract float Place { get; set; }

    private protected bool IsAtRest => !_centering && !isDragged;

    /// <summary>The end of the running movement; without one, the present position.</summary>
    private protected float Destination => _centering ? _targetPos : Place;

    /// <summary>Sets the function that is called when the content has arrived, in place of an earlier one.</summary>
    public void AddListener(LuaFunction luaFunc) => _luaFunc = new ScriptListener(luaFunc);

    /// <summary>A drag stops the content's movement.</summary>
    public void OnDrag(PointerEvent? e)
    {
        if (!FollowsOther(e)) (_centering, isDragged, finger) = (false, true, e);
    }

    public void OnEndDrag(PointerEvent? e)
    {
        if (!FollowsOther(e)) GlideToNearest();
    }

    /// <summary>Each notch of the wheel turns to the next cell. A touchpad turns it by parts of a notch, which add up.</summary>
    public void OnScroll(PointerEvent e)
    {
        turned += e.Scroll.X - e.Scroll.Y;
        var cells = (int)turned;
        turned -= cells;
        if (cells != 0) Turn(cells);
    }

    protected override void OnCreate()
    {
        var name = GetType().Name;
        if (Get<UiScrollView>() is not { } view) LogProblem("No ScrollRect");
        else if (view.Content?.Get<UiGridLayout>() is not { } grid) LogProblem("No GridLayoutGroup on the ScrollRect's content");
        else (_scrollView, _grid, view.Limit, view.WheelStep, view.ScrollsAcross, view.ScrollsUp) =
            (view, grid, ScrollLimit.None, 0, IsHorizontal, !IsHorizontal);

        void LogProblem(string problem) => GameLogManager.Instance.LogError(GameLogDefine.Default, $"{name}: {problem}");
    }

    /// <summary>A view that is hidden during a drag shows a whole cell when it appears again.</summary>
    protected override void OnDisable()
    {
        if (isDragged && !IsDestroyed) OnEndDrag(null);
    }

    protected override void OnStep()
    {
        if (!_centering || _scrollView is not { } view) return;
        if (view.Enabled) (view.Enabled, _movePercent) = (false, 0);
        _movePercent += MathF.Abs(Place - _targetPos) <= NearDistance ? NearStep : FarStep;
        Place = float.Lerp(Place, _targetPos, Math.Min(_movePercent, 1));
        if (_movePercent < 1) return;
        (_centering, view.Enabled) = (false, true);
        // The panel may have closed earlier in this frame.
        if (_luaFunc is not null && Object.Exists()) ReportArrival(_luaFunc);
    }

    /// <summary>Moves the content, and the end of its running movement.</summary>
    private protected void MoveBy(float way)
    {
        Place += way;
        _targetPos += way;
    }

    private protected void GlideTo(float target) =>
        (_targetPos, _centering, _movePercent, isDragged) = (target, true, 0, false);

    private protected abstract void GlideToNearest();

    /// <summary>Glides on by so many cells, or back, as far as there are any.</summary>
    private protected abstract void Turn(int cells);

    private protected abstract void ReportArrival(ScriptListener listener);

    private bool FollowsOther(PointerEvent? e) => e is not null && e != finger && finger is { IsDragging: true };
}
