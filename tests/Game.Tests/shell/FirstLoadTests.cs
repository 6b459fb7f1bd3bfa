/*
 * Runs the load that happens once per process: configuration bundles, scripts and shaders are put
 * into a package, a scene change starts the load, and frames are stepped until Scenes.IsLoading is
 * false. A small Lua script stands in for the game's scripts and collects the events it gets in
 * one string, which the tests read back through Run. Some tests begin with the services that the
 * base class provides; others call BeginAnew first, so that DriveWithLua or DllLoader has to
 * create them.
 */
using System.Text;
using Game.Tests.Shell;
using GameUpdate;

namespace Game.Tests;

/// <summary>The first load of the process, with its eleven configuration bundles and a script that records events.</summary>
public sealed class FirstLoadTests : Scenes.SceneTest
{
    /// <summary>
    /// Each event is appended as its name, a space, its first value and a semicolon, so an event
    /// without a value reads "name nil;". The order of the string is the order of dispatch.
    /// </summary>
    private const string Script = """
        events = ""
        function LuaEventDispatch(name, value) events = events .. name .. " " .. tostring(value) .. ";" end
        function EnableLuaLog(isOn) isPrinting = isOn end
        """;

    private readonly List<float> progress = [];
    /// <summary>
    /// A new name for each test, so that a text which an earlier test left in the configuration
    /// cannot pass for one loaded here.
    /// </summary>
    private readonly string tableName = "first load " + Guid.NewGuid();

    public FirstLoadTests()
    {
        string[] bundles =
        [
            .. ConfigImporter.ConfigSingleList,
            .. ConfigImporter.ConfigFolderPrefixList,
            .. ConfigImporter.ConfigMainList,
            ConfigImporter.ConfigNormal,
        ];
        // Every bundle holds the same table name, so finding its text proves that configuration
        // was loaded, but not from which bundle.
        foreach (var name in bundles)
            Package.Add($"config/config_{name.ToLowerInvariant()}.bdlpack", new BytesAsset(tableName, "text"u8.ToArray()));
        Package.Add("luas64.bdlpack", new BytesAsset("GameApp.lua", Encoding.UTF8.GetBytes(Script)));
        Package.AddShaders();
        CoreDispatcher.AddEventListener<float>(CoreEvent.LOADING_PROGRESS_UPDATE, progress.Add);
    }

    private static string RecordedEvents => (string)Run("return events")!;

    [Fact]
    public void Configuration_and_scripts_are_there_before_the_login()
    {
        // Town is asked for, but the first load must end in the login scene.
        Scenes.SwapScene(Town);
        StepUntil(static () => !Scenes.IsLoading);
        Assert.Equal(("text", SceneType.Login, "SceneLogin"),
            (ConfigManager.Instance.GetConfigText(tableName), Scenes.currSceneType, Scenes.currSceneName));
        Assert.Equal(
            $"{CoreEvent.C2L_WINDOW_EVENT_SHOW_WINDOW} {ModulePanelID.LOGIN_PANEL};"
                + $"{CoreEvent.SCENE_ENTER_SCENE} nil;{CoreEvent.C2L_STORY_TRIGGER} nil;",
            RecordedEvents);
        // Being equal to its sorted copy means that the progress never goes back. Together with
        // the next check, 1 is reported exactly once, as the last value.
        Assert.Equal(progress.Order(), progress);
        Assert.True(progress.Count > 2 && progress[^2] < 1 && progress[^1] == 1);
        Assert.Empty(LoggedErrors);
    }

    [Fact]
    public void Giving_up_the_first_load_still_loads_configuration_and_scripts_once()
    {
        // Each swap gets only three frames before the next one replaces it. The final SwapScene
        // must then finish the load with a single importer, hidden ones included, and enter the
        // scene once.
        for (var i = 0; i < 3; i++)
        {
            Scenes.DoSwap(new LoadingData
            {
                sceneType = SceneType.Login,
                sceneName = "SceneLogin",
                LoadingFinishCallBack = Scenes.EnterScene,
            });
            StepFrames(3);
        }
        Scenes.SwapScene(SceneId.Login);
        StepUntil(static () => !Scenes.IsLoading);
        StepFrames(5);
        Assert.Single(World.FindAll<ConfigImporter>(hiddenToo: true));
        Assert.Equal(SceneType.Login, Scenes.currSceneType);
        // Splitting at the event name gives one piece more than there are events, hence the
        // subtraction.
        Assert.Equal(1, RecordedEvents.Split(CoreEvent.SCENE_ENTER_SCENE).Length - 1);
        Assert.Empty(LoggedErrors);
    }

    [Fact]
    public void The_scripts_decide_whether_the_player_may_leave_a_map()
    {
        Scenes.SwapScene(SceneId.Login);
        StepUntil(static () => !Scenes.IsLoading);
        Assert.False(Scenes.CheckChangeMap(Town, "0"));
        Run("ScenesManager.Instance:SwapScene(1001, '7')");
        StepUntil(static () => !Scenes.IsLoading);
        Assert.Equal((Town, 7L), (Scenes.GetCurrentSceneID(), Scenes.GetCurrentMapParam()));
        // With no script function set, only the same map with the same parameter is refused: the
        // player is in Town with 7, so "7" gives false, while "x" or another map gives true.
        Assert.Equal((false, true, true),
            (Scenes.CheckChangeMap(Town, "7"), Scenes.CheckChangeMap(Town, "x"), Scenes.CheckChangeMap(TownGate, null)));

        // From here the script function decides alone: it refuses TownGate, which was allowed a
        // moment ago, and accepts Tower.
        Run("ScenesManager.Instance:SetCheckChangeMap(function(map) return map == 3001 end)");
        Assert.Equal((false, true), (Scenes.CheckChangeMap(TownGate, "0"), Scenes.CheckChangeMap(Tower, "0")));
        // A function that returns nothing counts as a refusal.
        Run("ScenesManager.Instance:SetCheckChangeMap(function() end)");
        Assert.False(Scenes.CheckChangeMap(Tower, "0"));
    }

