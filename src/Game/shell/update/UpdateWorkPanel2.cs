/*
 * Shows the update's progress and passes the player's choices on through callbacks, without
 * downloading anything itself. `Open` creates the panel if needed and sets its first state; after
 * that `SetUpdateWorkState` decides which parts are visible, and the stored state decides what the
 * main button does. The splash ends only when its time is up and `FinishAnalyzeLocalRes` has been
 * called, in either order; then `OnFinishSplash` runs. The static `firstRun` separates the
 * start-up panel from the notice board in the game and has to be set before the panel starts.
 */
using System.Globalization;
using GameUpdate;

/// <summary>
/// The first screen: a splash, then a notice board with the update's progress below it. In the game, scripts open it as a notice
/// board without an update.
/// </summary>
[ForScripts]
public sealed partial class UpdateWorkPanel2 : Component
{
    private const string TemplateName = "Prefab/UI/UpdateWork/UpdateWorkPanel2";
    /// <summary>
    /// In seconds from the start of the fade-in, so the picture is fully visible for about 1.5 of
    /// the 2.5 seconds.
    /// </summary>
    private const float SplashTime = 2.5f;
    private const float FadeInTime = 1;
    private const float FadeOutTime = 0.5f;

    /// <summary>In megabytes. Players without a local network are warned before larger downloads.</summary>
    private const float MinNoticeUpdateSize = 5;

    /// <summary>The visible parts below the notices in each state. With a null label, the button keeps its text.</summary>
    private static readonly Dictionary<UpdateWorkState, (bool Button, bool Progress, bool Tip, string? Label)> Looks = new()
    {
        [UpdateWorkState.Exception] = (true, false, true, "退出"),
        [UpdateWorkState.Check] = (false, false, true, null),
        [UpdateWorkState.UpdateResReady] = (true, false, false, null),
        [UpdateWorkState.UpdateApkReady] = (true, false, false, "升级apk"),
        [UpdateWorkState.UpdatingRes] = (false, true, true, null),
        [UpdateWorkState.UpdatingApk] = (false, true, true, null),
        [UpdateWorkState.Enter] = (true, false, false, "进入游戏"),
        [UpdateWorkState.Normal] = (true, false, false, "关闭"),
    };

    /// <summary>
    /// May still refer to a destroyed panel, so it is read through `IfExists`.
    /// </summary>
    private static UpdateWorkPanel2? instance;
    private static bool firstRun = true;

    [Stored] private SceneObject splash = null!;
    [Stored] private UiRawImage splashPicture = null!;
    [Stored] private SceneObject background = null!;
    [Stored] private UiRect firstTitle = null!;
    [Stored] private UiRect secondTitle = null!;
    [Stored] private SceneObject updatePart = null!;
    [Stored] private UiText tip = null!;
    [Stored] private UiSlider progress = null!;
    [Stored] private UiButton mainButton = null!;
    [Stored] private UiText mainLabel = null!;
    [Stored] private SceneObject alert = null!;
    [Stored] private UiText alertText = null!;
    [Stored] private UiButton retryButton = null!;
    [Stored] private UiText retryLabel = null!;
    [Stored] private UiButton exitButton = null!;
    [Stored] private UiText exitLabel = null!;

    /// <summary>
    /// Until the first `SetUpdateWorkState` this is `Exception`, the zero value, but with the
    /// failure `None`, so `CanRetry` is false.
    /// </summary>
    private UpdateWorkState state;
    private UpdateWorkExceptionState stateException;
    private double splashStart;
    private float updateSize;
    private bool isSplashTimeOut;
    private bool isFinishAnalyzeLocalRes;

    ~UpdateWorkPanel2()
    {
        // Templates also create an instance of this class, which was never a panel.
        if (Object is { IsStored: false }) EngineLog.Warning("UpdateWorkPanel2 destructor");
    }

