namespace MORV.EffectExt;

/// <summary>Shows a part of an effect after a delay, each time the effect plays.</summary>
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

    private void SetActive(bool isActive)
    {
        foreach (var child in Object.Children.ToArray()) child.Active = isActive;
        Object.Active = isActive;
    }
}
