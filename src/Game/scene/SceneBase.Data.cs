namespace MORV.SceneExt;

/// <summary>What designers wrote for the place. Each text is read once in the process.</summary>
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

    /// <summary>What all minds of the scene share.</summary>
    public GlobalBlackBoard BlackBoard { get; } = new();

    /// <summary>The marked places; null for a map without any.</summary>
    public AreaRootData? areaRoot { get; private set; }

    public APathingConfig? aPathing { get; private set; }

    /// <summary>A place that the server gave. Without a height it is a square.</summary>
    public Vector3 GetAPathingPos(float x, float y, float z)
    {
        const int noHeight = -1000;
        return (int)y == noHeight ? GetAPathingPos((int)x, (int)z) : new Vector3(x, y, z);
    }

    /// <summary>The place of a square. Where the grid knows no height, the map's own ground counts.</summary>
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

    /// <summary>Lets the chapter begin anew the next time the scene is entered.</summary>
    public void DisposeChapter()
    {
        _ChapterRoot?.OnDispose();
        _ChapterRoot = null;
    }

    protected virtual void UpdateChapter(float deltaTime)
    {
        if (_ChapterRoot is not { finish: false } chapter) return;
        chapter.OnUpdate(CTimerManager.Instance.unscaledDeltaTime);
        // One of its own steps may have led out of the scene, and what it did then must not be missing the next time.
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
        if (areaRoot is null) TellMissing("缺少场景区域数据，可以通过场景编辑器创建，场景模版 -- 打开 -- 第二个场景即是");
        // Without a border of its own the place must not keep the last one's.
        CameraSmoothManager.GetInstance()?.SetCameraFollowBorder(areaRoot?.cameraBorderList is [var border, ..] ? border.localMatrix : default);
    }

    private void InitAFinding()
    {
        var name = _loadingData.sceneName.Replace("Scene", "FindingConfs_");
        aPathing = ReadOnce(_APathingConfDict, name, name, static (grid, json) => grid.DeSerialize(json));
        if (aPathing is null) TellMissing("缺少客户端寻路格子数据，可以通过场景编辑器创建，场景模版 -- 打开 -- A*编辑");
    }

    private void TellMissing(string message)
    {
        if (this is SceneFight) GameLogManager.Instance.LogError(GameLogDefine.Default, message);
    }

    /// <summary>Null where there is no text.</summary>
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
