/// <summary>The view of a fight's last hit: slow motion, a blur, and a camera that circles the target and comes closer.</summary>
public sealed class CameraCtrlFocusKill : CameraCtrlBase
{
    private const int circle = 2;

    private SceneObject? target;
    private float time;
    private float distance;
    private float height;
    private float heightOffset;
    private float _BeginDistance;
    private float _BeginHeight;
    private bool isSlow;
    private Action? _Callback;

    public override CameraMode mode => CameraMode.FocusKill;

    /// <summary>Remaining scaled seconds.</summary>
    public float tick { get; private set; }

    /// <summary>Until this ends, the other controllers don't move the camera.</summary>
    public bool IsRunning => tick > 0;

    /// <param name="height">The camera's height above the target at the end; it starts at its height in the world.</param>
    /// <param name="heightOffset">The height above the target's feet that the camera looks at.</param>
    public void SetCameraFocusKill(SceneObject target, float time, float distance, float height, float heightOffset,
        float timeScale, float blurFactor, int blurAmount, Vector2 blurCenter, Action? callback)
    {
        (this.target, this.time, this.distance, this.height, this.heightOffset) = (target, time, distance, height, heightOffset);
        CTimerManager.Instance.SetTimeScale(timeScale, time, scaledTick: false, isForce: false);
        CameraSmoothManager.Instance.cameraMonoBlur.SetCameraBlur(time, blurFactor, blurAmount, blurCenter);
        var place = _MainCamera.Object.Position;
        (_BeginDistance, _BeginHeight) = (Vector3.Distance(place, target.Position), place.Y);
        (tick, isSlow, _Callback) = (time, true, callback);
    }

    public override void OnUpdate(float deltaTime)
    {
        if (!IsRunning) return;
        tick -= deltaTime;
        if (IsRunning && target.Exists())
        {
            CircleAround(target);
            return;
        }
        tick = 0;
        _Callback?.Invoke();
        // The callback may have started the next focus.
        if (!IsRunning) OnStop();
    }

    /// <summary>Does nothing after the end, since slow motion and blur may belong to other code by then.</summary>
    public override void OnStop()
    {
        (tick, _Callback) = (0, null);
        if (!isSlow) return;
        isSlow = false;
        // Also called when the client closes and the camera is gone.
        CameraSmoothManager.GetInstance()?.cameraMonoBlur.Dispose();
        // A forced pause or slow motion was set by other code and must stay.
        if (!CTimerManager.Instance.timeScaleForced) CTimerManager.Instance.ResetTimeScale();
    }

    private void CircleAround(SceneObject target)
    {
        var share = 1 - tick / time;
        var eased = MathF.Sqrt(share);
        var turn = Space.FromAngles(new Vector3(0, circle * 360 * share, 0));
        var way = Vector3.Transform(target.Forward, turn);
        var place = target.Position + way * float.Lerp(_BeginDistance, distance, eased);
        place.Y += float.Lerp(_BeginHeight, height, eased);
        _MainCamera.Object.Position = place;
        _MainCamera.Object.LookAt(target.Position + new Vector3(0, heightOffset, 0));
    }
}
