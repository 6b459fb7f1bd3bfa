using System.Globalization;

namespace MORV.SceneExt;

/// <summary>
/// Entities that come into the scene and leave it. Those of the map's own tables wait in a queue, and one is added a frame.
/// </summary>
public partial class SceneBase
{
    private static long _gid;

    private readonly Queue<object> _AddEntityTemp = [];

    /// <summary>Gids by the row of "SceneEntity".</summary>
    private readonly Dictionary<int, long> _localEntityDic = [];
    private bool _isFinishInitEntity;

    protected EventScope _Events { get; } = new();

    private Dictionary<string, DynamicEntityParam>? DynamicHere =>
        SceneDynamicEntityManager.Instance.GetEntityParamsByMap(sceneId, mapParam.ToString(CultureInfo.InvariantCulture));

    /// <summary>The next gid for an entity of this client: negative, since the server's are positive.</summary>
    public static long GID => --_gid;

    /// <summary>Adds every entity of the scene; null for an unknown type, and for an entity that is here already.</summary>
    [NotForScripts]
    public EntityBase? AddEntity(EntityData data)
    {
        // A listener may have left the scene while a list of entities is added. The rest would appear in the next scene.
        if (!isActive) return null;
        if (data.gid == 0) data.gid = GID;
        if (EntityManager.Instance.GetUpdateEntity(data.gid) is { } present)
        {
            // Only a dead entity is replaced by a new one of the same gid.
            if (!present.IsDead) return null;
            RemoveEntity(present);
        }
        if (EntityManager.Instance.CreateEntity(data.entityType, data.gid) is not { } entity) return null;
        entity.InitData(data);
        if (!isActive) return null;
        Record(data, entity);
        if (ScenesManager.Instance.currSceneType != SceneType.Fight && entity.entityType is EntityType.Role or EntityType.Player)
            entity.MoveSpeed = data.moveSpeedPeace;
        OnAddEntity(entity);
        return entity;
    }

    /// <summary>Kills the entity first, if it can die.</summary>
    public void RemoveEntity(EntityBase? entity)
    {
        if (entity is null) return;
        OnRemoveEntity(entity);
        if (FightHelper.CanKill(entity) && !entity.IsDead) entity.Kill();
        entity.OnDispose();
    }

    public void RemoveEntity(long gid) => RemoveEntity(EntityManager.Instance.GetUpdateEntity(gid));

    /// <summary>Adds an entity of the design tables.</summary>
    public void AddLocalEntity(ConfigSerDataSceneEntity config)
    {
        if (config.BornScene != sceneId || _localEntityDic.ContainsKey(config.ID)) return;
        var people = SceneLocalEntityManager.Instance;
        if (ScenesManager.WrapCharToEntityData(people.GetCharId(config.ID)) is not { } data) return;
        if (!string.IsNullOrEmpty(config.Name)) data.name = config.Name;
        if (data.entityType is EntityType.CityNpc or EntityType.Billboard) data.name = ProcessName(data.name);
        data.configId = config.ID;
        data.bornPos = Util.Float3ToVector3(config.BornPos);
        data.bornFace = config.BornFace;
        data.thing = config.Thing;
        data.gid = GID;
        // Before the entity is added, since scripts that hear of its plate may mark or remove the entity.
        _localEntityDic[config.ID] = data.gid;
        if (config.TeamFollowMoveSpeed > 0) AddFollower(data.gid);
        if (AddEntity(people.ProcessNpcFashion(data, config.ID)) is null) RemoveLocalEntity(config.ID);
    }

    public void RemoveLocalEntity(int configId)
    {
        if (!_localEntityDic.Remove(configId, out var gid)) return;
        RemoveFollower(gid);
        RemoveEntity(gid);
    }

    /// <summary>Adds an entity of the scripts.</summary>
    public void AddDynamicEntity(DynamicEntityParam param)
    {
        if (param.mapId != sceneId || param.mapParam != mapParam.ToString(CultureInfo.InvariantCulture)) return;
        if (DataOf(param) is not { } data) return;
        if (!string.IsNullOrEmpty(param.name)) data.name = param.name;
        data.name = ProcessName(data.name);
        if (param.title > 0) data.titles = [param.title];
        data.bornPos = param.pos = MoveManager.GetNearWalkablePoint(param.pos);
        data.bornFace = param.bornFace;
        data.gid = GID;
        (data.dynamicId, data.moduleId) = (param.selfId, param.moduleId);
        SceneDynamicEntityManager.Instance.AddGid(data.gid, param);
        AddDynamicEntityWithChildScene(data);
        AddEntity(data);
    }

    public void RemoveDynamicEntity(long gid)
    {
        if (EntityManager.Instance.GetUpdateEntity(gid) is not { } entity) return;
        RemoveDynamicEntityWithChildScene(gid);
        RemoveEntity(entity);
    }

