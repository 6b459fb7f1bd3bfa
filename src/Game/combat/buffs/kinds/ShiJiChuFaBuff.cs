namespace MORV.EntityExt.Buffers;

/// <summary>Gives buffs each time it is triggered.</summary>
[BuffKind(BuffTypeEnum.Skill_Passive_ShiJiChuFa)]
public sealed class ShiJiChuFaBuff : ShiJiChuFaBaseBuff
{
    protected override int LeastArgs => 3;

    protected override void Execute(ComputeContext? context, EntityBase owner) => GrantAll(owner, 3);
}
