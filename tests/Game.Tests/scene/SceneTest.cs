/*
 * Builds the world in which scene changes can be tested without the real game's assets. The
 * constructor imports the sample data, puts small tables over it, packs blank scenes, panels,
 * sounds and pictures into a package folder, and creates the services that outlive a scene.
 * Derived classes replace tables through AddTables, call EnterLogin, and then change scenes with
 * Enter, which steps frames until the load is over. Events sent to the scripts are collected in
 * ScriptEvents for the whole test.
 */
using Game.Tests.FightFlow;
using MORV.EffectExt;

namespace Game.Tests.Scenes;

/// <summary>
/// Small scenes: a login, two towns on one map, a fight on another map, and a trial tower. All other data is the sample game's.
/// Tests enter the login scene first, with `EnterLogin`.
/// </summary>
public abstract class SceneTest : InterfaceTest
{
    /// <summary>
    /// Fights and scenes are requested through the same parameter of SwapScene, so their ids must
    /// not overlap.
    /// </summary>
    protected const int Town = 1001, TownGate = 1002, Court = 2001, Tower = 3001, Nowhere = 9001, Unpacked = 9002,
        CourtFight = 100001, QuietFight = 100002;

    /// <summary>
    /// The rows differ in just what the tests compare. Town and TownGate share a map, Town's colour
    /// lacks its third number, Court names the walls 2 and 7, and SceneUnpacked gets a row but no
    /// package.
    /// </summary>
    private static readonly ConfigSerDataScene[] Rows =
    [
        Row(SceneId.Login, "SceneLogin", SceneType.Login, 0, 103),
        Row(Town, "SceneTown", SceneType.City, 0, 101, [51, 102]),
        Row(TownGate, "SceneTown", SceneType.City, 0, 0),
        Row(Court, "SceneCourt", SceneType.Fight, 0, 0, [51, 102, 255], [2, 7]),
        Row(SceneId.DragonSafe, "SceneTown", SceneType.City, 0, 0),
        Row(Tower, "SceneTower", SceneType.City, SubSceneType.ShiLianTower, 0),
        Row(Nowhere, "SceneTown", SceneType.City, SubSceneType.StoryFight, 0),
        Row(Unpacked, "SceneUnpacked", SceneType.City, 0, 0),
    ];

    /// <summary>
    /// Both fights take place in Court, whose own row has no music. CourtFight brings 102, and
    /// QuietFight brings none.
    /// </summary>
    private static readonly ConfigSerDataFightMake[] Fights =
    [
        new() { key = "100001", ID = CourtFight, SceneID = Court, BgMusic = 102 },
        new() { key = "100002", ID = QuietFight, SceneID = Court },
    ];

    /// <summary>The panels that every fight opens.</summary>
    private static readonly string[] FightPanels =
    [
        "modulepanel/uifight", "moduleitem/fightstatusforpve", "moduleitem/fightstatusforgvg", "moduleitem/fightstatusfornewhand",
    ];

    /// <summary>Leaves out missing models and effects, since none are packed here.</summary>
    protected new IEnumerable<string> LoggedErrors => base.LoggedErrors.Where(static text =>
        !text.StartsWith("Asset Missing：prefab/", StringComparison.Ordinal) && !text.Contains("Init Failure")
        && !text.Contains("UI特效的路径"));

    /// <summary>The events sent to the scripts, such as "SCENE_ENTITY_LOAD_FINISH 1001".</summary>
    protected readonly List<string> ScriptEvents = [];

    /// <summary>
    /// Holds the packed files of one test. It is disposed last, after the base class has let go of
    /// the world that loads from it.
    /// </summary>
    private protected readonly PackageFolder Package = new();

    protected SceneTest()
    {
        GameLayer.Configure();
        // The sample comes first, because the tables set below replace parts of it.
        SampleData.Import();
        SetTable(new ConfigSerDataAudio { key = "101", ID = 101, Path = "music_town", Volume = 1 });
        SetTable(Rows);
        SetTable(Fights);
        foreach (var text in new[] { "AreaConfs_Court", "FindingConfs_Court" })
            ConfigManager.Instance.AddConfigText(text, "{\"scale\":1,\"square\":1}");
        SetTable<ConfigSerDataLoadingPic>(LoadingPicTests.Pictures);
        SetTable<ConfigSerDataLoadingTips>(LoadingPicTests.Tips);
        // This virtual call runs before the body of a derived constructor, so an override can't
        // use anything that is set there. It follows the tables above, so an override has the last
        // word on them.
        AddTables();
        var stick = SceneObject.CreateStored("Joystick");
        stick.Add<UiRect>();
        Package.Add("prefab/ui/joystick/joystick.bdlpack", new Template(stick) { Name = "Joystick" });
        // A new map has to be added here as well as in the rows, or a request for it throws.
        foreach (var scene in new[] { "SceneLogin", "SceneTown", "SceneCourt", "SceneTower" }) AddScene(scene);
        Package.Add("prefab/ui/modulepanel/loadingpanel.bdlpack", MakePanel());
        foreach (var panel in FightPanels) Package.AddTemplate("prefab/ui/" + panel);
        Package.Add("music/music_town.bdlpack", new SoundClip("music_town", new short[100], SoundMixer.Rate, 1));
        foreach (var picture in new[] { "1", "all" })
            Package.Add($"ui/textures/loading/pic_loading_{picture}.bdlpack", new Texture(1, 1, new byte[4]) { Name = picture });
        // One package is made for each atlas, with a blank sprite for every icon that the table
        // assigns to it.
        foreach (var atlas in ConfigHelper<ConfigSerDataIcon>.Default.GroupBy(static row => row.Atlas))
            Package.Add($"ui/sprites/{atlas.Key}.bdlpack", [.. atlas.SelectMany(static row => BlankSprite(row.Icon))]);
        // The plain shadow that nearly all entities have.
        AddEffect(2);
        // The timers must survive, or the first change of scene would destroy them along with the
        // scene that is left. The same holds for the root of the user interface below.
        var services = new SceneObject("Services") { SurvivesSceneChange = true };
        services.Add<GlobalTimer>();
        services.Add<CTimerManager>();
        ViewTree.UIRootCanvas!.SurvivesSceneChange = true;
        CameraManager.Instance.OnInitialize();
        CoreDispatcher.AddEventListener<string, object?, object?, object?>(CoreDispatcher.DispatchToLuaEvent, RecordScriptEvent);
    }

