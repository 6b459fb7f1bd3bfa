namespace MORV.EntityExt.Buffers;

/// <summary>Gives buffs when a pet is called into the fight, is sent away, or dies.</summary>
[BuffKind(BuffTypeEnum.Skill_Passive_PetEvent)]
public sealed class PetEventBuff : PetEventBaseBuff
{
    protected override int LeastArgs => 2;

    protected override void Execute(EntityBase owner) => GrantAll(owner, 2);
}
