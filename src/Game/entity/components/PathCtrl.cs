namespace MORV.EntityExt;

public enum EntityPathFindMode
{
    None,
    AStar,
    NavMesh,
}

/// <summary>Walks an entity to a place on the walkable ground and reports its arrival.</summary>
public sealed class PathCtrl : EntityCtrlBase
{
    private const float MeshSearch = 5;
    private const float NearStop = 0.2f;
    private const float FarStop = 1;
    private const float AgentRadius = 0.1f;

    /// <summary>A speed at which agents start and turn without delay.</summary>
    private const float AtOnce = 999;

    private readonly List<Vector3> corners = [];

    private NavAgent? _NavMeshAgent;
    private EntityPathFindMode _Mode;
    private Action? _OnArrived;

    public bool pathing { get; private set; }

    /// <summary>Whether the path follows another entity; it ends when the entity no longer follows.</summary>
    public bool isFollowing { get; private set; }

    public float speed
    {
        get;
        set
        {
            field = value;
            _NavMeshAgent?.Speed = value;
        }
    }

    public void InitPathCtrl(EntityPathFindMode mode, Vector3 bodySize, float moveSpeed)
    {
        _Mode = mode;
        if (mode == EntityPathFindMode.NavMesh)
        {
            _NavMeshAgent = Entity.sceneObject.GetOrAdd<NavAgent>();
            SetSize(bodySize);
            _NavMeshAgent.Enabled = false;
            _NavMeshAgent.Radius = AgentRadius;
            (_NavMeshAgent.Acceleration, _NavMeshAgent.TurnSpeed) = (AtOnce, AtOnce);
            _NavMeshAgent.StoppingDistance = GetStoppingDistance();
            _NavMeshAgent.BrakesAtEnd = true;
        }
        speed = moveSpeed;
    }

    /// <summary>Has no effect: the walkable ground is the same for all sizes.</summary>
    public void SetSize(Vector3 bodySize) { }

    public float GetStoppingDistance()
    {
        var scenes = ScenesManager.Instance;
        var isContested = scenes.currSceneType == SceneType.City
            && scenes.currSubSceneType is SubSceneType.TreasureZone or SubSceneType.BattleRoyale;
        return scenes.IsInFight || isContested ? NearStop : FarStop;
    }

    public override void OnReset() => Forget();

    public override void OnDispose() => Forget();

    public override void OnUpdate(float deltaTime)
    {
        if (!pathing || _NavMeshAgent is not { IsRunning: true } agent || !agent.IsOnMesh) return;
        if (agent.RemainingDistance > agent.StoppingDistance)
        {
            // An entity that set out during a cast shows its steps once the cast's action is over.
            if (Entity.AnimatorCtrl is { IsWalking: false } && Entity.CanPlayMoveAnimation()) Entity.SetAnimatorMoveState(true);
            return;
        }
        var arrived = _OnArrived;
        Entity.StopPath();
        arrived?.Invoke();
    }

    /// <summary>False if no walkable ground is near; then only an earlier path has ended, and nothing else has changed.</summary>
    public bool PathTo(Vector3 target, Action? onArrived, IReadOnlyList<Vector3>? path, bool follows = false)
    {
        if (_NavMeshAgent is not { } agent || !agent.Object.ActiveInScene) return false;
        agent.Enabled = true;
        if (!agent.IsOnMesh)
        {
            if (NavGround.Current is not { } mesh || !mesh.FindNearest(Entity.position, MeshSearch, out var nearest))
            {
                if (pathing) Entity.StopPath();
                else agent.Enabled = false;
                return false;
            }
            agent.Warp(nearest);
        }
        var setsOut = !pathing;
        (pathing, isFollowing, _OnArrived) = (true, follows, onArrived);
        if (path is not null) agent.Follow(path);
        else agent.GoTo(target);
        // A listener may stop the hero, or send the hero elsewhere.
        if (setsOut) ReportOwnHero(CoreEvent.ENTITY_ROLE_START_PATH);
        return pathing;
    }

    public void PathStop()
    {
        if (!pathing) return;
        (pathing, _OnArrived) = (false, null);
        if (_NavMeshAgent is { Enabled: true } agent)
        {
            agent.Stop();
            agent.Enabled = false;
        }
        Entity.RefleshCurEntityState();
        // Sent last, since scripts may start the next path at once.
        ReportOwnHero(CoreEvent.ENTITY_ROLE_END_PATH);
    }

    /// <summary>The corners of the path to a place: empty if there is no path, null for entities that can't walk paths.</summary>
    public Vector3[]? GetPathCorner(Vector3 endPos)
    {
        if (_Mode != EntityPathFindMode.NavMesh) return null;
        return NavGround.Current is { } mesh && mesh.FindPath(Entity.position, endPos, corners) ? [.. corners] : [];
    }

    public void PathDispose() => _NavMeshAgent = null;

    private void Forget()
    {
        PathStop();
        _NavMeshAgent = null;
    }

    private void ReportOwnHero(string coreEvent)
    {
        if (Entity.entityType == EntityType.Role) CoreDispatcher.DispatchToLua(coreEvent);
    }
}
