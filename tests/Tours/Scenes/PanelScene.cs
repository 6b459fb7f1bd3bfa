using System.Text.RegularExpressions;
using GameUpdate;
using SampleServer;

namespace Tours.Scenes;

/// <summary>The interface's templates one at a time, filled as the game fills them, under the real root canvas.</summary>
internal static class PanelScene
{
    private static readonly string StateScript = Path.Combine(SampleGame.Project, "tests/Tours/Scenes/PanelStates.lua");

    /// <summary>
    /// The first screen, which shows these one after the other before any bundle is there, and its notices inside the game.
    /// </summary>
    private static readonly Dictionary<string, Action> FirstScreen = new()
    {
        ["FirstSplash"] = static () => BuildFirst(UpdateWorkState.Splash),
        ["FirstNotices"] = static () => BuildFirst(UpdateWorkState.UpdateResReady),
        ["FirstDownload"] = static () => BuildFirst(UpdateWorkState.UpdatingRes, tip: "下载中1.5MB/3.6MB"),
        ["FirstAlert"] = static () =>
            BuildFirst(UpdateWorkState.Exception, UpdateWorkExceptionState.DownLoadRes, "下载中1.5MB/3.6MB"),
        ["NoticesInGame"] = static () => BuildFirst(UpdateWorkState.Normal),
    };

    /// <summary>A scene for each panel, by the template's own name, and for each state of the first screen.</summary>
    public static IEnumerable<KeyValuePair<string, Action>> Scenes =>
    [
        .. FindPanels().Select(static panel => KeyValuePair.Create(panel, () => Build(panel))),
        new("AlertBox", static () =>
        {
            OpenRoot();
            Alert.Show("网络异常，与伺服器断开连接！", null, null);
        }),
        new("LoadingPanel", BuildLoading),
        .. FirstScreen,
    ];

    /// <summary>The real root canvas over the scene of the login.</summary>
    public static void OpenRoot()
    {
        SampleGame.Open();
        SceneObject? lake = null;
        ResourceManager.Instance.LoadAsset<SceneAsset>(AssetType.Scene, "Scenes/SceneLogin",
            scene => lake = scene!.Content!.Copy());
        while (lake is null) World.StepUnseen();
        ViewTree.Init(Copy("ModulePanel/UIRootCanvas"));
    }

    /// <summary>Every template with a script of its name, and the states that "PanelStates.lua" adds.</summary>
    private static IEnumerable<string> FindPanels()
    {
        var templates = Path.Combine(SampleGame.Content, "templates/Prefab/UI/ModulePanel");
        var scripted = Directory.GetFiles(Path.Combine(SampleGame.Content, "scripts"), "*.lua", SearchOption.AllDirectories)
            .Select(static script => Path.GetFileNameWithoutExtension(script))
            .Where(name => File.Exists(Path.Combine(templates, name + ".json")));
        var states = Regex.Matches(File.ReadAllText(StateScript), @"^(?:function )?states\.(\w+)", RegexOptions.Multiline)
            .Select(static state => state.Groups[1].Value);
        return scripted.Union(states);
    }

    private static void Build(string panel)
    {
        OpenRoot();
        Arena.ImportTables();
        var services = new SceneObject(Platform.HostName);
        services.Add<PluginToolCallBack>();
        services.Add<SDKCallBack>();
        services.Add<NativeFunctionToolCb>();
        services.Add<VoiceCallback>();
        services.Add<NativeFunctionTool>();
        services.Add<GlobalTimer>();
        services.Add<CTimerManager>();
        services.Add<PhoneInfo>();
        CameraManager.Instance.OnInitialize();
        // Figures only show in a scene.
        ScenesManager.Instance.EnterScene(
            new LoadingData { sceneId = SceneId.Login, sceneType = SceneType.Login, sceneName = "SceneLogin" });
        LuaScrManager.Instance.Init();
        LuaScrManager.Instance.GetMainState()!.Run(File.ReadAllBytes(StateScript), "PanelStates");
        LuaScrManager.Instance.CallFunction("ShowAlone", panel);
        AwaitFigures();
    }

    /// <summary>
    /// Waits until figures are loaded. They load in the background, so frames alone would not wait long enough.
    /// </summary>
    private static void AwaitFigures()
    {
        var assets = ResourceManager.Instance.GetAssetManager();
        for (var idle = 0; idle < 3; idle = assets.IsQueueLoading ? 0 : idle + 1)
        {
            Thread.Sleep(1);
            World.StepUnseen();
        }
    }

    private static void BuildFirst(
        UpdateWorkState state, UpdateWorkExceptionState exception = UpdateWorkExceptionState.None, string tip = "")
    {
        OpenRoot();
        UtilsForUI.AddPanel(ViewTree.FirstUICanvas, Copy("ModulePanel/LoginPanel"));
        var notices = Path.Combine(SampleGame.Content, "patch/notices.json");
        using var web = new WebServer(0, () => File.ReadAllText(notices), "");
        GameDefine.UpdateWorkNoticeDownloadUrl = $"http://127.0.0.1:{web.Port}{WebServer.OpenList}";
        UpdateWorkPanel2.Open(state == UpdateWorkState.Normal);
        while (World.FindAll<UiToggle>(hiddenToo: true).Count < 2)
        {
            Thread.Sleep(1);
            World.StepUnseen();
        }
        var panel = UpdateWorkPanel2.Instance;
        panel.SetUpdateSize(3_800_000);
        panel.SetProgress(0.42f);
        panel.SetUpdateWorkState(state, exception);
        panel.SetTip(tip);
        // The splash fades in.
        if (state == UpdateWorkState.Splash) World.StepUnseen(1);
    }

    private static void BuildLoading()
    {
        OpenRoot();
        Arena.ImportTables();
        var panel = UtilsForUI.AddPanel(ViewTree.FirstUICanvas, Copy("ModulePanel/LoadingPanel")).Add<LoadingPanel>();
        panel.Open(new LoadingData { sceneType = SceneType.City });
        CoreDispatcher.Dispatch(CoreEvent.LOADING_PROGRESS_UPDATE, 0.62f);
    }

    /// <summary>A copy of a template below "Prefab/UI".</summary>
    public static SceneObject Copy(string panel)
    {
        SceneObject? copy = null;
        ResourceManager.Instance.LoadAsset<Template>(AssetType.UIPrefab, "Prefab/UI/" + panel,
            template => copy = template!.Copy());
        return copy!;
    }
}
