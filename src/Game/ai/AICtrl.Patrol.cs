namespace MORV.EntityExt;

/// <summary>Places to which scripts send the entity. It walks there while no enemy is near.</summary>
public sealed partial class AICtrl
{
    private readonly List<Vector3> _patrolPoints = [];
    private int _patrolIndex;

    public bool IsPatrolling { get; internal set; }

    [NotForScripts]
    public void StartPatrol(IEnumerable<Vector3> pointList, int startIndex, bool replace)
    {
        ArgumentNullException.ThrowIfNull(pointList);
        if (replace) _patrolPoints.Clear();
        _patrolPoints.AddRange(pointList.Skip(startIndex));
        ContinuePatrol(replace);
    }

    public void StartPatrol(Vector3 point, bool replace)
    {
        if (replace) _patrolPoints.Clear();
        _patrolPoints.Add(point);
        ContinuePatrol(replace);
    }

    /// <summary>False if there is no place to walk to.</summary>
    public bool ContinuePatrol(bool restart)
    {
        if (restart) (_patrolIndex, IsPatrolling) = (0, false);
        if (GetCurrentPatrolPoint() is not { } point) return IsPatrolling = false;
        // An entity that can't walk now sets out later.
        if (!IsPatrolling) IsPatrolling = Entity.PathTo(point, null, false);
        return true;
    }

    public void StopPatrol(bool clear, bool reset)
    {
        if (IsPatrolling) Entity.StopPath();
        if (clear) _patrolPoints.Clear();
        if (clear || reset) _patrolIndex = 0;
        IsPatrolling = false;
    }

    [NotForScripts]
    public Vector3? GetCurrentPatrolPoint() =>
        (uint)_patrolIndex < (uint)_patrolPoints.Count ? _patrolPoints[_patrolIndex] : null;

    private void ForgetPatrol()
    {
        _patrolPoints.Clear();
        (_patrolIndex, IsPatrolling) = (0, false);
    }
}
