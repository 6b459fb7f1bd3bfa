/*
 * Passes its bearer's `BeHitAfter` event on to `After` while the buff is enabled; a subclass that
 * overrides `OnActive` or `OnDeActive` must call the base to keep the subscription paired.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>Acts after every hit on its bearer.</summary>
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
