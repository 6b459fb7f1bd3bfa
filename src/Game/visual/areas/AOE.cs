namespace MORV.EntityExt;

/// <summary>
/// An area that hits the entities in it, once or several times. It stays where it was opened, or follows its caster.
/// </summary>
public sealed class AOE : IRunning
{
    private const int Over = int.MaxValue / 2;

    private readonly List<EntityTargetData> found = [];
    private AOEStartData _AOEStartData;
    private AOELocation place;
    private long _EffectGid;

    /// <summary>Seconds until the next hit, and the number of hits so far.</summary>
    private float _Tick;
    private int _Count;

    public long gid { get; private set; }

    long IRunning.gid
    {
        get => gid;
        set => gid = value;
    }

    public bool IsRunning { get; private set; }

    public int camp => _AOEStartData.casterCamp;

    public long casterGId => _AOEStartData.casterGid;

    public bool isFixedLocation => _AOEStartData.fixedLocation is not null;

    /// <summary>Setting this ends a running area with one last hit.</summary>
    public bool isFinish
    {
        get => !IsRunning;
        set
        {
            if (value && IsRunning) (_Tick, _Count) = (0, Over);
        }
    }

    private SkillEventAOE Node => _AOEStartData.skillEventAOE;

    public void OnStart(AOEStartData data)
    {
        (_AOEStartData, _Tick, _Count, IsRunning) = (data, 0, 0, true);
        AOEManager.Instance.Add(this);
        if (data.fixedLocation is { } location) place = Shifted(location);
        else if (EntityManager.Instance.GetUpdateEntity(data.casterGid) is { } caster) place = PlaceAt(caster);
        StartEffect();
    }

    void IRunning.OnUpdate(float deltaTime)
    {
        var caster = EntityManager.Instance.GetUpdateEntity(casterGId);
        _Tick -= caster is not null && _AOEStartData.timeSpace is { } pace ? pace.DeltaTime : deltaTime;
        if (_Tick > 0) return;
        _Tick = Node.hitInteval;
        _Count++;
        // If the caster has left the scene, the area stays where it is.
        if (!isFixedLocation && caster is not null) place = PlaceAt(caster);
        if (caster is not null && !FightHelper.CheckNonFightEntity(caster) && Node.ConfigIds.Length > 0) Hit();
        // The hit may have ended the whole scene.
        if (IsRunning && _Count >= Node.hitTimes) OnDispose();
    }

    public void OnDispose()
    {
        if (!IsRunning) return;
        IsRunning = false;
        EffectManager.Instance.GetUpdateEffect(_EffectGid)?.OnDispose();
        (_EffectGid, _AOEStartData) = (0, default);
    }

    private void Hit()
    {
        ref readonly var data = ref _AOEStartData;
        found.Clear();
        EntityManager.Instance.GetEntityListInArea(
            found, Node.shape, casterGId, camp, place.position, place.forward, EntityCampMask.All, -1);
        if (data.SingleTargetGID != 0)
        {
            var single = data.SingleTargetGID;
            found.RemoveAll(target => target.entity.gid != single);
            // If the caster itself is the target, it is hit only once.
            if (data.SingleTargetAndSelf && (single != casterGId || found.Count == 0)
                && EntityManager.Instance.GetUpdateEntity(casterGId) is { } caster)
                found.Add(new EntityTargetData(caster, caster.forward, 0));
        }
        else if (data.ignoreTrigger)
        {
            var trigger = data.trigger;
            found.RemoveAll(target => target.entity == trigger);
        }
        if (found.Count == 0) return;
        SkillProcesser.OnBeginHit(
            casterGId, data.skillId, data.skillLv, place.position, place.forward, Node.ConfigIds, Node.GetHitEffectData(),
            data.trigger, data.sourceType, data.sourceType == DamageSourceType.DuBao ? data.ExtDuBaoDamage : 0);
        SkillProcesser.OnHit(found);
        SkillProcesser.OnEndHit();
    }

    private AOELocation PlaceAt(EntityBase caster)
    {
        var point = caster.GetEffectPoint(Node.effectPoint);
        return Shifted(new AOELocation(point?.Position ?? caster.position, point?.Forward ?? caster.forward));
    }

    private AOELocation Shifted(AOELocation from)
    {
        var way = Node.relativeAngle % 360 == 0 ? from.forward
            : Vector3.Transform(from.forward, Space.FromAngles(0, Node.relativeAngle, 0));
        return new AOELocation(from.position + Vector3.Transform(Node.relativePoint, Space.LookRotation(way)), way);
    }

    private void StartEffect()
    {
        var id = _AOEStartData.aoeEffectId > 0 ? _AOEStartData.aoeEffectId : Node.effectId;
        if (id < 1) return;
        var lifetime = _AOEStartData.aoeEffectPlayTime;
        var effect = EffectManager.Instance.CreateEffect();
        effect.OnStart(new EffectStartData
        {
            effectId = id,
            casterGid = isFixedLocation ? 0 : casterGId,
            playTime = lifetime > 0 ? lifetime : float.MaxValue,
            effectPoint = Node.effectPoint,
            isFollowEffectPoint = Node.isFollowEffectPoint,
            relativeAngle = isFixedLocation ? 0 : Node.relativeAngle,
            relativePoint = isFixedLocation ? Vector3.Zero : Node.relativePoint,
            initPoint = isFixedLocation ? place.position : null,
            initDir = isFixedLocation ? place.forward : null,
        });
        // An effect with a play time of its own ends by itself.
        if (lifetime <= 0) _EffectGid = effect.gid;
    }
}

/// <summary>The caster, the event and the place of an area.</summary>
public record struct AOEStartData
{
    public int skillId;
    public int skillLv;
    public long casterGid;
    public int casterCamp;
    public SkillEventAOE skillEventAOE;
    public ITimeSpace? timeSpace;

    /// <summary>Null for an area that follows its caster.</summary>
    public AOELocation? fixedLocation;

    /// <summary>Replaces the effect of the event; 0 for no replacement.</summary>
    public int aoeEffectId;

    /// <summary>The seconds for which the effect plays; 0 for as long as the area exists.</summary>
    public float aoeEffectPlayTime;

    /// <summary>The entity that triggered the area, such as the bearer of a buff, and whether the area spares it.</summary>
    public EntityBase? trigger;
    public bool ignoreTrigger;
    public DamageSourceType sourceType;
    public int ExtDuBaoDamage;

    /// <summary>The only entity that the area may hit; 0 for all.</summary>
    public long SingleTargetGID;
    public bool SingleTargetAndSelf;
}

public readonly record struct AOELocation(Vector3 position, Vector3 forward);
