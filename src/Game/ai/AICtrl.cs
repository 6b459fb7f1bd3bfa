using BT;

namespace MORV.EntityExt;

/// <summary>
/// An entity's AI. Its row of the "AI" table says how the entity behaves outside fights, and which behaviour tree it follows in
/// them. It runs ten times a second, and only while the entity may act.
/// </summary>
[ForScripts]
public sealed partial class AICtrl : EntityCtrlBase
{
    private const float _doInterval = 0.1f;

    /// <summary>
    /// Masks of entity types and powers whose AI runs, for developers. Without a power an entity's AI never runs.
    /// </summary>
    public static int DoEntityTypeMask = -1;
    public static int DoEntityPowerMask = -1;

    private readonly BTBlackBoard _blackBoard = new();
    private ConfigSerDataAI? mConfAI;
    private BTNode? _root;
    private AIStateMachine? _stateMachine;
    private float _tick;

    /// <summary>Whether the behaviour tree is running right now.</summary>
    private bool isRunning;

    public BTBlackBoard BlackBoard => _blackBoard;

    [NotForScripts]
    public ConfigSerDataAI? ConfAI => mConfAI;

    [NotForScripts]
    public BTNode? Root => _root;

    /// <summary>The seconds during which the AI could run.</summary>
    public float Time { get; private set; }

    /// <summary>Whether the behaviour tree may run; off while the entity moves to another side of its target.</summary>
    public bool CanDoBTree { get; set; } = true;

    /// <summary>Whether the entity left the scene while its tree was running: the rest of the tree then does nothing.</summary>
    internal bool HasLeft { get; private set; }

    private int GroupId => Entity is null ? throw new InvalidOperationException("_Entity is null!")
        : Entity.entityType == EntityType.Monster ? Entity.camp + Entity.aiAggroGroupId * 10 : Entity.aiAggroGroupId;

    public static bool GlobalCanDo(AICtrl agent) =>
        (DoEntityTypeMask & 1 << (int)agent.Entity.entityType) != 0 && (DoEntityPowerMask & agent.Entity.power) != 0;

    public override void OnReset()
    {
        _blackBoard.Reset();
        CanDoBTree = true;
    }

    /// <summary>Loads a row of the "AI" table; 0 for none.</summary>
    public void loadDataByID(int id)
    {
        if (id == 0) return;
        if (mConfAI is not null) throw new InvalidOperationException($"mConfAI({id}) already exist!");
        if (ConfigHelper<ConfigSerDataAI>.Default.Find(id) is not { } row)
        {
            GameLogManager.Instance.LogError(GameLogDefine.Default, $"AICtrl.msConfSerAI[ {id} ]为空");
            return;
        }
        mConfAI = row;
        _root = BTNodeStore.Current.LoadRootNode(row.BTreeId);
        if (_root is null)
        {
            GameLogManager.Instance.LogError(GameLogDefine.Default, $"AICtrl.msConfSerAI[ {id} ],BTreeId[{row.BTreeId}]为空");
            return;
        }
        _stateMachine = new AIStateMachine(this);
        InitAggro();
        JoinGroup();
    }

    public override void OnUpdate(float deltaTime)
    {
        if (CTimerManager.Instance.isPause || _root is null || !GlobalCanDo(this) || !Entity.CanDoAI()) return;
        Time += deltaTime;
        _tick -= deltaTime;
        _AggroCheckTick -= deltaTime;
        if (_tick > 0) return;
        _tick = _doInterval;
        AdoptAggroTarget();
        _stateMachine?.Update();
        if (CanDoBTree && GetCurrentState() == AIState.Combat) RunTree();
    }

    public override void OnDispose()
    {
        LeaveGroup();
        LeaveAggro();
        HasLeft = isRunning;
        if (mConfAI is not null)
        {
            // Running nodes end while the object still belongs to this entity. A tree that is running right now
            // is given back after its run.
            if (isRunning) _root?.reset();
            else BTNodeStore.Current.ReclaimRootNode(mConfAI.BTreeId, _root);
        }
        _stateMachine?.Clear();
        (_root, mConfAI, _stateMachine) = (null, null, null);
        _alertEntities.Clear();
        ForgetPatrol();
        (_BanAllSkill, _BanSkillId) = (0, null);
        guardMark.Dispose();
        alertMark.Dispose();
    }

    public AIState GetCurrentState() => _stateMachine?.GetCurrentState()?.StateID ?? AIState.Idle;

    public void ChangeState(AIState state)
    {
        if (_stateMachine is not { } machine || GetCurrentState() == state) return;
        machine.ChangeState(state);
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_AI_CHANGE_STATE, Entity.gid, state);
    }

    /// <summary>Makes the tree start over at its next run.</summary>
    public void ResetBTree() => _root?.reset();

    /// <summary>Makes only the root start over, not its children.</summary>
    public void BreakLogic() => _root?.state = BTNode.State.NONE;

    private void RunTree()
    {
        var (tree, id) = (_root!, mConfAI!.BTreeId);
        (isRunning, HasLeft) = (true, false);
        try
        {
            tree.RunNode(this);
        }
        finally
        {
            isRunning = false;
            if (HasLeft) BTNodeStore.Current.ReclaimRootNode(id, tree);
        }
    }
}
