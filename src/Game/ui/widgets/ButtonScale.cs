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

    /// <summary>Whether the button isn't back in its full size yet. Stored, since a copy would keep the smaller one.</summary>
    [Stored] private bool isShrunk;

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
        (_preState, isShrunk) = (state, true);
        Get<UiGraphic>()?.TakesTouchesUnscaled = _isPress;
        Object.TweenScale(new Vector3(_isPress ? _pressScale : 1), Seconds).With(Ease.Linear).Unscaled()
            .Then(() => isShrunk = _isPress);
    }

    protected override void OnEnable()
    {
        if (isShrunk) Object.LocalScale = Vector3.One;
        isShrunk = false;
    }

    /// <summary>A hidden button isn't told of the release.</summary>
    protected override void OnDisable()
    {
        _isPress = false;
        UpdateState();
    }
}
