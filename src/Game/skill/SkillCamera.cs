namespace MORV.EntityExt;

/// <summary>Changes the camera for a cast, and restores it afterwards.</summary>
public sealed class SkillCamera
{
    private (CameraMode Mode, float[] Arguments)? saved;

    /// <summary>The number of the view that the cast has set.</summary>
    private int viewNumber;

    /// <summary>A boss that comes or dies during the cast, or the chapter, may set a view of its own, which then stays.</summary>
    private bool IsOwnView => CameraSmoothManager.GetInstance()?.ViewNumber == viewNumber;

    public void SetCamera(CameraMode mode, float[] arguments)
    {
        if (CameraSmoothManager.GetInstance() is not { } cameras) return;
        if (saved is null || !IsOwnView) saved = cameras.SaveFollow();
        ScenesManager.Instance.currentScene?.SetCamera(mode, arguments);
        viewNumber = cameras.ViewNumber;
    }

    public void Reset()
    {
        if (saved is not { } before) return;
        saved = null;
        if (IsOwnView) ScenesManager.Instance.currentScene?.SetCamera(before.Mode, before.Arguments);
    }
}
