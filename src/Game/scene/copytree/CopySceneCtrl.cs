using CopyScene;

namespace MORV.EntityExt;

/// <summary>
/// Runs the tree of a copy scene: asks it ten times a second, and sends the monsters and lays the boxes that it wants.
/// </summary>
public sealed class CopySceneCtrl
{
    private const string ConfigName = "config/CopySceneConfs/{0}";
    private const float _DoTime = 0.1f;

    private readonly Dictionary<int, EntityInfo> _monsterDic = [];
    private BTNode? _root;
    private SceneObject? _copySceneGO;
    private float _tick;

    /// <summary>The tree may run.</summary>
    public bool enabled { get; set; }

    /// <summary>The box in which the player stands, as others say.</summary>
    public SceneObject? inTrapBox { get; set; }

    public void OnInitialize(SceneBase scene)
    {
        _monsterDic.Clear();
        if (!_copySceneGO.Exists()) _copySceneGO = new SceneObject("CopyScene");
        LoadDataByID(scene.sceneId);
    }

    /// <summary>Without a text nothing changes.</summary>
    public void LoadDataByID(int id)
    {
        if (Json.Deserialize(BuiltIn.Load<BytesAsset>(string.Format(ConfigName, id))?.Text) is { } text) Run(new JsonNode(text));
    }

    public void OnUpdate(float deltaTime)
    {
        if (_root is null || (_tick -= deltaTime) > 0) return;
        _tick = _DoTime;
        DoAction();
    }

    /// <summary>Begins the tree, or goes on with what is under way.</summary>
    public void DoAction()
    {
        if (_root is null) return;
        if (_root.state == BTNode.State.PENDING)
        {
            _root.PendingCheck(this);
            return;
        }
        _root.state = BTNode.State.PENDING;
        _root.execute(this);
    }

    public void OnReset() => inTrapBox = null;

    public void BreakLogic() => _root?.state = BTNode.State.INIT;

    public void OnDispose()
    {
        _root = null;
        inTrapBox = null;
        _copySceneGO?.Destroy();
        _copySceneGO = null;
        _monsterDic.Clear();
    }

    /// <param name="attr">Place and size, "x|y|z|x|y|z".</param>
    public SceneObject CreateTrapBoxCollider(string attr)
    {
        var (place, size) = (VectorAt(attr, 0), VectorAt(attr, 3));
        var box = new SceneObject("TrapBox", _copySceneGO) { LocalPosition = place }.Add<BoxCollider>();
        (box.IsTrigger, box.Size) = (true, size);
        return box.Object;
    }

    /// <param name="monsterID">Is kept in the text; the monster has no row.</param>
    /// <param name="attr">Its place, "x|y|z".</param>
    public EntityMonster? CreateEntityMonster(int monsterID, int nodeID, string attr)
    {
        var data = new EntityData { gid = SceneBase.GID, entityType = EntityType.Monster, camp = EntityCampMask.Enemy };
        if (EntityManager.Instance.CreateEntity(data.entityType, data.gid) is not EntityMonster monster) return null;
        monster.InitData(data);
        monster.position = VectorAt(attr, 0);
        _monsterDic[nodeID] = new EntityInfo(monster);
        return monster;
    }

    /// <summary>In percent; 0 for an unknown monster.</summary>
    public int GetEntityMonsterHP(int nodeID) => MonsterOf(nodeID)?.GetHpPercent() ?? 0;

    public bool CheckEntityMonsterDead(int nodeID) => _monsterDic.ContainsKey(nodeID) && MonsterOf(nodeID) is not { IsDead: false };

    internal void Run(JsonNode tree)
    {
        _root = CopySceneNodeBuilder.buildByJson(tree);
        enabled = true;
    }

    /// <summary>Null once the monster's object serves another entity.</summary>
    private EntityBase? MonsterOf(int nodeID) => _monsterDic.GetValueOrDefault(nodeID);

    /// <summary>What is missing counts as 0.</summary>
    private static Vector3 VectorAt(string text, int first)
    {
        var numbers = ListText.Floats(text, '|');
        return new Vector3(numbers.ElementAtOrDefault(first), numbers.ElementAtOrDefault(first + 1), numbers.ElementAtOrDefault(first + 2));
    }
}
