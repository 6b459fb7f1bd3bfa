/// <summary>Follows a target, which can move within a box before the camera moves too.</summary>
public sealed class CameraFollowManager : SingletonComponent<CameraFollowManager>
{
    private const float _MoveDamping = 10;

    private SceneObject? _OriginTarget;
    private SceneObject? _CurrentTarget;
    private bool _CanMove;
    private float _Leading;
    private Vector3 _CurOffset;

    /// <summary>How far the camera is ahead of the target along z.</summary>
    public float _LeadingTarget { get; set; }

    public float _Height { get; set; }

    public float _LimitBoxX { get; set; }

    public float _LimitBoxZ { get; set; }

    public Vector3 _Offset { get; set; }

    /// <summary>Sets the first target; later calls are ignored while it exists.</summary>
    public void SetOriginTarget(SceneObject target)
    {
        if (!_OriginTarget.Exists()) _OriginTarget = _CurrentTarget = target;
    }

    public void SetCurrentTarget(SceneObject target) => _CurrentTarget = target;

    public void SetCanMove(bool canMove) => _CanMove = canMove;

    public void LookAtTargetImmediately()
    {
        if (_CurrentTarget.IfExists() is { } target) Object.Position = target.Position;
    }

    protected override void OnLateStep()
    {
        if (!_CanMove || _CurrentTarget.IfExists() is not { } target) return;
        var share = Math.Min(_MoveDamping * Clock.FrameTime, 1);
        _Leading = float.Lerp(_Leading, _LeadingTarget, share);
        _CurOffset = Vector3.Lerp(_CurOffset, _Offset, share);
        var (place, goal) = (Object.Position, target.Position);
        var x = Math.Clamp(place.X, goal.X - _LimitBoxX, goal.X + _LimitBoxX);
        var z = Math.Clamp(place.Z, goal.Z + _Leading - _LimitBoxZ, goal.Z + _Leading + _LimitBoxZ);
        Object.Position = new Vector3(x, goal.Y + _Height, z) + _CurOffset;
    }
}
