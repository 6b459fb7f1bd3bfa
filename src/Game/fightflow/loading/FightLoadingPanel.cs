/// <summary>
/// Covers a change of scene within one engine scene: the last picture of the old scene breaks into pieces over the new one. If
/// that picture is missing, the change happens without it.
/// </summary>
public sealed class FightLoadingPanel : Component
{
    private const int Depth = (int)ViewLayers.MaskLoadingBaseLayer;

    /// <summary>Seconds from the start of the effect to the entry into the new scene, and from there to its end.</summary>
    private const float _loadingTimeDelay = 0.3f;
    private const float _loadingTimeAll = 1.6f;
    private const float PreloadAt = _loadingTimeAll * 0.1f;

    /// <summary>
    /// Frames to wait for the picture. It is drawn at the end of a frame; after so many frames without it, nothing is being
    /// drawn.
    /// </summary>
    private const int LongestWaitRender = 3;

    private const float UsualRatio = Screen.LeastWidth / Screen.LeastHeight;

    private static readonly ShaderName Cutout = "_Cutout";

    /// <summary>
    /// The effects, each with the child that shows the picture. The dissolving effect is part of the panel's template.
    /// </summary>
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

    /// <summary>The request of the current change; null if there is none.</summary>
    private LoadingData? _loadingData;
    private Routine? run;

    public void StartLoad(LoadingData loadingData)
    {
        Object.Active = true;
        _loadingData = loadingData;
        var (name, surface) = _effectNameArray[RandomSource.Range(0, _effectNameArray.Length)];
        if (FindEffect(name) is { } effect && CameraManager.Instance.mainCamera.IfExists() is { } camera)
        {
            _camera = camera.Object.Add<FightLoadingCamera>();
            run = StartRoutine(Run(loadingData, effect, effect.Find(surface)));
        }
        else
        {
            run = StartRoutine(Run(loadingData, null, null));
        }
    }

    /// <summary>Ends the change, also when another one replaces it.</summary>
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
            SetPicture(effect.Find(surface), null);
        }
        _camera?.Dispose();
        m_effect?.UnloadUIEffect();
        (_camera, m_effect) = (null, null);
        if (request.isSync) FightModel.GetInstance()?.TosFightLoadFinish();
    }

    protected override void OnEnable()
    {
        FitScreen();
        Screen.Resized += FitScreen;
    }

    protected override void OnDisable() => Screen.Resized -= FitScreen;

    private IEnumerator<Wait> Run(LoadingData request, SceneObject? effect, SceneObject? surface)
    {
        for (var frames = 0; frames < LongestWaitRender && _camera is not { isWaitRender: false }; frames++)
            yield return Wait.FrameEnd;
        yield return Wait.NextFrame;
        LoadingManager.Try(static () => ScenesManager.Instance.currentScene?.OnDestory());
        var isSeen = _camera is { isWaitRender: false };
        Material?[] dissolving =
            [effect?.Find("image")?.Get<UiRawImage>()?.Material, effect?.Find("logo")?.Get<MeshRenderer>()?.SharedMaterial];
        var time = -_loadingTimeDelay;
        if (isSeen)
        {
            // The picture is taken, so later ones needn't pass the component.
            _camera!.Enabled = false;
            SetPicture(surface, _camera.texture);
            effect!.Active = true;
            for (; time < 0; time += CTimerManager.Instance.unscaledDeltaTime) yield return Play();
        }
        LoadingManager.Try(() => request.LoadingFinishCallBack?.Invoke(request));
        // Entering the scene may have started the next change, which ended this one.
        yield return Wait.NextFrame;
        for (; isSeen && time < PreloadAt; time += CTimerManager.Instance.unscaledDeltaTime) yield return Play();
        LoadingManager.Try(() =>
        {
            PreloadManager.Instance.AnalyzePreload(request);
            PreloadManager.Instance.StartPreload();
        });
        for (; isSeen && time < _loadingTimeAll; time += CTimerManager.Instance.unscaledDeltaTime) yield return Play();
        LoadingManager.Try(static () => ScenesManager.Instance.currentScene?.InitCameraFollow());
        Destory();

        Wait Play()
        {
            // Plays at normal speed, also during slow motion or a pause.
            effect!.Get<Animator>()?.Speed = 1 / Clock.TimeScale;
            foreach (var material in dissolving) material?.Set(Cutout, time / _loadingTimeAll);
            return Wait.NextFrame;
        }
    }

    /// <summary>The effect, hidden; null if the package lacks it. It is created once and used again.</summary>
    private SceneObject? FindEffect(string name)
    {
        if (effects.TryGetValue(name, out var known)) return known;
        if (Object.Find(name) is { } own) return effects[name] = own;
        m_effect = new UIEffectForCore(name, Depth, Object, Vector3.Zero, effect =>
        {
            effect.Name = name;
            effect.Active = false;
            // The effect's own component would set the order a frame too late.
            foreach (var part in effect.GetAllBelow<SceneRenderer>(hiddenToo: true)) part.SortingOrder = Depth;
            effects[name] = effect;
        });
        return effects.GetValueOrDefault(name);
    }

    private static void SetPicture(SceneObject? surface, Texture? picture)
    {
        if (surface?.Get<UiRawImage>() is { } image) image.Picture = picture;
        else surface?.Get<MeshRenderer>()?.SharedMaterial?.MainTexture = picture;
    }

    /// <summary>Scales the effect, which is made for the smallest screen. The game's name in it keeps its shape.</summary>
    private void FitScreen()
    {
        var ratio = Screen.Width / Screen.Height / UsualRatio;
        Object.LocalScale = new Vector3(MathF.Max(ratio, 1), MathF.Max(1 / ratio, 1), 1);
        Object.Find("dissolution/logo")?.LocalScale = Vector3.One / Object.LocalScale;
    }
}
