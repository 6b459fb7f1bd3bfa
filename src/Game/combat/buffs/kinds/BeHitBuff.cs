namespace MORV.EntityExt.Buffers;

/// <summary>Acts on every blow that its bearer has taken.</summary>
public abstract class BeHitBuff : LocalBuff
{
    protected abstract void After(DamageResult damage);

    protected override void OnActive() => Ctrl.BeHitAfter += OnBeHitAfter;

    protected override void OnDeActive() => Ctrl.BeHitAfter -= OnBeHitAfter;

    private void OnBeHitAfter(ComputeContext context, DamageResult damage)
    {
        if (IsEnabled) After(damage);
    }
}
