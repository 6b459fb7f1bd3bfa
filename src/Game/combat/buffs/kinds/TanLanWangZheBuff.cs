/*
 * Counts hits in `Before` and raises `DmgAddx` for the one that brings the count to argument 0;
 * `After` takes the bonus back. With 3 as argument 0, the third and sixth hits are stronger.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>After a number of hits the next one is stronger.</summary>
[BuffKind(BuffTypeEnum.Pet_A_TanLanWangZhe)]
public sealed class TanLanWangZheBuff : HitBuff
{
    private int Counter;
    private ComputeContext? stronger;

    protected override int LeastArgs => 2;

    protected override void Before(ComputeContext context, List<EntityBase> defs)
    {
        if (!context.MaybeDoDamage || defs.Count == 0 || ++Counter != GetArgs(0)) return;
        (Counter, stronger) = (0, context);
        ChangeAttr(FightAttrId.DmgAddx, GetArgs(1));
    }

    protected override void After(ComputeContext context)
    {
        // Another hit that finishes first must leave the bonus in place.
        if (context != stronger) return;
        stronger = null;
        TakeBack();
        VisionProcesser.PopHpDam(Entity.gid, Entity, 0, FIGHT_HUD_TYPE.JING_MIAO);
    }

    protected override void OnActive()
    {
        (Counter, stronger) = (0, null);
        base.OnActive();
    }
}
