/// <summary>The root of the running client: it creates the services that live as long as the process.</summary>
public sealed class DriveWithLua : SingletonComponent<DriveWithLua>
{
    private const string RootCanvas = "Prefab/UI/ModulePanel/UIRootCanvas";

    /// <summary>A screen at least so much wider than high shows panels at its full height.</summary>
    private const float WideScreen = 1.7786666f;

    /// <summary>Whether a finger was on the screen in this frame.</summary>
    public static bool isTouch;

    /// <summary>The brightness of the screen that the player had set, 0 to 1.</summary>
    public static float ScreenBrightness;

    /// <summary>Switches all logs but the engine's, which stays on.</summary>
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
        if (Input.WasPressed(Key.Escape)) LuaExtendLib.ExitApp();
        var touches = Input.Touches;
        if (touches.Length > 0 && touches[0].Phase == TouchPhase.Began) CoreDispatcher.DispatchToLua(CoreEvent.C2L_TOUCH_EVENT);
        isTouch = touches.Length > 0;
        KeepBrightness();
    }

    protected override void OnDestroy()
    {
        GameWindow.Closing -= TellLuaOfEnd;
        LuaScrManager.Instance.DestoryLuaState();
        base.OnDestroy();
    }

    private static void TellLuaOfEnd() => CoreDispatcher.DispatchToLua(CoreEvent.C2L_APPLICATION_QUIT);

    private void Init()
    {
        GameWindow.Closing += TellLuaOfEnd;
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
        // Templates load inside the call.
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

    /// <summary>The screen goes dim when it isn't touched for a while.</summary>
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
        if (brightness != ScreenBrightness) NativeFunctionTool.Instance.SetScreenBrightness((int)MathF.Ceiling(ScreenBrightness * 255));
    }
}
