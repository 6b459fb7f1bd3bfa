namespace MORV.EntityExt;

/// <summary>A dash, leap or step back of the caster during a cast.</summary>
public sealed class SkillMove(SkillCtrl ctrl)
{
    /// <summary>Presses the caster to the ground.</summary>
    private const float DownEachFrame = -1;

    private bool _Moving;
    private Vector3 _BeginPos;
    private Vector3 _DeltaV;
    private float _MovePow;
    private float _MoveTime;
    private float _MoveTick;
    private bool _IgnoreGravity;
    private bool _IgnoreCollision;

    /// <summary>The cast that has leapt: it may hit from the air before it goes on with another leap.</summary>
    private Skill? leapt;

    public bool HasLeapt => leapt is not null;

    /// <param name="movePow">1 for an even speed; above 1 the move is slow at first, below 1 fast at first.</param>
    public void MoveTo(Vector3 beginPos, Vector3 offset, float moveTime, float movePow, bool ignoreGravity, bool ignoreCollision)
    {
        Stop();
        (_BeginPos, _DeltaV, _MoveTime, _MoveTick, _MovePow) = (beginPos, offset, moveTime, moveTime, movePow);
        (_IgnoreGravity, _IgnoreCollision, _Moving) = (ignoreGravity, ignoreCollision, true);
        if (ignoreCollision) ctrl.SetIgnoreCollision(true, force: false);
    }

    public void Update(float deltaTime)
    {
        var entity = ctrl.Entity;
        if (!_Moving)
        {
            // A caster that a story hides lands meanwhile.
            if (leapt is { isExecuting: false } || !entity.sceneObject.ActiveInScene) leapt = null;
            return;
        }
        _MoveTick = Math.Max(_MoveTick - (entity.GetTimeSpace()?.DeltaTime ?? deltaTime), 0);
        var progress = _MoveTime > 0 ? 1 - _MoveTick / _MoveTime : 1;
        var step = _BeginPos + _DeltaV * MathF.Pow(progress, _MovePow) - entity.position;
        if (!_IgnoreGravity)
        {
            // The edge of a step puts the caster ahead of its way or beside it. Going back would lead over the edge again.
            var ahead = _DeltaV.NormalizeOnXZ();
            step = ahead * Math.Max(step.DotOnXZ(ahead), 0);
            step.Y = DownEachFrame;
        }
        var isFree = entity.MoveStep(step, out var touched) && (touched & CollisionSides.Sides) == 0;
        leapt = _IgnoreGravity ? ctrl.GetCurrentSkill() : null;
        entity.SyncMoveParam(entity.position, entity.forward, needSync: false);
        if (!isFree || _MoveTick <= 0) Stop();
    }

    public void Stop()
    {
        if (!_Moving) return;
        _Moving = false;
        if (_IgnoreCollision) ctrl.SetIgnoreCollision(false, force: false);
        _IgnoreCollision = false;
    }
}
