/// <summary>The root object of the running client, which creates all services that exist as long as the process.</summary>
public sealed class DriveWithLua : SingletonComponent<DriveWithLua>
{
    private const string RootCanvas = "Prefab/UI/ModulePanel/UIRootCanvas";

    /// <summary>On screens with at least this ratio of width to height, panels use the full height.</summary>
    private const float WideScreen = 1.7786666f;

    /// <summary>Whether there was a touch in this frame.</summary>
    public static bool isTouch;

    /// <summary>The brightness that the player had set, 0 to 1.</summary>
    public static float ScreenBrightness;

    /// <summary>Whether a film, which the back key skips, a story or a showcase covers the question whether to leave.</summary>
    private static bool IsQuestionCovered =>
        Clock.IsHeld || ViewTree.UICamera is { IsRunning: false } || ShowImportantEntity.IsShowing;

    /// <summary>Switches the game's logs; the engine's log stays on.</summary>
    public void EnableLog(bool isEnable)
    {
        EngineLog.Enabled = true;
        GameDefine.IsOpenLog = isEnable;
        GameLogManager.Instance.IsEnableLog = isEnable;
        Util.EnableProto = isEnable;
        LuaState.IsPrinting = isEnable;
        if (LuaScrManager.Instance.GetMainState() is not null) LuaScrManager.Instance.CallFunction("EnableLuaLog", isEnable);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Object.SurvivesSceneChange = true;
        Init();
    }

    protected override void OnStep()
    {
        if (Input.WasPressed(Key.Escape) && !IsQuestionCovered && !ExitQuestion.Cancel()) LuaExtendLib.ExitApp();
        var touches = Input.Touches;
        if (touches.Length > 0 && touches[0].Phase == TouchPhase.Began) CoreDispatcher.DispatchToLua(CoreEvent.C2L_TOUCH_EVENT);
        isTouch = touches.Length > 0;
        KeepBrightness();
    }

    protected override void OnDestroy()
    {
        GameWindow.Closing -= ReportQuit;
        LuaScrManager.Instance.DestoryLuaState();
        base.OnDestroy();
    }

    private static void ReportQuit() => CoreDispatcher.DispatchToLua(CoreEvent.C2L_APPLICATION_QUIT);

    private void Init()
    {
        GameWindow.Closing += ReportQuit;
        EnableLog(GameDefine.IsOpenLog);
        GameWindow.FrameRate = 60;
        GameWindow.KeepsScreenAwake = true;
        UpdateWorkPanel2.Close();
        Driver.DestroyCamera();
        var answers = PluginToolCallBack.Instance.Object;
        answers.GetOrAdd<SDKCallBack>();
        answers.GetOrAdd<NativeFunctionToolCb>();
        answers.GetOrAdd<VoiceCallback>();
        AddComponent<NativeFunctionTool>();
        AddComponent<GlobalTimer>();
        AddComponent<CTimerManager>();
        AddComponent<PhoneInfo>();
        ScreenBrightness = NativeFunctionTool.Instance.GetScreenBrightness();
        // Templates load before the call returns.
        ResourceManager.Instance.LoadAsset<Template>(AssetType.UIPrefab, RootCanvas, CreateServices);
    }

    private void CreateServices(Template? canvas)
    {
        var root = canvas!.Copy();
        root.Get<CanvasScaler>()!.MatchedSide = Screen.Width / Screen.Height >= WideScreen ? 1 : 0;
        ViewTree.Init(root);
        root.SurvivesSceneChange = true;

        var connections = UtilsForUI.AddChild(Object, new SceneObject("ClientSocket"));
        connections.Add<NetAppLayer>();
        connections.Add<CrossServerManager>();
        AddComponent<LoginControl>();
        AddComponent<FightModel>();
        AddComponent<OtherModel>();
        AddComponent<NpcModel>();
        CameraManager.Instance.OnInitialize();
        ScenesManager.Instance.SwapScene(SceneId.Login);
    }

    /// <summary>Restores the brightness at a touch; without touches the screen is dimmed.</summary>
    private static void KeepBrightness()
    {
        var phone = PhoneInfo.Instance;
        if (!isTouch)
        {
            phone.StartScreenBringhtnessCall();
            return;
        }
        var brightness = NativeFunctionTool.Instance.GetScreenBrightness();
        phone.StopScreenBringhtnessCall();
        if (brightness != ScreenBrightness)
            NativeFunctionTool.Instance.SetScreenBrightness((int)MathF.Ceiling(ScreenBrightness * 255));
    }
}
