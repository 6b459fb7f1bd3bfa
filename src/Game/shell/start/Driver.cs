/*
 * Runs the start-up as a chain in which each step starts the next: wait for a network, apply
 * settings, read the packaged version, run two define initializers, set up logs and SDK, then open
 * the update panel and wire it to the update control. Coroutines cover the waits, while `OnFinish`
 * and `InitSdkCallBack` carry control from one component to the next step. If the version can't be
 * read or the SDK reports a failure, the chain ends there with a log entry.
 */
using GameBase.LogExt;
using GameUpdate;

/// <summary>
/// The first code that runs. It reads the packaged version and the start-up flags, opens the logs, starts the channel's SDK if
/// the flags ask for it, and then starts the patch update.
/// </summary>
public sealed class Driver : Component
{
    private static Camera? bootCamera;

    /// <summary>Removes the black camera that is used until the game has its own.</summary>
    public static void DestroyCamera()
    {
        // `DriveWithLua` calls this while it sets itself up. `IfExists` lets the call pass when no
        // camera was made or it is already gone.
        bootCamera.IfExists()?.Object.Destroy();
        bootCamera = null;
    }

    protected override void OnStart() => StartRoutine(Run());

    private IEnumerator<Wait> Run()
    {
        while (Device.Network == NetworkKind.None) yield return Wait.NextFrame;
        InitSetting();
        StartRoutine(InitLocalVersion());
    }

    private void InitSetting()
    {
        GameWindow.FrameRate = 60;
        Object.SurvivesSceneChange = true;
        GameWindow.KeepsScreenAwake = true;
        AudioManager.ApplySavedVolume();
        CrashReportInit.OnInit();
    }

    private IEnumerator<Wait> InitLocalVersion()
    {
        EngineLog.Info($"apk version path====>{ResURL.localVersionFileUrl}");
        using var request = new UrlRequest(ResURL.localVersionFileUrl);
        yield return Wait.Until(request);
        if (request.Error is not null)
        {
            Log.Error("加载本地版本号失败！！！");
            yield break;
        }
        Log.Debug("localVersion:" + request.Text);
        // Both receive the same object, so a change in place, such as `Copy` or `++`, through one
        // shows in the other.
        VersionManager.localVersion = VersionManager.curVersion = GameVersion.Create(request.Text);
        InitGameDefine();
    }

    /// <summary>
    /// The handler is attached after `Add` returns, so the component must not finish inside `Add`,
    /// or the chain would stop here.
    /// </summary>
    private void InitGameDefine() => Object.Add<GameDefineInitializer>().OnFinish = InitGameDefineFinish;

    private void InitGameDefineFinish() => Object.Add<CheckDefineInitializer>().OnFinish = InitCheckDefineFinish;

    /// <summary>
    /// Must come after both initializers, because the log setup and `InitSdk` read `GameDefine`.
    /// </summary>
    private void InitCheckDefineFinish()
    {
        InitLogControl();
        CreateCamera();
        InitSdk();
    }

    private void InitLogControl()
    {
        LogControl.Init(Object);
        LogControl.OpenLog(GameDefine.IsOpenLog);
        LogControl.OpenRecordLog(GameDefine.IsRecordLog);
        LogControl.SetRecordLvl((RecordLogLvl)GameDefine.RecordLogLvl);
    }

    private static void CreateCamera()
    {
        bootCamera = new SceneObject("Camera").Add<Camera>();
        bootCamera.Clear = ClearMode.Color;
        bootCamera.ClearColor = Color.Black;
    }

    private void InitSdk()
    {
        PluginTool.Instance.Init();
        var answers = Object.Add<SDKInitCallBack>();
        Object.Add<EventHandle>();
        Object.Add<PluginToolCallBack>();
        if (!GameDefine.IsSdk)
        {
            StartGame();
            return;
        }
        // Set before `InitSDK`, so that an answer given during that call already finds its
        // handler.
        answers.InitSdkCallBack = InitSdkCallBack;
        SDK.Instance.InitSDK();
    }

    private static void InitSdkCallBack(bool isSuccess)
    {
        if (!isSuccess)
        {
            EngineLog.Error("sdk 初始化失败");
            return;
        }
        EngineLog.Info("sdk 初始化成功");
        StartGame();
        SDKHandler.Instance.LoginSDK("login");
    }

    private static void StartGame()
    {
        UpdateWorkPanel2.Open(false);
        var panel = UpdateWorkPanel2.Instance;
        var control = new SceneObject("UpdateControl").Add<UpdateControl>();
        control.SetTip = panel.SetTip;
        control.SetProgress = panel.SetProgress;
        control.SetUpdateWorkState = panel.SetUpdateWorkState;
        control.SetUpdateSize = panel.SetUpdateSize;
        control.FinishAnalyzeLocalRes = panel.FinishAnalyzeLocalRes;
        panel.OnStartLoadRes = control.StartDownLoadRes;
        // Retry can share the start method because a bundle leaves the queue only once it is
        // saved, so the next call begins with the one that failed.
        panel.OnRetryLoadRes = control.StartDownLoadRes;
        panel.OnStartLoadApk = control.StartDownLoadApk;
        panel.OnEnterGame = control.StartGame;
        panel.OnFinishSplash = control.OnFinishSplash;
    }
}
