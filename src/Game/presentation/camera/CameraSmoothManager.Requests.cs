/// <summary>Requests to the camera. A change to another mode is refused while the present one doesn't allow it.</summary>
public sealed partial class CameraSmoothManager
{
    /// <summary>0 before the first request.</summary>
    public CameraMode cameraMode => cameraCtrl?.mode ?? 0;

    /// <summary>The active controller; null before the first request.</summary>
    public CameraCtrlBase? cameraCtrl { get; private set; }

    public CameraCtrlFollow cameraCtrlFollow { get; } = new();

    public CameraCtrlFollowInAir cameraCtrlFollowInAir { get; } = new();

    /// <summary>Changes with every view that is set, so that the end of a temporary view can't undo a later one.</summary>
    internal int ViewNumber => cameraCtrlFollow.Reloads + cameraCtrlFollowInAir.Reloads;

    /// <summary>
    /// The follow camera in use. During the view of a kill that is the camera on the ground, which takes over afterwards.
    /// </summary>
    internal CameraCtrlFollow Follow => cameraCtrl as CameraCtrlFollow ?? cameraCtrlFollow;

    private CameraCtrlFocusKill _CameraCtrlFocusKill { get; } = new();

    /// <summary>Switches to another mode; false if the present one doesn't allow it.</summary>
    public bool GetCameraCtrl(CameraMode mode)
    {
        if (cameraCtrl is not null && !CanTranslate(mode, cameraCtrl.mode)) return false;
        if (Find(mode) is not { } next) return false;
        var prev = cameraCtrl;
        prev?.OnStop();
        cameraCtrl = next;
        next.OnResume(prev);
        return true;
    }

    /// <summary>Switches without asking the present mode. With an unknown mode the camera stands still.</summary>
    public void SetTestMode(CameraMode mode)
    {
        if (cameraMode == mode) return;
        var prev = cameraCtrl;
        cameraCtrl = Find(mode);
        prev?.OnStop();
        cameraCtrl?.OnResume(prev);
    }

    /// <summary>Mode and values of the follow camera, to be restored later.</summary>
    public (CameraMode Mode, float[] Arguments) SaveFollow()
    {
        // Always a new list, since its length tells the number of anchors.
        float[]? arguments = null;
        Follow.SaveTo(ref arguments);
        return (Follow.mode, arguments!);
    }

    /// <summary>Sets the sixteen values of <see cref="CameraCtrlFollow.SaveTo"/>.</summary>
    public void SetCameraFollow(float[] arguments)
    {
        if (GetCameraCtrl(CameraMode.Follow)) cameraCtrlFollow.Reload(arguments);
    }

    public void SetCameraFollow(bool openFollowPosition, bool openFollowRotation, bool openFollowFOV, bool openShake,
        bool openZoom, float heightOffset, float widthOffset, float FOV, float distance, float verAngle, float horAngle,
        float FOVDamping, float moveDamping, float distanceDamping, float rotateVerDamping, float rotateHorDamping)
    {
        SetCameraFollow([
            Flag(openFollowPosition), Flag(openFollowRotation), Flag(openFollowFOV), Flag(openShake), Flag(openZoom),
            heightOffset, widthOffset, FOV, distance, verAngle, horAngle,
            FOVDamping, moveDamping, distanceDamping, rotateVerDamping, rotateHorDamping]);

        static float Flag(bool isOn) => isOn ? 1 : 0;
    }

    /// <summary>Moves the camera to the target at once; without arguments its values stay.</summary>
    public void SetCameraFollowImme(Vector3 targetPos, float[]? arguments = null)
    {
        if (!GetCameraCtrl(CameraMode.Follow)) return;
        cameraCtrlFollow.Reload(arguments);
        cameraCtrlFollow.SetCameraFollowImme(targetPos);
    }

    /// <summary>Sets the sixteen values, and nine more for each anchor in the air.</summary>
    public void SetCameraFollowInAir(float[] arguments)
    {
        if (GetCameraCtrl(CameraMode.FollowInAir)) cameraCtrlFollowInAir.Reload(arguments);
    }

    public void SetCameraFollowInAirImme(Vector3 pos, float[] arguments)
    {
        if (!GetCameraCtrl(CameraMode.FollowInAir)) return;
        cameraCtrlFollowInAir.Reload(arguments);
        cameraCtrlFollowInAir.SetCameraFollowImme(pos);
    }

    /// <summary>Circles a target in slow motion, then calls the callback.</summary>
    public void SetCameraFocusKill(SceneObject? target, float time, float distance, float height, float heightOffset,
        float timeScale, float factor, int amount, Vector2 center, Action? callback)
    {
        // A focus that can't start must not become the active controller.
        if (IsRunning && time > 0 && target.Exists() && GetCameraCtrl(CameraMode.FocusKill))
        {
            // The shake of the last hit would go on after the focus.
            cameraCtrlFollow.EndShake();
            _CameraCtrlFocusKill.SetCameraFocusKill(
                target, time, distance, height, heightOffset, timeScale, factor, amount, center, callback);
        }
    }

    /// <summary>Ends the focus on a target when its scene is left.</summary>
    public void StopFocusKill() => _CameraCtrlFocusKill.OnStop();

    /// <summary>Sets the box that the followed point stays in, seen from above; all zero for no limit.</summary>
    public void SetCameraFollowBorder(in Matrix4x4 localMatrix)
    {
        if (GetCameraCtrl(CameraMode.Follow)) cameraCtrlFollow.SetCameraFollowBorder(localMatrix);
    }

    public void SetCameraShake(Vector3 range, float time, float freq) =>
        (cameraCtrl as CameraCtrlFollow)?.Shake(range, time, freq);

    public void SetCameraZoom(float zoomDis, float zoomFOV, float time) =>
        (cameraCtrl as CameraCtrlFollow)?.Zoom(zoomDis, zoomFOV, time);

    public void SetCameraGaussBlur(float time, int downsample, float blurSize, int blurIterations, float intensity) =>
        cameraMonoBlur2.SetCameraBlur(time, downsample, blurSize, blurIterations, intensity);

    public void StopCameraGaussBlur() => cameraMonoBlur2.Dispose();

    /// <summary>Ends blur, shake and flash of a hit, which would otherwise go on after a story or showcase.</summary>
    public void EndEffectsOfHits()
    {
        cameraMonoBlur.Dispose();
        cameraMonoDanger.EndAttack();
        (cameraCtrl as CameraCtrlFollow)?.EndShake();
    }

    public void SetCameraFollowMainTarget(SceneObject? target) => cameraMonoFollow.mainTrans = target;

    public void SetCameraFollowSubTarget(SceneObject? target) => cameraMonoFollow.subTrans = target;

    private CameraCtrlBase? Find(CameraMode mode) => mode switch
    {
        CameraMode.Follow => cameraCtrlFollow,
        CameraMode.FollowInAir => cameraCtrlFollowInAir,
        CameraMode.FocusKill => _CameraCtrlFocusKill,
        _ => null,
    };

    /// <summary>A focus on a hit can't start from the air, and no other mode can replace a running one.</summary>
    private bool CanTranslate(CameraMode newMode, CameraMode oldMode) => newMode switch
    {
        CameraMode.Follow or CameraMode.FollowInAir => oldMode != CameraMode.FocusKill || !_CameraCtrlFocusKill.IsRunning,
        CameraMode.FocusKill => oldMode != CameraMode.FollowInAir,
        _ => false,
    };
}
