namespace MORV.EffectExt;

/// <summary>
/// Shows a part of an effect after a delay, each time the effect plays. Effects on the interface play once, at their start.
/// </summary>
public sealed partial class EffectDelayThisTimed : Component
{
    /// <summary>In seconds.</summary>
    [Stored] public float delayTime { get; set; } = 0.5f;

    public void Begin()
    {
        CancelCalls();
        SetActive(false);
        CallAfter(delayTime, () => SetActive(true));
    }

    protected override void OnStart()
    {
        if (Object.GetAbove<EffectLevelPropsProxy>() is null) Begin();
    }

    private void SetActive(bool isActive)
    {
        foreach (var child in Object.Children.ToArray()) child.Active = isActive;
        Object.Active = isActive;
    }
}
