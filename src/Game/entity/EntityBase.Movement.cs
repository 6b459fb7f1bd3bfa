namespace MORV.EntityExt;

/// <summary>
/// Requests to move, turn, run AI and auto-fight. Each request checks everything that can forbid it, then calls the component
/// that does the work. Orders from the server aren't checked.
/// </summary>
public partial class EntityBase
{
    /// <summary>A path that the server reports starts at the entity's own position if it is shorter than this.</summary>
    private const float NearStart = 0.5f;

    private bool IsAlive => isBorn && !IsDead;

    /// <summary>An entity that is recovering from a hit can only roll.</summary>
    public bool CanMoveUnderAnim(bool rollSkill) =>
        AnimatorCtrl is not { IsStiff: true } && (rollSkill || AnimatorCtrl is not { IsRecovery: true }) && IsAlive;

    public bool CanPathUnderAnim(bool rollSkill) => CanMoveUnderAnim(rollSkill);

    public bool CanRotateUnderAnim(bool rollSkill) => CanMoveUnderAnim(rollSkill);

    public bool CanUseSkillUnderAnim(bool rollSkill) => CanMoveUnderAnim(rollSkill);

    public bool CanMoveUnderBuff() => (BuffCtrl?.CanMove() ?? true) && IsAlive;

    public bool CanPathUnderBuff() => CanMoveUnderBuff();

    public bool CanRotateUnderBuff() => (BuffCtrl?.CanRotate() ?? true) && IsAlive;

    public bool CanUseSkillUnderBuff(int skillId) => (BuffCtrl?.CanUseSkill(skillId) ?? true) && IsAlive;

    public bool CanMoveUnderSkill() => (SkillCtrl?.CanMove() ?? true) && IsAlive;

    public bool CanPathUnderSkill() => CanMoveUnderSkill();

    public bool CanRotateUnderSkill() => (SkillCtrl?.CanRotate() ?? true) && IsAlive;

    public bool CanMoveUnderFollow() => !Following && IsAlive;

    public bool CanPathUnderFollow(bool ignoreFollow) => (ignoreFollow || !Following) && IsAlive;

    public bool CanPathUnderMove() => !isMoving && IsAlive;

    public bool CanUseSkillUnderAI(int skillId) => AICtrl is { } ai && !ai.IsBanAllSkill() && !ai.IsBanSkill(skillId);

    public bool CanDoAIUnderAnim() => AnimatorCtrl is not { IsStiff: true };

    public bool CanDoAIUnderHang() => HangCtrl?.hanging ?? true;

    public bool CanDoAIUnderBuff() => true;

    public bool CanFlyWithMove() =>
        MoveCtrl is not null && CanMoveUnderBuff() && CanMoveUnderSkill() && CanMoveUnderAnim(false) && CanMoveUnderFollow();

    public bool CanPath(bool ignoreFollow) =>
        PathCtrl is not null && CanPathUnderBuff() && CanPathUnderSkill() && CanPathUnderAnim(false) && CanPathUnderMove()
        && CanPathUnderFollow(ignoreFollow);

    /// <summary>The AI runs only in fights, and for the hero only during auto-fight.</summary>
    public virtual bool CanDoAI() =>
        !_EntityData.isServerCtrl && AICtrl is not null && IsAlive && CanDoAIUnderAnim() && CanDoAIUnderHang() && InFightScene;

    /// <summary>False during a roll or an attack.</summary>
    public bool CanPlayMoveAnimation() =>
        !IsSkillExecuting() || AnimatorCtrl is not
        {
            CurrentState: (int)EntityAnimationTransitionValue.Roll
            or (>= (int)EntityAnimationTransitionValue.Skill1_1 and <= (int)EntityAnimationTransitionValue.Skill8_5)
        };

