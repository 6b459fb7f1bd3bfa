namespace MORV.SceneExt;

/// <summary>What is known of those who came in, also after they have left.</summary>
public partial class SceneBase
{
    /// <summary>Groups that belong to one node of a chapter lie in one hundred.</summary>
    private const int GroupsOfNode = 100;

    private readonly Dictionary<long, EntityData> _EntityDataDict = [];

    /// <summary>The last monster of each kind that the chapter sent.</summary>
    private readonly Dictionary<int, EntityData> _ChapterEntityDataDict = [];
    private readonly Dictionary<long, EntityData> _EntityPortalDataDict = [];
    private EntityData? _EntityRoleData;
    private EntityData? _EntityTargetData;

    [NotForScripts]
    public bool GetEntityBornData(long gid, out EntityData? data) => _EntityDataDict.TryGetValue(gid, out data);

    [NotForScripts]
    public bool GetEntityBornData(int protoId, out EntityData? data) => _ChapterEntityDataDict.TryGetValue(protoId, out data);

    /// <summary>All of these kinds, camps and powers, and of one node's groups unless that is 0.</summary>
    [NotForScripts]
    public void GetEntityBornData(List<EntityData> list, int typeMask, int campMask, int powerMask, long selfGid, int selfCamp, int groupID)
    {
        foreach (var data in _EntityDataDict.Values)
        {
            if (EntityManager.IsTargetEntityType(typeMask, data.entityType)
                && EntityManager.IsTargetCamp(campMask, selfGid, selfCamp, data.gid, data.camp)
                && EntityManager.IsTargetPower(powerMask, data.power)
                && (groupID == 0 || (data.groupID >= groupID && data.groupID < groupID + GroupsOfNode))) list.Add(data);
        }
    }

    [NotForScripts]
    public Dictionary<long, EntityData> GetAllEntityPortal() => _EntityPortalDataDict;

    [NotForScripts]
    public bool IsEntityAlive(long gid, out EntityBase? entity)
    {
        entity = _EntityDataDict.ContainsKey(gid) ? EntityManager.Instance.GetUpdateEntity(gid) : null;
        return entity is { IsDead: false };
    }

    public bool IsEntityAlive(long gid) => IsEntityAlive(gid, out _);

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

    public void SetEntityTarget(long gid) => SetEntityTarget(EntityManager.Instance.GetUpdateEntity(gid));

    [NotForScripts]
    public EntityData? GetEntityTargetData() => _EntityTargetData;

    public EntityBase? GetEntityTarget() => _EntityTargetData is { } data ? EntityManager.Instance.GetUpdateEntity(data.gid) : null;

    protected virtual bool IsThisEntityDataNeedRecord(EntityType type) => type != EntityType.Drop;

    protected virtual void OnUpdateRoleInfo() { }

    protected virtual void OnUpdateTargetInfo() { }

    private void Record(EntityData data)
    {
        if (IsThisEntityDataNeedRecord(data.entityType)) _EntityDataDict[data.gid] = data;
        if (data.entityType == EntityType.Monster && data.chapterProtoId != 0) _ChapterEntityDataDict[data.chapterProtoId] = data;
        if (data.entityType == EntityType.Portal) _EntityPortalDataDict[data.gid] = data;
        if (data.entityType == EntityType.Role)
        {
            _EntityRoleData = data;
            OnUpdateRoleInfo();
        }
    }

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