    protected static ScenesManager Scenes => ScenesManager.Instance;

    /// <summary>Sets tables that are read only once, before anything reads them.</summary>
    protected virtual void AddTables() { }

    public override void Dispose()
    {
        // The dispatcher is static, so a listener left behind would go on recording the events of
        // later tests into this list.
        CoreDispatcher.RemoveEventListener<string, object?, object?, object?>(
            CoreDispatcher.DispatchToLuaEvent, RecordScriptEvent);
        base.Dispose();
        Package.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>Enters the login scene, as at the end of the process's first load.</summary>
    protected static void EnterLogin() =>
        Scenes.EnterScene(new LoadingData { sceneId = SceneId.Login, sceneType = SceneType.Login, sceneName = "SceneLogin" });

    /// <summary>
    /// Takes the id of a scene or of a fight, and returns once nothing is loading. If an event
    /// handler requests another change meanwhile, the wait covers that one too, and the current
    /// scene may differ from the one asked for.
    /// </summary>
    protected static void Enter(int scene, object?[]? data = null)
    {
        Scenes.SwapScene(scene, 0, data);
        StepUntil(static () => !Scenes.IsLoading);
    }

    /// <summary>The additional data with which a fight starts.</summary>
    protected static object?[] FightData(FightType type, bool isSync) => [0, null, null, (int)type, isSync, null];

    /// <summary>
    /// Missing arrays become empty ones, so a row without a colour or walls holds no null.
    /// </summary>
    private static ConfigSerDataScene Row(
        int id, string scene, SceneType type, SubSceneType subType, int music, int[]? color = null, int[]? closed = null) => new()
        {
            key = id.ToString(),
            ID = id,
            SceneName = scene,
            Type = (int)type,
            SubType = (int)subType,
            BgMusic = music,
            CameraColor = color ?? [],
            OnBar = closed ?? [],
        };

    /// <summary>Packs a scene with the walls 1, 2 and 7.</summary>
    private void AddScene(string name)
    {
        // The object "content" is just a holder for the template. Once the scene is entered, tests
        // find the object with the scene's name at the top level, as in "/SceneCourt".
        var stored = SceneObject.CreateStored("content");
        var walls = new SceneObject("SceneWall", new SceneObject(name, stored));
        foreach (var wall in new[] { "1", "2", "7" }) _ = new SceneObject(wall, walls);
        var content = new Template(stored) { Name = "content" };
        Package.Add($"scenes/{name.ToLowerInvariant()}.bdlpack", new SceneAsset(name, content), content);
    }

    /// <summary>Packs an effect that shows nothing.</summary>
    private protected void AddEffect(int id)
    {
        // The object, the template and the file all carry the id as their name, such as "2".
        var effect = SceneObject.CreateStored(id.ToString());
        effect.Add<EffectPropsProxy>();
        Package.Add($"prefab/effect/{id}.bdlpack", new Template(effect) { Name = effect.Name });
    }

    private static Asset[] BlankSprite(string name)
    {
        // The sprite refers to this texture, so both are returned and packed together.
        var texture = new Texture(1, 1, new byte[4]) { Name = name + " texture" };
        return [new Sprite(texture, Vector2.Zero, new Vector2(32)) { Name = name }, texture];
    }

    /// <summary>
    /// Builds the least that the loading panel is given here. The bar lies at
    /// Center/Bg/ProgressBar/ProgressLight, so each part is created as a child of the one before.
    /// </summary>
    private static Template MakePanel()
    {
        var panel = SceneObject.CreateStored("LoadingPanel");
        panel.Add<UiRect>();
        new SceneObject("mask", panel).Add<UiImage>();
        var centre = new SceneObject("Center", panel);
        centre.Add<UiRect>();
        new SceneObject("TxtTip", centre).Add<UiText>();
        var back = new SceneObject("Bg", centre).Add<UiRawImage>();
        var bar = new SceneObject("ProgressBar", back.Object).Add<UiImage>();
        new SceneObject("ProgressLight", bar.Object).Add<UiImage>();
        return new Template(panel) { Name = "LoadingPanel" };
    }

    /// <summary>
    /// Keeps only the first argument. An event without one is stored as its bare name, which lets
    /// tests compare it directly with a constant of CoreEvent.
    /// </summary>
    private void RecordScriptEvent(string name, object? first, object? second, object? third) =>
        ScriptEvents.Add(first is null ? name : $"{name} {first}");
}
