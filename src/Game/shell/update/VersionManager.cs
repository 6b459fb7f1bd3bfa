namespace GameUpdate;

/// <summary>The versions of the client's files.</summary>
[ForScripts]
public static class VersionManager
{
    private static readonly bool resets = GameReset.Join(
        static () => (localVersion, remoteVersion, curVersion) = (new(), null, new()));

    /// <summary>The version of the installed package.</summary>
    public static GameVersion localVersion = new();

    /// <summary>The patch server's version; null until it is loaded.</summary>
    public static GameVersion? remoteVersion;

    /// <summary>The version in use: that of the downloaded upgrade, otherwise the package's.</summary>
    public static GameVersion curVersion = new();

    /// <summary>Only higher values of the first two numbers require a new installation package.</summary>
    public static bool IsNeedUpdateApk(GameVersion local, GameVersion remote) =>
        remote.main > local.main || (remote.main == local.main && remote.sub > local.sub);

    /// <summary>A forced version must match exactly, even if it is older.</summary>
    public static bool IsNeedUpdateRes(GameVersion current, GameVersion remote) =>
        remote.isForceUpdate ? !remote.EqualsFull(current) : remote > current;
}
