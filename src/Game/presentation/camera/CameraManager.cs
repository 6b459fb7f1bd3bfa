using Engine;
using GameBase.SingletonExt;

/// <summary>The game's main camera.</summary>
[ForScripts]
public sealed class CameraManager : Singleton<CameraManager>
{
    public Camera? mainCamera { get; private set; }

    /// <summary>Makes the main camera, which lives as long as the process.</summary>
    public void OnInitialize() { }
}