    /// <summary>Starts to walk in a direction; true if the entity does.</summary>
    public virtual bool MoveTo(Vector3 moveDir)
    {
        if (!CanFlyWithMove())
        {
            if (Following) ShowFollowingTip();
            else if (moveDir != Vector3.Zero)
            {
                RotateByDirection(moveDir, 0);
                if (isMoving) StopMove();
            }
            return false;
        }
        var direction = moveDir.NormalizeOnXZ();
        var before = MoveCtrl!.moveDir;
        if (direction == Vector3.Zero || !MoveCtrl.MoveTo(direction, ignoreGravity: false)) return false;
        // A listener that heard of the first step may hold the entity in its place.
        if (!CanFlyWithMove())
        {
            MoveCtrl.MoveStop();
            return false;
        }
        if (_EntityData.isNeedSync && direction != before) ScenesManager.Instance.TOSEntityMove(gid, position, direction);
        StopPath();
        RotateByDirection(direction, 0);
        if (CanPlayMoveAnimation())
        {
            SetAnimatorMoveState(true);
            SetVisibleRunDust(true);
        }
        return true;
    }

    public virtual void StopMove()
    {
        if (MoveCtrl is not { moving: true } move) return;
        SetAnimatorMoveState(false);
        move.MoveStop();
        if (_EntityData.isNeedSync) ScenesManager.Instance.TOSEntityMove(gid, position, Vector3.Zero);
        else MotionSyncCtrl?.Stop();
        SetVisibleRunDust(false);
    }

    /// <summary>Moves at once by this step, as far as the way is free.</summary>
    public bool MoveStep(Vector3 step, out CollisionSides flags)
    {
        if (HasNaN(step))
        {
            GameLogManager.Instance.LogError(GameLogDefine.Default, "MoveStep error!!!");
            step = Vector3.Zero;
        }
        flags = CollisionSides.None;
        if (MoveCtrl is not { } move || !move.MoveStep(step, out flags)) return false;
        StopMove();
        StopPath();
        return true;
    }

    public void FlyTo(Vector3 dir)
    {
        if (!CanFlyWithMove()) return;
        dir = dir.Normalized();
        if (dir == Vector3.Zero) return;
        StopPath();
        SetAnimatorMoveState(false);
        SetVisibleRunDust(false);
        MoveCtrl!.MoveTo(dir, ignoreGravity: true);
    }

    public void StopFly() => MoveCtrl?.MoveStop();

    /// <summary>Walks to a place, around obstacles.</summary>
    public bool PathTo(Vector3 targetPos, Action? onArrived, bool ignoreFollow) =>
        PathTo(null, targetPos, onArrived, ignoreFollow);

    /// <summary>Walks to a place along a given path.</summary>
    public bool PathTo(IReadOnlyList<Vector3>? path, Vector3 targetPos, Action? onArrived, bool ignoreFollow)
    {
        if (!CanPath(ignoreFollow))
        {
            if (!ignoreFollow && Following) ShowFollowingTip();
            return false;
        }
        if (!PathCtrl!.PathTo(targetPos, onArrived, path, follows: ignoreFollow)) return false;
        if (CanPlayMoveAnimation()) SetAnimatorMoveState(true);
        // A listener to the end of the action before may have stopped or removed the entity.
        if (!isPathing) return false;
        SetVisibleRunDust(true);
        if (_EntityData.isNeedSync && !Following) ScenesManager.Instance.TOSEntityNavMeshPath(gid, position, targetPos);
        return true;
    }

    public void StopPath()
    {
        if (PathCtrl is not { pathing: true } path) return;
        SetAnimatorMoveState(false);
        SetVisibleRunDust(false);
        if (_EntityData.isNeedSync) ScenesManager.Instance.TOSEntityNavMeshPath(gid, position, position);
        path.PathStop();
    }

    /// <summary>Applies the server's position and direction.</summary>
    public void SyncMoveTo(Vector3 pos, Vector3 moveDir)
    {
        if (MotionSyncCtrl is not { } sync) return;
        if (isPathing) PathCtrl!.PathStop();
        var direction = moveDir.NormalizeOnXZ();
        if (direction == Vector3.Zero) sync.ToPoint(pos, null);
        else sync.ToDir(pos, direction);
        SetVisibleRunDust(true);
    }

    public void SyncMoveParam(Vector3 pos, Vector3 dir, bool needSync) => MotionSyncCtrl?.SetParam(pos, dir, needSync);

