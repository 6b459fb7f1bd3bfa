using System.Globalization;

namespace MORV.SceneExt;

/// <summary>Changes of scene. One loads at a time, the others wait in order, and only the last of those is entered.</summary>
public sealed partial class ScenesManager
{
    private const string LoginSceneName = "SceneLogin";

    private readonly Queue<LoadingData> loadingQuene = [];
    private bool isFirstEnterScene = true;

    /// <summary>True while a scene is being entered. Changes that its events cause wait until it is complete.</summary>
    private bool isEntering;

    /// <summary>Changes that wait for the running one.</summary>
    public int EnterTaskCount => loadingQuene.Count;

    private bool IsBusy => IsLoading || isEntering || loadingQuene.Count > 0;

    /// <summary>Changes to a scene, or to the scene of a fight that is named by its row.</summary>
    public void SwapScene(int sceneId) => SwapScene(sceneId, 0, null);

    public void SwapScene(int sceneId, string mapParam) => SwapScene(sceneId, ReadId(mapParam), null);

    /// <summary>False if there is no such scene; the present one stays then.</summary>
    public bool SwapScene(int sceneId, long mapParam, object?[]? data)
    {
        var fight = GetFightMake(sceneId);
        var request = new LoadingData
        {
            sceneId = fight?.SceneID ?? sceneId,
            mapParam = mapParam,
            addParams = data,
            fightMake = fight,
            LoadingFinishCallBack = EnterScene,
        };
        if (!FindTarget(request)) return false;
        startSwapSceneTime = Global.Instance.ServerNowTime;
        preFightMake = fightMake;
        SwapSceneByData(request);
        return true;
    }

    /// <summary>Starts a change of scene, or queues it behind the running one.</summary>
    public void SwapSceneByData(LoadingData data)
    {
        if (IsBusy)
        {
            loadingQuene.Enqueue(data);
            return;
        }
        fightMake = data.fightMake;
        DoSwap(data);
    }

    /// <summary>Starts a change of scene at once and gives up a running one.</summary>
    public void DoSwap(LoadingData data)
    {
        var loading = LoadingManager.Instance;
        if (IsLoading) loading.StopLoad();
        IsLoading = true;
        try
        {
            if (!isFirstEnterScene)
            {
                CoreDispatcher.DispatchToLua(CoreEvent.SCENE_START_CHANGE_SCENE);
                CoreDispatcher.Dispatch(CoreEvent.SCENE_START_CHANGE_SCENE);
            }
            if (data.sceneType != SceneType.City && currentScene is SceneCity left) left.SyncRolePosition();
            data.preSceneType = _currSceneType;
            data.preSceneName = Scenes.Current;
            data.isNeedLoadScene = IsNeedLoadScene(data.sceneName);
            loading.HideAllLoadingPanel();
            ResourceManager.Instance.PreLoadingScene(data.isNeedLoadScene);
            StartRoute(data);
        }
        catch
        {
            // A change that fails must not block the queue.
            loading.StopLoad();
            IsLoading = false;
            SwapToNext();
            throw;
        }
    }

    public bool IsNeedLoadScene(string newSceneName) => Scenes.Current != newSceneName;

    /// <summary>Called when everything for the new scene has loaded.</summary>
    public void EnterScene(LoadingData data)
    {
        GameLogManager.Instance.LogFormat("Scene", "进入{0}", data.sceneName);
        IsLoading = false;
        currSceneName = data.sceneName;
        if (SwapToNext()) return;
        _currSceneType = data.sceneType;
        _currSubSceneType = SubTypeOf(data);
        if (isFirstEnterScene)
        {
            isFirstEnterScene = false;
            FirstEnterInit();
        }
        if (data.sceneConfData is { } row) _MainCamera.IfExists()?.ClearColor = ColorOf(row.CameraColor);
        _CurrScene = _SceneDict[(_currSceneType, _currSubSceneType)];
        currHudSceneType = GetHudSceneType(data);
        isEntering = true;
        try
        {
            _CurrScene.OnInitialize(data);
            CoreDispatcher.DispatchToLua(CoreEvent.SCENE_ENTER_SCENE);
            CoreDispatcher.Dispatch(CoreEvent.SCENE_ENTER_SCENE);
            CoreDispatcher.DispatchToLua(CoreEvent.C2L_STORY_TRIGGER);
        }
        finally
        {
            isEntering = false;
            SwapToNext();
        }
    }

