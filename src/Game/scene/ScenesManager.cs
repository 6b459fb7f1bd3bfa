using Engine;

namespace MORV.SceneExt;

/// <summary>Owns the scenes, knows the current one and changes from one to the next.</summary>
[ForScripts]
public sealed partial class ScenesManager
{
    private static ScenesManager? instance;

    public static ScenesManager Instance => instance ??= new ScenesManager();

    /// <summary>The scene that was entered, while it stands.</summary>
    public SceneBase? currentScene => null;

    public void SwapScene(int sceneId) { }

    /// <summary>The music that belongs to the current scene; 0 without one.</summary>
    public int GetCurSceneBgMusicId() => 0;
}
