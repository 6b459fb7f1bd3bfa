using GameUpdate;

namespace GameLoad;

/// <summary>
/// The names and folders of all files, and the way from a bundle's key to its tagged file in the installed package or the upgrade
/// folder.
/// </summary>
public static class ResURL
{
    public const string AB_EXTENSION = ".bdlpack";
    public const string VERSION_FILE_NAME = "version.txt";
    public const string CHECK_FILE_NAME = "check.txt";
    public const string MD5_FILE_NAME = "filelist.txt";
    public const string GAME_DEFINE_FILE_NAME = "game.txt";
    public const string MANIFEST_FILE_NAME = "assetbundles";
    public const string ENCRYPT_FILE_NAME = "ozkdata";

    public const string DIR_BUNDLE = "assetbundles";
    public const string DIR_LUA = "Luas";
    public const string DIR_CONFIG = "config/Android";
    public const string DIR_SHADER = "Shader";
    public const string DIR_FONT_SYS = "Font/SysFont";
    public const string DIR_FONT_BITMAP = "Font/BitmapFont";
    public const string DIR_STORY = "MCStory";
    public const string DIR_MUSIC = "Music";
    public const string DIR_UI_SPRITES = "UI/Sprites";
    public const string DIR_UI_TEXTURES = "UI/Textures";
    public const string DIR_UI_PREFAB = "Prefab/UI";
    public const string DIR_EFFECT_PREFAB = "Prefab/Effect";
    public const string DIR_MODEL_PREFAB = "Prefab/Model";
    public const string DIR_MODEL_SKIN = "Prefab/Model/Skin";
    public const string DIR_MODEL_MAT = "Prefab/Model/Material";
    public const string DIR_SCENE = "Scenes";
    public const string DIR_SCENE_SKYBOX = "Scenes";
    public const string DIR_SCENE_LIGHTMAP = "Scenes";

    /// <summary>The least number of cells in a row of a file list: key, tagged file name and size.</summary>
    internal const int CellsInRow = 3;

    /// <summary>The installed bundles: the row of "filelist.txt" for each key.</summary>
    public static readonly Dictionary<string, string[]> localMd5Dic = [];

    /// <summary>The downloaded bundles; empty while updates are off.</summary>
    public static readonly Dictionary<string, string[]> upgradeMd5Dic = [];

    public static string localBundleUrl => AppFolders.Package + "/" + DIR_BUNDLE + "/";

    public static string localBundleWwwUrl => localBundleUrl;

    public static string localVersionFileUrl => AppFolders.Package + "/" + VERSION_FILE_NAME;

    public static string localMD5FileUrl => localBundleWwwUrl + MD5_FILE_NAME;

    public static string localGameDefineUrl => AppFolders.Package + "/" + GAME_DEFINE_FILE_NAME;

    public static string rawBundleUrl => AppFolders.Package + "/ResourcesAb/" + DIR_BUNDLE;

    public static string upgradeResUrl => AppFolders.Persistent + "/Upgrade/";

    public static string upgradeBundleUrl => upgradeResUrl + DIR_BUNDLE + "/";

    public static string upgradeVersionFileUrl => upgradeResUrl + VERSION_FILE_NAME;

    public static string upgradeMD5FileUrl => upgradeBundleUrl + MD5_FILE_NAME;

    public static string remoteResUrl => GameDefine.UpdateResUrl;

    public static string remoteVersionFileUrl => remoteResUrl + VERSION_FILE_NAME;

    public static string remoteCheckFileUrl => remoteResUrl + CHECK_FILE_NAME;

    public static string remoteBundleUrl => $"{remoteResUrl}{VersionManager.remoteVersion}/{DIR_BUNDLE}/";

    public static string remoteMD5FileUrl => remoteBundleUrl + MD5_FILE_NAME;

    public static string ConfigDirPath => Path.GetFullPath("../" + DIR_CONFIG) + "/";

    /// <summary>
    /// Reads a file list: each line names a bundle with key, tagged file name and size, separated by tabs. Returns false if a
    /// name would lead out of the bundle folder; such a row is left out, since the list may come from elsewhere.
    /// </summary>
    public static bool ReadFileList(string text, Dictionary<string, string[]> into)
    {
        var isSound = true;
        into.Clear();
        foreach (var line in text.Split('\n'))
        {
            var cells = line.TrimEnd('\r').Split('\t');
            if (cells.Length < CellsInRow) continue;
            if (SafeFile.ResolveInside(AppFolders.Persistent, cells[1]) is null)
            {
                EngineLog.Error($"The file list names \"{cells[1]}\", which lies outside the bundle folder.");
                isSound = false;
                continue;
            }
            if (!into.TryAdd(cells[0], cells)) EngineLog.Info("MD5列表键值重复:" + cells[0]);
        }
        return isSound;
    }

    /// <summary>The tagged file name of a key; empty for an unknown key, which is logged.</summary>
    public static string GetMd5Path(string key)
    {
        if (IsResInUpgradeFolder(key)) return upgradeMd5Dic[key][1];
        if (IsResInApk(key)) return localMd5Dic[key][1];
        EngineLog.Error($"Asset Missing：{key}");
        return "";
    }

    public static string GetMd5Path(string key, Dictionary<string, string[]> list) =>
        list.TryGetValue(key, out var cells) ? cells[1] : "";

    /// <summary>Whether the upgrade folder has another file for the key than the package.</summary>
    public static bool IsResInUpgradeFolder(string key) => upgradeMd5Dic.TryGetValue(key, out var upgraded)
        && !(localMd5Dic.TryGetValue(key, out var installed) && installed[1] == upgraded[1]);

    public static bool IsResInApk(string key) => localMd5Dic.ContainsKey(key);

    /// <summary>The key of a tagged file name.</summary>
    public static string RemoveMd5(string path)
    {
        var folder = path.LastIndexOf('/');
        var name = path[(folder + 1)..];
        var dot = name.LastIndexOf('.');
        var extension = dot < 0 ? "" : name[dot..];
        if (dot >= 0) name = name[..dot];
        var tag = name.LastIndexOf('_');
        if (tag >= 0) name = name[..tag];
        return path[..(folder + 1)] + name + extension;
    }

    /// <summary>The path of a bundle, given by its key or by its tagged name.</summary>
    public static string GetABFullPath(string path, bool isWWWLoad, bool isNeedAddMd5)
    {
        var key = isNeedAddMd5 ? path : RemoveMd5(path);
        if (key.Length == 0) return localBundleUrl;
        var tagged = isNeedAddMd5 ? GetMd5Path(path) : path;
        if (tagged.Length == 0) throw new ArgumentException($"No file list knows \"{path}\".", nameof(path));
        if (!IsResInUpgradeFolder(key)) return (isWWWLoad ? localBundleWwwUrl : localBundleUrl) + tagged;
        return isWWWLoad ? "file:///" + (upgradeBundleUrl + tagged).Replace('\\', '/').TrimStart('/') : upgradeBundleUrl + tagged;
    }
}
