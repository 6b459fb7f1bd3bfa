/// <summary>Controls the main camera; all requests to it go through this class.</summary>
public sealed partial class CameraSmoothManager : SingletonComponent<CameraSmoothManager>
{
    private const string CAMERA_FOLLOW_SCENEOBJECT_NAME = "CameraFollow";

    public CameraMonoFollow cameraMonoFollow { get; private set; } = null!;

    public CameraMonoWater cameraMonoWater { get; private set; } = null!;

    public CameraMonoBloom cameraMonoBloom { get; private set; } = null!;

    public CameraMonoBlur cameraMonoBlur { get; private set; } = null!;

    public CameraMonoBlur2 cameraMonoBlur2 { get; private set; } = null!;

    /// <summary>On the interface's camera, since it is drawn over the panels.</summary>
    public CameraMonoDanger cameraMonoDanger { get; private set; } = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        cameraMonoFollow = new SceneObject(CAMERA_FOLLOW_SCENEOBJECT_NAME) { SurvivesSceneChange = true }.Add<CameraMonoFollow>();
        cameraMonoWater = AddEffect<CameraMonoWater>(Object);
        cameraMonoBloom = AddEffect<CameraMonoBloom>(Object);
        cameraMonoBlur = AddEffect<CameraMonoBlur>(Object);
        cameraMonoBlur2 = AddEffect<CameraMonoBlur2>(Object);
        cameraMonoDanger = AddEffect<CameraMonoDanger>(ViewTree.UICamera.IfExists()?.Object ?? Object);
        foreach (var way in (CameraCtrlBase[])[cameraCtrlFollow, cameraCtrlFollowInAir, _CameraCtrlFocusKill])
            way.OnInitialize(Get<Camera>()!);
    }

    protected override void OnLateStep() => cameraCtrl?.OnUpdate(Clock.FrameTime);

    /// <summary>A story or a showcase ends the focus on a target, which would otherwise go on after it.</summary>
    protected override void OnDisable() => StopFocusKill();

    private static T AddEffect<T>(SceneObject to) where T : Component, new()
    {
        var effect = to.Add<T>();
        effect.Enabled = false;
        return effect;
    }
}
