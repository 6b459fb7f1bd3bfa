/// <summary>What the game asks of the camera.</summary>
public sealed partial class CameraSmoothManager
{
    // Gap: the camera moves.

    public CameraMode cameraMode => default;

    /// <summary>What a follow camera is set to; any other leaves both as they are.</summary>
    public void SaveFollow(out CameraMode mode, ref float[]? arguments) => mode = cameraMode;

    /// <summary>Sixteen values; "Imme" puts the camera there at once.</summary>
    public void SetCameraFollow(float[] arguments) { }

    public void SetCameraFollowImme(Vector3 targetPos, float[] arguments) { }

    public void SetCameraFollowInAir(float[] arguments) { }

    public void SetCameraFollowInAirImme(Vector3 pos, float[] arguments) { }

    /// <summary>Goes round somebody who falls, in slow time.</summary>
    public void SetCameraFocusKill(SceneObject? target, float time, float distance, float height, float heightOffset, float timeScale,
        float factor, int amount, Vector2 center, Action? callback)
    {
    }

    /// <summary>The box that the camera stays in.</summary>
    public void SetCameraFollowBorder(in Matrix4x4 localMatrix) { }

    public void SetCameraShake(Vector3 range, float time, float freq) { }

    public void SetCameraFollowMainTarget(SceneObject? target) => cameraMonoFollow.mainTrans = target;
}
