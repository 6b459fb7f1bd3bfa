namespace GameUpdate;

/// <summary>The state of the update, on which the panel's look depends.</summary>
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

    /// <summary>A notice board in the game, without an update.</summary>
    Normal = 8,
}
