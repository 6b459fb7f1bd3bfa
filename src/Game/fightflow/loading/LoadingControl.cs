/// <summary>
/// Chooses the loader for a change of scene, runs it, and calls the request's callback when everything has loaded.
/// </summary>
public sealed class LoadingControl : Component
{
    private readonly Dictionary<LoaderType, BaseLoader> _loaderDic = [];

    /// <summary>The current request; its callback is called once.</summary>
    private LoadingData? _loadingData;
    private BaseLoader? _curLoader;

    public void StartLoad(LoadingData loadingData)
    {
        _loadingData = loadingData;
        _curLoader = GetLoaderByType(GetLoaderTypeByLoadingData(loadingData));
        _curLoader.Enabled = true;
        _curLoader.StartLoader(loadingData);
    }

    /// <summary>Gives up the current load without calling its callback.</summary>
    public void StopLoad()
    {
        _loadingData = null;
        CloseLoader();
    }

    protected override void OnCreate()
    {
        Object.SurvivesSceneChange = true;
        CoreDispatcher.AddEventListener(CoreEvent.LOADING_FINISH, FinishLoad);
    }

    protected override void OnDestroy() => CoreDispatcher.RemoveEventListener(CoreEvent.LOADING_FINISH, FinishLoad);

    private static LoaderType GetLoaderTypeByLoadingData(LoadingData request) => request switch
    {
        { preSceneType: SceneType.None } => LoaderType.Drive,
        { sceneType: SceneType.Fight, isSync: true } => LoaderType.SyncFight,
        _ => LoaderType.Normal,
    };

    private BaseLoader GetLoaderByType(LoaderType type)
    {
        if (_loaderDic.TryGetValue(type, out var loader)) return loader;
        return _loaderDic[type] = type switch
        {
            LoaderType.Drive => Object.Add<DriveLoader>(),
            LoaderType.SyncFight => Object.Add<SyncFightLoader>(),
            _ => Object.Add<NormalLoader>(),
        };
    }

    private void CloseLoader()
    {
        if (_curLoader is not { Enabled: true } loader) return;
        loader.CloseLoader();
        loader.Enabled = false;
    }

    private void FinishLoad()
    {
        if (_loadingData is not { } request) return;
        StopLoad();
        // The fight may have begun while it waited for another load, and had no panel yet.
        if (FightModel.GetInstance() is { isGoing: true }) LoadingManager.Instance.HidePVPLoadingPanel(false);
        if (request.LoadingFinishCallBack is not { } enter) return;
        enter(request);
        ScenesManager.Instance.currentScene?.InitCameraFollow();
        // The loading picture still covers this frame.
        if (request.sceneType == SceneType.Fight) LoadingManager.Try(Rehearsal.DrawEnemies);
    }
}
