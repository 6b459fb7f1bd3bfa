using System.Text.RegularExpressions;

namespace Tours.Scenes;

/// <summary>The interface's templates one at a time, filled as the game fills them, under the real root canvas.</summary>
internal static class PanelScene
{
    private static readonly string StateScript = Path.Combine(SampleGame.Project, "tests/Tours/Scenes/PanelStates.lua");

    private static readonly (string Name, string Text)[] Notices =
    [
        ("灯会开张", "<color=#D9B66A>湖畔灯会</color>\n\n今夜起，青石镇湖畔放灯三日。\n从码头领一盏莲花灯，写上心愿，放进湖里；灯漂到石亭的人，镇长另有谢礼。\n\n"
            + "时间：每日戌时至子时\n地点：湖畔码头"),
        ("更新说明", ""), ("系统公告", ""),
    ];

    /// <summary>The states of the first screen, which shows before any bundle is loaded.</summary>
    private static readonly Dictionary<string, Action<SceneObject>> FirstScreen = new()
    {
        ["FirstSplash"] = static panel => Show(panel, "Splash"),
        ["FirstNotices"] = static panel => Show(panel, "Background", "Notice", "Update/Main"),
        ["FirstDownload"] = static panel => Show(panel, "Background", "Notice", "Update/Tip", "Update/Progress"),
        ["NoticesInGame"] = static panel =>
        {
            Show(panel, "Notice", "Update/Main");
            panel.Find("Notice/Board/Close")!.Active = true;
            Write(panel, "Update/Main/Text", "关闭");
        },
        ["FirstAlert"] = static panel => Show(panel, "Background", "Notice", "Update/Main", "Update/Tip", "Alert"),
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
        .. FirstScreen.Select(static state => KeyValuePair.Create(state.Key, () => BuildFirst(state.Value))),
    ];

    /// <summary>The real root canvas over the scene of the login.</summary>
    public static void OpenRoot()
    {
        SampleGame.Open();
        SceneObject? lake = null;
        ResourceManager.Instance.LoadAsset<SceneAsset>(AssetType.Scene, "Scenes/SceneLogin", scene => lake = scene!.Content!.Copy());
        while (lake is null) World.StepUnseen();
        ViewTree.Init(Copy("ModulePanel/UIRootCanvas"));
    }

    /// <summary>Every template with a script of its name, and the states that "PanelStates.lua" adds.</summary>
    private static IEnumerable<string> FindPanels()
    {
        var templates = Path.Combine(SampleGame.Content, "templates/Prefab/UI/ModulePanel");
        var scripted = Directory.GetFiles(Path.Combine(SampleGame.Content, "scripts"), "*.lua", SearchOption.AllDirectories)
            .Select(static script => Path.GetFileNameWithoutExtension(script)).Where(name => File.Exists(Path.Combine(templates, name + ".json")));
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
        ScenesManager.Instance.EnterScene(new LoadingData { sceneId = SceneId.Login, sceneType = SceneType.Login, sceneName = "SceneLogin" });
        LuaScrManager.Instance.Init();
        LuaScrManager.Instance.GetMainState()!.Run(File.ReadAllBytes(StateScript), "PanelStates");
        LuaScrManager.Instance.CallFunction("ShowAlone", panel);
        AwaitFigures();
    }

    /// <summary>Waits until figures are loaded. They load in the background, so frames alone would not wait long enough.</summary>
    private static void AwaitFigures()
    {
        var assets = ResourceManager.Instance.GetAssetManager();
        for (var idle = 0; idle < 3; idle = assets.IsQueueLoading ? 0 : idle + 1)
        {
            Thread.Sleep(1);
            World.StepUnseen();
        }
    }

    private static void BuildFirst(Action<SceneObject> fill)
    {
        OpenRoot();
        UtilsForUI.AddPanel(ViewTree.FirstUICanvas, Copy("ModulePanel/LoginPanel"));
        var panel = BuiltIn.Load<Template>("Prefab/UI/UpdateWork/UpdateWorkPanel2")!.Copy();
        // Enabled, the panel would ask for notices and choose a state by itself.
        panel.Get<UpdateWorkPanel2>()!.Enabled = false;
        panel.Find("Notice/Board/Close")!.Active = false;
        foreach (var title in new[] { "Title1", "Title2" }) panel.Find("Notice/" + title)!.Rect!.Width = Screen.Width / 2 - 60;
        foreach (var (name, text) in Notices)
        {
            var tab = AddRow(panel, "Notice/Board/Tabs/Content/Tab");
            Write(tab, "Text", name);
            tab.Get<UiToggle>()!.IsOn = text.Length > 0;
            if (text.Length > 0) Write(panel, "Notice/Board/View/Content/Text", text);
        }
        panel.Find("Notice/Board/Tabs/Content")!.Rect!.Size = new Vector2(210, Notices.Length * 91);
        panel.Find("Update/Progress")!.Get<UiSlider>()!.Value = 0.42f;
        Write(panel, "Update/Main/Text", "更新3.6M");
        Write(panel, "Update/Tip", "下载中1.5MB/3.6MB");
        Write(panel, "Alert/Box/Text", "您网络已断开，请检查网络！");
        fill(panel);
    }

    /// <summary>Shows these parts and hides the others that a state may hide.</summary>
    private static void Show(SceneObject panel, params string[] parts)
    {
        foreach (var part in new[] { "Splash", "Background", "Notice", "Update/Main", "Update/Tip", "Update/Progress", "Alert" })
            panel.Find(part)!.Active = parts.Contains(part);
    }

    private static void BuildLoading()
    {
        OpenRoot();
        Arena.ImportTables();
        var panel = UtilsForUI.AddPanel(ViewTree.FirstUICanvas, Copy("ModulePanel/LoadingPanel")).Add<LoadingPanel>();
        panel.Open(new LoadingData { sceneType = SceneType.City });
        CoreDispatcher.Dispatch(CoreEvent.LOADING_PROGRESS_UPDATE, 0.62f);
    }

    private static SceneObject AddRow(SceneObject panel, string template)
    {
        var hidden = panel.Find(template)!;
        var row = hidden.Copy(hidden.Parent);
        row.Active = true;
        return row;
    }

    /// <summary>A copy of a template below "Prefab/UI".</summary>
    public static SceneObject Copy(string panel)
    {
        SceneObject? copy = null;
        ResourceManager.Instance.LoadAsset<Template>(AssetType.UIPrefab, "Prefab/UI/" + panel, template => copy = template!.Copy());
        return copy!;
    }

    private static void Write(SceneObject panel, string path, string text) => panel.Find(path)!.Get<UiText>()!.Text = text;
}
