/*
 * Holds the config tables and looks up their rows by id. `FirstEnterInit` calls
 * `ParseSceneEntityConfig` once the first scene has loaded; until then the tables are null, which
 * is why the first change of scene can't look up its row. The tables are static, so they are
 * shared by successive instances of the manager until a game reset drops them.
 */
namespace MORV.SceneExt;

/// <summary>The tables of scenes and of their entities. They are read when the first scene is entered.</summary>
public sealed partial class ScenesManager
{
    /// <summary>
    /// The initializer registers the callback that drops the tables at a reset. A new table must be
    /// added to it too, or its old rows outlive the reset.
    /// </summary>
    private static readonly bool forgetsTables = GameReset.Join(static () =>
    {
        (_chapterEntityConfDict, _configSceneDic, _configCharDic, _monsterGroupConfDict) = (null, null, null, null);
        (_fightMakeDic, _petDic, _ServantDict, _entityStageDic) = (null, null, null, null);
    });

    private static ConfigSerCsv<ConfigSerDataCopy>? _chapterEntityConfDict;
    private static ConfigSerCsv<ConfigSerDataScene>? _configSceneDic;
    private static ConfigSerCsv<ConfigSerDataChar>? _configCharDic;
    private static ConfigSerCsv<ConfigSerDataMonsterGroup>? _monsterGroupConfDict;
    private static ConfigSerCsv<ConfigSerDataFightMake>? _fightMakeDic;
    private static ConfigSerCsv<ConfigSerDataPet>? _petDic;
    private static ConfigSerCsv<ConfigSerDataServant>? _ServantDict;
    private static ConfigSerCsv<ConfigSerDataEntityStage>? _entityStageDic;

    /// <summary>
    /// Runs before the first scene's `OnInitialize`, so that the scene can already look up rows
    /// while it starts.
    /// </summary>
    public static void ParseSceneEntityConfig()
    {
        _chapterEntityConfDict = new("Copy", true);
        _configSceneDic = new("Scene", true);
        _configCharDic = new("Char", true);
        _monsterGroupConfDict = new("MonsterGroup", true);
        _fightMakeDic = new("FightMake", true);
        _petDic = new("Pet", true);
        _ServantDict = new("Servant", true);
        _entityStageDic = new("EntityStage", true);
        EntityManager.LoadEntityConfig();
        FightManager.BeginInitialize();
        FightSoundManager.LoadMixer();
        BornCtrl.ParseEntityBornConfig();
        DeathCtrl.ParseEntityDieConfig();
    }

    public static CustomDataChar? GetConfigChar(int charConfigId)
    {
        // If there is no view, the id is logged and the caller still gets null, so callers have to
        // test for it.
        var view = CustomDataChar.GetData(_configCharDic?[charConfigId]);
        if (view is null) GameLogManager.Instance.LogErrorFormat(GameLogDefine.Default, "Char配置不存在id为{0}的字段", charConfigId);
        return view;
    }

    public ConfigSerDataScene? GetConfigScene(int sceneId)
    {
        if (_configSceneDic is null) return null;
        // Each lookup also collects the ids of the ShiLianTower scenes in `SceneId.ShiLianSafe`. A
        // reset empties that list, and the first lookup after the tables are read again refills
        // it.
        foreach (var scene in _configSceneDic)
        {
            // The test for presence keeps repeated lookups from adding an id twice.
            if (scene.SubType == (int)SubSceneType.ShiLianTower && !SceneId.ShiLianSafe.Contains(scene.ID))
                SceneId.ShiLianSafe.Add(scene.ID);
        }
        return _configSceneDic[sceneId];
    }

    public CustomDataCopy? GetConfigCopy(int configId) => CustomDataCopy.GetData(_chapterEntityConfDict?[configId]);

    public ConfigSerDataMonsterGroup? GetConfigMonsterGroup(int configId) => _monsterGroupConfDict?[configId];

    public ConfigSerDataEntityStage? GetConfigEntityStage(int configId) => _entityStageDic?[configId];

    public ConfigSerDataPet? GetConfigPet(int type_id) => _petDic?[type_id];

    public ConfigSerDataServant? GetConfigServant(int type_id) => _ServantDict?[type_id];

    /// <summary>Null for a missing row, which is no error: callers also pass the ids of scenes.</summary>
    public CustomDataFightMake? GetFightMake(int fightMakeId) => CustomDataFightMake.GetData(_fightMakeDic?.Find(fightMakeId));
}
