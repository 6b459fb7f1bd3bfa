/*
 * A hit rolls against a chance that is an attribute of the bearer. On success the last bonus is
 * taken back before a new one is added, so bonuses don't stack but start afresh, and `OnUpdate`
 * takes the bonus back when the timer runs out.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>Hits on its bearer make the bearer faster for a while.</summary>
[BuffKind(BuffTypeEnum.Skill_Passive_JianRen)]
public sealed class JianRenBuff : BeHitBuff
{
    private float _Timer;

    protected override void OnActive()
    {
        _Timer = 0;
        base.OnActive();
    }

    protected override void OnUpdate(float deltaTime)
    {
        if ((_Timer -= deltaTime) <= 0) TakeBack();
    }

    protected override void After(DamageResult damage)
    {
        if (RandomSource.Range(0, Constants.UnitOfPercent) >= Entity.GetAttrValue(FightAttrId.OnhitMovingSpeedAddOdd)) return;
        TakeBack();
        _Timer = Entity.GetAttrValue(FightAttrId.OnhitMovingSpeedAddTime) / Constants.UnitOfTime;
        var speed = Fighter.mData?.BaseAttr.MovingSpeedFight ?? 0;
        ChangeMoveSpeed(FightMath.ExactShare(speed, Entity.GetAttrValue(FightAttrId.OnhitMovingSpeedAddPro)));
    }
}
