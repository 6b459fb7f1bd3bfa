using UIExtend;

namespace com.game.uiBase;

/// <summary>Chooses a range with two thumbs. The left one is always the lower end.</summary>
[ForScripts]
public sealed class BiSlider : Component
{
    private SceneObject thumb1 = null!;
    private SceneObject thumb2 = null!;
    private UiRect fill = null!;
    private UiRect _rt = null!;
    private UiRect background = null!;
    private float _width;
    private UiText? minText;
    private UiText? maxText;
    private float _min;
    private float _max;

    /// <summary>The distance between two selectable values; 0 for any value.</summary>
    private float _step;
    private float _small;
    private float _big;
    private ScriptListener? _smallChangeFunc;
    private ScriptListener? _bigChangeFunc;

    private SceneObject? pressed;
    private float _startPressPosX;
    private float _cachVarValue;

    /// <summary>Setting the value doesn't call a listener.</summary>
    public float Small
    {
        get => _small;
        set
        {
            _small = Clamped(value);
            PlaceThumbs();
            Write(minText, _small);
        }
    }

    public float Big
    {
        get => _big;
        set
        {
            _big = Clamped(value);
            PlaceThumbs();
            Write(maxText, _big);
        }
    }

    private SceneObject LowThumb => PlaceOf(thumb1) <= PlaceOf(thumb2) ? thumb1 : thumb2;

    private SceneObject HighThumb => LowThumb == thumb1 ? thumb2 : thumb1;

    private float _range => _max - _min;

    public void Init(
        float min, float max, float step, float small, float big, LuaFunction? smallChangeFunc, LuaFunction? bigChangeFunc)
    {
        (_min, _max, _step) = (min, max, step);
        (_small, _big) = (Clamped(small), Clamped(big));
        Place(thumb1, _small);
        Place(thumb2, _big);
        (_smallChangeFunc, _bigChangeFunc) = (new ScriptListener(smallChangeFunc), new ScriptListener(bigChangeFunc));
        Write(minText, _small);
        Write(maxText, _big);
    }

    /// <summary>Sets the texts that show both ends.</summary>
    public void InitText(UiText? minText, UiText? maxText) => (this.minText, this.maxText) = (minText, maxText);

    protected override void OnCreate()
    {
        (thumb1, thumb2, fill) = (Object.Find("Thumb1")!, Object.Find("Thumb2")!, Object.Find("Fill")!.Rect!);
        (_rt, background) = (Object.Rect!, Object.Find("Background")!.Rect!);
        _width = background.Width;
        foreach (var thumb in (ReadOnlySpan<SceneObject>)[thumb1, thumb2])
        {
            UIEventHandlerBase.AddSingleListener(thumb, UIEventType.ON_POINTER_DOWN, (_, _) => Press(thumb));
            UIEventHandlerBase.AddSingleListener(thumb, UIEventType.ON_POINTER_UP, (_, _) => Release(thumb));
            UIEventHandlerBase.AddSingleListener(thumb, UIEventType.ON_DRAG, (_, e) => Drag(thumb, (PointerEvent)e!));
        }
    }

    /// <summary>The thumbs keep their values when the slider gets another width, for example in a layout group.</summary>
    protected override void OnStep()
    {
        if (_width == background.Width) return;
        _width = background.Width;
        PlaceThumbs();
    }

    protected override void OnDisable() => pressed = null;

    private static void Write(UiText? text, float value) => text.IfExists()?.Text = ValueText.Of(value);

    private float Clamped(float value) => Math.Max(Math.Min(value, _max), _min);

    private void Press(SceneObject thumb)
    {
        if (pressed is not null) return;
        (pressed, _startPressPosX) = (thumb, PlaceOf(thumb));
        // The thumb that moves is drawn above the other one.
        thumb.SiblingIndex = int.MaxValue;
        _cachVarValue = thumb == LowThumb ? _small : _big;
    }

    private void Release(SceneObject thumb)
    {
        if (pressed == thumb) pressed = null;
    }

    private void Drag(SceneObject thumb, PointerEvent e)
    {
        if (pressed != thumb || _range <= 0 || _width <= 0) return;
        var x = PositionTrans.ScreenToLocalForUI(e.Position, _rt, ViewTree.UICamera).X - _rt.Min.X;
        // Read each time, since a listener may set the end that isn't dragged.
        var other = thumb == LowThumb ? _big : _small;
        float dragged;
        if (_step == 0)
        {
            MoveTo(thumb, x);
            dragged = ValueAt(thumb);
        }
        else
        {
            var steps = MathF.Round((x - _startPressPosX) * _range / _width / _step);
            // In decimals, so that the rounding errors of steps like 0.1 don't add up over several drags.
            dragged = Clamped((float)((decimal)_cachVarValue + (decimal)steps * (decimal)_step));
            Place(thumb, dragged);
        }
        Report(Math.Min(dragged, other), Math.Max(dragged, other));
    }

    private void Report(float low, float high)
    {
        var (isLowerNew, isHigherNew) = (Differs(low, _small), Differs(high, _big));
        if (isLowerNew) Write(minText, _small = Clamped(low));
        if (isHigherNew) Write(maxText, _big = Clamped(high));
        // Called last, since the listener of one end may set the other.
        if (isLowerNew) _smallChangeFunc?.Call(_small);
        if (isHigherNew) _bigChangeFunc?.Call(_big);
    }

    private static bool Differs(float value, float known) =>
        MathF.Abs(value - known) > 1e-6f * Math.Max(MathF.Abs(value), MathF.Abs(known));

    /// <summary>Rounded, since a thumb's position is only as exact as the whole range.</summary>
    private float ValueAt(SceneObject thumb)
    {
        var decimals = Math.Clamp(5 - (int)MathF.Ceiling(MathF.Log10(_range)), 0, 15);
        return (float)Math.Round(_min + (double)PlaceOf(thumb) / _width * _range, decimals);
    }

    /// <summary>The distance from the slider's left edge.</summary>
    private float PlaceOf(SceneObject thumb) => thumb.LocalPosition.X - _rt.Min.X;

    /// <summary>A script that sets both ends may move the lower one past the upper one for a moment.</summary>
    private void PlaceThumbs()
    {
        var (low, high) = (LowThumb, HighThumb);
        Place(low, _small);
        Place(high, _big);
    }

    private void Place(SceneObject thumb, float value) => MoveTo(thumb, _range > 0 ? (value - _min) / _range * _width : 0);

    private void MoveTo(SceneObject thumb, float x)
    {
        thumb.LocalPosition = thumb.LocalPosition with { X = Math.Clamp(x, 0, _width) + _rt.Min.X };
        var low = PlaceOf(LowThumb);
        fill.Object.LocalPosition = fill.Object.LocalPosition with { X = low + _rt.Min.X };
        fill.Width = PlaceOf(HighThumb) - low;
    }
}
