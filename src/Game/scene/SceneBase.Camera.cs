namespace MORV.SceneExt;

/// <summary>Camera settings of the scene. A list whose length doesn't match its mode is ignored.</summary>
public partial class SceneBase
{
    private const int FollowValues = 16;
    private const int FocusKillValues = 10;
    private const int FirstDamping = 13;
    private const float _CameraFollowGap = 0.25f;

    /// <summary>Dampings for a short move within the same scene.</summary>
    private static readonly float[] SoftDampings = [0.8f, 2, 2];

    private float _CameraFollowTick;

    /// <summary>The number of the view that the soft move leads to.</summary>
    private int _SoftView;

    private static CameraSmoothManager? Cameras => CameraSmoothManager.GetInstance();

    public virtual void SetCamera(CameraMode mode, float[] arguments)
    {
        if (mode == CameraMode.FollowInAir) SetCameraFollowInAir(arguments);
        else if (mode == CameraMode.Follow) SetCameraFollow(arguments);
    }

    public virtual void SetCameraFollow(float[] arguments)
    {
        if (arguments.Length == FollowValues) Cameras?.SetCameraFollow(arguments);
    }

    public virtual void SetCameraFollowInAir(float[] arguments)
    {
        if (arguments.Length >= FollowValues) Cameras?.SetCameraFollowInAir(arguments);
    }

    /// <summary>Shows the last hit from around the target; without a target, from around the hero.</summary>
    public virtual void SetCameraFocusKill(float[] arguments, SceneObject? target)
    {
        if (arguments.Length != FocusKillValues) return;
        target ??= GetEntityRole()?.transform;
        Cameras?.SetCameraFocusKill(target, time: arguments[0], distance: arguments[4], height: arguments[3],
            heightOffset: arguments[2], timeScale: arguments[5], factor: arguments[8], amount: (int)arguments[9],
            center: new Vector2(arguments[6], arguments[7]), null);
    }

    /// <summary>Lets the camera follow the role, with the values of the scene's row.</summary>
    public virtual void InitCameraFollow()
    {
        if (EntityManager.Instance.EntityRole is not { } role || Cameras is not { } cameras) return;
        var isFirst = !cameras.cameraMonoFollow.mainTrans.Exists();
        cameras.SetCameraFollowMainTarget(role.transform);
        if (_loadingData.sceneConfData?.Camera is not { } values) return;
        if (values.Length > FollowValues)
        {
            cameras.SetCameraFollowInAirImme(role.position, values);
        }
        else if (isFirst || _loadingData.isNeedLoadScene)
        {
            cameras.SetCameraFollowImme(role.position, values);
        }
        else if (values.Length == FollowValues)
        {
            float[] soft = [.. values];
            SoftDampings.CopyTo(soft, FirstDamping);
            cameras.SetCameraFollow(soft);
            (_CameraFollowTick, _SoftView) = (_CameraFollowGap, cameras.ViewNumber);
        }
    }

    /// <summary>Returns to the scene's own camera values when the soft move ends, unless another view was set meanwhile.</summary>
    private void UpdateCameraFollow(float deltaTime)
    {
        if (_CameraFollowTick <= 0 || (_CameraFollowTick -= deltaTime) > 0) return;
        if (Cameras?.ViewNumber == _SoftView && _loadingData.sceneConfData?.Camera is { } values) Cameras.SetCameraFollow(values);
    }
}
