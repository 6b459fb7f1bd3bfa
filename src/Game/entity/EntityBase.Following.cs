namespace MORV.EntityExt;

/// <summary>Walking behind another entity: team members in the city, and NPCs that accompany the hero.</summary>
public partial class EntityBase
{
    private const float _FollowWaitGap = 0.3f;
    private const float CatchUpDistance = 3;

    private float _FollowWaitTick = _FollowWaitGap;
    private EntityInfo? _followingEntity;
    private bool _followingMoving;
    private readonly float _followingEntityDis = 1.5f;

    /// <summary>Whether the entity follows its team: it then accepts no other orders to move.</summary>
    public virtual bool Following =>
        _EntityData.gid > 0 && ScenesManager.Instance.currentScene is SceneCity
        && CityModel.Instance.GetFollowingGid(_EntityData.gid) != 0;

    public virtual EntityBase? followingEntity
    {
        get => _followingEntity;
        set
        {
            if (_followingEntity == value) return;
            if (value is null) EndFollowing();
            _followingEntity = value is null ? null : new EntityInfo(value);
        }
    }

    /// <summary>Whether the entity had to catch up in this frame.</summary>
    public bool FollowingMoving => _followingMoving && followingEntity is not null;

    /// <summary>Mounted heroes follow at a distance that depends on the mount.</summary>
    public float followingEntityDis => _EntityData is { horseID: > 0, horseTeamDistance: > 0 and var distance }
        ? distance / Constants.UnitOfDistance : _followingEntityDis;

    private void OnUpdateFollowingEntity(float deltaTime)
    {
        _followingMoving = false;
        if (IsDead || followingEntity is not { IsAnimatorInitialized: true } ahead) return;
        // Heroes follow only in a team.
        if ((CityModel.Instance.GetLeader(gid) ?? (this is EntityNPC ? ahead : null)) is not { } leader)
        {
            followingEntity = null;
            return;
        }
        var (away, distance) = (ahead.position.DistanceOnXZSquare(position), followingEntityDis);
        if (away >= (distance + CatchUpDistance) * (distance + CatchUpDistance))
        {
            position = ahead.position;
        }
        else if (away >= distance * distance)
        {
            _followingMoving = true;
            ToFollowEntity(ahead.position);
        }
        else if (leader.isPathing || leader.isMoving)
        {
            _FollowWaitTick = 0;
        }
        else if ((_FollowWaitTick += deltaTime) >= _FollowWaitGap)
        {
            StopPath();
        }
    }

    /// <summary>Ends only the walk behind the other entity; a walk that was ordered since then goes on.</summary>
    private void EndFollowing()
    {
        if (PathCtrl is { isFollowing: true }) StopPath();
        SetAnimatorMoveState(isMoving || isPathing);
    }

    private void ToFollowEntity(Vector3 target)
    {
        if (Space.Same(target, position)) return;
        PathTo(target, null, ignoreFollow: true);
        forward = position.DirOnXZ(target);
    }
}
