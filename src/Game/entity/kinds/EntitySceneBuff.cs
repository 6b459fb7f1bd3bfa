using System.Globalization;

namespace MORV.EntityExt;

/// <summary>
/// An area that gives its buffs to the entities in it, and removes them when an entity leaves or the area ends.
/// </summary>
public sealed class EntitySceneBuff : EntityBase
{
    /// <summary>The entities in the area by their gids, dead ones too, and the buffs that the area gave them.</summary>
    private readonly Dictionary<long, List<BuffData>> _ApplyBufferDict = [];
    private EntityInfo? owner;
    private long _EffectGid;
    private ConfSkillLevel? _ConfSkill;
    private int _ConfigId;

    /// <summary>The caster may have only a limited number of areas with the same id.</summary>
    public int LimitId { get; private set; }

    public override void OnBoxEnter(Collider other)
    {
        if (isServerCtrl || EntityManager.Instance.GetUpdateEntity(GidOf(other)) is not { } visitor) return;
        _ApplyBufferDict.TryAdd(visitor.gid, []);
        Give(visitor);
    }

    public override void OnBoxExit(Collider other)
    {
        // Also for an entity that has left the scene, since it may return elsewhere.
        var gid = GidOf(other);
        if (_ApplyBufferDict.Remove(gid, out var given)) TakeBack(gid, given);
    }

    /// <summary>
    /// Lets the areas around an entity give their buffs again: all of them, or only those like one that has just ended.
    /// </summary>
    internal static void GiveAgain(EntityBase visitor, BuffData? ended = null)
    {
        foreach (var area in EntityManager.Instance.GetUpdateEntity(1 << (int)EntityType.SceneBuff, -1, -1, 0, 0))
            ((EntitySceneBuff)area).Give(visitor, ended);
    }

    protected override void InitDataByType(EntityData data)
    {
        BoxCtrl!.InitBoxCtrl(data.boxSize, OnBoxEnter, null, OnBoxExit, isTrigger: true, isScriptEnabled: true);
        var caster = EntityManager.Instance.GetUpdateEntity(data.ownerId);
        owner = caster is null ? null : new EntityInfo(caster);
        var (skillId, level) = data.skill?.FirstOrDefault() ?? default;
        _ConfSkill = SkillCfgMgr.Instance.FindSkillCfg(skillId, level);
        (_ConfigId, LimitId) = (ReadThing(0), ReadThing(1));
        if (data.modelId <= 0) return;
        var effect = EffectManager.Instance.CreateEffect();
        _EffectGid = effect.gid;
        effect.OnStart(new EffectStartData
        {
            effectId = data.modelId,
            casterGid = gid,
            playTime = float.MaxValue,
            isFollowEffectPoint = true,
            timeSpace = caster?.GetTimeSpace(),
        }, transform);
    }

    protected override void OnDisposeByType()
    {
        ClearAllApplyBuffer();
        EffectManager.Instance.GetUpdateEffect(_EffectGid)?.OnDispose();
        _EffectGid = 0;
    }

    /// <summary>0 for a collider that isn't the body of an entity.</summary>
    private static long GidOf(Collider other) => other is CapsuleController ? EntityManager.GidOf(other.Object) ?? 0 : 0;

    private int ReadThing(int place) =>
        entityData.thing is { } texts && texts.Length > place
        && int.TryParse(texts[place], CultureInfo.InvariantCulture, out var value)
            ? value : 0;

    private static void TakeBack(long gid, List<BuffData> given, bool isOver = false)
    {
        if (EntityManager.Instance.GetUpdateEntity(gid) is not { } visitor) return;
        foreach (var buff in given)
        {
            if (visitor.GetBuffer(buff.GId) is not { } left) continue;
            // An interrupted buff still hits at its end.
            if (isOver) left.SetInterrupt();
            visitor.RemoveBuff(buff.GId);
            // Where two areas overlap, the buff of one may have kept out that of the other.
            GiveAgain(visitor, buff);
        }
    }

    private void Give(EntityBase visitor, BuffData? ended = null)
    {
        if (visitor.IsDead || !_ApplyBufferDict.TryGetValue(visitor.gid, out var given)
            || _ConfSkill?.GetBuffer(_ConfigId) is not { } buffs || (EntityBase?)owner is not { } caster) return;
        // The area's own buff of that kind may still be there.
        if (given.Exists(buff => buff.BaseConf == ended?.BaseConf && visitor.GetBuffer(buff.GId) is not null)) return;
        foreach (var buff in buffs)
        {
            if ((ended is not null && ended.BaseConf.ID != BuffHelper.ToBaseId(buff.BufferId))
                || (visitor.IsInvincible && !buff.IgnoreGod) || !EntityManager.IsTargetPower(buff.PowerMask, visitor.power)
                || !EntityManager.IsTargetCamp(buff.CampMask, caster.gid, caster.camp, visitor.gid, visitor.camp)) continue;
            if (BufferProcesser.AddBuffer(caster, _ConfSkill, visitor, buff.BufferId, int.MaxValue) is { } added)
                given.Add(added);
        }
        // Damage that the hit of a buff throws back at the caster may have ended the area.
        if (!IsRegistered) TakeBack(visitor.gid, given);
    }

    private void ClearAllApplyBuffer()
    {
        foreach (var (gid, given) in _ApplyBufferDict) TakeBack(gid, given, isOver: true);
        _ApplyBufferDict.Clear();
    }
}
