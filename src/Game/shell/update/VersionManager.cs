namespace GameUpdate;

/// <summary>The versions that the client knows of.</summary>
[ForScripts]
public static class VersionManager
{
    private static readonly bool resets = GameReset.Join(static () => (localVersion, remoteVersion, curVersion) = (new(), null, new()));

    /// <summary>The installed package's.</summary>
    public static GameVersion localVersion = new();

    /// <summary>The patch server's; null until it was fetched.</summary>
    public static GameVersion? remoteVersion;

    /// <summary>The one in force: the package's, or that of the downloaded upgrade.</summary>
    public static GameVersion curVersion = new();

    /// <summary>Only the first two numbers ever ask for a new installation package.</summary>
    public static bool IsNeedUpdateApk(GameVersion local, GameVersion remote) =>
        remote.main > local.main || (remote.main == local.main && remote.sub > local.sub);

    /// <summary>A forced version is wanted exactly, be it older.</summary>
    public static bool IsNeedUpdateRes(GameVersion current, GameVersion remote) =>
        remote.isForceUpdate ? !remote.EqualsFull(current) : remote > current;
}
