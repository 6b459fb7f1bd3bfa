namespace MORV.EntityExt;

public enum EntityMoveMode
{
    None,

    /// <summary>Moves through everything.</summary>
    Transform,

    /// <summary>Moves as a capsule that walls stop.</summary>
    CharacterController,
}

/// <summary>Moves an entity in a straight line, continuously or by a single step.</summary>
public sealed class MoveCtrl : EntityCtrlBase
{
    /// <summary>In units per second. The ground probe falls 1.4 times as fast.</summary>
    private const float FallSpeed = 7;
    private const float GroundBelow = 100;

    /// <summary>
    /// Monsters on a path pass through each other, and some dashes through all entities. An entity that ends inside others is
    /// pushed aside at this speed, for this time at most.
    /// </summary>
    private const float PushSpeed = 6, LongestPush = 0.4f;

    /// <summary>Presses a walking entity to the ground.</summary>
    private static readonly Vector3 _CharacterContrillerMoveOffset = new(0, -0.1f, 0);

    /// <summary>Falls in place of the entity, which other entities don't stop and a story may hide.</summary>
    private static readonly MotionProxy FallProxy = new("FallProxy");

    private CapsuleController? _CharacterController;
    private EntityMoveMode _Mode;
    private bool _IgnoreGravity;

    /// <summary>
    /// The frame of the last step, which may have ended in the air or on another fighter's head; null once the entity stands on
    /// the ground.
    /// </summary>
    private int? lastStep;

    /// <summary>The seconds in which other entities may still push this one aside after its last step.</summary>
    private float pushTime;

    public bool moving { get; private set; }

    /// <summary>Zero while the entity stands.</summary>
    public Vector3 moveDir { get; private set; }

    /// <summary>Units per second.</summary>
    public float speed { get; set; }

    /// <summary>
    /// Whether a knock-back or a leap, which have their own way down, holds the entity in the air. A corpse that was thrown
    /// through walls may lie in one.
    /// </summary>
    private bool IsHeldUp => Entity.IsFlying || Entity.IsHitBacking() || Entity.SkillCtrl is { HasLeapt: true }
        || GameLayer.CompareLayer(Entity.sceneObject, GameLayer.IgnoreWall);

    public void InitMoveCtrl(EntityMoveMode mode, Vector3 bodySize, float moveSpeed)
    {
        (_Mode, speed) = (mode, moveSpeed);
        if (mode != EntityMoveMode.CharacterController) return;
        _CharacterController = Entity.sceneObject.GetOrAdd<CapsuleController>();
        _CharacterController.Enabled = true;
        SetSize(bodySize);
    }

    public void SetSize(Vector3 bodySize)
    {
        if (_CharacterController is not { } capsule) return;
        capsule.Height = bodySize.Y;
        capsule.Radius = (bodySize.X + bodySize.Z) * 0.25f;
        capsule.Centre = new Vector3(0, Math.Max(capsule.Radius, bodySize.Y * 0.5f), 0);
    }

    public override void OnReset()
    {
        MoveStop();
        (lastStep, pushTime) = (null, 0);
    }

    public override void OnDispose() => MoveStop();

    public override void OnUpdate(float deltaTime)
    {
        if (!moving)
        {
            StepAside(deltaTime);
            if (lastStep < Clock.FrameCount - 1 && !IsHeldUp) Fall(deltaTime);
            return;
        }
        var motion = moveDir * (speed * deltaTime);
        if (_Mode == EntityMoveMode.Transform) Entity.position += motion;
        else if (_Mode == EntityMoveMode.CharacterController)
            MoveCapsule(_IgnoreGravity ? motion : motion + _CharacterContrillerMoveOffset);
    }

    /// <summary>False if a listener has killed or removed the entity.</summary>
    public bool MoveTo(Vector3 direction, bool ignoreGravity)
    {
        if (!moving)
        {
            CoreDispatcher.Dispatch(CoreEvent.ENTITY_ROLE_START_MOVE);
            CoreDispatcher.DispatchToLua(CoreEvent.ENTITY_ROLE_START_MOVE);
            CoreDispatcher.DispatchToLua(CoreEvent.C2L_ROLE_STOP_PATROL);
            if (!Entity.IsRegistered || Entity.IsDead) return false;
        }
        (moveDir, _IgnoreGravity, moving) = (direction, ignoreGravity, true);
        return true;
    }

    public void MoveStop() => (moving, moveDir) = (false, Vector3.Zero);

    /// <summary>Moves by this step at once; false for an entity without a capsule.</summary>
    public bool MoveStep(Vector3 step, out CollisionSides flags)
    {
        flags = CollisionSides.None;
        if (_Mode != EntityMoveMode.CharacterController) return false;
        flags = MoveCapsule(step);
        return true;
    }

    /// <summary>An entity that has passed through others, and may be inside one now, is pushed out.</summary>
    internal void LeaveOthers()
    {
        if (_Mode == EntityMoveMode.CharacterController && Entity.IsLocal) MoveCapsule(Vector3.Zero);
    }

    public void MoveDispose()
    {
        _CharacterController?.Enabled = false;
        (_CharacterController, _Mode, lastStep) = (null, EntityMoveMode.None, null);
    }

    /// <summary>Lets the entities around push a standing entity out of them.</summary>
    private void StepAside(float deltaTime)
    {
        if (pushTime <= 0 || _CharacterController is not { IsStillInside: true } capsule || Entity.isPathing
            || lastStep == Clock.FrameCount) return;
        pushTime -= deltaTime;
        capsule.Move(Vector3.Zero);
        // There may be an edge on the way.
        lastStep ??= Clock.FrameCount;
    }

    private CollisionSides MoveCapsule(Vector3 step)
    {
        (lastStep, pushTime) = (Clock.FrameCount, LongestPush);
        // A server counts with the place that the step reports.
        _CharacterController!.PushSpeed = Entity.IsLocal ? PushSpeed : float.PositiveInfinity;
        return _CharacterController.Move(step);
    }

    /// <summary>Lowers a standing entity to the ground; where there is none, the entity stays in the air.</summary>
    private void Fall(float deltaTime)
    {
        var (capsule, scale, place) = (_CharacterController!, Entity.localScale.Y, Entity.position);
        FallProxy.SetParam(capsule.Centre * scale, capsule.Radius * scale, capsule.Height * scale);
        var isOver = !FallProxy.ProbeGround(place, GroundBelow, out _)
            || FallProxy.ProbeGround(place, FallSpeed * deltaTime, out place);
        Entity.position = place;
        if (isOver) lastStep = null;
    }
}
