namespace MORV.SceneExt;

/// <summary>How the head-up display looks: outside fights, and by the kind of fight.</summary>
[ForScripts]
public enum HUD_SCENE_TYPE
{
    MAIN = 1,

    /// <summary>A fight that runs on this client, without the server.</summary>
    COPY,
    PVE,
    PVP,
}
