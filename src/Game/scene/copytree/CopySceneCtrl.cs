using CopyScene;

namespace MORV.EntityExt;

/// <summary>
/// Runs the tree of a copy scene ten times a second, and creates the monsters and boxes that the tree asks for.
/// </summary>
public sealed class CopySceneCtrl
{
    private const string ConfigName = "config/CopySceneConfs/{0}";
    private const float _DoTime = 0.1f;

    private readonly Dictionary<int, EntityInfo> _monsterDic = [];
    private BTNode? _root;
    private SceneObject? _copySceneGO;
    private float _tick;

    /// <summary>Whether the tree runs.</summary>
    public bool enabled { get; set; }

    /// <summary>The box in which the player stands; set from outside.</summary>
    public SceneObject? inTrapBox { get; set; }

    public void OnInitialize(SceneBase scene)
    {
        _monsterDic.Clear();
        if (!_copySceneGO.Exists()) _copySceneGO = new SceneObject("CopyScene");
        LoadDataByID(scene.sceneId);
    }

    /// <summary>Loads the tree's text; if it is missing, nothing changes.</summary>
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

    /// <summary>Starts the tree, or continues its pending nodes.</summary>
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

    /// <param name="monsterID">Kept for the text; the monster has no row.</param>
    /// <param name="attr">The monster's position, "x|y|z".</param>
    public EntityMonster? CreateEntityMonster(int monsterID, int nodeID, string attr)
    {
        var data = new EntityData { gid = SceneBase.GID, entityType = EntityType.Monster, camp = EntityCampMask.Enemy };
        if (EntityManager.Instance.CreateEntity(data.entityType, data.gid) is not EntityMonster monster) return null;
        monster.InitData(data);
        monster.position = VectorAt(attr, 0);
        _monsterDic[nodeID] = new EntityInfo(monster);
        return monster;
    }

    /// <summary>The monster's HP in percent; 0 for an unknown monster.</summary>
    public int GetEntityMonsterHP(int nodeID) => MonsterOf(nodeID)?.GetHpPercent() ?? 0;

    public bool CheckEntityMonsterDead(int nodeID) =>
        _monsterDic.ContainsKey(nodeID) && MonsterOf(nodeID) is not { IsDead: false };

    internal void Run(JsonNode tree)
    {
        _root = CopySceneNodeBuilder.buildByJson(tree);
        enabled = true;
    }

    /// <summary>Null once the pool has given the monster's object to another entity.</summary>
    private EntityBase? MonsterOf(int nodeID) => _monsterDic.GetValueOrDefault(nodeID);

    /// <summary>Missing numbers count as 0.</summary>
    private static Vector3 VectorAt(string text, int first)
    {
        var numbers = ListText.Floats(text, '|');
        return new Vector3(
            numbers.ElementAtOrDefault(first), numbers.ElementAtOrDefault(first + 1), numbers.ElementAtOrDefault(first + 2));
    }
}
