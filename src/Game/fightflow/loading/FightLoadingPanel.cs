/// <summary>
/// Covers a change within one engine scene: the last picture of the old place goes to pieces before the new one. Where that picture
/// cannot be had, it alone is left out.
/// </summary>
public sealed class FightLoadingPanel : Component
{
    private const int Depth = (int)ViewLayers.MaskLoadingBaseLayer;

    /// <summary>Seconds until the new scene is entered, and from then on.</summary>
    private const float _loadingTimeDelay = 0.3f;
    private const float _loadingTimeAll = 1.6f;
    private const float PreloadAt = _loadingTimeAll * 0.1f;

    /// <summary>A frame is drawn after its steps; without a picture after so many, nothing draws.</summary>
    private const int LongestWaitRender = 3;

    private const float UsualRatio = Screen.LeastWidth / Screen.LeastHeight;

    private static readonly ShaderName Cutout = "_Cutout";

    /// <summary>Each with the part that shows the picture. The dissolving one belongs to the panel's template.</summary>
    private static readonly (string Name, string Surface)[] _effectNameArray =
    [
        ("t_ui_zhandou_ban", "_Level1/SceneObject_ban/plane1"),
        ("dissolution", "image"),
        ("t_ui_zhandou_baiyechuang", "_Level1/SceneObject/baiyechuang/polySurface101"),
        ("t_ui_zhandou_water", "_Level1/SceneObject/plane2"),
    ];

    private readonly Dictionary<string, SceneObject> effects = [];
    private UIEffectForCore? m_effect;
    private FightLoadingCamera? _camera;

    /// <summary>The change under way.</summary>
    private LoadingData? _loadingData;
    private Routine? run;

    public void StartLoad(LoadingData loadingData)
    {
        Object.Active = true;
        FitScreen();
        _loadingData = loadingData;
        var (name, surface) = _effectNameArray[RandomSource.Range(0, _effectNameArray.Length)];
        if (FindEffect(name) is { } effect && CameraManager.Instance.mainCamera.IfExists() is { } camera)
        {
            _camera = camera.Object.Add<FightLoadingCamera>();
            run = StartRoutine(Run(loadingData, effect, effect.Find(surface)!));
        }
        else
        {
            run = StartRoutine(Run(loadingData, null, null));
        }
    }

    /// <summary>Ends the change, whether it is complete or another takes its place.</summary>
    public void Destory()
    {
        if (_loadingData is not { } request) return;
        _loadingData = null;
        run?.Stop();
        Object.Active = false;
        foreach (var (name, surface) in _effectNameArray)
        {
            if (!effects.TryGetValue(name, out var effect)) continue;
            effect.Active = false;
            SetPicture(effect.Find(surface)!, null);
        }
        _camera?.Dispose();
        m_effect?.UnloadUIEffect();
        (_camera, m_effect) = (null, null);
        if (request.isSync) FightModel.GetInstance()?.TosFightLoadFinish();
    }

    private IEnumerator<Wait> Run(LoadingData request, SceneObject? effect, SceneObject? surface)
    {
        for (var frames = 0; frames < LongestWaitRender && _camera is not { isWaitRender: false }; frames++) yield return Wait.NextFrame;
        Try(static () => ScenesManager.Instance.currentScene?.OnDestory());
        var isSeen = _camera is { isWaitRender: false };
        Material?[] dissolving =
            [effect?.Find("image")?.Get<UiRawImage>()?.Material, effect?.Find("logo")?.Get<MeshRenderer>()?.SharedMaterial];
        var time = -_loadingTimeDelay;
        if (isSeen)
        {
            // It has its picture: no more of them need to pass it.
            _camera!.Enabled = false;
            SetPicture(surface!, _camera.texture);
            effect!.Active = true;
            for (; time < 0; time += CTimerManager.Instance.unscaledDeltaTime) yield return Play();
        }
        Try(() => request.LoadingFinishCallBack?.Invoke(request));
        // The entry may have led on to the next change, which ended this one.
        yield return Wait.NextFrame;
        for (; isSeen && time < PreloadAt; time += CTimerManager.Instance.unscaledDeltaTime) yield return Play();
        Try(() =>
        {
            PreloadManager.Instance.AnalyzePreload(request);
            PreloadManager.Instance.StartPreload();
        });
        for (; isSeen && time < _loadingTimeAll; time += CTimerManager.Instance.unscaledDeltaTime) yield return Play();
        Try(static () => ScenesManager.Instance.currentScene?.InitCameraFollow());
        Destory();

        Wait Play()
        {
            // Neither slow motion nor a pause may draw it out.
            effect!.Get<Animator>()?.Speed = 1 / Clock.TimeScale;
            foreach (var material in dissolving) material?.Set(Cutout, time / _loadingTimeAll);
            return Wait.NextFrame;
        }
    }

    /// <summary>Whatever fails on the way, the player must not stay behind the cover.</summary>
    private static void Try(Action step)
    {
        try
        {
            step();
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception);
        }
    }

    /// <summary>The effect, still hidden; null if the package lacks it. Once made, it is reused.</summary>
    private SceneObject? FindEffect(string name)
    {
        if (effects.TryGetValue(name, out var known)) return known;
        if (Object.Find(name) is { } own) return effects[name] = own;
        try
        {
            m_effect = new UIEffectForCore(name, Depth, Object, Vector3.Zero, effect =>
            {
                effect.Name = name;
                effect.Active = false;
                // Its own order comes a frame too late.
                foreach (var part in effect.GetAllBelow<SceneRenderer>(hiddenToo: true)) part.SortingOrder = Depth;
                effects[name] = effect;
            });
        }
        catch (ArgumentException)
        {
            // The log names what is missing.
        }
        return effects.GetValueOrDefault(name);
    }

    private static void SetPicture(SceneObject surface, Texture? picture)
    {
        if (surface.Get<UiRawImage>() is { } image) image.Picture = picture;
        else surface.Get<MeshRenderer>()?.SharedMaterial?.MainTexture = picture;
    }

    /// <summary>The effects are made for the least screen.</summary>
    private void FitScreen()
    {
        var ratio = Screen.Width / Screen.Height / UsualRatio;
        Object.LocalScale = new Vector3(MathF.Max(ratio, 1), MathF.Max(1 / ratio, 1), 1);
    }
}
