/*
 * Ties buffs of one skill level to a trigger box. InitDataByType sets up the box, caster, skill
 * level and optional effect; OnBoxEnter and OnBoxExit then react to colliders, and disposal undoes
 * what is left. They share _ApplyBufferDict, which notes what this area gave to whom. Under server
 * control, both callbacks return at once.
 */
using System.Globalization;

namespace MORV.EntityExt;

/// <summary>
/// An area that gives its buffs to the entities in it, and removes them when an entity leaves or the area ends.
/// </summary>
public sealed class EntitySceneBuff : EntityBase
{
    /// <summary>
    /// Holds only buffs that AddBuffer returned, so that leaving removes exactly these by GId and
    /// not others that the visitor has.
    /// </summary>
    private readonly Dictionary<EntityBase, List<BuffData>> _ApplyBufferDict = [];
    private EntityInfo? owner;
    private long _EffectGid;
    private ConfSkillLevel? _ConfSkill;
    private int _ConfigId;

    /// <summary>The caster may have only a limited number of areas with the same id.</summary>
    public int LimitId { get; private set; }

    public override void OnBoxEnter(Collider other)
    {
        if (isServerCtrl || Visitor(other) is not { IsDead: false } visitor
            || _ConfSkill?.GetBuffer(_ConfigId) is not { } buffs) return;
        // The camp check and AddBuffer need the caster, so without one the area gives nothing.
        if ((EntityBase?)owner is not { } caster) return;
        foreach (var buff in buffs)
        {
            // An invincible visitor still gets buffs marked IgnoreGod; the power and camp masks
            // apply to them too.
            if ((visitor.IsInvincible && !buff.IgnoreGod) || !EntityManager.IsTargetPower(buff.PowerMask, visitor.power)
                || !EntityManager.IsTargetCamp(buff.CampMask, caster.gid, caster.camp, visitor.gid, visitor.camp)) continue;
            if (BufferProcesser.AddBuffer(caster, _ConfSkill, visitor, buff.BufferId, int.MaxValue) is not { } given) continue;
            if (!_ApplyBufferDict.TryGetValue(visitor, out var list)) _ApplyBufferDict[visitor] = list = [];
            list.Add(given);
        }
    }

    public override void OnBoxExit(Collider other)
    {
        // Unlike entering, leaving doesn't ask whether the visitor is dead; one without an entry
        // is ignored.
        if (isServerCtrl || Visitor(other) is not { } visitor || !_ApplyBufferDict.Remove(visitor, out var given)) return;
        foreach (var buff in given) visitor.RemoveBuff(buff.GId);
    }

    protected override void InitDataByType(EntityData data)
    {
        BoxCtrl!.InitBoxCtrl(data.boxSize, OnBoxEnter, null, OnBoxExit, isTrigger: true, isScriptEnabled: true);
        var caster = EntityManager.Instance.GetUpdateEntity(data.ownerId);
        owner = caster is null ? null : new EntityInfo(caster);
        var (skillId, level) = data.skill?.FirstOrDefault() ?? default;
        _ConfSkill = SkillCfgMgr.Instance.FindSkillCfg(skillId, level);
        (_ConfigId, LimitId) = (ReadThing(0), ReadThing(1));
        // Without a model the area still gives buffs, only unseen.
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

    /// <summary>
    /// The collider's object name is read as a gid: "1024" finds entity 1024, while a name that is
    /// no whole number gives null.
    /// </summary>
    private static EntityBase? Visitor(Collider other) =>
        other is CapsuleController
        && long.TryParse(other.Object.Name, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var id)
            ? EntityManager.Instance.GetUpdateEntity(id) : null;

    /// <summary>
    /// With thing ["12", "3"], _ConfigId is 12 and LimitId 3; a missing or unreadable text gives 0.
    /// </summary>
    private int ReadThing(int place) =>
        entityData.thing is { } texts && texts.Length > place
        && int.TryParse(texts[place], CultureInfo.InvariantCulture, out var value)
            ? value : 0;

    private void ClearAllApplyBuffer()
    {
        foreach (var (visitor, given) in _ApplyBufferDict)
        {
            foreach (var buff in given)
            {
                // An interrupted buff still hits at its end, and that is now: an area may follow whose buffs it would keep out.
                visitor.GetBuffer(buff.GId)?.SetInterrupt();
                visitor.RemoveBuff(buff.GId);
            }
        }
        _ApplyBufferDict.Clear();
    }
}
