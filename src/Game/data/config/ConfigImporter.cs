using System.Text;
using GameUpdate;
using GameBase.LogExt;

namespace GameData;

/// <summary>
/// Imports the configuration bundles, one after another, into the <see cref="ConfigManager"/>. It starts in the frame after
/// it was added and pauses a frame after every few texts, so that the loading picture keeps moving.
/// </summary>
public sealed class ConfigImporter : SingletonComponent<ConfigImporter>
{
    private const int TextsInFrame = 5;
    private const string UsualPlatform = "Android";

    /// <summary>Which loose files a developer's client reads.</summary>
    public const string ConfigSearchPattern = "*.xml|*.txt|*.json|*.bytes";

    public static readonly string[] ConfigSingleList = ["Skill", "Icon"];

    public static readonly string[] ConfigFolderPrefixList =
        ["AIConfs", "AreaConfs", "Avatar", "SkillInfoConfig", "ChapterConfs", "FindingConfs"];

    public static readonly string[] ConfigMainList = ["Usual", "Unusual"];

    public const string ConfigNormal = "Normal";

    private static readonly bool resets = GameReset.Join(static () => (isResourcesLoad, platform) = (false, UsualPlatform));

    private Action? completed;
    private UrlRequest? _www;
    private bool _isWWWComplete;
    private int _totalConfigCount = -1;
    private int _handledCount;
    private int _totalAbCount;
    private int _downedAbCount;

    /// <summary>Reads loose files instead of bundles.</summary>
    public static bool isResourcesLoad { get; set; }

    public static string platform { get; set; } = UsualPlatform;

    public static string ConfigDirPath => "../config/" + platform;

    /// <summary>Set once the import has finished; a set value stops a second one.</summary>
    public bool loadComplete { get; set; }

    /// <summary>Makes a bundle's address of its path, whether a request fetches it, and whether the name lacks its tag.</summary>
    public Func<string, bool, bool, string>? GetAbFullPath { private get; set; }

    public float Progress => loadComplete ? 1
        : isResourcesLoad ? configHandleProgress
        : (float)_downedAbCount / Math.Max(_totalAbCount, 1);

    public float wwwProgress => _isWWWComplete ? 1 : _www?.Progress ?? 0;

    public float configHandleProgress => _totalConfigCount > 0 ? (float)_handledCount / _totalConfigCount : 0;

    /// <summary>Called once when the import has finished.</summary>
    public void SetCompleteHandler(Action? handler) => completed = handler;

    protected override void OnStart()
    {
        if (!loadComplete) StartRoutine(isResourcesLoad ? ImportFiles() : ImportBundles());
    }

    protected override void OnDestroy()
    {
        _www?.Dispose();
        base.OnDestroy();
    }

    private IEnumerator<Wait> ImportBundles()
    {
        string[] names = [.. ConfigSingleList, .. ConfigFolderPrefixList, .. ConfigMainList, ConfigNormal];
        _totalAbCount = names.Length;
        foreach (var name in names)
        {
            if (Request($"config/config_{name}.bdlpack".ToLowerInvariant()))
            {
                yield return Wait.Until(_www!);
                if (OpenFetched() is { } bundle)
                {
                    string[] texts = [.. bundle.AssetNames];
                    _totalConfigCount = texts.Length;
                    foreach (var text in texts)
                    {
                        if (bundle.Load(text) is not BytesAsset asset) continue;
                        ConfigManager.Instance.AddConfigText(asset.Name, asset);
                        if (++_handledCount % TextsInFrame == 0) yield return Wait.NextFrame;
                    }
                    bundle.Close(destroyAssets: false);
                    if (bundle.IsDamaged) DropDamaged();
                }
                _www!.Dispose();
                _www = null;
            }
            _downedAbCount++;
        }
        Complete();
    }

    private IEnumerator<Wait> ImportFiles()
    {
        var files = FileTools.GetFileNames(ConfigDirPath, ConfigSearchPattern, isSearchChild: true);
        _totalConfigCount = files.Length;
        foreach (var file in files)
        {
            var encoding = file.EndsWith(".json", StringComparison.Ordinal) ? Encoding.UTF8 : Encoding.Unicode;
            ConfigManager.Instance.AddConfigText(Path.GetFileNameWithoutExtension(file), File.ReadAllText(file, encoding));
            if (++_handledCount % TextsInFrame == 0) yield return Wait.NextFrame;
        }
        Complete();
    }

    /// <summary>A bundle that no file list knows has no address. The others are imported all the same.</summary>
    private bool Request(string path)
    {
        try
        {
            _www = new UrlRequest(GetAbFullPath!(path, true, true));
            return true;
        }
        catch (Exception exception)
        {
            Log.Error($"{path}: {exception.Message}");
            return false;
        }
    }

    private Bundle? OpenFetched()
    {
        if (!string.IsNullOrEmpty(_www!.Error))
        {
            Log.Error($"{_www.Url}: {_www.Error}");
            return null;
        }
        _isWWWComplete = true;
        try
        {
            return Bundle.Open(_www.Bytes);
        }
        catch (Exception exception) when (exception is not OutOfMemoryException)
        {
            Log.Error($"{_www.Url}: {exception.Message}");
            DropDamaged();
            return null;
        }
    }

    private void DropDamaged() => UpgradeFolder.DropDamaged(UrlRequest.ToPath(_www!.Url) ?? "");

    private void Complete()
    {
        Log.Debug("加载配置数：" + _handledCount);
        loadComplete = true;
        var handler = completed;
        completed = null;
        try
        {
            handler?.Invoke();
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }
    }
}
