/*
 * Counts the dead targets of a settled hit and heals the master by that number times argument 0,
 * as a share of the master's maximum HP. `Expire` holds the time until which further kills are
 * ignored.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>Heals its bearer's master for every target that the bearer kills, with a pause between.</summary>
[BuffKind(BuffTypeEnum.Pet_B2_ShiSha)]
public sealed class ShiShaBuff : SettledHitBuff
{
    private float Expire;

    protected override int LeastArgs => 2;

    protected override void After(ComputeContext context)
    {
        if (Expire > Ctrl.Time || Master is not { } master) return;
        var killed = context.DamageResults.Count(static result => result.Target.IsDead);
        var heal = FightMath.ExactShare(master.MaxHp, killed * GetArgs(0));
        // A hit without kills ends here, so it does not start the pause.
        if (heal == 0) return;
        Heal(master, heal, FIGHT_HUD_TYPE.JIA_XUE);
        Expire = Ctrl.Time + GetArgs(1) / Constants.UnitOfTime;
    }

    protected override void OnActive()
    {
        Expire = 0;
        base.OnActive();
    }
}
