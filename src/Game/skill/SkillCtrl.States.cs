namespace MORV.EntityExt;

/// <summary>The states that a cast gives its caster, and takes back at its end.</summary>
public sealed partial class SkillCtrl
{
    private bool _isMoveSilence;
    private bool _isRotateSilence;
    private bool _isInvincible;
    private bool _isSuperArmor;

    /// <summary>Only stored: the model stays visible.</summary>
    private bool _hideModel;

    /// <summary>The number of requests to let the caster pass through other entities.</summary>
    private int _ignoreCollision;

    /// <summary>The marked place to return to.</summary>
    private Vector3? _Substitute;

    public bool CanMove() => !_isMoveSilence;

    public bool CanRotate() => !_isRotateSilence;

    internal void SetMotionState(bool moveSilence, bool rotateSilence)
    {
        var stops = moveSilence && !_isMoveSilence;
        (_isMoveSilence, _isRotateSilence) = (moveSilence, rotateSilence);
        if (!stops) return;
        // Last, since scripts may start the next path at the end of the old one.
        Entity.StopMove();
        Entity.StopPath();
    }

    internal void SetFightState(bool god, bool bati)
    {
        var (godChange, batiChange) = (Change(_isInvincible, god), Change(_isSuperArmor, bati));
        (_isInvincible, _isSuperArmor) = (god, bati);
        if (godChange != 0 || batiChange != 0) Entity.SetStateGodBati(godChange, batiChange);

        static int Change(bool before, bool now) => (now ? 1 : 0) - (before ? 1 : 0);
    }

    /// <param name="force">Whether to drop all earlier requests.</param>
    internal void SetIgnoreCollision(bool ignore, bool force)
    {
        var wasIgnoring = _ignoreCollision > 0;
        if (force) _ignoreCollision = 0;
        _ignoreCollision = Math.Max(_ignoreCollision + (ignore ? 1 : -1), 0);
        var isIgnoring = _ignoreCollision > 0;
        // A dead entity keeps the layer without collisions, whatever cast it died in.
        if (isIgnoring == wasIgnoring || Entity.IsDead) return;
        Entity.sceneObject.Layer = GameLayer.GetLayer(
            isIgnoring ? GameLayer.IgnoreNPC : EntityManager.GetEntityLayer(Entity.entityType));
        if (!isIgnoring) Entity.MoveCtrl?.LeaveOthers();
    }

    internal void SetModelHide(bool hide) => _hideModel = hide;

    /// <summary>Only the own hero's casts move the player's camera.</summary>
    internal void SetCamera(CameraMode mode, float[] arguments)
    {
        if (IsOwnHero) _SkillCamera.SetCamera(mode, arguments);
    }

    internal void ResetCamera() => _SkillCamera.Reset();

    internal void MoveTo(
        Vector3 moveDir, float moveDis, float moveTime, float movePow, bool ignoreGravity, bool ignoreCollision) =>
        _SkillMove.MoveTo(Entity.position, moveDir * moveDis, moveTime, movePow, ignoreGravity, ignoreCollision);

    internal void MoveTo(Vector3 stopPos, float time, float power, bool ignoreGravity, bool ignoreCollision) =>
        _SkillMove.MoveTo(Entity.position, stopPos - Entity.position, time, power, ignoreGravity, ignoreCollision);

    internal void StopMove() => _SkillMove.Stop();

    internal void MarkSubstitute() => _Substitute = Entity.position;

    internal void GotoSubstitute(float time, float power)
    {
        if (_Substitute is not { } place) return;
        _Substitute = null;
        if (time != 0) MoveTo(place, time, power, ignoreGravity: true, ignoreCollision: true);
        else Entity.position = place;
    }

    /// <summary>Takes back what the finished cast did to the caster's states.</summary>
    internal void ClearCastStates()
    {
        // First, since the dash may hold one of the requests to ignore collisions.
        StopMove();
        (_isMoveSilence, _isRotateSilence, _hideModel) = (false, false, false);
        SetFightState(false, false);
        SetIgnoreCollision(false, force: true);
        ResetCamera();
    }

    /// <summary>Only the flags: in a new life the counters of the states are at 0 already.</summary>
    private void ForgetStates()
    {
        (_isMoveSilence, _isRotateSilence, _hideModel) = (false, false, false);
        (_isInvincible, _isSuperArmor, _ignoreCollision) = (false, false, 0);
    }
}
