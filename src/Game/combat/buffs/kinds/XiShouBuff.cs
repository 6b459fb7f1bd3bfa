/*
 * Uses the base class's counter for hits taken: when argument 1 is reached, a roll against
 * argument 0 decides on the heal. A failed roll still uses up the count.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>Some hits on its bearer heal the bearer.</summary>
[BuffKind(BuffTypeEnum.Pet_A_XiShou)]
public sealed class XiShouBuff : ShiJiChuFaBaseBuff
{
    protected override int LeastArgs => 3;

    protected override void OnInitialzeArgs() => (Type, Count, Owner) = (TriggerType.BeHitAfter, GetArgs(1), OwnerType.Self);

    protected override void Execute(ComputeContext? context, EntityBase owner)
    {
        if (Succeeds(GetArgs(0))) Heal(Entity, FightMath.ExactShare(Entity.MaxHp, GetArgs(2)), FIGHT_HUD_TYPE.XIN_YAN);
    }
}
