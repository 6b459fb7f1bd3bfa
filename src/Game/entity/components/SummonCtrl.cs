namespace MORV.EntityExt;

/// <summary>Calls helpers from the monster groups and keeps to how many may live at once.</summary>
public sealed class SummonCtrl : EntityCtrlBase
{
    private const float LeastSearch = 10;

    /// <summary>A monster's helpers fight for themselves, under a number of their own.</summary>
    private const int FirstOwnGroup = 1000000;
    private const int EndOfOwnGroups = 1999999;

    private readonly Dictionary<int, SummonLimit> summonDict = [];

    public override void OnReset() => summonDict.Clear();

    public override void OnUpdate(float deltaTime) { }

    public void SetLimit(int summonId, int max) => LimitOf(summonId).max = max;

    public bool CanSummon(int summonId) => !summonDict.TryGetValue(summonId, out var limit) || limit.CanSummon();

    public void Summon(SummonData data)
    {
        if (ScenesManager.Instance.currentScene is not { } scene) return;
        SetLimit(data.summonId, data.max);
        // Groups of scene 0 come in every scene, the others in their own.
        Summon(data, 0);
        if (scene.sceneId != 0) Summon(data, scene.sceneId);
    }

    /// <summary>Sends the oldest one away.</summary>
    public void UnSummon(int summonId)
    {
        if (summonDict.TryGetValue(summonId, out var limit)) limit.RemoveOldest();
    }

    public void OnSummonDie(int summonId, long entityGId)
    {
        if (summonDict.TryGetValue(summonId, out var limit)) limit.Forget(entityGId);
    }

    /// <summary>Skills without a level of their own get the master's.</summary>
    public static Dictionary<int, int>? EnsureSkillLevel(Dictionary<int, int>? skills, Dictionary<int, int>? masterSkill)
    {
        // All who are made from a row share its map.
        if (skills is null || skills.Values.All(static level => level > 0)) return skills;
        var levels = new Dictionary<int, int>(skills.Count);
        foreach (var (skillId, level) in skills)
            levels[skillId] = level > 0 ? level : masterSkill is not null && masterSkill.TryGetValue(skillId, out var own) ? own : 1;
        return levels;
    }

    private void Summon(SummonData data, int sceneId)
    {
        if (ScenesManager.Instance.WrapGroupToEntityData(data.summonId, Entity.level) is not { } record) return;
        if (ScenesManager.Instance.GetConfigCopy(record.configId) is not { } row || row.SceneID != sceneId) return;
        var master = Entity.entityData;
        (record.masterGId, record.camp, record.summonId) = (Entity.gid, master.camp, data.summonId);
        record.aiAggroGroupId = Entity.entityType == EntityType.Monster
            ? RandomSource.Range(FirstOwnGroup, EndOfOwnGroups) : master.aiAggroGroupId;
        record.skill = EnsureSkillLevel(record.skill, master.skill);
        record.initiativeSkill = EnsureSkillLevel(record.initiativeSkill, master.skill);
        record.passiveSkill = EnsureSkillLevel(record.passiveSkill, master.skill);
        if (data.count == 1 && data.summonPoint != Vector3.Zero)
            record.bornPos = Entity.position + Vector3.Transform(data.summonPoint, Space.LookRotation(Entity.forward));
        for (var i = 0; i < data.count; i++)
        {
            if (!CanSummon(data.summonId) && data.Mode == 0) UnSummon(data.summonId);
            if (!CanSummon(data.summonId)) return;
            var one = record;
            if (data.count > 1)
            {
                one = record.Clone();
                one.gid = 0;
                one.bornPos = Entity.position + RandomSource.OnUnitSphere * data.randomRange;
            }
            Create(data, one);
        }
    }

    private void Create(SummonData data, EntityData record)
    {
        if (ScenesManager.Instance.currentScene is not { } scene) return;
        if (NavGround.Current is { } mesh && mesh.FindNearest(record.bornPos, Math.Max(data.randomRange, LeastSearch), out var ground))
            record.bornPos = ground;
        // One that fell at its birth has told of it already.
        if (scene.AddEntity(record) is { IsRegistered: true, IsDead: false } helper) LimitOf(data.summonId).Add(helper.gid);
    }

    private SummonLimit LimitOf(int summonId)
    {
        if (!summonDict.TryGetValue(summonId, out var limit)) summonDict[summonId] = limit = new SummonLimit();
        return limit;
    }

    /// <summary>Who lives of one group, the oldest first.</summary>
    private sealed class SummonLimit
    {
        private readonly List<long> _GIdList = [];

        public int max = int.MaxValue;

        public bool CanSummon() => _GIdList.Count < max;

        public void Add(long gid) => _GIdList.Add(gid);

        public void Forget(long gid) => _GIdList.Remove(gid);

        public void RemoveOldest()
        {
            if (_GIdList.Count == 0) return;
            var oldest = _GIdList[0];
            // Its removal may kill it, which tells this list too.
            _GIdList.RemoveAt(0);
            ScenesManager.Instance.RemoveEntity(oldest);
        }
    }
}
