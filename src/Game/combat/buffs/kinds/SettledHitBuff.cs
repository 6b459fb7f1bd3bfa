namespace MORV.EntityExt.Buffers;

/// <summary>Acts after all results of its bearer's hit have been applied.</summary>
public abstract class SettledHitBuff : LocalBuff, IComputeSettle
{
    void IComputeSettle.ComputeSettleAfter(ComputeContext context)
    {
        if (IsEnabled && context.Attacker == Entity) After(context);
    }

    protected abstract void After(ComputeContext context);

    protected override void OnActive() => CustomProcesser.Instance.Register(this);

    protected override void OnDeActive() => CustomProcesser.Instance.UnRegister(this);
}
