namespace MORV.EntityExt;

/// <summary>Changes the camera for a cast, and restores it afterwards.</summary>
public sealed class SkillCamera
{
    private bool _IsSavedConfig;
    private CameraMode _SavedMode;
    private float[]? _SavedArguments;

    public void SetCamera(CameraMode mode, float[] arguments)
    {
        if (!_IsSavedConfig) CameraSmoothManager.GetInstance()?.SaveFollow(ref _SavedMode, ref _SavedArguments);
        _IsSavedConfig = true;
        ScenesManager.Instance.currentScene?.SetCamera(mode, arguments);
    }

    public void Reset()
    {
        if (!_IsSavedConfig) return;
        _IsSavedConfig = false;
        if (_SavedArguments is { } saved) ScenesManager.Instance.currentScene?.SetCamera(_SavedMode, saved);
    }
}
