namespace MORV.EntityExt.Buffers;

/// <summary>
/// Turns its bearer's defence into attack for other entities. These get a shadow of the buff, which does nothing.
/// </summary>
[BuffKind(BuffTypeEnum.SkillCommon_FangZhuanGong)]
public sealed class AttrTransfer_DefToAtk_Buff : BuffBase
{
    /// <summary>The types of entities that never gain attack from this buff.</summary>
    private const int NotTypeMask = 0x7F43FF70;

    /// <summary>The numbers to which attack was added. An entity that died may be revived with them, or get new ones.</summary>
    private readonly List<FightData> _Entities = [];
    private readonly List<(long Gid, int Shadow)> shadowDatas = [];
    private int _AddValue;

    protected override int LeastArgs => 6;

    private bool IsShadow => RawData.ExtraArgs is [true, ..];

    protected override void OnActive()
    {
        if (IsShadow) return;
        var gaining = EntityManager.Instance.GetUpdateEntity(GetArgs(4) & ~NotTypeMask, GetArgs(3), GetArgs(5),
            Entity.gid, Entity.camp);
        if (gaining.Count == 0) return;
        if (!IsServerCtrl) Transfer(gaining);
        GiveShadows(gaining);
    }

    protected override void OnDeActive()
    {
        foreach (var gained in _Entities) gained.Attack -= _AddValue;
        _Entities.Clear();
        foreach (var (gid, shadow) in shadowDatas) EntityManager.Instance.GetUpdateEntity(gid)?.RemoveBuff(shadow);
        shadowDatas.Clear();
    }

    private void Transfer(List<EntityBase> gaining)
    {
        var defence = Fighter.mData?.Defence ?? 0;
        var transferred = FightMath.ExactShare(defence, GetArgs(0), GetArgs(1));
        _AddValue = FightMath.ExactShare(transferred, GetArgs(2));
        ChangeAttr(FightAttrId.PhyDef, -Math.Min(defence, transferred));
        gaining.RemoveAll(static entity => entity.IsDead || !entity.canBeFind);
        foreach (var entity in gaining)
        {
            if (entity.Charactor.mData is not { } fight) continue;
            fight.Attack += _AddValue;
            _Entities.Add(fight);
        }
    }

    private void GiveShadows(List<EntityBase> gaining)
    {
        var shadow = RawData.Clone();
        (shadow.AttackGId, shadow.IsServerCtrl, shadow.Duration, shadow.ExtraArgs) = (Entity.gid, false, int.MaxValue, [true]);
        foreach (var entity in gaining)
        {
            if (entity != Entity && BufferProcesser.AddBuffer(Entity, entity, shadow) is { } given)
                shadowDatas.Add((entity.gid, given.GId));
        }
    }
}
