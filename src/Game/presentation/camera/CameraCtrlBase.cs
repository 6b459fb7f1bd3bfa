/// <summary>One way of moving the main camera. At most one is active.</summary>
public abstract class CameraCtrlBase
{
    protected Camera _MainCamera { get; private set; } = null!;

    public abstract CameraMode mode { get; }

    public virtual void OnInitialize(Camera camera) => _MainCamera = camera;

    /// <summary>Moves the camera for one frame, after all entities have moved.</summary>
    public abstract void OnUpdate(float deltaTime);

    /// <summary>Called when another controller takes over, and before this one restarts.</summary>
    public abstract void OnStop();

    public virtual void OnResume(CameraCtrlBase? prev) { }
}
