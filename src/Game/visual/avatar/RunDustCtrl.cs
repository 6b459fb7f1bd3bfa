namespace MORV.EntityExt;

/// <summary>Dust and steps of whoever runs.</summary>
public sealed class RunDustCtrl : EntityCtrlBase
{
    // Gap: dust and steps.

    public int EffectId { get; set; }

    public bool IsVisible { get; set; }

    /// <summary>Switching it off takes away what shows; on, it comes with the next run.</summary>
    public bool IsGlobalEnable { get; set; }

    public override void OnReset() { }

    public override void OnUpdate(float deltaTime) { }

    public void InitRunDustCtrl(int effectId) => EffectId = effectId;
}
