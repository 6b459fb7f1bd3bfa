namespace MORV.EntityExt.Buffers;

/// <summary>Gives the master some of its bearer's armor, but never the last of it.</summary>
[BuffKind(BuffTypeEnum.Pet_B6_WuXieKeJi)]
public sealed class WuXieKeJiBuff : ShiJiChuFaBaseBuff
{
    protected override int LeastArgs => 4;

    protected override void OnInitialzeArgs() => (Type, Count, Owner) = ((TriggerType)GetArgs(0), 1, OwnerType.Owner);

    protected override void Execute(ComputeContext? context, EntityBase owner)
    {
        if (!Succeeds(GetArgs(1)) || Entity.Armor <= 1) return;
        var amount = Math.Min(GetArgs(3) + FightMath.ExactShare(Entity.MaxArmor, GetArgs(2)), Entity.Armor - 1);
        Entity.SetArmor(-amount);
        owner.SetArmor(amount);
    }
}
