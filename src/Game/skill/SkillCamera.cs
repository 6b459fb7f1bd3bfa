namespace MORV.EntityExt;

/// <summary>Changes the camera for a cast, and restores it afterwards.</summary>
public sealed class SkillCamera
{
    private (CameraMode Mode, float[] Arguments)? saved;

    public void SetCamera(CameraMode mode, float[] arguments)
    {
        saved ??= CameraSmoothManager.GetInstance()?.SaveFollow();
        ScenesManager.Instance.currentScene?.SetCamera(mode, arguments);
    }

    public void Reset()
    {
        if (saved is not { } before) return;
        saved = null;
        ScenesManager.Instance.currentScene?.SetCamera(before.Mode, before.Arguments);
    }
}
