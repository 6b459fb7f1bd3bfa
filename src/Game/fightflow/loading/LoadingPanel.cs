/// <summary>
/// Covers the screen while a scene loads, with a picture, a tip and the progress. It hides when the last load has ended.
/// </summary>
public sealed class LoadingPanel : Component
{
    private const string MaskTip = "正在为你检查版本更新，此过程不消耗流量。";

    /// <summary>Seconds after which a city is shown even if some figures are still loading.</summary>
    private const float LongestWait = 5;

    private readonly EventScope events = new();
    private UiText txtTip = null!;
    private UiImage progressBar = null!;
    private UiRect progressLight = null!;
    private UiRawImage backgroundCom = null!;

    /// <summary>The number of current loads that this panel covers.</summary>
    private int taskCount;
    private bool isWayToTown;

    /// <summary>The picture's width divided by its height; 0 before the first picture.</summary>
    private float pictureRatio;

    private float ViewportRatio => Object.Rect!.Width / Object.Rect.Height;

    public void Open(LoadingData loadingData)
    {
        Object.Active = true;
        taskCount++;
        isWayToTown = loadingData.sceneType == SceneType.City;
        var isLogin = loadingData.sceneType == SceneType.Login;
        // Before the login the tables may not be read yet.
        var view = isLogin ? StartupPictures.Choose(ViewportRatio) : LoadingPicManager.Instance.GetLoadingPicData(ViewportRatio);
        SetTip(view?.tips ?? "");
        if (view is { } chosen) SetBackground(chosen.picPath, chosen.ratio, immediately: !isLogin);
        SetProgress(0);
    }

    protected override void OnCreate()
    {
        txtTip = Object.Find("Center/TxtTip")!.Get<UiText>()!;
        backgroundCom = Object.Find("Center/Bg")!.Get<UiRawImage>()!;
        progressBar = Object.Find("Center/Bg/ProgressBar")!.Get<UiImage>()!;
        progressLight = Object.Find("Center/Bg/ProgressBar/ProgressLight")!.Rect!;
        var mask = Object.Find("mask")!.Rect!;
        (mask.AnchorMin, mask.AnchorMax, mask.Pivot) = (Vector2.Zero, Vector2.One, new Vector2(0.5f));
        mask.OffsetMin = mask.OffsetMax = Vector2.Zero;
    }

    protected override void OnEnable()
    {
        Screen.Resized += CoverScreen;
        events.Listen<string>(CoreEvent.LOADING_TIPS_UPDATE, SetTip);
        events.Listen<float>(CoreEvent.LOADING_PROGRESS_UPDATE, SetProgress);
        events.Listen(CoreEvent.LOADING_FINISH_TO_PANEL, Close);
    }

    protected override void OnDisable()
    {
        Screen.Resized -= CoverScreen;
        events.Clear();
        taskCount = 0;
        CoverTown(false);
    }

    /// <summary>The version for reviewers always says that it looks for updates.</summary>
    private void SetTip(string tip)
    {
        progressBar.Object.Active = !GameDefine.IsMask;
        txtTip.Text = GameDefine.IsMask ? MaskTip : tip;
    }

    private void SetProgress(float progress)
    {
        progressBar.FillAmount = progress;
        progressLight.AnchoredPosition = new Vector2(progressBar.Rect.Width * progress, 0);
    }

    private void SetBackground(string path, float imgRatio, bool immediately)
    {
        // The log names a missing picture; the previous one stays.
        if (!ResourceManager.Instance.IsKnown(AssetType.UITexture, path)) return;
        TextureManager.Instance.SetTexture(backgroundCom, path);
        if (immediately) DoSetRatio(imgRatio);
        else StartRoutine(SetRatioInNextFrame(imgRatio));
    }

    private IEnumerator<Wait> SetRatioInNextFrame(float imgRatio)
    {
        yield return Wait.NextFrame;
        DoSetRatio(imgRatio);
    }

    private void DoSetRatio(float imgRatio)
    {
        pictureRatio = imgRatio;
        CoverScreen();
    }

    private void CoverScreen()
    {
        if (pictureRatio == 0) return;
        var screen = ViewTree.UIRootCanvas!.Rect!;
        // Covers a screen that is higher than the picture, too.
        var width = Math.Max(screen.Width, screen.Height * pictureRatio);
        backgroundCom.Rect.Size = new Vector2(width, width / pictureRatio);
    }

    private void Close()
    {
        if (--taskCount != 0) return;
        if (isWayToTown) StartRoutine(HideWhenTownIsReady());
        else Hide();
    }

    /// <summary>
    /// Waits for the city's entities, which arrive one a frame after the scene is entered, and for their looks.
    /// </summary>
    private IEnumerator<Wait> HideWhenTownIsReady()
    {
        var end = Clock.RealTime + LongestWait;
        CoverTown(true);
        do yield return Wait.NextFrame;
        while (taskCount == 0 && Clock.RealTime < end && ScenesManager.Instance.currentScene is not { HasAllEntities: true });
        // Drawn once behind the picture, since figures that no camera sees stand still.
        CoverTown(false);
        yield return Wait.NextFrame;
        // A change of scene without this panel hides it at once.
        if (taskCount != 0 || !Object.Active) yield break;
        Hide();
        Rehearsal.DrawFigures();
    }

    /// <summary>
    /// A part of the town loads in each frame. Frames without the town are short, above all on a machine without a graphics card.
    /// </summary>
    private static void CoverTown(bool isCovered) => CameraManager.Instance.mainCamera.IfExists()?.IsCovered = isCovered;

    private void Hide()
    {
        Object.Active = false;
        SpriteManager.Instance.Clear();
        TextureManager.Instance.Clear();
        // This frame isn't drawn yet, so the picture still covers the screen. Later, the garbage of loading would stop the
        // first steps of play.
        GC.Collect();
    }
}
