/*
 * Turns an entity by interpolating between two rotations. The `RotateBy` methods lead to
 * `RotateByDir`, which stores both ends and either turns at once or sets the progress to 0 for
 * `OnUpdate` to advance.
 */
namespace MORV.EntityExt;

/// <summary>Turns an entity at once, or within a time that doesn't depend on the angle.</summary>
public sealed class RotateCtrl : EntityCtrlBase
{
    private const float NotTurning = -1;

    /// <summary>
    /// The part of the turn that is done, from 0 to 1, or `NotTurning`.
    /// </summary>
    private float _RotationRate = NotTurning;
    private float _RotationSpeed;
    private Quaternion _OriginRotation;
    private Quaternion _TargetRotation;

    public override void OnReset() => _RotationRate = NotTurning;

    public override void OnDispose() => _RotationRate = NotTurning;

    public override void OnUpdate(float deltaTime)
    {
        if (_RotationRate <= NotTurning) return;
        if (!Entity.CanRotateUnderBuff() || !Entity.CanRotateUnderSkill())
        {
            // A blocked turn is dropped, not paused: the entity keeps the direction reached so
            // far.
            _RotationRate = NotTurning;
            return;
        }
        // With speed 4 and steps of 0.1 s the progress is 0.4, 0.8, 1.2; the third step sets the
        // exact target.
        _RotationRate += _RotationSpeed * deltaTime;
        if (_RotationRate < 1 && _OriginRotation != _TargetRotation)
        {
            Entity.rotation = Quaternion.Lerp(_OriginRotation, _TargetRotation, _RotationRate);
            return;
        }
        Entity.rotation = _TargetRotation;
        _RotationRate = NotTurning;
    }

    /// <summary>The turn takes 1 / speed seconds; with speed 0 it happens at once.</summary>
    public void RotateByDir(Vector3 direction, float speed)
    {
        // A new order during a turn replaces it and starts from the present rotation.
        _OriginRotation = Entity.rotation;
        _TargetRotation = Space.LookRotation(direction);
        _RotationSpeed = speed;
        _RotationRate = speed > 0 ? 0 : NotTurning;
        if (speed <= 0) Entity.rotation = _TargetRotation;
    }

    public void RotateByPoint(Vector3 point, float speed) => RotateByDir(Entity.position.DirOnXZ(point, Entity.forward), speed);

    public void RotateByEntity(EntityBase target, float speed) => RotateByPoint(target.position, speed);

    /// <summary>Restores the direction that the entity had at its birth.</summary>
    public void RotateResetImme()
    {
        _RotationRate = NotTurning;
        Entity.rotation = Space.FromAngles(0, Entity.entityData.bornFace, 0);
    }
}
