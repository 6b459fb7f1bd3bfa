/*
 * Acts once, on activation: it works out a share and a fixed amount of HP, then revives the dead
 * entities in range with them.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>Revives dead entities around its bearer. The caster may need a certain attribute for it.</summary>
[BuffKind(BuffTypeEnum.Rebirth)]
public sealed class RebirthBuff : LocalBuff
{
    protected override int LeastArgs => 6;

    protected override void OnActive()
    {
        var (ratio, value) = (GetArgs(3), GetArgs(4));
        if (Caster is { } caster)
        {
            var added = caster.GetAttrValue(GetArgs(5));
            // An argument 5 of 0 asks for no attribute. Without a caster this check is skipped and
            // the share stays as configured.
            if (GetArgs(5) != 0 && added == 0) return;
            ratio += added;
        }
        if (ratio <= 0 && value <= 0) return;
        var fallen = new List<EntityTargetData>();
        EntityManager.Instance.GetDieEntityListInRange(fallen, Entity.position, Entity.gid, Entity.camp,
            0, GetArgs(0), GetArgs(1), GetArgs(2));
        foreach (var target in fallen)
            Revive(target.entity, value + FightMath.ExactShare(target.entity.MaxHp, ratio), Entity.gid);
    }
}
