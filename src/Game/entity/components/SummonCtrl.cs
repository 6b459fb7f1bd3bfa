namespace MORV.EntityExt;

/// <summary>Summons helpers from the monster groups, and limits how many may live at once.</summary>
public sealed class SummonCtrl : EntityCtrlBase
{
    private const float LeastSearch = 10;

    /// <summary>Helpers of monsters don't share their master's aggro group: they get a random one from this range.</summary>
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
        // Groups of scene 0 can be summoned in every scene, other groups only in their own scene.
        Summon(data, 0);
        if (scene.sceneId != 0) Summon(data, scene.sceneId);
    }

    /// <summary>Removes the oldest helper of a group.</summary>
    public void UnSummon(int summonId)
    {
        if (summonDict.TryGetValue(summonId, out var limit)) limit.RemoveOldest();
    }

    public void OnSummonDie(int summonId, long entityGId)
    {
        if (summonDict.TryGetValue(summonId, out var limit)) limit.Forget(entityGId);
    }

    /// <summary>Gives skills without a level the level that the master has.</summary>
    public static Dictionary<int, int>? EnsureSkillLevel(Dictionary<int, int>? skills, Dictionary<int, int>? masterSkill)
    {
        // All entities made from the same row share this dictionary, so it must not be changed.
        if (skills is null || skills.Values.All(static level => level > 0)) return skills;
        var levels = new Dictionary<int, int>(skills.Count);
        foreach (var (skillId, level) in skills)
        {
            levels[skillId] = level > 0 ? level
                : masterSkill is not null && masterSkill.TryGetValue(skillId, out var own) ? own : 1;
        }
        return levels;
    }

    private void Summon(SummonData data, int sceneId)
    {
        if (ScenesManager.WrapGroupToEntityData(data.summonId, Entity.level) is not { } record) return;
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
        if (NavGround.Current is { } mesh
            && mesh.FindNearest(record.bornPos, Math.Max(data.randomRange, LeastSearch), out var ground))
        {
            var isBesideMaster = data.count > 1 || data.summonPoint != Vector3.Zero;
            // From behind a wall or a closed gate the helper could not reach the fight.
            record.bornPos = isBesideMaster && mesh.Ray(Entity.position, ground, out var edge) ? edge.Point : ground;
        }
        // A helper that died at its birth was already reported to `OnSummonDie`.
        if (scene.AddEntity(record) is { IsRegistered: true, IsDead: false } helper) LimitOf(data.summonId).Add(helper.gid);
    }

    private SummonLimit LimitOf(int summonId)
    {
        if (!summonDict.TryGetValue(summonId, out var limit)) summonDict[summonId] = limit = new SummonLimit();
        return limit;
    }

    /// <summary>The living helpers of one group, the oldest first.</summary>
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
            // First, since the removal may kill the helper, and the death changes this list, too.
            _GIdList.RemoveAt(0);
            ScenesManager.Instance.RemoveEntity(oldest);
        }
    }
}
