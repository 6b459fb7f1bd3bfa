using System.Globalization;
using UIExtend;

namespace com.game.uiBase;

/// <summary>
/// Adds points to a value, which consists of a fixed part and points added earlier. It only reads the shared points in <see
/// cref="MMSCommonData"/>.
/// </summary>
[ForScripts]
public sealed class MultiMapSlider : Component
{
    private const float HoldDelay = 0.5f, HoldInterval = 0.1f;

    private UiRect thumb = null!;
    private UiRect fill1 = null!;
    private UiRect fill2 = null!;
    private UiRect fill3 = null!;
    private UiRect background = null!;
    private UiText nowText = null!;
    private UiText nowText1 = null!;
    private UiRect _rt = null!;
    private ScriptListener? _valueChangeCall;
    private float _fixedAttribute;
    private float _addedAttribute;
    private float _addingAttribute;
    private float _maxAttribute;
    private float _width;
    private bool _isPress;

    private float Standing => _fixedAttribute + _addedAttribute;

    /// <param name="canUsePoint">The points that all sliders together can add.</param>
    /// <param name="step">Unused: dragging reaches every value.</param>
    /// <param name="valueChangeFunc">Gets the slider's object, the free points and those that this slider adds.</param>
    public void Init(
        float fixedAttribute, float addedAttribute, float canUsePoint, float maxAttribute, float step,
        LuaFunction? valueChangeFunc)
    {
        (_fixedAttribute, _addedAttribute, _maxAttribute) = (fixedAttribute, addedAttribute, maxAttribute);
        (_addingAttribute, _valueChangeCall) = (0, new ScriptListener(valueChangeFunc));
        MMSCommonData.Reset(MathF.Truncate(canUsePoint));
        FitBars();
        fill3.Width = 0;
        WriteTexts();
    }

    /// <summary>Shows other points, without checking the shared ones and without calling the listener.</summary>
    public void UpdateValueForLua(float adding)
    {
        _addingAttribute = adding;
        WriteTexts();
        fill3.Width = WidthOf(Standing + adding);
        PlaceThumb();
    }

    protected override void OnCreate()
    {
        (_rt, background) = (Object.Rect!, Object.Find("Background")!.Rect!);
        thumb = Object.Find("Slip")!.Rect!;
        (fill1, fill2, fill3) = (Object.Find("Img1")!.Rect!, Object.Find("Img2")!.Rect!, Object.Find("Img3")!.Rect!);
        (nowText, nowText1) = (Object.Find("Text")!.Get<UiText>()!, Object.Find("Text1")!.Get<UiText>()!);
        _width = background.Width;
        UIEventHandler.AddLongPressButtonListenerCs(
            Object.Find("Image1/Plus"), () => Add(_addingAttribute + 1), HoldDelay, HoldInterval);
        UIEventHandler.AddLongPressButtonListenerCs(
            Object.Find("Image2/Minus"), () => Add(_addingAttribute - 1), HoldDelay, HoldInterval);
        UIEventHandlerBase.AddSingleListener(thumb.Object, UIEventType.ON_POINTER_DOWN, (_, _) => _isPress = true);
        UIEventHandlerBase.AddSingleListener(thumb.Object, UIEventType.ON_POINTER_UP, (_, _) => _isPress = false);
        UIEventHandlerBase.AddSingleListener(thumb.Object, UIEventType.ON_DRAG, (_, e) => Drag((PointerEvent)e!));
    }

    protected override void OnStep()
    {
        if (_width != background.Width) FitBars();
    }

    protected override void OnDisable() => _isPress = false;

    /// <summary>Also called when the slider gets another width, for example in a layout group.</summary>
    private void FitBars()
    {
        _width = background.Width;
        fill1.Width = WidthOf(_fixedAttribute);
        fill2.Width = WidthOf(Standing);
        fill3.Width = WidthOf(Standing + _addingAttribute);
        PlaceThumb();
    }

    private float WidthOf(float value) => _maxAttribute > 0 ? value / _maxAttribute * _width : 0;

    private void Drag(PointerEvent e)
    {
        if (!_isPress || _width <= 0) return;
        var x = PositionTrans.ScreenToLocalForUI(e.Position, _rt, ViewTree.UICamera).X - _rt.Min.X;
        Add(_maxAttribute * x / _width - Standing);
    }

    /// <summary>Sets the points to add, limited by the value's maximum and by the free points.</summary>
    private void Add(float points)
    {
        var most = Math.Min(_maxAttribute - Standing, MMSCommonData.MaximumOf(Object.SiblingIndex));
        _addingAttribute = Math.Max(Math.Min(points, most), 0);
        PlaceThumb();
        fill3.Width = WidthOf(Standing + _addingAttribute);
        WriteTexts();
        _valueChangeCall?.Call(Object, MMSCommonData.com_latent, (int)_addingAttribute);
    }

    /// <summary>Moves the thumb's right edge to the end of the bar.</summary>
    private void PlaceThumb()
    {
        var x = Math.Clamp(WidthOf(Standing + _addingAttribute) - thumb.Width, 0, _width);
        thumb.Object.LocalPosition = thumb.Object.LocalPosition with { X = x + _rt.Min.X };
    }

    private void WriteTexts()
    {
        var adding = (int)_addingAttribute;
        nowText1.Text = adding > 0 ? string.Create(CultureInfo.InvariantCulture, $"+{adding}") : "";
        nowText.Text = ValueText.Of(Standing);
    }
}
