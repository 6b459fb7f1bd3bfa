namespace GameUpdate;

/// <summary>Where the update is; the panel looks accordingly.</summary>
[ForScripts]
public enum UpdateWorkState
{
    Exception = 0,
    Splash = 1,
    Check = 2,
    UpdateResReady = 3,
    UpdateApkReady = 4,
    UpdatingRes = 5,
    UpdatingApk = 6,
    Enter = 7,

    /// <summary>A notice board inside the game, without an update.</summary>
    Normal = 8,
}
