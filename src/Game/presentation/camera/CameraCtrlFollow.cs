/// <summary>
/// Keeps the camera behind the followed point. Every value approaches its goal at a speed of its own, so that a change of the
/// view is never a cut.
/// </summary>
public partial class CameraCtrlFollow : CameraCtrlBase
{
    private Vector3 _FollowPos;

    /// <summary>Transforms the unit box into the box that the followed point stays in; all zero for no limit.</summary>
    private Matrix4x4 _localMatrix;
    private Matrix4x4 intoBorder;

    public override CameraMode mode => CameraMode.Follow;

    public SceneObject followTrans { get; private set; } = null!;

    public Vector3 followPos => _FollowPos;

    /// <summary>The camera's present values on the way to their goals.</summary>
    public Vector3 cameraPos { get; private set; }

    public float cameraFOV { get; private set; }

    public float cameraDis { get; private set; }

    public float cameraHorAngle { get; private set; }

    public float cameraVerAngle { get; private set; }

    public override void OnInitialize(Camera camera)
    {
        base.OnInitialize(camera);
        followTrans = CameraSmoothManager.Instance.cameraMonoFollow.Object;
    }

    public override void OnStop() { }

    /// <summary>Starts with the present values of the other follow controller.</summary>
    public override void OnResume(CameraCtrlBase? prev)
    {
        if (prev is not CameraCtrlFollow follow || follow == this) return;
        (cameraPos, cameraFOV, cameraDis) = (follow.cameraPos, follow.cameraFOV, follow.cameraDis);
        (cameraHorAngle, cameraVerAngle) = (follow.cameraHorAngle, follow.cameraVerAngle);
    }

    public override void OnUpdate(float deltaTime)
    {
        StepShake(deltaTime);
        StepZoom(deltaTime);
        SetFollowPos(followTrans.Position);
        cameraPos = Vector3.Lerp(cameraPos, _FollowPos, Math.Clamp(moveDamping * deltaTime, 0, 1));
        cameraFOV = Glide(cameraFOV, FOV + curZoomFOV, FOVDamping);
        var isSoft = softTime > 0;
        softTime -= deltaTime;
        cameraDis = Glide(cameraDis, distance + curZoomDis, isSoft ? SoftDistance : distanceDamping);
        cameraVerAngle = Glide(cameraVerAngle, verAngle, isSoft ? SoftRotation : rotateVerDamping);
        cameraHorAngle = Glide(cameraHorAngle, horAngle, isSoft ? SoftRotation : rotateHorDamping);
        UpdateCameraInfo();

        float Glide(float from, float to, float rate) => float.Lerp(from, to, Math.Clamp(rate * deltaTime, 0, 1));
    }

    public void SetCameraFollowBorder(in Matrix4x4 localMatrix)
    {
        _localMatrix = localMatrix;
        if (!Matrix4x4.Invert(localMatrix, out intoBorder)) _localMatrix = default;
    }

    /// <summary>Sets the point to follow, limited by the border.</summary>
    public void SetFollowPos(Vector3 pos)
    {
        _FollowPos = pos;
        if (_localMatrix == default) return;
        var inBox = Vector3.Transform(pos, intoBorder);
        var kept = new Vector3(Math.Clamp(inBox.X, -0.5f, 0.5f), inBox.Y, Math.Clamp(inBox.Z, -0.5f, 0.5f));
        if (kept != inBox) _FollowPos = Vector3.Transform(kept, _localMatrix);
    }

    /// <summary>Moves the camera at once to its final position around a point.</summary>
    public void SetCameraFollowImme(Vector3 pos)
    {
        followTrans.Position = pos;
        SetFollowPos(pos);
        (cameraPos, cameraFOV, cameraDis, cameraHorAngle, cameraVerAngle) = (_FollowPos, FOV, distance, horAngle, verAngle);
        SetCameraFollowImme(_FollowPos, distance, FOV, horAngle, verAngle, Vector3.Zero, 0);
    }

    /// <summary>Places the camera for this frame only; the controller's own values stay.</summary>
    public void SetCameraFollowImme(Vector3 pos, float dis, float fov, float horAngle, float verAngle,
        Vector3 shakeOffset, float shakeAngle)
    {
        Turn(horAngle, verAngle, shakeAngle);
        _MainCamera.FieldOfView = fov;
        _MainCamera.Object.Position = PlaceAround(pos + shakeOffset, dis, horAngle, verAngle);
    }

    private void UpdateCameraInfo()
    {
        if (openFollowPosition)
            _MainCamera.Object.Position = PlaceAround(cameraPos + shakeOffset, cameraDis, cameraHorAngle, cameraVerAngle);
        if (openFollowRotation) Turn(cameraHorAngle, cameraVerAngle, shakeAngle);
        if (openFollowFOV) _MainCamera.FieldOfView = cameraFOV;
    }

    private Vector3 PlaceAround(Vector3 point, float away, float horAngle, float verAngle)
    {
        var back = Vector3.Transform(new Vector3(0, 0, -away), Space.FromAngles(new Vector3(verAngle, horAngle, 0)));
        return point + back + _MainCamera.Object.Right * widthOffset + new Vector3(0, heightOffset, 0);
    }

    private void Turn(float horAngle, float verAngle, float roll) =>
        _MainCamera.Object.Angles = new Vector3(verAngle, horAngle, roll);
}
