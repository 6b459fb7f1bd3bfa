/*
 * Files each entity that AddEntity creates under its gid and, depending on its type, also as
 * chapter monster, portal or hero. Searches read only these records, while the checks for life and
 * the getters of entities also ask the EntityManager, because a record says nothing of whether its
 * entity is still there. ForgetEntities empties everything when the scene is left.
 */
namespace MORV.SceneExt;

/// <summary>Records of all entities that came into the scene, kept after they have left.</summary>
public partial class SceneBase
{
    /// <summary>
    /// A new entity with a known gid overwrites the record, as when a dead entity is replaced.
    /// </summary>
    private readonly Dictionary<long, BornEntity> _EntityDataDict = [];

    /// <summary>The last monster of each number that the chapter sent.</summary>
    private readonly Dictionary<int, BornEntity> _ChapterEntityDataDict = [];
    private readonly Dictionary<long, EntityData> _EntityPortalDataDict = [];
    private EntityData? _EntityRoleData;
    private EntityData? _EntityTargetData;

    /// <summary>
    /// An unknown gid gives a default BornEntity, whose Data is null, so the result is false.
    /// </summary>
    [NotForScripts]
    public bool GetEntityBornData(long gid, out EntityData? data) =>
        (data = _EntityDataDict.GetValueOrDefault(gid).Data) is not null;

    [NotForScripts]
    public bool GetEntityBornData(int protoId, out EntityData? data) =>
        (data = _ChapterEntityDataDict.GetValueOrDefault(protoId).Data) is not null;

    /// <summary>
    /// Finds entities by type, camp and power; with a `groupID` other than 0, only those of that node's groups.
    /// </summary>
    [NotForScripts]
    public void GetEntityBornData(List<EntityData> list, int typeMask, int campMask, int powerMask,
        long selfGid, int selfCamp, int groupID)
    {
        // The last two arguments are the first and last group of the node: if GroupsOfNode were
        // 10, a groupID of 200 would give 200 to 209.
        var filter = new BornFilter(
            typeMask, campMask, powerMask, selfGid, selfCamp, groupID, groupID + ChapterUtils.GroupsOfNode - 1);
        // Matches are appended to what the list already holds, and they include entities that are
        // dead or gone.
        foreach (var born in _EntityDataDict.Values)
            if (filter.Takes(born.Data)) list.Add(born.Data);
    }

    internal void FindBorn(List<BornEntity> list, in BornFilter filter)
    {
        foreach (var born in _EntityDataDict.Values)
            if (filter.Takes(born.Data)) list.Add(born);
    }

    internal bool FindBorn(int protoId, out BornEntity born) => _ChapterEntityDataDict.TryGetValue(protoId, out born);

    /// <summary>
    /// Hands out the dictionary itself, so callers see later portals, and see it emptied when the
    /// scene is left.
    /// </summary>
    [NotForScripts]
    public Dictionary<long, EntityData> GetAllEntityPortal() => _EntityPortalDataDict;

    /// <summary>
    /// Needs both a record and an entity that isn't dead. Types that aren't recorded, by default
    /// drops, therefore count as not alive. For a dead entity the result is false, yet `entity` may
    /// be set.
    /// </summary>
    [NotForScripts]
    public bool IsEntityAlive(long gid, out EntityBase? entity)
    {
        entity = _EntityDataDict.ContainsKey(gid) ? EntityManager.Instance.GetUpdateEntity(gid) : null;
        return entity is { IsDead: false };
    }

    public bool IsEntityAlive(long gid) => IsEntityAlive(gid, out _);

    /// <summary>
    /// True also for a gid that was never recorded or whose entity has been removed.
    /// </summary>
    public bool IsEntityDie(long gid) => !IsEntityAlive(gid);

    public EntityRole? GetEntityRole() =>
        _EntityRoleData is { } data ? EntityManager.Instance.GetUpdateEntity(data.gid) as EntityRole : null;

    [NotForScripts]
    public EntityData? GetEntityRoleData() => _EntityRoleData;

    [NotForScripts]
    public void SetEntityTarget(EntityData? data)
    {
        _EntityTargetData = data;
        OnUpdateTargetInfo();
    }

    public void SetEntityTarget(EntityBase? entity) => SetEntityTarget(entity?.entityData);

    /// <summary>
    /// A gid without an entity clears the target.
    /// </summary>
    public void SetEntityTarget(long gid) => SetEntityTarget(EntityManager.Instance.GetUpdateEntity(gid));

    [NotForScripts]
    public EntityData? GetEntityTargetData() => _EntityTargetData;

    public EntityBase? GetEntityTarget() =>
        _EntityTargetData is { } data ? EntityManager.Instance.GetUpdateEntity(data.gid) : null;

    /// <summary>
    /// Governs only the dictionary by gid; Record keeps chapter monsters, portals and the hero
    /// regardless of it.
    /// </summary>
    protected virtual bool IsThisEntityDataNeedRecord(EntityType type) => type != EntityType.Drop;

    protected virtual void OnUpdateRoleInfo() { }

    protected virtual void OnUpdateTargetInfo() { }

    /// <summary>
    /// AddEntity calls this before OnAddEntity, so overrides of that method already find the
    /// record.
    /// </summary>
    private void Record(EntityData data, EntityBase entity)
    {
        var born = new BornEntity(data, entity);
        if (IsThisEntityDataNeedRecord(data.entityType)) _EntityDataDict[data.gid] = born;
        if (data.entityType == EntityType.Monster && data.chapterProtoId != 0) _ChapterEntityDataDict[data.chapterProtoId] = born;
        if (data.entityType == EntityType.Portal) _EntityPortalDataDict[data.gid] = data;
        if (data.entityType == EntityType.Role)
        {
            _EntityRoleData = data;
            OnUpdateRoleInfo();
        }
    }

    /// <summary>
    /// Also drops the queue, the followers and the gids of local entities; a config ID left behind
    /// would make AddLocalEntity skip that entity at the next entry.
    /// </summary>
    private void ForgetEntities()
    {
        _EntityDataDict.Clear();
        _ChapterEntityDataDict.Clear();
        _EntityPortalDataDict.Clear();
        _localEntityDic.Clear();
        _followEntityList.Clear();
        _AddEntityTemp.Clear();
        _EntityRoleData = _EntityTargetData = null;
    }
}