    /// <summary>The panel, created from its template if there is none.</summary>
    public static UpdateWorkPanel2 Instance => instance.IfExists() ?? (instance = Make());

    public Action? OnStartLoadRes { get; set; }

    public Action? OnRetryLoadRes { get; set; }

    public Action? OnStartLoadApk { get; set; }

    public Action? OnEnterGame { get; set; }

    public Action? OnFinishSplash { get; set; }

    /// <summary>Only a failed download can be repeated; after other failures the client must be restarted.</summary>
    private bool CanRetry => state == UpdateWorkState.Exception && stateException == UpdateWorkExceptionState.DownLoadRes;

    public static void Open(bool inGame)
    {
        // Set before `Instance` is used, because `OnStart` and `SetUpdateWorkState` of a new panel
        // read it.
        firstRun = !inGame;
        Instance.Object.Active = true;
        Instance.SetUpdateWorkState(inGame ? UpdateWorkState.Normal : UpdateWorkState.Splash, UpdateWorkExceptionState.None);
    }

    /// <summary>Shown if the game can't start because its files are damaged: the player can only leave.</summary>
    [NotForScripts]
    public static void OpenForDamage()
    {
        // Starts the splash, but the next call replaces that state at once, so `OnStep` doesn't
        // time it. The failure `None` keeps the retry alert hidden and leaves the main button,
        // which asks to close the game.
        Open(false);
        Instance.SetUpdateWorkState(UpdateWorkState.Exception, UpdateWorkExceptionState.None);
        Instance.SetTip(UpdateControl.DamagedFiles);
    }

    public static void Close()
    {
        instance.IfExists()?.Object.Destroy();
        instance = null;
    }

    public void SetTip(string text) => tip.Text = text;

    public void SetProgress(float value) => progress.Value = value;

    /// <summary>
    /// Call this before the state `UpdateResReady`: that state keeps the label written here, and
    /// its warning compares `updateSize`. For example, 7,864,320 bytes become 7.5 and the label
    /// "更新7.5M".
    /// </summary>
    public void SetUpdateSize(long bytes)
    {
        updateSize = bytes / 1024f / 1024;
        mainLabel.Text = $"更新{updateSize.ToString("0.0", CultureInfo.InvariantCulture)}M";
    }

    /// <summary>Called when the installed files are known, without which the splash can't end.</summary>
    public void FinishAnalyzeLocalRes()
    {
        isFinishAnalyzeLocalRes = true;
        CheckSplash();
    }

    /// <summary>
    /// The state is stored first because `CanRetry` below depends on it. `Splash` has to return
    /// early, since `Looks` has no entry for it and the lookup would throw; a new state needs an
    /// entry there, too.
    /// </summary>
    public void SetUpdateWorkState(UpdateWorkState now, UpdateWorkExceptionState exception)
    {
        (state, stateException) = (now, exception);
        var isSplash = now == UpdateWorkState.Splash;
        updatePart.Active = true;
        splash.Active = isSplash;
        noticeView.Active = !isSplash;
        background.Active = !isSplash && firstRun;
        alert.Active = CanRetry;
        if (isSplash)
        {
            splashStart = Clock.RealTime;
            FadeSplash(0, 1, FadeInTime);
            return;
        }
        var look = Looks[now];
        mainButton.Object.Active = look.Button;
        progress.Object.Active = look.Progress;
        tip.Object.Active = look.Tip;
        if (look.Label is not null) mainLabel.Text = look.Label;
        // Has to follow the lines above, which hide the tip in this state; the warning shows it
        // again.
        if (now == UpdateWorkState.UpdateResReady) WarnOfCosts();
    }

