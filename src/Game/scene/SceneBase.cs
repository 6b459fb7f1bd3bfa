namespace MORV.SceneExt;

/// <summary>
/// One kind of scene, entered and left many times. It sets itself up from a `LoadingData` and takes everything down when it is
/// left. This file holds the order of the steps; each step has its own file.
/// </summary>
[ForScripts]
public partial class SceneBase
{
    /// <summary>Updates between `_isInit` and `DoLoadFinishAction`.</summary>
    private const int FramesBeforeLoadFinish = 3;

    private readonly SceneAssetWrap _SceneAssetWrap = new();
    private LoadingData _loadingData = new();
    private int _waitFrame;

    /// <summary>Set by scenes that create their hero and players themselves, once these exist.</summary>
    protected bool _isInit;

    /// <summary>True from `OnInitialize` to `OnDestory`.</summary>
    public bool isActive { get; private set; }

    /// <summary>Stops the scene's time and its chapter; entities still arrive, and the surroundings still move.</summary>
    public bool isPause { get; set; }

    /// <summary>Seconds since the scene was entered, pauses left out.</summary>
    public float tick { get; private set; }

    public int sceneId { get; set; }

    public long mapParam { get; set; }

    /// <summary>The request with which the scene was entered.</summary>
    public LoadingData GetLoadingData() => _loadingData;

    public virtual void OnInitialize(LoadingData loadingData)
    {
        _loadingData = loadingData;
        MoveManager.LockMove = false;
        (tick, _ChosenView) = (0, null);
        isActive = true;
        isPause = false;
        (sceneId, mapParam) = (loadingData.sceneId, loadingData.mapParam);
        AddEventListener();
        InitLocalEntity();
        InitDynamicEntity();
        InitDrop();
        BlackBoard.Init();
        InitChapter();
        InitArea();
        InitAFinding();
        AudioManager.Instance.PlayCurSceneBgMusic();
        InitSceneWall();
        ShowJoyStick(loadingData.sceneType is SceneType.City or SceneType.Fight);
        OnInitializeByType(loadingData);
        CommandBufferRefraction.Cleanup();
        _SceneAssetWrap.Init(ScenesManager.Instance.AssetLevel);
        UpdateLightOfBattleRoyale();
    }

    public virtual void OnUpdate(float deltaTime)
    {
        if (!isActive) return;
        AddWaitingEntity();
        if (!isPause)
        {
            tick += deltaTime;
            EntityClickHandler();
            UpdateChapter(deltaTime);
        }
        if (_isInit && _waitFrame < FramesBeforeLoadFinish && ++_waitFrame == FramesBeforeLoadFinish) DoLoadFinishAction();
        UpdateFollowers(deltaTime);
        _SceneAssetWrap.Update(deltaTime);
    }

    public virtual void OnLateUpdate(float deltaTime)
    {
        if (!isActive) return;
        ShadowManager.Instance.Render();
        WeatherManager.Instance.Render();
    }

    /// <summary>Does nothing if the scene was left already: the current objects belong to another scene.</summary>
    public virtual void OnDestory()
    {
        if (!isActive) return;
        _waitFrame = 0;
        isActive = _isInit = _isFinishInitEntity = false;
        CommandBufferRefraction.Cleanup();
        _SceneAssetWrap.Clear();
        CameraSmoothManager.GetInstance()?.StopFocusKill();
        DisposeChapter();
        RemoveEventListener();
        EntityManager.Instance.DisposeAllEntity();
        BulletManager.Instance.DisposeAllEffect();
        AOEManager.Instance.DisposeAllAOE();
        EffectManager.Instance.DisposeAllEffect(0);
        FightSoundManager.Instance.DisposeSounds();
        ForgetEntities();
        AudioManager.Instance.StopBgMusic();
        SceneDynamicEntityManager.Instance.ClearGidDic();
        _SceneWallDic = null;
    }

    /// <summary>Sets the weight of the scene's lightmap by hand.</summary>
    public void ForceSceneLightmap(bool force, float weight) => _SceneAssetWrap.ForceLightmap(force, weight);

    public void SetSceneLightmapManully(float weight) => _SceneAssetWrap.SetLightmapManully(weight);

    public void SetSceneAssetLevel(int level) => _SceneAssetWrap.SetSceneAssetLevel(level);

    /// <summary>Sets up what is special to this kind of scene.</summary>
    protected virtual void OnInitializeByType(LoadingData loadingData) { }

    /// <summary>Called once, a few updates after `_isInit`.</summary>
    protected virtual void DoLoadFinishAction() { }

    /// <summary>In the battle royale, fight types 49 to 51, the lightmap shows whether the hero is still protected.</summary>
    private void UpdateLightOfBattleRoyale()
    {
        if ((int)ScenesManager.Instance.fightType is not (>= 49 and <= 51)) return;
        ForceSceneLightmap(true, SceneBattleRoyaleModel.Instance.isProtected ? 0 : 1);
    }
}
