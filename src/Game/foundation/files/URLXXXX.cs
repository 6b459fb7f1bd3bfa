namespace GameBase.UtilsExt;

/// <summary>
/// The addresses of asset bundles and their lists: on a development server, in the installed package and in the cache.
/// </summary>
public static class URLXXXX
{
    public const string AB_DIR_NAME = "assetbundles/";
    public const string VERSION_NAME = "version.txt";
    public const string MD5_FILE_NAME = "filelist.txt";
    public const string ANNOUNCE = "announce.txt";
    public const string MAIN_DLL_NAME = "Game";

    public static readonly string[] UpdateDllList = ["GameData", "GameEvent", "GameCore"];

    /// <summary>The rows of the installed and of the cached file list, by bundle path; cell 1 is the MD5.</summary>
    public static readonly Dictionary<string, string[]> localMd5Dic = [];

    public static readonly Dictionary<string, string[]> localCachMd5Dic = [];

    /// <summary>The host of the development server.</summary>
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

    /// <summary>
    /// The address of the cached bundle, if both lists know the bundle with different MD5s; otherwise of the installed one.
    /// </summary>
    public static string GetRealResUrl(string abPath) =>
        localMd5Dic.TryGetValue(abPath, out var installed) && localCachMd5Dic.TryGetValue(abPath, out var cached)
        && installed[1] != cached[1]
            ? "file:///" + localBundleCachePath + abPath
            : localBundleUrl + abPath;

    private static string AsFolder(string path) => path.TrimEnd('/') + "/";
}
