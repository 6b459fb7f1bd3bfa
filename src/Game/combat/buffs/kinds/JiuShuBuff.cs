/*
 * While active, the buff listens to its controller's death event. `OnDie` then searches around the
 * bearer and heals living entities of the wanted power by a share of their own maximum HP.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>The death of its bearer heals other entities.</summary>
[BuffKind(BuffTypeEnum.Skill_JiuShu)]
public sealed class JiuShuBuff : LocalBuff
{
    protected override int LeastArgs => 7;

    protected override void OnActive() => Ctrl.Die += OnDie;

    protected override void OnDeActive() => Ctrl.Die -= OnDie;

    private void OnDie()
    {
        var around = new List<EntityTargetData>();
        EntityManager.Instance.GetEntityListInRange(around, Entity.position, Entity.gid, Entity.camp,
            0, GetArgs(0), GetArgs(1), GetArgs(2));
        foreach (var target in around)
        {
            var entity = target.entity;
            if (entity.IsDead || !EntityManager.IsTargetPower(GetArgs(3), entity.power)) continue;
            var heal = FightMath.ExactShare(entity.MaxHp, GetArgs(5), GetArgs(6));
            // The sum is made as a long: 2,000,000,000 HP plus 500,000,000 would overflow an int,
            // and ends at 2,147,483,647 instead.
            entity.SetCurrHpValue((int)Math.Min((long)entity.Hp + heal, int.MaxValue));
            VisionProcesser.PopHpDam(AttackGId, entity, heal, FIGHT_HUD_TYPE.JIU_SHU);
        }
    }
}
