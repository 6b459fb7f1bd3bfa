namespace GameBase.UtilsExt;

/// <summary>Where a development resource server, the installed package and the cache keep the asset bundles and their lists.</summary>
public static class URLXXXX
{
    public const string AB_DIR_NAME = "assetbundles/";
    public const string VERSION_NAME = "version.txt";
    public const string MD5_FILE_NAME = "filelist.txt";
    public const string ANNOUNCE = "announce.txt";
    public const string MAIN_DLL_NAME = "Game";

    public static readonly string[] UpdateDllList = ["GameData", "GameEvent", "GameCore"];

    /// <summary>The rows of the installed and of the cached file list by bundle path; cell 1 is the MD5.</summary>
    public static readonly Dictionary<string, string[]> localMd5Dic = [];

    public static readonly Dictionary<string, string[]> localCachMd5Dic = [];

    /// <summary>The development resource server's host.</summary>
    public static string Host { get; set; } = "localhost";

    public static string platformName =>
        OperatingSystem.IsAndroid() ? "Android"
        : OperatingSystem.IsIOS() ? "IOS"
        : OperatingSystem.IsWindows() ? "Window"
        : "";

    public static string url => $"http://{Host}:8080/client/";

    public static string remoteResUrl => url;

    public static string remoteBundleUrl => remoteResUrl + AB_DIR_NAME;

    public static string remoteAnnounceUrl => remoteBundleUrl + ANNOUNCE;

    public static string remoteVersionUrl => remoteBundleUrl + VERSION_NAME;

    public static string remoteMd5FileUrl => remoteBundleUrl + MD5_FILE_NAME;

    public static string localResUrl =>
        OperatingSystem.IsAndroid() ? $"jar:file://{AppFolders.Package}!/assets/"
        : OperatingSystem.IsIOS() ? $"file://{AppFolders.Package}/Raw/"
        : "file://" + localResPath;

    public static string localBundleUrl => localResUrl + AB_DIR_NAME;

    public static string localVersionUrl => localBundleUrl + VERSION_NAME;

    public static string localMd5FileUrl => localBundleUrl + MD5_FILE_NAME;

    public static string localCachePath => AsFolder(AppFolders.Persistent);

    public static string localBundleCachePath => localCachePath + AB_DIR_NAME;

    public static string localCacheVersionPath => localBundleCachePath + VERSION_NAME;

    public static string localCacheMd5FilePath => localBundleCachePath + MD5_FILE_NAME;

    public static string localResPath => AsFolder(AppFolders.Package);

    public static string localBundlePath => localResPath + AB_DIR_NAME;

    public static string localVersionPath => localBundlePath + VERSION_NAME;

    public static string localMd5FilePath => localBundlePath + MD5_FILE_NAME;

    /// <summary>The cached copy of a bundle when both lists know it and tell it apart, else the installed one.</summary>
    public static string GetRealResUrl(string abPath) =>
        localMd5Dic.TryGetValue(abPath, out var installed) && localCachMd5Dic.TryGetValue(abPath, out var cached)
        && installed[1] != cached[1]
            ? "file:///" + localBundleCachePath + abPath
            : localBundleUrl + abPath;

    private static string AsFolder(string path) => path.TrimEnd('/') + "/";
}
