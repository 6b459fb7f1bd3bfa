using System.Text;
using GameUpdate;
using GameBase.LogExt;

namespace GameData;

/// <summary>
/// Imports the configuration bundles one after another into the <see cref="ConfigManager"/>. It starts in the frame after it was
/// added, and waits a frame after every few texts, so that the loading picture keeps moving.
/// </summary>
public sealed class ConfigImporter : SingletonComponent<ConfigImporter>
{
    private const int TextsInFrame = 5;
    private const string UsualPlatform = "Android";

    /// <summary>The patterns of loose files that a developer's client reads.</summary>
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

    /// <summary>Whether to read loose files instead of bundles.</summary>
    public static bool isResourcesLoad { get; set; }

    public static string platform { get; set; } = UsualPlatform;

    public static string ConfigDirPath => "../config/" + platform;

    /// <summary>Set when the import has finished; while it is set, no other import starts.</summary>
    public bool loadComplete { get; set; }

    /// <summary>
    /// Gets the address of a bundle from its path, whether it is for a web request, and whether the path still lacks its tag.
    /// </summary>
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
                    foreach (var wait in AddTexts(bundle)) yield return wait;
                _www!.Dispose();
                _www = null;
            }
            _downedAbCount++;
        }
        Complete();
    }

    private IEnumerable<Wait> AddTexts(Bundle bundle)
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

    /// <summary>Requests a bundle; one that is missing in the file lists is skipped.</summary>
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
