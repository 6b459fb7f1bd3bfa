namespace MORV.EntityExt.Buffers;

/// <summary>Acts when a blow of its bearer has done all that it does.</summary>
public abstract class SettledBlowBuff : LocalBuff, IComputeSettle
{
    void IComputeSettle.ComputeSettleAfter(ComputeContext context)
    {
        if (IsEnabled && context.Attacker == Entity) After(context);
    }

    protected abstract void After(ComputeContext context);

    protected override void OnActive() => CustomProcesser.Instance.Register(this);

    protected override void OnDeActive() => CustomProcesser.Instance.UnRegister(this);
}
