/*
 * Moves damage from a target to the entity linked by mTransfer, or spreads it over
 * mLifeShareMembers. ComputeDamageTransfer picks the way and lowers the caller's damage to what
 * the target keeps; the rest becomes ExtDamageResults in the context. Life sharing also records
 * its shares in SharedDamage, so that later damage of the same hit starts from the HP that will be
 * left.
 */
namespace MORV.EntityExt;

/// <summary>
/// Damage that other entities take: one that takes it in place of the target, or all that share HP with the target.
/// </summary>
public static partial class ComputePipeline
{
    /// <summary>
    /// Scratch list for one ComputeLifeShare call at a time; DropOf needs it filled and sorted by
    /// falling HP.
    /// </summary>
    private static readonly List<ShareUnit> ShareUnits = [];

    public static void ComputeDamageTransfer(ComputeContext context, EntityBase def, ref int damage)
    {
        var own = def.Charactor;
        if (damage <= 0 || own.mTransfer <= 0 || EntityManager.Instance.GetUpdateEntity(own.mTransfer) is not { } transfer)
            return;
        if (own.mTransferToLifeShare && transfer.GetAttrValue(FightAttrId.LifeShare) > 0)
        {
            if (own.mLifeShareMembers is { Count: > 0 } members) ComputeLifeShare(context, def, members, ref damage);
        }
        else if (transfer != def && !transfer.IsDead)
        {
            ComputeTransfer(context, transfer, def, ref damage);
        }
    }

    private static void ComputeTransfer(ComputeContext context, EntityBase transfer, EntityBase def, ref int damage)
    {
        var ratio = transfer.GetAttrValue(FightAttrId.TransferAddx) + def.Charactor.mAttrTransfer[0];
        var flat = transfer.GetAttrValue(FightAttrId.TransferAdd);
        if (transfer.Charactor.mStateTianShenShouHu != 0)
        {
            ratio += transfer.GetAttrValue(FightAttrId.GodTransferAddx);
            flat += transfer.GetAttrValue(FightAttrId.GodTransferAdd);
        }
        // For damage 200, flat 10 and a ratio of 30%, 70 move and the target keeps 130. With a
        // reduction of 5 plus a tenth of 70, the other entity takes 70 - 12 = 58.
        var moved = flat + FightMath.Share(damage, ratio);
        damage = Math.Max(0, damage - moved);
        var reduction = Math.Max(0, transfer.GetAttrValue(FightAttrId.TransferDamageRed)
            + FightMath.Share(moved, transfer.GetAttrValue(FightAttrId.TransferDamageRedx)));
        var result = context.AddExtDamageResult(def, transfer, FormulaConst.Damage_Flag_Transfer, moved - reduction);
        // Based on the amount before the reduction.
        result.Clear = ClearingOf(transfer, moved);
    }

    /// <summary>Lowers the highest HP of the group first, so that its members end up as equal as possible.</summary>
    private static void ComputeLifeShare(ComputeContext context, EntityBase def, List<long> members, ref int damage)
    {
        ShareUnits.Clear();
        for (var i = 0; i < members.Count; i++)
        {
            // Entities that are linked both ways are listed twice.
            if (members.IndexOf(members[i]) == i
                && EntityManager.Instance.GetUpdateEntity(members[i]) is { IsDead: false } entity)
            {
                ShareUnits.Add(new ShareUnit(entity, entity.Hp - context.SharedDamage.GetValueOrDefault(entity.gid)));
            }
        }
        if (ShareUnits.Count == 0) return;
        ShareUnits.Sort(static (a, b) => b.Hp.CompareTo(a.Hp));
        var (top, drop) = (ShareUnits[0].Hp, DropOf(damage));
        // The target keeps damage only if the loop reaches it with a share of its own.
        damage = 0;
        foreach (var (entity, hp) in ShareUnits)
        {
            // HP of 100, 80 and 30 with damage 50 give a drop of 35 and shares of 35, 15 and -15,
            // leaving 65, 65 and 30. The order by HP means that nobody after the first share of 0
            // or less has one.
            var share = drop + hp - top;
            if (share <= 0) break;
            context.SharedDamage[entity.gid] = context.SharedDamage.GetValueOrDefault(entity.gid) + share;
            if (entity == def) damage = share;
            else
            {
                var result = context.AddExtDamageResult(null, entity, FormulaConst.Damage_Flag_LifeShare, share);
                result.Clear = ClearingOf(entity, share);
            }
        }
    }

    /// <summary>How far the highest HP must fall until all damage is dealt.</summary>
    private static int DropOf(int damage)
    {
        var (level, drop, left) = (ShareUnits[0].Hp, 0, damage);
        for (var above = 1; above < ShareUnits.Count; above++)
        {
            var next = ShareUnits[above].Hp;
            // The damage that brings all units above down to the next one's HP; long, because the
            // product can exceed an int.
            var need = (long)above * (level - next);
            if (left <= need) return drop + (int)MathF.Ceiling(left / (float)above);
            (drop, left, level) = (drop + level - next, (int)(left - need), next);
        }
        // Rounding up never deals too little, but can deal slightly more: 10 damage on three equal
        // units costs each 4, 12 in all.
        return drop + (int)MathF.Ceiling(left / (float)ShareUnits.Count);
    }

    private static int ClearingOf(EntityBase entity, int damage) => entity.GetAttrValue(FightAttrId.TransferClearAdd)
        + FightMath.Share(damage, entity.GetAttrValue(FightAttrId.TransferClearAddx));

    /// <summary>
    /// Hp is what remains after the damage already recorded in SharedDamage, so it can be lower
    /// than Entity.Hp.
    /// </summary>
    private readonly record struct ShareUnit(EntityBase Entity, int Hp);
}
