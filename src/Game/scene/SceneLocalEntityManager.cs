/*
 * Keeps the "SceneEntity" rows that are placed now in two indexes, one by map and one by map and
 * entity type, and beside them the player looks, keyed by the NPC's row id. The constructor and
 * each login reset fill the indexes with the rows whose `AutoLoad` is 0; scripts then add and
 * remove further rows, and events tell the listeners. `SetNpcFashionData` stores looks and
 * repaints the NPCs that already stand in the scene, while `ProcessNpcFashion` puts a stored look
 * into an entity record that is handed to it.
 */
namespace MORV.SceneExt;

/// <summary>
/// The NPCs that the design tables place in each map: their entities, and the players whose looks some of them show.
/// </summary>
[ForScripts]
public sealed class SceneLocalEntityManager : Singleton<SceneLocalEntityManager>
{
    private const int FirstHeroType = 10001;

    private readonly Dictionary<int, p_npc_fashion> _npcFashionDic = [];
    /// <summary>
    /// The two indexes hold the same rows: `OnAddEntity` tests only this one for duplicates and
    /// then writes both, so a row must not enter one of them alone.
    /// </summary>
    private readonly Dictionary<int, List<ConfigSerDataSceneEntity>> _entityConfigListByMap = [];
    private readonly Dictionary<(int Map, EntityType Type), List<ConfigSerDataSceneEntity>> _entityConfigListByType = [];
    private ConfigSerCsv<ConfigSerDataChar> _charConfigs = null!;
    private ConfigSerCsv<ConfigSerDataSceneEntity> _entityConfigs = null!;

    public SceneLocalEntityManager()
    {
        CoreDispatcher.AddEventListener(CoreEvent.LOGIN_RESET_LOGIN, ResetData);
        InitConfig();
    }

    /// <summary>
    /// A second call for the same row, or a call for an unknown one, sends no event, because
    /// `OnAddEntity` then gives null.
    /// </summary>
    public void AddEntity(int configId)
    {
        if (OnAddEntity(configId) is { } config) CoreDispatcher.Dispatch(CoreEvent.ADD_LOACAL_ENTITY, config);
    }

    /// <summary>NPCs with `AutoLoad` 0, who are there from the start, can't be removed, unless they hide in a transfer.</summary>
    public void RemoveEntity(int configId)
    {
        // With `AutoLoad` 1 the row always passes; with `AutoLoad` 0 it passes only if
        // `HideInTransfer` is 1.
        if (GetConfig(configId) is not { } config || (config.AutoLoad <= 0 && config.HideInTransfer != 1)) return;
        GetConfigsByMap(config.BornScene)?.Remove(config);
        if (_charConfigs[GetCharId(configId)] is { } row)
            GetConfigsByType(config.BornScene, (EntityType)row.Type)?.Remove(config);
        // Carries the id, whereas the event of `AddEntity` carries the row. It goes out whether or
        // not the lists held the row.
        CoreDispatcher.Dispatch(CoreEvent.REMOVE_LOACAL_ENTITY, configId);
    }

    public ConfigSerDataSceneEntity? GetConfig(int configId) => _entityConfigs[configId];

    [NotForScripts]
    public ConfigSerCsv<ConfigSerDataSceneEntity> GetEntityConfigs() => _entityConfigs;

    /// <summary>
    /// Hands out the live list, not a copy, so adding or removing a row during a loop over it
    /// breaks that loop. Null means that no row was added for the map since the last reset; after
    /// removals the list may be empty instead.
    /// </summary>
    [NotForScripts]
    public List<ConfigSerDataSceneEntity>? GetConfigsByMap(int mapId) => _entityConfigListByMap.GetValueOrDefault(mapId);

    [NotForScripts]
    public List<ConfigSerDataSceneEntity>? GetConfigsByType(int mapId, EntityType type) =>
        _entityConfigListByType.GetValueOrDefault((mapId, type));

    public List<ConfigSerDataSceneEntity>? GetConfigsByTypeForLua(int mapId, int type) =>
        GetConfigsByType(mapId, (EntityType)type);

    /// <summary>The "Char" row of an NPC, which may depend on the hero's class.</summary>
    public int GetCharId(int configId)
    {
        if (GetConfig(configId)?.CharIdArr is not { Length: > 0 } ids) return 0;
        // Hero type 10003 gives index 2, the third id. The cast to uint makes a negative index
        // huge, so one comparison catches both ends: hero type 0 gives -10001 and falls back to
        // the first id, as does a class beyond the end of a short array.
        var hero = Global.Instance.heroType - FirstHeroType;
        return ids[(uint)hero < (uint)ids.Length ? hero : 0];
    }

