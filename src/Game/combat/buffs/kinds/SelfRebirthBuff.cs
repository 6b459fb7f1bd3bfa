/*
 * `TryRebirth` leaves the revival itself to `Rise`, and calls it only for a dead bearer and a buff
 * the server doesn't control.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>Revives its bearer after death.</summary>
public abstract class SelfRebirthBuff : BuffBase, IRebirth
{
    public abstract int Priority { get; }

    public bool TryRebirth() => !IsServerCtrl && Entity.IsDead && Rise();

    protected abstract bool Rise();

    protected override void OnActive() => Raise(static fighter => ref fighter.mRebirth);
}
