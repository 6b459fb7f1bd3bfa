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
    /// <summary>Presses a walking entity to the ground.</summary>
    private static readonly Vector3 _CharacterContrillerMoveOffset = new(0, -0.1f, 0);

    private CapsuleController? _CharacterController;
    private EntityMoveMode _Mode;
    private bool _IgnoreGravity;

    public bool moving { get; private set; }

    /// <summary>Zero while the entity stands.</summary>
    public Vector3 moveDir { get; private set; }

    /// <summary>Units per second.</summary>
    public float speed { get; set; }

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

    public override void OnReset() => MoveStop();

    public override void OnDispose() => MoveStop();

    public override void OnUpdate(float deltaTime)
    {
        if (!moving) return;
        var motion = moveDir * (speed * deltaTime);
        if (_Mode == EntityMoveMode.Transform) Entity.position += motion;
        else if (_Mode == EntityMoveMode.CharacterController)
            _CharacterController!.Move(_IgnoreGravity ? motion : motion + _CharacterContrillerMoveOffset);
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
        flags = _CharacterController!.Move(step);
        return true;
    }

    public void MoveDispose()
    {
        _CharacterController?.Enabled = false;
        _CharacterController = null;
        _Mode = EntityMoveMode.None;
    }
}
