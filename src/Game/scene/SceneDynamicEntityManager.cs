using System.Globalization;

namespace MORV.SceneExt;

/// <summary>
/// The entities that scripts place in maps. They are added whenever their map is entered, until the scripts remove them.
/// </summary>
[ForScripts]
public sealed class SceneDynamicEntityManager : Singleton<SceneDynamicEntityManager>
{
    /// <summary>The keys consist of module and number, as in "7_1".</summary>
    private readonly Dictionary<string, DynamicEntityParam> _dynamicDataDic = [];
    private readonly Dictionary<(int Map, string Param), Dictionary<string, DynamicEntityParam>> _dynamicDataByMapDic = [];
    private readonly Dictionary<long, DynamicEntityParam> _gidDic = [];
    private readonly Dictionary<string, long> _keyDic = [];

    public SceneDynamicEntityManager()
    {
        CoreDispatcher.AddEventListener(CoreEvent.LOGIN_RESET_LOGIN, ClearAll);
        CoreDispatcher.AddEventListener<EntityBase>(
            CoreEvent.TRIGGER_ENTER_NPC, entity => Report(CoreEvent.C2L_TRIGGER_ENTER_DYNAMIC_ENTITY, entity.gid));
        CoreDispatcher.AddEventListener<EntityBase>(
            CoreEvent.ARRIVE_DYNAMIC_ENTITY, entity => Report(CoreEvent.C2L_ARRIVE_DYNAMIC_ENTITY, entity.gid));
        CoreDispatcher.AddEventListener<long>(
            CoreEvent.ENTITY_NPC_MODEL_LOADED, gid => Report(CoreEvent.C2L_DYNAMIC_ENTITY_MODEL_LOADED, gid));
    }

    /// <summary>An entity that is known already stays as it is.</summary>
    public void AddEntity(DynamicEntityParam data)
    {
        if (!_dynamicDataDic.TryAdd(KeyOf(data), data)) return;
        if (!_dynamicDataByMapDic.TryGetValue(MapOf(data), out var here)) _dynamicDataByMapDic[MapOf(data)] = here = [];
        here[KeyOf(data)] = data;
        CoreDispatcher.Dispatch(CoreEvent.ADD_DYNAMIC_ENTITY, data);
    }

    public void RemoveEntity(int moduleId, int selfId)
    {
        if (!_dynamicDataDic.Remove(KeyOf(moduleId, selfId), out var data)) return;
        _dynamicDataByMapDic.GetValueOrDefault(MapOf(data))?.Remove(KeyOf(data));
        RemoveGid(data);
    }

    public void ClearEntityByMap(int mapId, string mapParam)
    {
        foreach (var data in GetEntityParamsByMap(mapId, mapParam)?.Values.ToArray() ?? [])
            RemoveEntity(data.moduleId, data.selfId);
    }

    public void AddGid(long gid, DynamicEntityParam data) => (_gidDic[gid], _keyDic[KeyOf(data)]) = (data, gid);

    public void RemoveGid(DynamicEntityParam data)
    {
        if (!_keyDic.Remove(KeyOf(data), out var gid)) return;
        _gidDic.Remove(gid);
        CoreDispatcher.Dispatch(CoreEvent.REMOVE_DYNAMIC_ENTITY, gid);
    }

    /// <summary>Null for a map that never had any.</summary>
    public Dictionary<string, DynamicEntityParam>? GetEntityParamsByMap(int mapId, string mapParam) =>
        _dynamicDataByMapDic.GetValueOrDefault((mapId, mapParam));

    public DynamicEntityParam? GetEntityParam(int moduleId, int selfId) =>
        _dynamicDataDic.GetValueOrDefault(KeyOf(moduleId, selfId));

    /// <summary>0 for an entity that is not in the current scene.</summary>
    public long GetGid(int moduleId, int selfId) => _keyDic.GetValueOrDefault(KeyOf(moduleId, selfId));

    public string GetGidForLua(int moduleId, int selfId) => GetGid(moduleId, selfId).ToString(CultureInfo.InvariantCulture);

    public EntityBase? GetEntityBase(int moduleId, int selfId) =>
        EntityManager.Instance.GetUpdateEntity(GetGid(moduleId, selfId));

    public void SetAnimatorState(int moduleId, int selfId, int state) => GetEntityBase(moduleId, selfId)?.SetAnimatorState(state);

    public void SetEffect(int moduleId, int selfId, int index, int effectId) =>
        GetEntityBase(moduleId, selfId)?.SetModeEffect(index, effectId, false);

    public void Say(int moduleId, int selfId, string? content) => GetEntityBase(moduleId, selfId)?.Say(content);

    /// <summary>Called when the scene is left. The entities are added again when their map is entered.</summary>
    public void ClearGidDic()
    {
        _gidDic.Clear();
        _keyDic.Clear();
    }

    public void ClearAll()
    {
        ClearGidDic();
        _dynamicDataDic.Clear();
        _dynamicDataByMapDic.Clear();
    }

    /// <summary>Reports an event only to the script module that placed the entity.</summary>
    private void Report(string whatHappened, long gid)
    {
        if (_gidDic.TryGetValue(gid, out var data)) CoreDispatcher.DispatchToLua($"{whatHappened}_{data.moduleId}", data.selfId);
    }

    private static string KeyOf(DynamicEntityParam data) => KeyOf(data.moduleId, data.selfId);

    private static string KeyOf(int moduleId, int selfId) => $"{moduleId}_{selfId}";

    private static (int, string) MapOf(DynamicEntityParam data) => (data.mapId, data.mapParam);
}