    /// <summary>In another guild's scene all other players are enemies.</summary>
    public string? ProcessName(string? name) =>
        ScenesManager.Instance.IsInOtherGang ? $"<color=red>{name}(敌方)</color>" : name;

    public EntityBase? GetLocalEntityByConfigId(int configId) =>
        _localEntityDic.TryGetValue(configId, out var gid) ? EntityManager.Instance.GetUpdateEntity(gid) : null;

    public long GetLocalEntityGidStringByConfigId(int configId) => _localEntityDic.GetValueOrDefault(configId);

    /// <summary>Turns an entity back to its first facing.</summary>
    public void ResetLocalEntityRotate(int configId) => GetLocalEntityByConfigId(configId)?.RotateResetImme();

    /// <summary>
    /// Moves an NPC along the server's patrol; ignored while the player is a team's captain, since the NPC may follow the team.
    /// </summary>
    [NotForScripts]
    public void SyncPatrol(m_map_npc_move_toc toc)
    {
        if (!CityModel.Instance.IamLeader() && GetLocalEntityByConfigId(toc.npc_id) is EntityNPC npc)
            npc.SyncPatrol(toc.x, toc.y, toc.z);
    }

    /// <summary>
    /// Adds an entity from the queue, unless it was removed from there meanwhile. Scenes with other queued records override this.
    /// </summary>
    protected virtual void AddEntityByObject(object waiting)
    {
        if (waiting is ConfigSerDataSceneEntity config)
        {
            if (SceneLocalEntityManager.Instance.GetConfigsByMap(sceneId)?.Contains(config) == true) AddLocalEntity(config);
        }
        else if (waiting is DynamicEntityParam param && DynamicHere?.ContainsValue(param) == true
            && SceneDynamicEntityManager.Instance.GetGid(param.moduleId, param.selfId) == 0)
        {
            // Removed and added again meanwhile, the entity may be here already.
            AddDynamicEntity(param);
        }
    }

    protected void AddToLine(object waiting) => _AddEntityTemp.Enqueue(waiting);

    protected virtual void OnAddEntity(EntityBase entity) { }

    protected virtual void OnRemoveEntity(EntityBase entity) { }

    protected virtual void AddDynamicEntityWithChildScene(EntityData data) { }

    protected virtual void RemoveDynamicEntityWithChildScene(long gid) { }

    /// <summary>Adds the listeners to `_Events`, which removes them when the scene is left.</summary>
    protected virtual void AddEventListener()
    {
        _Events.Listen<ConfigSerDataSceneEntity>(CoreEvent.ADD_LOACAL_ENTITY, AddLocalEntity);
        _Events.Listen<int>(CoreEvent.REMOVE_LOACAL_ENTITY, RemoveLocalEntity);
        _Events.Listen<DynamicEntityParam>(CoreEvent.ADD_DYNAMIC_ENTITY, AddDynamicEntity);
        _Events.Listen<long>(CoreEvent.REMOVE_DYNAMIC_ENTITY, RemoveDynamicEntity);
    }

    private void RemoveEventListener() => _Events.Clear();

    private void InitLocalEntity()
    {
        foreach (var config in SceneLocalEntityManager.Instance.GetConfigsByMap(sceneId) ?? []) AddToLine(config);
    }

    private void InitDynamicEntity()
    {
        if (_loadingData.sceneType != SceneType.City) return;
        foreach (var param in DynamicHere?.Values ?? Enumerable.Empty<DynamicEntityParam>()) AddToLine(param);
    }

    /// <summary>Whether all entities that the scene starts with are there, with their looks loaded.</summary>
    internal bool HasAllEntities => _isFinishInitEntity && _AddEntityTemp.Count == 0 && EntityManager.Instance.HaveLooksArrived;

    private void AddWaitingEntity()
    {
        if (_AddEntityTemp.TryDequeue(out var waiting))
        {
            AddEntityByObject(waiting);
        }
        else if (!_isFinishInitEntity)
        {
            _isFinishInitEntity = true;
            CoreDispatcher.DispatchToLua(CoreEvent.SCENE_ENTITY_INIT_FINISH, sceneId);
        }
    }

    private static EntityData? DataOf(DynamicEntityParam param)
    {
        if (param.charId >= 1)
        {
            if (ScenesManager.WrapCharToEntityData(param.charId) is not { } known) return null;
            known.name = ScenesManager.GetConfigChar(param.charId)!.Name;
            return known;
        }
        var data = new EntityData
        {
            entityType = EntityType.CityNpc,
            bodySize = param.bodySize,
            boxSize = param.boxSize,
            isShadow = 1,
        };
        if (param.lookDataForLua is { } look)
            LookManager.Instance.SetEntityDataFashion(data, LookManager.Instance.GetLookDataByDataForLua(look));
        return data;
    }
}
