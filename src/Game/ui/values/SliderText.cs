using System.Globalization;
using UIExtend;

namespace com.game.uiBase;

/// <summary>A number that is changed by pressing it and dragging up or down.</summary>
[ForScripts]
public sealed partial class SliderText : Component
{
    /// <summary>The rounding error of a limit, in steps of the slider.</summary>
    private const float Tolerance = 0.001f;

    [Stored] private float mstep = 1;

    private UiSlider mySlider = null!;
    private UiText myEditText = null!;
    private UiText myShowText = null!;
    private bool isPointDown;

    /// <summary>The slider's value during a drag, not rounded to whole steps, so that slow drags add up.</summary>
    private float dragged;

    /// <summary>The change of the number for one step of the slider.</summary>
    public float Step
    {
        get => mstep;
        set => mstep = value;
    }

    public void SetMinValue(float v)
    {
        mySlider.Least = MathF.Ceiling(v / mstep - Tolerance);
        ShowValue();
    }

    public void SetMaxValue(float v)
    {
        mySlider.Most = MathF.Floor(v / mstep + Tolerance);
        ShowValue();
    }

    public float GetValue() => float.Parse(myEditText.Text, CultureInfo.InvariantCulture);

    public void SetValue(float v)
    {
        mySlider.Value = v / mstep;
        ShowValue();
    }

    protected override void OnCreate()
    {
        mySlider = Object.Find("Slider")!.Get<UiSlider>()!;
        myEditText = Object.Find("EditBg/EditText")!.Get<UiText>()!;
        myShowText = mySlider.Object.Find("Handle Slide Area/Handle/Image/Text")!.Get<UiText>()!;
        var field = myEditText.Object;
        UIEventHandlerBase.AddSingleListener(field, UIEventType.ON_POINTER_DOWN, (_, _) => Press());
        UIEventHandlerBase.AddSingleListener(field, UIEventType.ON_POINTER_UP, (_, _) => Release());
        UIEventHandlerBase.AddSingleListener(field, UIEventType.ON_DRAG, (_, e) => Drag(((PointerEvent)e!).Delta.Y));
    }

    protected override void OnStart() => ShowValue();

    /// <summary>A hidden field isn't told of the release.</summary>
    protected override void OnDisable()
    {
        if (isPointDown) Release();
    }

    private void Press()
    {
        dragged = mySlider.Value;
        Switch(true);
    }

    /// <summary>Shows a value that a script has set, from which a running drag continues.</summary>
    private void ShowValue()
    {
        dragged = mySlider.Value;
        ShowOnHandle();
        myEditText.Text = myShowText.Text;
    }

    private void Release()
    {
        myEditText.Text = myShowText.Text;
        Switch(false);
    }

    private void Switch(bool isDown) => mySlider.Object.Active = isPointDown = isDown;

    private void Drag(float way)
    {
        var height = mySlider.Object.Rect!.Height;
        if (!isPointDown || height <= 0) return;
        dragged = Math.Clamp(dragged + way * (mySlider.Most - mySlider.Least) / height, mySlider.Least, mySlider.Most);
        mySlider.Value = dragged;
        ShowOnHandle();
    }

    /// <summary>A decimal step has no rounding error, as 0.1 has, which many steps would make visible.</summary>
    private void ShowOnHandle() => myShowText.Text = ValueText.Of((float)(mySlider.Value * (double)(decimal)mstep));
}