    /// <summary>Applies the start and the end of a path that the server reports.</summary>
    public void SyncPathTo(Vector3 pos, Vector3 targetPos)
    {
        MotionSyncCtrl?.Stop();
        if (pos.DistanceOnXZSquare(targetPos) >= NearStart * NearStart) position = pos;
        if (PathCtrl is not { } path) return;
        if (IsDead || !_SceneObject.ActiveInScene)
        {
            // The last report of a player may come after the death. A story hides all entities, so only the walk's end counts.
            StopPath();
            position = targetPos;
        }
        else if (path.PathTo(targetPos, null, null))
        {
            SetAnimatorMoveState(true);
            SetVisibleRunDust(true);
        }
    }

    public Vector3[]? GetPathCorner(Vector3 endPos) => PathCtrl?.GetPathCorner(endPos);

    public bool HasPath() => isPathing;

    /// <summary>Speed 0 turns at once; otherwise the turn takes 1 / speed seconds.</summary>
    public void RotateByDirection(Vector3 dir, float speed)
    {
        if (CanRotate()) RotateCtrl!.RotateByDir(dir, speed);
    }

    public void RotateByPoint(Vector3 pos, float speed)
    {
        if (CanRotate()) RotateCtrl!.RotateByPoint(pos, speed);
    }

    public void RotateByRelativeAngle(float angle, float speed)
    {
        if (CanRotate()) RotateCtrl!.RotateByDir(Vector3.Transform(forward, Space.FromAngles(0, angle, 0)), speed);
    }

    /// <summary>Buildings of type 1 never turn.</summary>
    public void RotateByEntity(EntityBase target, float speed)
    {
        if (_EntityData.buildType != 1 && CanRotate()) RotateCtrl!.RotateByEntity(target, speed);
    }

    public void RotateResetImme() => RotateCtrl?.RotateResetImme();

    public void StartPatrol(IEnumerable<Vector3> pointList, int startIndex, bool replace) =>
        AICtrl?.StartPatrol(pointList, startIndex, replace);

    public void StartPatrol(Vector3 point, bool replace) => AICtrl?.StartPatrol(point, replace);

    public void StopPatrol(bool clear, bool reset) => AICtrl?.StopPatrol(clear, reset);

    public BTBlackBoard? GetBTBlackBoard() => AICtrl?.BlackBoard;

    public AggroSet? GetAggroSet() => AICtrl?.AggroSet;

    public void SetValidTarget(EntityBase entity) => AICtrl?.SetValidTarget(entity, 1);

    /// <summary>Starts auto-fight at once; false for entities without it.</summary>
    public bool BeginHang(float countDownTime)
    {
        if (countDownTime > 0) HangCtrl?.InitHangCtrl(true, countDownTime);
        return HangCtrl?.BeginHang() ?? false;
    }

    /// <summary>Stops auto-fight, so that the player has control until the countdown ends.</summary>
    public bool StopHang(float countDownTime)
    {
        // The behaviour tree must start over: one of its nodes may have forbidden skills meanwhile.
        if (IsHang()) AICtrl?.ResetBTree();
        if (countDownTime > 0) HangCtrl?.InitHangCtrl(true, countDownTime);
        return HangCtrl?.StopHang() ?? false;
    }

    public bool CanHang() => HangCtrl?.canHang ?? false;

    public bool IsHang() => HangCtrl?.hanging ?? false;

    public ITimeSpace? GetTimeSpace() => TimeCtrl?.TimeSpace;

    /// <summary>
    /// Changes the speed of time for this entity alone. Entities that the server or another client moves keep theirs.
    /// </summary>
    public void SetTimeSacle(float timeScale, float duration, bool isLock, bool isForce)
    {
        if (IsLocal) TimeCtrl?.SetTimeScale(timeScale, duration, isLock, isForce);
    }

    public bool IsSkillExecuting() => SkillCtrl?.IsExecuting() ?? false;

    private static void ShowFollowingTip() => QuickTips.ShowQuickTipsToLua("IN_TEAM_MEMBER_NOT_MOVE");

    private bool CanRotate() =>
        RotateCtrl is not null && CanRotateUnderBuff() && CanRotateUnderSkill() && CanRotateUnderAnim(false);
}
