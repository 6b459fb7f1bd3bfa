using BT;

/// <summary>Initializes what all fights need, once, on a worker thread, and keeps the time of the current fight.</summary>
public sealed class FightManager : Singleton<FightManager>
{
    /// <summary>
    /// Tables that the worker reads. Their bytes are copied beforehand, since the worker must not touch assets.
    /// </summary>
    private static readonly string[] Tables =
    [
        "SkillBuff", "SkillBuffBase", "SkillInfo", "SkillBase", "Skill", "SkillInfoConfig", "FightFormulaCommon", "FightFormula",
        "FightHudCondition", "EntitySound",
    ];

    private static readonly (Action Initialize, Func<bool> IsReady)[] InitializationEntry =
    [
        (SkillCfgMgr.Initialize, static () => SkillCfgMgr.Initialized),
        (BuffManager.Initialize, static () => BuffManager.Initialized),
        (ComputePipeline.Initialize, static () => ComputePipeline.Initialized),
        (ComputeConfigs.Initialize, static () => ComputeConfigs.Initialized),
        (FightHudCondition.Initialize, static () => FightHudCondition.Initialized),
        (FightSoundManager.Initialize, static () => FightSoundManager.Initialized),
    ];

    private static readonly bool resets = GameReset.Join(static () =>
    {
        sLoadThread?.Join();
        (sLoadThread, InitializeException) = (null, null);
    });

    private static Thread? sLoadThread;

    private BTNodeStore? mBTNodeStore;
    private float StartTime;

    /// <summary>The end of the fight; -1 without a time limit.</summary>
    private float StopTime = -1;

    /// <summary>The exception that ended the initialization; null if it succeeded.</summary>
    public static Exception? InitializeException { get; private set; }

    public static bool InitializationComplete => Array.TrueForAll(InitializationEntry, static entry => entry.IsReady());

    /// <summary>Seconds until the fight's end; `PassTime` holds those since its start.</summary>
    public float SurplusTime => StopTime > 0 ? StopTime - Now : float.MaxValue;

    public float PassTime => Now - StartTime;

    private static float Now => CTimerManager.Instance.time;

    public static void BeginInitialize()
    {
        if (sLoadThread is not null || InitializationComplete) return;
        foreach (var table in Tables) ConfigManager.Instance.CacheConfigBytes(table);
        sLoadThread = new Thread(Initialize) { IsBackground = true, Name = "FightManager" };
        sLoadThread.Start();
    }

    /// <summary>Waits for the worker; false if the initialization failed.</summary>
    public static bool EndInitialize()
    {
        sLoadThread?.Join();
        sLoadThread = null;
        return InitializationComplete;
    }

    public void OnEnter()
    {
        EndInitialize();
        mBTNodeStore ??= new BTNodeStore();
        mBTNodeStore.SetCurrent();
        StartTime = Now;
        StopTime = ScenesManager.Instance.fightMake is { FinishTime: > 0 and var time }
            ? StartTime + time / Constants.UnitOfTime : -1;
        VisionProcesser.Initialize();
        HitBackFeatureHelper.MakeCurrent();
    }

    public void OnExit()
    {
        VisionProcesser.Uninitialize();
        HitBackFeatureHelper.CleanCurrent();
        mBTNodeStore?.Dispose();
    }

    /// <summary>Called when a player that the fight waits for has loaded it.</summary>
    public static void PlayerLoadFinish(bool succ, long role_id) => LoadingManager.Instance.FinishPVPLoadingPanel(role_id);

    /// <summary>Starts the fight, once all players have loaded.</summary>
    public static void FightGo()
    {
        if (CTimerManager.Instance.isPause) CTimerManager.Instance.ResetTimeScale();
        LoadingManager.Instance.HidePVPLoadingPanel(false);
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_GO);
        CoreDispatcher.DispatchToLua(CoreEvent.FIGHT_GO);
    }

    /// <summary>Sets the fight's time to the seconds that have passed for the server.</summary>
    public void SyncTime(float pass) => StartTime = Now - pass;

    /// <summary>In a new player's first fights, the three heroes get the AIs that the configuration names for them.</summary>
    public static EntityData WrapEntityData(EntityData entityData)
    {
        const int firstHero = 10001;
        var fightMakeId = ScenesManager.Instance.fightMakeId;
        var fight = fightMakeId == 0 ? -1 : Array.IndexOf(CommonConfigs.CreateRoleFightMakeIds, fightMakeId);
        var hero = entityData.charId - firstHero;
        if (hero is < 0 or > 2) return entityData;
        var aiIds = fight switch
        {
            0 => CommonConfigs.CreateRoleFightAI_1,
            1 => CommonConfigs.CreateRoleFightAI_2,
            2 => CommonConfigs.CreateRoleFightAI_3,
            _ => [],
        };
        // The fight's own hero has the first entry, then the others follow in order.
        var place = hero == fight ? 0 : hero < fight ? hero + 1 : hero;
        if (place < aiIds.Length) entityData.aiId = aiIds[place];
        return entityData;
    }

    private static void Initialize()
    {
        var time = System.Diagnostics.Stopwatch.StartNew();
        try
        {
            foreach (var (initialize, _) in InitializationEntry) initialize();
            GameLogManager.Instance.LogFormat(GameLogDefine.Default, "[FightManager] Initialize() {0}ms",
                time.ElapsedMilliseconds);
        }
        catch (Exception fault)
        {
            InitializeException = fault;
            GameLogManager.Instance.LogErrorFormat(GameLogDefine.Default, "加载战斗配置出错！ \nMessage:{0}\n{1}",
                fault.Message, fault.StackTrace);
        }
    }
}
