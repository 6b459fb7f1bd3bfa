/*
 * On each update the distance to the owner and the owner's movement pick a status, which decides
 * whether the pet jumps, runs, stops or wanders. `_statusTimer` is raised to 8 at a change of
 * status and counts down otherwise; it spaces out both the catch-up runs and the idle walks. The
 * owner is looked up once, by `targetGId` during initialisation, and without one the updates do
 * nothing. Animation changes arrive as events and keep the pet from starting a walk in the middle
 * of an action.
 */
using System.Globalization;

namespace MORV.EntityExt;

/// <summary>
/// The pet that accompanies a hero in the city: it follows the hero, wanders about while the hero stands, and plays idle actions.
/// </summary>
public sealed class EntityPetFollow : EntityBase
{
    private const float _statusInterval = 8;
    /// <summary>
    /// Only the first update with an owner works with this value, as leaving `None` then raises the
    /// timer to 8. Being below 7.5, it lets a pet that starts between 5 and 8 away run at once.
    /// </summary>
    private const float FirstInterval = 2.8f;
    private const float CatchUpDelay = 0.5f;
    private const float FarDistance = 8;
    private const float CatchUpDistance = 5;
    private const float NearDistance = 0.5f;
    private const float SpeedRatio = 0.8f;

    /// <summary>Squared distance: below it in a frame, the owner counts as standing.</summary>
    private const float StandingStep = 0.1f;

    private static readonly int[] _animationValueList =
    [
        (int)EntityAnimationTransitionValue.Idle,
        (int)EntityAnimationTransitionValue.Attack1,
        (int)EntityAnimationTransitionValue.Skill1_1,
        (int)EntityAnimationTransitionValue.Skill2_1,
        (int)EntityAnimationTransitionValue.Skill3_1,
    ];

    private readonly EventScope events = new();
    private EntityInfo? _owner;
    private Vector3 _ownerPosition;
    private Status _statusType;
    private float _statusTimer;
    private int _currentState;

    private enum Status
    {
        None = -1,
        Trailing,
        Arrived,
        OwnerIdle,
        CatchingUp,
        Far,
    }

    public override void UpdateHudInfo()
    {
        var data = entityData;
        HudCtrl?.SetHudInfo(data.name, data.level, 1, 1, data.vip, firstTitle, data.team_job, data.state, data.gangName, gid);
    }

    protected override void InitDataByType(EntityData data)
    {
        BuildModel(data.modelEffect);
        var owner = EntityManager.Instance.GetUpdateEntity(data.targetGId) as EntityHero;
        _owner = owner is null ? null : new EntityInfo(owner);
        _ownerPosition = owner?.position ?? data.bornPos;
        // The speed is read once here: an owner at 5 gives paths at 4. Without an owner the pet's
        // own speed is the base.
        PathCtrl!.InitPathCtrl(EntityPathFindMode.NavMesh, data.bodySize,
            (owner ?? (EntityBase)this).MoveSpeedFloat * SpeedRatio);
        MoveCtrl!.InitMoveCtrl(EntityMoveMode.CharacterController, data.bodySize, MoveSpeedFloat);
        // Both subscriptions last until `OnDisposeByType` clears `events`.
        events.Listen<long, int, int>(CoreEvent.ENTITY_ANIM_CHANGE_STATE, EntityChangeState);
        events.Listen<object>(CoreEvent.PET_LEVEL_UP, OnLevelUp);
        AddModeEffect(data.charId);
        (_statusType, _statusTimer, _currentState) = (Status.None, FirstInterval, 0);
    }

    protected override void OnModelLoaded(Animator? animator)
    {
        AnimatorCtrl!.InitAnimator(animator);
        ShowPlate(entityData.name, "", gid);
    }

    protected override void OnDisposeByType()
    {
        _owner = null;
        events.Clear();
    }

