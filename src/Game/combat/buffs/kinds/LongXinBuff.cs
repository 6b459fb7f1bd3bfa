/*
 * Two timers pace the healing: a hit restarts the long wait and clears the step timer, so the
 * first heal comes as soon as the wait is over.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>Restores HP step by step once the bearer hasn't been hit for a while.</summary>
[BuffKind(BuffTypeEnum.Pet_A_LongXin)]
public sealed class LongXinBuff : BeHitBuff
{
    private float PreTick;
    private float BeHitTick;

    protected override int LeastArgs => 3;

    protected override void OnActive()
    {
        (PreTick, BeHitTick) = (0, 0);
        base.OnActive();
    }

    protected override void OnUpdate(float deltaTime)
    {
        // The order matters: the step timer runs only once the wait after a hit has run out.
        if ((BeHitTick -= deltaTime) > 0 || (PreTick -= deltaTime) > 0 || Entity.Hp >= Entity.MaxHp || Entity.IsDead) return;
        PreTick = GetArgs(0) / Constants.UnitOfTime;
        var heal = FightMath.Cut((FinalAddValue + GetArgs(2) * Strength) / Constants.UnitOfPercent * Entity.MaxHp);
        // With 950 of 1000 HP, a heal of 80 becomes 50, also in the number shown.
        heal = Math.Min(heal, Entity.MaxHp - Entity.Hp);
        BuffHelper.ChangeHp(Entity, heal);
        VisionProcesser.PopHpDam(Entity.gid, Entity, heal, FIGHT_HUD_TYPE.ZAI_SHENG, BaseConf);
    }

    protected override void After(DamageResult damage) => (PreTick, BeHitTick) = (0, GetArgs(1) / Constants.UnitOfTime);
}
