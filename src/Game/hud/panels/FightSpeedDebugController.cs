/// <summary>
/// Lets a developer speed a fight up with the shift keys, and return to normal speed with the space bar. It also overrides slow
/// motion, so it is off in players' fights.
/// </summary>
public sealed class FightSpeedDebugController : Component
{
    private const float DefaultSpeed = 1, SpeedStep = 0.1f, MaxSpeed = 5;

    private static readonly bool resets = GameReset.Join(static () => IsOn = false);

    private float _speedScale = DefaultSpeed;

    /// <summary>Whether the next fights get this component.</summary>
    public static bool IsOn { get; set; }

    protected override void OnCreate()
    {
        AddLabel();
        Clock.TimeScale = _speedScale;
    }

    protected override void OnStep()
    {
        if (UiEvents.Selected?.GetAbove<UiInputField>() is not null) return;
        if (Input.WasPressed(Key.LeftShift) || Input.WasPressed(Key.RightShift))
            _speedScale = MathF.Min(MaxSpeed, MathF.Round((_speedScale + SpeedStep) * 10) / 10);
        if (Input.WasPressed(Key.Space)) _speedScale = DefaultSpeed;
        if (!CTimerManager.Instance.isPause) Clock.TimeScale = _speedScale;
    }

    protected override void OnDestroy() => Clock.TimeScale = DefaultSpeed;

    /// <summary>Adds a label for the speed in the panel's upper right corner.</summary>
    private void AddLabel()
    {
        var label = UtilsForUI.AddChild(Object, new SceneObject("FightSpeedDebugText"))!;
        var text = label.Add<UiText>();
        (text.FontSize, text.Alignment, text.Wraps) = (20, Alignment.UpperRight, false);
        (text.Color, text.TakesTouches) = (new Color(1, 0.9f, 0.35f), false);
        var place = text.Rect;
        place.AnchorMin = place.AnchorMax = place.Pivot = Vector2.One;
        (place.AnchoredPosition, place.Size) = (new Vector2(-220, -60), new Vector2(260, 60));
    }
}
