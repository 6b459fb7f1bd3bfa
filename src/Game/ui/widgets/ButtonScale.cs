namespace com.game.uiBase;

public enum ButtonState
{
    Normal,
    Press,
}

/// <summary>Makes its element smaller while it is pressed.</summary>
public sealed partial class ButtonScale : Component, IPointerDown, IPointerUp
{
    private const float Seconds = 0.01f;

    /// <summary>Whether the button was ever pressed. Stored, since a copy may be as small as the pressed button.</summary>
    [Stored] private bool hasShrunk;

    private bool _isPress;
    private ButtonState _preState;
    private float _pressScale = 0.8f;

    public void SetPressScale(float scale) => _pressScale = scale;

    public void OnPointerDown(PointerEvent e)
    {
        _isPress = true;
        UpdateState();
    }

    public void OnPointerUp(PointerEvent e)
    {
        _isPress = false;
        UpdateState();
    }

    public void UpdateState()
    {
        var state = _isPress ? ButtonState.Press : ButtonState.Normal;
        if (state == _preState) return;
        (_preState, hasShrunk) = (state, true);
        Get<UiGraphic>()?.TakesTouchesUnscaled = true;
        Object.TweenScale(new Vector3(_isPress ? _pressScale : 1), Seconds).With(Ease.Linear).Unscaled();
    }

    protected override void OnEnable()
    {
        if (hasShrunk) Object.LocalScale = Vector3.One;
    }

    /// <summary>A hidden button isn't told of the release.</summary>
    protected override void OnDisable()
    {
        _isPress = false;
        UpdateState();
    }
}
