namespace MORV.EntityExt;

/// <summary>
/// Moves an NPC along a patrol. One client moves the NPC and reports its position; the other clients follow the reports.
/// </summary>
public sealed class PatrolCtrl : EntityCtrlBase
{
    private const float SyncInterval = 0.35f;
    private const float JumpDistance = 5;

    private PathCtrl? _PathCtrl;

    /// <summary>The points of the patrol; null without a patrol.</summary>
    private Vector3[]? _pos;
    private int next;
    private float _moveInterval;
    private bool _running;
    private float _moveWaitTime;
    private float _syncWaitTime;

    public float MoveSpeed { get; private set; }

    public void InitPatrolCtrl(int patrolId, PathCtrl pathCtrl)
    {
        _PathCtrl = pathCtrl;
        if (ConfigHelper<ConfigSerDataEntityPatrol>.Default[patrolId] is { } row)
        {
            var points = new Vector3[row.Pos.Length / 3];
            for (var i = 0; i < points.Length; i++)
                points[i] = new Vector3(row.Pos[3 * i], row.Pos[3 * i + 1], row.Pos[3 * i + 2]);
            if (row.Pos.Length == 0 || row.Pos.Length % 3 != 0)
                GameLogManager.Instance.LogErrorFormat(GameLogDefine.Default, "EntityPatrol {0} 的 Pos 不是完整的坐标", patrolId);
            _pos = points.Length > 0 ? points : null;
            (_moveInterval, MoveSpeed) = (row.Interval, row.MoveSpeed);
        }
        (next, _running, _moveWaitTime, _syncWaitTime) = (0, false, 0, 0);
    }

    public override void OnReset() => _pos = null;

    public override void OnDispose() => _pos = null;

    public override void OnUpdate(float deltaTime)
    {
        if (_pos is null || _PathCtrl is null) return;
        Entity.SetAnimatorMoveState(_PathCtrl.pathing);
        if (!CityModel.Instance.IamLeader()) return;
        if (_PathCtrl.pathing && _syncWaitTime <= 0)
        {
            OtherModel.GetInstance()?.TosSyncPatrol(Entity.entityData.configId, Entity.position);
            _syncWaitTime = SyncInterval;
        }
        // If something else ended the walk to the next point, the walk starts again.
        if (_running && !_PathCtrl.pathing) _running = false;
        if (!_running && _moveWaitTime <= 0) _running = Entity.PathTo(_pos[next], EndPathTo, ignoreFollow: false);
        _moveWaitTime -= deltaTime;
        _syncWaitTime -= deltaTime;
    }

    /// <summary>Applies the position that another client reports.</summary>
    public void SyncPatrol(Vector3 reported)
    {
        // While a story hides the NPC, the player sees no jump, however short it is.
        if (Vector3.Distance(reported, Entity.position) < JumpDistance && Entity.sceneObject.ActiveInScene)
        {
            Entity.PathTo(reported, null, ignoreFollow: false);
            return;
        }
        // Otherwise the NPC would walk back to the end of its last path.
        Entity.StopPath();
        Entity.position = reported;
    }

    public void EndPathTo()
    {
        _running = false;
        _moveWaitTime = _moveInterval;
        if (_pos is not null) next = (next + 1) % _pos.Length;
    }
}
