namespace MORV.SceneExt;

/// <summary>The texts that designers wrote for the scene. Each is read once in the process.</summary>
public partial class SceneBase
{
    private static readonly Dictionary<int, ChapterRoot> _ChapterConfDict = [];
    private static readonly Dictionary<string, AreaRootData> _AreaConfDict = [];
    private static readonly Dictionary<string, APathingConfig> _APathingConfDict = [];

    private static readonly bool resets = GameReset.Join(static () =>
    {
        _ChapterConfDict.Clear();
        _AreaConfDict.Clear();
        _APathingConfDict.Clear();
        m_initMainUI = false;
        AreaCubeData.currentMonsterArea = null;
    });

    private ChapterRoot? _ChapterRoot;

    /// <summary>Decides which entity drops what.</summary>
    public DropLogic dropLogic { get; private set; } = new();

    /// <summary>The blackboard that all AIs of the scene share.</summary>
    public GlobalBlackBoard BlackBoard { get; } = new();

    /// <summary>The map's marked places; null for a map without any.</summary>
    public AreaRootData? areaRoot { get; private set; }

    public APathingConfig? aPathing { get; private set; }

    /// <summary>The world position of a point from the server. Without a height, x and z are a square of the grid.</summary>
    public Vector3 GetAPathingPos(float x, float y, float z)
    {
        const int noHeight = -1000;
        return (int)y == noHeight ? GetAPathingPos((int)x, (int)z) : new Vector3(x, y, z);
    }

    /// <summary>The world position of a square. Where the grid has no height, the map's ground gives it.</summary>
    public Vector3 GetAPathingPos(int x, int z)
    {
        var place = aPathing?.GetAPathingPos(x, z) ?? new Vector3(x, 0, z);
        return place.Y == APathingConfig.NoGround ? MoveManager.GetNearWalkablePoint2(place.X, place.Z) : place;
    }

    /// <summary>A marked place to walk to, counted from 1.</summary>
    public Vector3 GetMoveAreaPoint(int areaId)
    {
        if (areaRoot is not { } areas) throw new InvalidOperationException("_AreaRoot is null");
        return areas.movePosList[areaId - 1].position;
    }

    /// <summary>Resets the chapter, so that it starts from its beginning when the scene is entered again.</summary>
    public void DisposeChapter()
    {
        _ChapterRoot?.OnDispose();
        _ChapterRoot = null;
    }

    protected virtual void UpdateChapter(float deltaTime)
    {
        if (_ChapterRoot is not { finish: false } chapter) return;
        chapter.OnUpdate(CTimerManager.Instance.unscaledDeltaTime);
        // A step of the chapter may have left the scene. Reset once more, since the step was marked as done only afterwards.
        if (_ChapterRoot != chapter) chapter.OnDispose();
    }

    private void InitDrop()
    {
        dropLogic = new DropLogic();
        if (_loadingData.addParams is [int seed, ..]) dropLogic.RandSeed = (uint)seed;
        DropLogic.Init();
    }

    private void InitChapter()
    {
        var id = ScenesManager.Instance.fightMake?.FightModel ?? sceneId;
        _ChapterRoot = ReadOnce(_ChapterConfDict, id, $"ChapterConfs_{id}", static (chapter, json) => chapter.DeSerialize(json));
        if (_ChapterRoot is null && this is SceneFight)
            GameLogManager.Instance.LogWarning(GameLogDefine.Default, "缺少副本布怪数据，可以通过场景编辑器创建，关卡编辑 -- 打开 -- 第二个场景即是");
    }

    private void InitArea()
    {
        var name = _loadingData.sceneName.Replace("Scene", "AreaConfs_");
        areaRoot = ReadOnce(_AreaConfDict, name, name, static (areas, json) => areas.DeSerialize(json));
        if (areaRoot is null) LogMissing("缺少场景区域数据，可以通过场景编辑器创建，场景模版 -- 打开 -- 第二个场景即是");
        // Without a border of its own, the scene must not keep the previous one's.
        var border = areaRoot?.cameraBorderList is [var first, ..] ? first.localMatrix : default;
        CameraSmoothManager.GetInstance()?.SetCameraFollowBorder(border);
    }

    private void InitAFinding()
    {
        var name = _loadingData.sceneName.Replace("Scene", "FindingConfs_");
        aPathing = ReadOnce(_APathingConfDict, name, name, static (grid, json) => grid.DeSerialize(json));
        if (aPathing is null) LogMissing("缺少客户端寻路格子数据，可以通过场景编辑器创建，场景模版 -- 打开 -- A*编辑");
    }

    private void LogMissing(string message)
    {
        if (this is SceneFight) GameLogManager.Instance.LogError(GameLogDefine.Default, message);
    }

    /// <summary>Null if the text is missing.</summary>
    private static T? ReadOnce<TKey, T>(Dictionary<TKey, T> read, TKey key, string textName, Action<T, JsonNode> fill)
        where TKey : notnull where T : class, new()
    {
        if (read.TryGetValue(key, out var known)) return known;
        if (ConfigManager.Instance.GetConfigText(textName) is not { Length: > 0 } text) return null;
        var made = new T();
        fill(made, new JsonNode(Json.Deserialize(text)));
        return read[key] = made;
    }
}
