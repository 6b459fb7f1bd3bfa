/*
 * Sets temporary HP from the bearer's present HP and two attributes when it starts, and clears it
 * when it ends.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>Temporary HP and shorter cooldowns.</summary>
[BuffKind(BuffTypeEnum.Skill_TianShenShouHu)]
public sealed class TianShenShouHuBuff : BuffBase
{
    protected override void OnActive()
    {
        if (!IsServerCtrl)
        {
            SetTemporaryHp(FightMath.ExactShare(Entity.Hp,
                Entity.GetAttrValue(FightAttrId.TemporaryHpPro), Entity.GetAttrValue(FightAttrId.TemporaryHpValue)));
            ChangeCooldowns(-1, FightAttrId.GodSkillCDMinusPro, FightAttrId.GodSkillCDMinusValue);
        }
        // Raised under server control too; `CommonDamageSlot` reads this state to decide whether
        // `GodReflect` limits wait.
        Raise(static fighter => ref fighter.mStateTianShenShouHu);
    }

    protected override void OnDeActive() => ClearTemporaryHp();
}
