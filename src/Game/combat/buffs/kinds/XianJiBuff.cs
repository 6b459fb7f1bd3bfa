namespace MORV.EntityExt.Buffers;

/// <summary>What hurts it heals its master.</summary>
[BuffKind(2301)]
public sealed class XianJiBuff : LocalBuff
{
    protected override void OnActive() => Ctrl.BeHitAfter += OnBeHitAfter;

    protected override void OnDeActive() => Ctrl.BeHitAfter -= OnBeHitAfter;

    private void OnBeHitAfter(ComputeContext context, DamageResult damage)
    {
        if (IsEnabled && damage.Final > 0 && Succeeds(GetArgs(0)) && Master is { } master)
            Heal(master, FightMath.Share(master.MaxHp, GetArgs(1)), FIGHT_HUD_TYPE.JIA_XUE);
    }
}
