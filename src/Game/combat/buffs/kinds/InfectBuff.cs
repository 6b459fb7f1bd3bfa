namespace MORV.EntityExt.Buffers;

/// <summary>Copies the caster's buffs with one id from the target that a chained hit jumped from.</summary>
[BuffKind(BuffTypeEnum.Infect)]
public sealed class InfectBuff : LocalBuff
{
    protected override int LeastArgs => 1;

    protected override void OnActive()
    {
        if (GetObjectArgs<EntityBase>(0) is not { } source || source == Entity
            || GetObjectArgs<ConfSkillLevel>(1) is not { } skill || Caster is not { } caster) return;
        var buffs = new List<BuffBase>();
        source.GetBuffers(buffs, caster, GetArgs(0));
        foreach (var buff in buffs)
        {
            var copy = buff.RawData.Clone();
            copy.Skill = skill;
            Entity.AttackBuffer(caster, copy);
        }
    }
}
