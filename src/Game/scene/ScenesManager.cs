using System.Globalization;

namespace MORV.SceneExt;

/// <summary>Owns the scenes, knows the current one and changes from one to the next.</summary>
[ForScripts]
public sealed partial class ScenesManager : ITimer
{
    private static readonly bool resets = GameReset.Join(static () =>
    {
        instance = null;
        _MainCamera = null;
        startSwapSceneTime = 0;
        forceJoyStickVisable = dontUseGuide = dontUseChat = autoDoTask = pureMode = false;
        npcTalkTime = 999;
        SceneId.ShiLianSafe = [];
    });

    private static ScenesManager? instance;

    /// <summary>The game's camera; null before the first scene.</summary>
    public static Camera? _MainCamera;

    /// <summary>The server's time in seconds at the last request for a change of scene.</summary>
    public static int startSwapSceneTime;

    /// <summary>Switches for the scripts and for developers. The core doesn't read them.</summary>
    public static bool forceJoyStickVisable, dontUseGuide, dontUseChat, autoDoTask, pureMode;
    public static float npcTalkTime = 999;

    /// <summary>The name of the engine scene that was loaded last.</summary>
    public string currSceneName = "";
    public SceneType _currSceneType = SceneType.None;
    public SubSceneType _currSubSceneType;

    /// <summary>Every scene object is created once and used again.</summary>
    private readonly Dictionary<(SceneType, SubSceneType), SceneBase> _SceneDict = new()
    {
        [(SceneType.Login, SubSceneType.None)] = new SceneLogin(),
        [(SceneType.City, SubSceneType.None)] = new SceneCity(),
        [(SceneType.City, SubSceneType.Gang)] = new SceneGang(),
        [(SceneType.City, SubSceneType.TreasureZone)] = new SceneTreasureZone(),
        [(SceneType.City, SubSceneType.ShiLianTower)] = new SceneCity(),
        [(SceneType.City, SubSceneType.GangFightZone)] = new SceneGangFightZone(),
        [(SceneType.City, SubSceneType.CultivateLand)] = new SceneCultivateLand(),
        [(SceneType.City, SubSceneType.BattleRoyale)] = new SceneBattleRoyale(),
        [(SceneType.City, SubSceneType.WorldBoss)] = new SceneCity(),
        [(SceneType.City, SubSceneType.LockDragon)] = new SceneCity(),
        [(SceneType.Fight, SubSceneType.None)] = new SceneFight(),
        [(SceneType.Fight, SubSceneType.StoryFight)] = new SceneStoryFight(),
        [(SceneType.Fight, SubSceneType.DragonFight)] = new SceneFight(),
        [(SceneType.Fight, SubSceneType.ShiLianTower)] = new SceneFight(),
    };

    private readonly CTimerManager? timers = CTimerManager.GetInstance();
    private SceneBase? _CurrScene;

    private ScenesManager()
    {
        timers?.AddUpdateAction(this, OnUpdate);
        timers?.AddLateUpdateAction(this, OnLateUpdate);
    }

    /// <summary>
    /// The instance is replaced when its timers are gone: after a restart within the process, the client begins at its login.
    /// </summary>
    public static ScenesManager Instance =>
        instance is not null && instance.timers.Exists() ? instance : instance = new ScenesManager();

    /// <summary>The current scene; null if none is active.</summary>
    public SceneBase? currentScene => _CurrScene is { isActive: true } ? _CurrScene : null;

    public SceneType currSceneType => _currSceneType;

    public SubSceneType currSubSceneType => _currSubSceneType;

    public HUD_SCENE_TYPE currHudSceneType { get; private set; } = HUD_SCENE_TYPE.MAIN;

    /// <summary>True from the start of a change until the new scene is entered.</summary>
    public bool IsLoading { get; private set; }

    public bool IsInCity => !IsLoading && _currSceneType == SceneType.City;

    public bool IsInFight => !IsLoading && _currSceneType == SceneType.Fight;

    /// <summary>Whether the server runs the current fight.</summary>
    public bool IsInSyncFight => IsInFight && currentScene is { } scene && scene.GetLoadingData().isSync;

    public FightType fightType => IsInFight && currentScene is { } scene ? scene.GetLoadingData().fightType : FightType.None;

    public bool isSinglePlayer => currHudSceneType == HUD_SCENE_TYPE.COPY;

    public bool IsInGang => IsInCity && _currSubSceneType == SubSceneType.Gang;

    public bool IsInMyGang => IsInGang && currentScene is { } scene && BelongsToMyGang(scene);

    public bool IsInOtherGang => IsInGang && currentScene is { } scene && !BelongsToMyGang(scene);

    public bool IsInGangFightZone => IsInCity && _currSubSceneType == SubSceneType.GangFightZone;

    public bool IsInDragonFight => IsInFight && currentScene is not null && _currSubSceneType == SubSceneType.DragonFight;

    public bool IsInDragonSafe => IsInCity && currentScene?.sceneId == SceneId.DragonSafe;

    public bool isScenePause
    {
        get => currentScene is { isPause: true };
        set => currentScene?.isPause = value;
    }

    /// <summary>The row of the current fight, and of the one before it.</summary>
    public CustomDataFightMake? fightMake { get; internal set; }

    public CustomDataFightMake? preFightMake { get; private set; }

    public int fightMakeId => fightMake?.ID ?? 0;

    public int preFightMakeId => preFightMake?.ID ?? 0;

    /// <summary>How much decoration scenes show.</summary>
    public int AssetLevel
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            currentScene?.SetSceneAssetLevel(value);
        }
    }

    public void OnUpdate() => currentScene?.OnUpdate(CTimerManager.Instance.deltaTime);

    public void OnLateUpdate()
    {
        currentScene?.OnLateUpdate(CTimerManager.Instance.deltaTime);
        LuaScrManager.Instance.GetMainState()?.Collect();
    }

    /// <summary>-1 without a scene.</summary>
    public int GetCurrentSceneID() => currentScene?.sceneId ?? -1;

    public long GetCurrentMapParam() => currentScene?.mapParam ?? 0;

    /// <summary>The music of the current scene; 0 without a scene.</summary>
    public int GetCurSceneBgMusicId()
    {
        if (currentScene is not { } scene) return 0;
        return GetConfigScene(scene.sceneId) is { BgMusic: not 0 and var music } ? music : fightMake?.BgMusic ?? 0;
    }

    public void SetSceneWallSwitch(int wallId, bool isActive) => currentScene?.SetSceneWallSwitch(wallId, isActive);

    private static bool BelongsToMyGang(SceneBase scene) =>
        scene.mapParam.ToString(CultureInfo.InvariantCulture) == LuaDataManager.Instance.GetGangId();
}
