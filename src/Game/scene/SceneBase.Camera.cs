namespace MORV.SceneExt;

/// <summary>Camera settings of the scene. A list whose length doesn't match its mode is ignored.</summary>
public partial class SceneBase
{
    internal const int FocusKillValues = 10;

    /// <summary>For how long the camera moves softly after a change within the same engine scene.</summary>
    private const float _CameraFollowGap = 0.25f;

    /// <summary>The last view that the chapter or a boss has chosen; null for the scene's own.</summary>
    private (CameraMode Mode, float[] Arguments)? _ChosenView;

    private static CameraSmoothManager? Cameras => CameraSmoothManager.GetInstance();

    public virtual void SetCamera(CameraMode mode, float[] arguments)
    {
        if (mode == CameraMode.FollowInAir) SetCameraFollowInAir(arguments);
        else if (mode == CameraMode.Follow) SetCameraFollow(arguments);
    }

    /// <summary>The view of a kill goes on, and the values count after it: a cast's or boss's view may end meanwhile.</summary>
    public virtual void SetCameraFollow(float[] arguments)
    {
        if (arguments.Length != CameraCtrlFollow.ValueCount || Cameras is not { } cameras) return;
        cameras.GetCameraCtrl(CameraMode.Follow);
        cameras.cameraCtrlFollow.Reload(arguments);
    }

    public virtual void SetCameraFollowInAir(float[] arguments)
    {
        if (arguments.Length >= CameraCtrlFollow.ValueCount) Cameras?.SetCameraFollowInAir(arguments);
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

    /// <summary>Sets a view that stays when the camera turns to the scene only later.</summary>
    internal void ChooseView(CameraMode mode, float[] arguments)
    {
        _ChosenView = (mode, arguments);
        SetCamera(mode, arguments);
    }

    /// <summary>Returns from a chosen view to that of the scene's row.</summary>
    protected void ShowOwnView()
    {
        _ChosenView = null;
        if (_loadingData.sceneConfData?.Camera is not { } values) return;
        SetCamera(values.Length > CameraCtrlFollow.ValueCount ? CameraMode.FollowInAir : CameraMode.Follow, values);
    }

    /// <summary>
    /// Lets the camera follow the role, with the values of the scene's row. A change within one engine scene calls this only at
    /// its end, when the chapter or a boss may have chosen a view already.
    /// </summary>
    public virtual void InitCameraFollow()
    {
        TurnToRole();
        if (_ChosenView is { } view) SetCamera(view.Mode, view.Arguments);
    }

    private void TurnToRole()
    {
        if (EntityManager.Instance.EntityRole is not { } role || Cameras is not { } cameras) return;
        var isFirst = !cameras.cameraMonoFollow.mainTrans.Exists();
        cameras.SetCameraFollowMainTarget(role.transform);
        if (_loadingData.sceneConfData?.Camera is not { } values) return;
        if (values.Length > CameraCtrlFollow.ValueCount)
        {
            cameras.SetCameraFollowInAirImme(role.position, values);
        }
        else if (isFirst || _loadingData.isNeedLoadScene)
        {
            cameras.SetCameraFollowImme(role.position, values);
        }
        else
        {
            SetCameraFollow(values);
            cameras.cameraCtrlFollow.MoveSoftly(_CameraFollowGap);
        }
    }
}