    public void FirstEnterInit()
    {
        ParseSceneEntityConfig();
        _MainCamera = CameraManager.Instance.mainCamera;
        UIHudManager.Instance.InitHud(_MainCamera!, true);
        MoveManager.Instance.Init();
        SmartMenu.SetSpriteAction = SpriteManager.Instance.SetImage;
        RichText.funLoadSprite = SpriteManager.Instance.SetImage1;
        PositionTrans.defaultCamera = ViewTree.UICamera;
        UtilsForUI.InitLRichText();
    }

    public HUD_SCENE_TYPE GetHudSceneType(LoadingData? data)
    {
        if (data is not { addParams: not null, sceneType: SceneType.Fight }) return HUD_SCENE_TYPE.MAIN;
        if (!data.isSync) return HUD_SCENE_TYPE.COPY;
        var isPvp = data.fightType is FightType.PVP or FightType.RACE_MAP or FightType.CROSS_FIGHT_SINGLE
            or FightType.CROSS_FIGHT_GRADING or FightType.PVP3v3;
        return isPvp ? HUD_SCENE_TYPE.PVP : HUD_SCENE_TYPE.PVE;
    }

    private void StartRoute(LoadingData data)
    {
        var loading = LoadingManager.Instance;
        if (FightHelper.IsPvPLoading((int)data.fightType))
        {
            currentScene?.OnDestory();
            loading.StartPVPLoading(data);
        }
        else if (data.isNeedLoadScene)
        {
            currentScene?.OnDestory();
            loading.StartLoading(data);
        }
        else
        {
            // The old scene stays until its last picture covers the change.
            loading.StartFightLoading(data);
        }
    }

    /// <summary>Starts the change that has waited longest; false if the queue is empty.</summary>
    private bool SwapToNext()
    {
        if (!loadingQuene.TryDequeue(out var next)) return false;
        preFightMake = fightMake;
        fightMake = next.fightMake;
        DoSwap(next);
        return true;
    }

    private static SubSceneType SubTypeOf(LoadingData data) => (SubSceneType)(data.sceneConfData?.SubType ?? 0);

    private static Color ColorOf(int[]? rgb) =>
        rgb is [var red, var green, var blue] ? new Color(red / 255f, green / 255f, blue / 255f) : new Color(0, 0, 0);

    private static long ReadId(string? text) =>
        long.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var id) ? id : 0;

    /// <summary>
    /// Finds the row of the scene; false if the scene can't be entered. The first scene is always the login, since no table is
    /// read yet.
    /// </summary>
    private bool FindTarget(LoadingData data)
    {
        if (isFirstEnterScene)
        {
            (data.sceneType, data.sceneName) = (SceneType.Login, LoginSceneName);
            return true;
        }
        if (GetConfigScene(data.sceneId) is not { } row) return false;
        (data.sceneConfData, data.sceneType, data.sceneName) = (row, (SceneType)row.Type, row.SceneName);
        if (!_SceneDict.ContainsKey((data.sceneType, SubTypeOf(data))))
        {
            EngineLog.Error($"The scene {row.ID} is of a kind that does not exist: type {row.Type}, subtype {row.SubType}.");
            return false;
        }
        // Check now that the scene's file can be read, while the player still has a scene to stay in.
        if (!IsNeedLoadScene(row.SceneName) || ResourceManager.Instance.CanLoadScene(row.SceneName)) return true;
        Alert.ShowSingleBtn("场景资源已损坏，请重新启动游戏", null);
        return false;
    }
}