    protected override void OnStart()
    {
        instance = this;
        // Both titles get half the picture's width less 60: 580 each for a width of 1280.
        firstTitle.Width = secondTitle.Width = splashPicture.Rect.Width * 0.5f - 60;
        secondTitle.Height = firstTitle.Height;
        (alertText.Text, retryLabel.Text, exitLabel.Text) = ("您网络已断开，请检查网络！", "重新连接", "退出游戏");
        mainButton.Clicked += DoMainAction;
        retryButton.Clicked += Retry;
        exitButton.Clicked += Exit;
        closeButton.Object.Active = !firstRun;
        if (!firstRun)
        {
            closeButton.Clicked += Close;
            PlaceBelowAlerts();
        }
        StartRoutine(FetchNotices());
    }

    protected override void OnStep()
    {
        // `isSplashTimeOut` lets this pass once only; the state remains `Splash` during the
        // fade-out, which would otherwise start again at each step.
        if (state != UpdateWorkState.Splash || isSplashTimeOut || Clock.RealTime - splashStart <= SplashTime) return;
        isSplashTimeOut = true;
        CheckSplash();
    }

    /// <summary>
    /// Throws the same error whether the template is missing or its copy lacks this component.
    /// </summary>
    private static UpdateWorkPanel2 Make() => (BuiltIn.Load<Template>(TemplateName)?.Copy().Get<UpdateWorkPanel2>())
        ?? throw new InvalidOperationException($"The built-in resources have no \"{TemplateName}\".");

    /// <summary>Places the panel above other panels of the game and below alerts.</summary>
    private void PlaceBelowAlerts()
    {
        if (!ViewTree.UICamera.Exists()) return;
        var canvas = Object.Get<Canvas>()!;
        // The panel's own camera must be switched off before the next line, after which
        // `canvas.Camera` is the shared UI camera.
        canvas.Camera!.Object.Active = false;
        (canvas.Camera, canvas.SortingOrder) = (ViewTree.UICamera, (int)ViewLayers.ThirdBaseLayer);
    }

    private void CheckSplash()
    {
        // The later of the two conditions starts the fade: with the list ready after 1 second it
        // begins after 2.5, with the list ready after 4 it begins at 4.
        if (isSplashTimeOut && isFinishAnalyzeLocalRes) FadeSplash(1, 0, FadeOutTime).Then(() => OnFinishSplash?.Invoke());
    }

    private Tween FadeSplash(float from, float to, float seconds)
    {
        // Sets the first alpha at once, so the picture doesn't show its former one until the
        // tween's first step.
        splashPicture.Color = Color.White with { A = from };
        return splashPicture
            .TweenValue(from, to, seconds, alpha => splashPicture.Color = Color.White with { A = alpha })
            .Unscaled();
    }

    private void WarnOfCosts()
    {
        // Exactly 5 MB gives no warning, nor does a size that was never set, which is 0.
        if (Device.Network == NetworkKind.Local || updateSize <= MinNoticeUpdateSize) return;
        tip.Object.Active = true;
        tip.Text = "<color=red>推荐使用Wifi下载，检测到您当前Wifi还未打开或连接，是否继续下载？</color>";
    }

    private void DoMainAction()
    {
        // States missing here hide the button, so a click has nothing to do.
        switch (state)
        {
            case UpdateWorkState.Exception: GameWindow.AskToClose(); break;
            case UpdateWorkState.UpdateResReady: OnStartLoadRes?.Invoke(); break;
            case UpdateWorkState.UpdateApkReady: OnStartLoadApk?.Invoke(); break;
            case UpdateWorkState.Normal: Close(); break;
            case UpdateWorkState.Enter:
                OnEnterGame?.Invoke();
                // The state remains `Enter`, so hiding the button is what prevents a second
                // `OnEnterGame`.
                mainButton.Object.Active = false;
                tip.Object.Active = true;
                tip.Text = "资源初始化中。。。";
                break;
        }
    }

    private void Retry()
    {
        // The alert stays visible until the callback's owner sets another state.
        if (CanRetry) OnRetryLoadRes?.Invoke();
    }

    private void Exit()
    {
        if (CanRetry) GameWindow.AskToClose();
    }
}