    /// <summary>
    /// The name of a player whose look is shown wins over the row's name and gets a suffix that
    /// marks it as a player's. If it is empty, the table's name is used.
    /// </summary>
    public string? GetNpcName(int configId) =>
        PlainName.Of(_npcFashionDic.GetValueOrDefault(configId)?.name) is { Length: > 0 } name
            ? name + "(玩家)" : GetConfig(configId)?.Name;

    /// <summary>The look of the player that an NPC shows; null for the NPC's own look.</summary>
    public p_fashion_style? GetNpcFashionStyle(int configId) => _npcFashionDic.GetValueOrDefault(configId)?.fashion_style;

    [NotForScripts]
    public void SetNpcFashionData(p_npc_fashion[]? list)
    {
        foreach (var fashion in list.WithoutGaps())
        {
            // Stored before the search for the entity: `GetNpcName` below reads the name from
            // here, and an NPC that isn't in the scene yet gets its look later through
            // `ProcessNpcFashion`. A later entry for the same NPC replaces the earlier one.
            _npcFashionDic[fashion.entity_id] = fashion;
            if (ScenesManager.Instance.GetNpcEntityByConfigId(fashion.entity_id) is not { } npc) continue;
            if (fashion.fashion_style is { } style)
                LookManager.Instance.SetEntityFashion(npc, LookManager.Instance.GetLookDataByFashion(style, 0));
            npc.name = GetNpcName(fashion.entity_id);
        }
    }

    [NotForScripts]
    public EntityData ProcessNpcFashion(EntityData data, int configId)
    {
        // The record is changed in place and returned; without a stored look it comes back as it
        // was.
        if (!_npcFashionDic.TryGetValue(configId, out var fashion)) return data;
        if (fashion.fashion_style is { } style)
            LookManager.Instance.SetEntityDataFashion(data, LookManager.Instance.GetLookDataByFashion(style, 0));
        data.name = GetNpcName(configId);
        return data;
    }

    /// <summary>
    /// Measured from the place in the table, not from where the NPC's entity stands. The result is
    /// also 0 if the row or the hero is missing, so 0 doesn't prove that the hero is near.
    /// </summary>
    public float GetNpcDistance(int npcId) =>
        GetConfig(npcId) is { } config && EntityManager.Instance.EntityRole is { } role
            ? Vector3.Distance(Util.Float3ToVector3(config.BornPos), role.position) : 0;

    /// <summary>
    /// Drops the looks and brings the indexes back to the rows with `AutoLoad` 0, whatever scripts
    /// added or removed before.
    /// </summary>
    private void ResetData()
    {
        _npcFashionDic.Clear();
        InitConfig();
    }

    private void InitConfig()
    {
        // Both tables come first, because `OnAddEntity` reads them while the cleared indexes are
        // filled again.
        _charConfigs = new("Char", true);
        _entityConfigs = new("SceneEntity", true);
        _entityConfigListByMap.Clear();
        _entityConfigListByType.Clear();
        // Uses `OnAddEntity` and not `AddEntity`, so the first filling sends no events.
        foreach (var config in _entityConfigs)
            if (config.AutoLoad == 0) OnAddEntity(config.ID);
    }

    /// <summary>The row that was added; null if it was there already or is missing.</summary>
    private ConfigSerDataSceneEntity? OnAddEntity(int configId)
    {
        if (GetConfig(configId) is not { } config) return null;
        var charId = GetCharId(configId);
        if (_charConfigs.Find(charId) is not { } row)
        {
            GameLogManager.Instance.LogErrorFormat(
                GameLogDefine.Default, "策划童鞋你好！SceneEntity配置ID:{0}配了不存在的CharId:{1}", configId, charId);
            return null;
        }
        var here = ListOf(_entityConfigListByMap, config.BornScene);
        // Must stand before both writes, or a repeated call would list the row twice.
        if (here.Contains(config)) return null;
        here.Add(config);
        ListOf(_entityConfigListByType, (config.BornScene, (EntityType)row.Type)).Add(config);
        return config;
    }

    private static List<ConfigSerDataSceneEntity> ListOf<TKey>(Dictionary<TKey, List<ConfigSerDataSceneEntity>> lists, TKey key)
        where TKey : notnull => lists.TryGetValue(key, out var list) ? list : lists[key] = [];
}