    protected override void OnUpdateByType(float deltaTime)
    {
        if ((EntityBase?)_owner is not { } owner) return;
        var way = owner.position - position;
        var distance = way.Length();
        var before = _statusType;
        if (distance > FarDistance)
        {
            _statusType = Status.Far;
            // The two positions are one update apart, so this measures the owner's step; the limit
            // is about 0.32 units. If the owner moves faster, the jump waits. The pet lands where
            // the owner was in the previous update.
            if (Vector3.DistanceSquared(_ownerPosition, owner.position) < StandingStep)
            {
                StopPath();
                position = _ownerPosition;
            }
        }
        else if (distance > CatchUpDistance)
        {
            _statusType = Status.CatchingUp;
            // True from 7.5 downwards. After a restart at 8 that takes half a second, so a long
            // chase gets a new target about twice a second.
            if (_statusTimer <= _statusInterval - CatchUpDelay) Restart(CatchUp(owner, way));
        }
        else if (owner.isMoving || owner.isPathing)
        {
            // Near a moving owner no new path starts; one that is under way ends within 0.5 of the
            // owner.
            var hasArrived = isPathing && distance < NearDistance;
            _statusType = hasArrived ? Status.Arrived : Status.Trailing;
            if (hasArrived) StopPath();
        }
        else
        {
            _statusType = Status.OwnerIdle;
            // The timer may run below zero while another animation state lasts; the walk then
            // starts once the state is back at 0.
            if (_currentState == 0 && _statusTimer <= 0) Restart(WalkToEdge(owner));
        }
        if (_statusType != before) _statusTimer = _statusInterval;
        else _statusTimer -= deltaTime;
        // Stored last, or the owner's step measured above would be zero.
        _ownerPosition = owner.position;
    }

    private void Restart(bool isOnItsWay)
    {
        // The timer restarts after a failed attempt as well, so a target without a path isn't
        // retried on each update.
        if (!isOnItsWay) StopPath();
        _statusTimer = _statusInterval;
    }

    /// <summary>Runs to a place a little beyond the owner.</summary>
    private bool CatchUp(EntityBase owner, Vector3 way)
    {
        // Lies 2 to 3.5 units past the owner, seen from the pet. With the pet at x = 0, the owner
        // at x = 6 and a draw of 250, the target is x = 8.5.
        var target = owner.position + way.Normalized() * (RandomSource.Range(200, 350) * 0.01f);
        return NavGround.Current is { } mesh && mesh.FindNearest(target, float.MaxValue, out var nearest)
            && PathTo(nearest, null, ignoreFollow: false);
    }

    /// <summary>Walks to the edge of the walkable ground, if that is near.</summary>
    private bool WalkToEdge(EntityBase owner)
    {
        var (sin, cos) = MathF.SinCos(RandomSource.Range(0, MathF.Tau));
        var target = owner.position + new Vector3(cos, 0, sin) * RandomSource.Range(1, 6);
        // The ray starts at the owner, not at the pet. If it returns false, no path is requested
        // and `Restart` stops the pet.
        return NavGround.Current is { } mesh && mesh.Ray(owner.position, target, out var edge)
            && PathTo(edge.Point, MoveFinish, ignoreFollow: false);
    }

    private void MoveFinish() => SetAnimatorState(_animationValueList[RandomSource.Range(0, _animationValueList.Length)]);

    private void EntityChangeState(long changed, int oldId, int newId)
    {
        // The event carries the id of the entity that changed, which may be another one.
        if (changed == gid) _currentState = newId;
    }

    private void OnLevelUp(object idStr)
    {
        // Only the own hero's pet reacts, and only to its own type, which `EntityHero` stored in
        // `ai_type`. An argument that isn't a string fails the parse and is ignored.
        if (entityData.targetGId == Global.Instance.roleId
            && int.TryParse(idStr as string, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var id)
            && id == entityData.ai_type) EntityCommonHelper.CreateLevelUpEffect(this, Vector3.One);
    }
}
