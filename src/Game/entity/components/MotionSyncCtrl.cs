namespace MORV.EntityExt;

/// <summary>Moves an entity smoothly to the position that the server reports, instead of jumping there.</summary>
public sealed class MotionSyncCtrl : EntityCtrlBase
{
    /// <summary>The seconds until the entity has reached the reported track.</summary>
    private const float _SyncTime = 2.5f;

    private static readonly Vector3 _DropOffset = new(0, -0.1f, 0);

    private SyncMode _Mode;
    private Vector3 _SyncPoint;
    private Vector3 _SyncDir;
    private float _SyncTimer;

    private enum SyncMode
    {
        None,
        Dir,
        Point,
    }

    public override void OnReset() => (_Mode, _SyncDir) = (SyncMode.None, Vector3.Zero);

    public override void OnUpdate(float deltaTime)
    {
        if (_Mode == SyncMode.None) return;
        _SyncTimer += deltaTime;
        if (_Mode == SyncMode.Dir) FollowDirection(deltaTime);
        else WalkToPoint(deltaTime);
    }

    /// <summary>Follows a walk from a position into a direction.</summary>
    public void ToDir(Vector3 position, Vector3 direction)
    {
        _SyncDir = direction;
        Begin(SyncMode.Dir, position);
        Entity.SetAnimatorMoveState(true);
    }

    /// <summary>Walks to a position and stops there, facing a direction if one is given.</summary>
    public void ToPoint(Vector3 position, Vector3? direction)
    {
        _SyncDir = direction ?? _SyncDir;
        Begin(SyncMode.Point, position);
        // An entity often stops in order to cast, and the cast's animation has to play to its end.
        if (!Entity.IsSkillExecuting()) Entity.SetAnimatorMoveState(true);
    }

    public void SetParam(Vector3 position, Vector3 direction, bool needSync)
    {
        (_SyncPoint, _SyncDir) = (position, direction);
        if (needSync) _Mode = SyncMode.Dir;
        else Stop();
    }

    /// <summary>Ends the movement that the server reported, since something else moves the entity from now on.</summary>
    public void Stop()
    {
        if (_Mode == SyncMode.None) return;
        _Mode = SyncMode.None;
        Entity.SetAnimatorMoveState(false);
        Entity.SetVisibleRunDust(false);
    }

    private void Begin(SyncMode mode, Vector3 position)
    {
        (_Mode, _SyncPoint, _SyncTimer) = (mode, position, 0);
        Entity.MoveCtrl?.MoveStop();
    }

    private void FollowDirection(float deltaTime)
    {
        var advance = _SyncDir * (Entity.MoveSpeedFloat * deltaTime);
        _SyncPoint += advance;
        var position = Entity.position;
        var aim = Vector3.Lerp(position + advance, _SyncPoint, Math.Clamp(_SyncTimer / _SyncTime, 0, 1));
        var step = aim.SubOnXZ(position);
        Move(step + _DropOffset);
        Entity.forward = step.NormalizeOnXZ();
    }

    private void WalkToPoint(float deltaTime)
    {
        var offset = _SyncPoint.SubOnXZ(Entity.position);
        if (offset.LengthSquared() < Space.SameSquaredDistance)
        {
            Finish();
            return;
        }
        var distance = offset.Length();
        // The farther behind, the faster the entity moves.
        var length = (distance + Entity.MoveSpeedFloat) * deltaTime;
        if (distance > length)
        {
            var direction = offset / distance;
            Move(direction * length + _DropOffset);
            Entity.forward = direction;
            return;
        }
        Move(offset);
        Finish();
    }

    private void Move(Vector3 step) => Entity.MoveCtrl?.MoveStep(step, out _);

    private void Finish()
    {
        if (_SyncDir != Vector3.Zero) Entity.forward = _SyncDir;
        Stop();
    }
}
