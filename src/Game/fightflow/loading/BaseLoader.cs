/// <summary>
/// Carries out one change of scene until the new scene may be entered: loads the engine scene first, then the assets that it will
/// need. A loader serves one request at a time, and can be used again.
/// </summary>
public abstract class BaseLoader : Component
{
    private const float ProgressTolerance = 1e-4f;

    /// <summary>Updates for which the panels show the full bar.</summary>
    private const int FramesBeforeEnd = 3;

    private FightType _fightType;
    private Dictionary<AssetType, List<int>> _preloadList = [];
    private int _preloadCount;
    private int _preloadDoneCount;
    private bool _isStartPreload;
    private bool _isStartLoadScene;
    private float _showProgress;
    private int _finishWaitFrame;

    /// <summary>The request being served; null while the loader is closed.</summary>
    protected LoadingData? _loadingData { get; private set; }

    protected bool _isAllLoadFinish { get; private set; }

    /// <summary>Everything has loaded, and the panels have been told.</summary>
    protected bool IsLoaded => _isAllLoadFinish && _showProgress >= 1;

    public void StartLoader(LoadingData loadingData)
    {
        _loadingData = loadingData;
        _fightType = loadingData.fightType;
        OnStartLoaderByType();
    }

    /// <summary>Ends the work on the request, finished or not. Callbacks of unfinished loads are no longer called.</summary>
    public void CloseLoader()
    {
        // A scene that is still loading must not replace the next one.
        if (_isStartLoadScene && !_isStartPreload)
            ResourceManager.Instance.UnloadAsset(AssetType.Scene, SceneAsset(_loadingData!.sceneName));
        _loadingData = null;
        _showProgress = 0;
        _finishWaitFrame = _preloadDoneCount = 0;
        _isAllLoadFinish = _isStartLoadScene = _isStartPreload = false;
        OnCloseLoaderByType();
    }

    /// <summary>0 to 1.</summary>
    protected abstract float TotalProgress();

    /// <summary>
    /// The loader's own work before the common part. It ends, now or later, with a call of <see cref="CompleteCustomLoad"/>.
    /// </summary>
    protected abstract void OnStartLoaderByType();

    protected abstract void OnCloseLoaderByType();

    /// <summary>Checks in every frame whether the load has ended.</summary>
    protected virtual void OnUpdate()
    {
        if (IsLoaded && ++_finishWaitFrame == FramesBeforeEnd) LoadFinishEvent();
    }

    protected virtual void LoadScene()
    {
        var (request, resources) = (_loadingData!, ResourceManager.Instance);
        if (!request.isNeedLoadScene)
        {
            _isStartLoadScene = true;
            StartPreload();
            return;
        }
        // Throws for a scene without a file, before anything has changed.
        resources.GetAssetPathWrap(AssetType.Scene, SceneAsset(request.sceneName));
        _isStartLoadScene = true;
        if (request.preSceneName.Length > 0) resources.UnloadAsset(AssetType.Scene, SceneAsset(request.preSceneName));
        resources.LoadScene(SceneAsset(request.sceneName), request.sceneName, () =>
        {
            if (_loadingData != request) return;
            if (Scenes.Current != request.sceneName)
            {
                // Neither this scene nor the previous one can be entered any more.
                UpdateWorkPanel2.OpenForDamage();
                return;
            }
            StartPreload();
        });
    }

    /// <summary>Called when the loader's own work is done. Does nothing if the request was given up meanwhile.</summary>
    protected void CompleteCustomLoad()
    {
        if (_loadingData is not null) LoadScene();
    }

    protected float LoadLevelProgress()
    {
        if (!_isStartLoadScene) return 0;
        return !_loadingData!.isNeedLoadScene ? 1
            : ResourceManager.Instance.GetLoadingAssetProgress(AssetType.Scene, SceneAsset(_loadingData.sceneName));
    }

    protected float PreloadProgress()
    {
        if (!_isStartPreload) return 0;
        if (_preloadDoneCount == _preloadCount)
        {
            _isAllLoadFinish = true;
            return 1;
        }
        foreach (var (type, ids) in _preloadList)
        {
            for (var i = ids.Count - 1; i >= 0; i--)
            {
                if (!HasLoaded(type, ids[i])) continue;
                _preloadDoneCount++;
                ids.RemoveAt(i);
            }
        }
        return (float)_preloadDoneCount / _preloadCount;
    }

    protected void UpdateTipsEvent(string tip) => CoreDispatcher.Dispatch<string>(CoreEvent.LOADING_TIPS_UPDATE, tip);

    protected void LoadFinishEvent()
    {
        // Copied, since listeners may start the next load with this loader.
        var fightType = _fightType;
        CoreDispatcher.Dispatch(CoreEvent.LOADING_FINISH_TO_PANEL);
        CoreDispatcher.Dispatch(CoreEvent.LOADING_FINISH);
        if (fightType == FightType.CROSS_FIGHT_SINGLE) CoreDispatcher.DispatchToLua(CoreEvent.LOADING_FINISH);
    }

    protected sealed override void OnStep()
    {
        if (_loadingData is null) return;
        UpdateProgressEvent(TotalProgress());
        OnUpdate();
    }

    private static string SceneAsset(string sceneName) => ResourceManager.Instance.GetAssetName(AssetType.Scene, sceneName);

    /// <summary>An asset that can't be requested counts as loaded, so that it doesn't block the game.</summary>
    private static bool HasLoaded(AssetType type, int id)
    {
        try
        {
            var name = type == AssetType.Music
                ? AudioManager.Instance.GetAssetName(id)
                : ResourceManager.Instance.GetAssetName(type, id);
            return name.Length == 0 || ResourceManager.Instance.GetLoadingAssetProgress(type, name) >= 1 - ProgressTolerance;
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception);
            return true;
        }
    }

    private void StartPreload()
    {
        _isStartPreload = true;
        var preload = PreloadManager.Instance;
        preload.AnalyzePreload(_loadingData!);
        _preloadList = preload.GetPreloadList();
        _preloadCount = preload.GetPreloadCount();
        _preloadDoneCount = 0;
        preload.StartPreload();
    }

    private void UpdateProgressEvent(float progress)
    {
        // The last step counts however small it is, since it ends the load.
        var isEnd = progress >= 1 && _showProgress < 1;
        if (!isEnd && Math.Abs(progress - _showProgress) < ProgressTolerance) return;
        _showProgress = progress;
        CoreDispatcher.Dispatch<float>(CoreEvent.LOADING_PROGRESS_UPDATE, progress);
        if (_fightType == FightType.CROSS_FIGHT_SINGLE) CoreDispatcher.DispatchToLua(CoreEvent.LOADING_PROGRESS_UPDATE, progress);
    }
}