    [Fact]
    public void The_root_creates_all_services_of_the_game()
    {
        using var platform = BeginAnew();
        GameDefine.IsOpenLog = true;
        var root = new SceneObject("Root").Add<DriveWithLua>();
        StepUntil(static () => Scenes.currentScene is SceneLogin);
        StepFrames(5);
        // One flag, set before the root exists, must reach four separate switches: the scripts,
        // the log manager, the protocol log and the Lua state.
        Assert.Equal((true, true, true, true),
            (Run("return isPrinting"), GameLogManager.Instance.IsEnableLog, Util.EnableProto, LuaState.IsPrinting));
        root.EnableLog(false);
        Assert.Equal((false, false, false, false),
            (Run("return isPrinting"), GameLogManager.Instance.IsEnableLog, Util.EnableProto, LuaState.IsPrinting));
        // Turning the log off also clears the flag in GameDefine, but leaves the engine's own log
        // on.
        Assert.Equal((false, true), (GameDefine.IsOpenLog, EngineLog.Enabled));

        // Brightness is set on a scale to 255 and read back as a fraction, so 10 becomes 10/255. A
        // touch brings back the value remembered here.
        var brightness = NativeFunctionTool.Instance.GetScreenBrightness();
        NativeFunctionTool.Instance.SetScreenBrightness(10);
        StepFrames(3);
        Assert.Equal(10 / 255f, NativeFunctionTool.Instance.GetScreenBrightness());
        Input.TouchAt(Middle, 1);
        StepFrames(3);
        // A second finger while the first is still down must not send another touch event; the
        // count below stays at 1 even after both are lifted.
        Input.TouchAt(Middle / 2, 2);
        StepFrames(3);
        Assert.Equal((true, brightness), (DriveWithLua.isTouch, NativeFunctionTool.Instance.GetScreenBrightness()));
        Input.Lift(1);
        Input.Lift(2);
        StepFrames(2);
        Assert.False(DriveWithLua.isTouch);
        Assert.Equal(1, RecordedEvents.Split(CoreEvent.C2L_TOUCH_EVENT).Length - 1);
        // Once everything is loaded, a frame of the whole game may not allocate any garbage.
        Assert.Equal(0, GarbageOf(static () => StepFrames(1)));
        Assert.Empty(LoggedErrors);
    }

    [Fact]
    public void The_back_key_closes_the_question_whether_to_leave_before_it_opens_another()
    {
        Package.Add("prefab/ui/other/alertbox.bdlpack", MakeAlertBox());
        using var platform = BeginAnew();
        GameDefine.IsSdk = false;
        new SceneObject("Root").Add<DriveWithLua>();
        LuaExtendLib.ExitApp();
        LuaExtendLib.ExitApp();
        // Counts the open questions after each of four key presses. The first press closes what
        // the two ExitApp calls opened, the second is used up by the film, the third opens a
        // question and the fourth closes it: 0, 0, 1, 0.
        Assert.Equal([0, 0, 1, 0], Enumerable.Range(0, 4).Select(static time =>
        {
            // The second time, a film plays, which the key skips.
            Clock.IsHeld = time == 1;
            Input.Press(Key.Escape);
            Input.Release(Key.Escape);
            StepFrames(2);
            return World.FindAll<AlertController>().Count;
        }));
    }

    /// <summary>
    /// The three damaged bundles fail at different places with different exceptions, but the player
    /// must see the same message and the same button for leaving.
    /// </summary>
    [Theory]
    [InlineData("luas64", "LuaException")]
    [InlineData("shader", "KeyNotFoundException")]
    [InlineData("prefab/ui/modulepanel/uirootcanvas", "NullReferenceException")]
    public void With_damaged_files_the_player_is_told_and_can_leave(string damaged, string error)
    {
        using var platform = BeginAnew();
        Package.AddUpdatePanel();
        Package.Damage(damaged + ".bdlpack");
        new SceneObject("Update").Add<DllLoader>();
        StepUntil(static () => World.Find("UpdateWorkPanel2") is not null);
        StepFrames(2);
        Assert.Equal(("本地资源异常，请尝试清理缓存", "退出"), (TextAt("Update/Tip"), TextAt("Update/Main/Text")));
        Assert.Contains(LoggedErrors, line => line.StartsWith(error));
    }

    /// <summary>Removes what the other tests begin with, since the root must create it.</summary>
    private PlatformFixture BeginAnew()
    {
        // The reset comes first, since it would also remove what is set up below. The caller owns
        // the returned platform and has to dispose it.
        World.Reset();
        GameLayer.Configure();
        Package.AddTemplate("prefab/ui/modulepanel/uirootcanvas");
        var platform = new PlatformFixture();
        platform.Host.Add<PluginToolCallBack>();
        return platform;
    }

    private static string? TextAt(string path) => World.Find(path)?.Get<UiText>()?.Text;

    /// <summary>
    /// Gives the first result of the code, or null if it returns none. The main Lua state must
    /// already exist, so scripts have to be loaded before this is called.
    /// </summary>
    private static object? Run(string code) =>
        LuaScrManager.Instance.GetMainState()!.Run(Encoding.UTF8.GetBytes(code), "test") is [var first, ..] ? first : null;
}
