using System.Collections.Concurrent;
using System.Text;

namespace GameData;

/// <summary>
/// Every imported configuration text by name. The import fills it on the main thread; a worker reads what was cached for it.
/// </summary>
public sealed class ConfigManager : Singleton<ConfigManager>
{
    private readonly ConcurrentDictionary<string, byte[]> _configTextDic = [];
    private readonly ConcurrentDictionary<string, string> _configTextEditor = [];
    private readonly Dictionary<string, BytesAsset> _configAssetDic = [];

    private static readonly bool resets = GameReset.Join(static () => _IsResourcesLoad = false);
    private static bool _IsResourcesLoad;

    /// <summary>Whether this is a developer's client, which may read loose files; the switch "Game.IsEditor" says so.</summary>
    public static bool IsEditor { get; internal set; } = AppContext.TryGetSwitch("Game.IsEditor", out var isOn) && isOn;

    /// <summary>Whether tables come from loose text files. It stays off outside a developer's client.</summary>
    public static bool isResourcesLoad
    {
        get => _IsResourcesLoad && IsEditor;
        set => _IsResourcesLoad = value;
    }

    /// <summary>The first asset of a name stays.</summary>
    public void AddConfigText(string name, BytesAsset asset) => _configAssetDic.TryAdd(name, asset);

    public void AddConfigText(string name, string text) => _configTextEditor.TryAdd(name, text);

    /// <summary>The bytes of a name; a missing one is null and an error line.</summary>
    public byte[]? GetConfigText(string name, out byte[]? bytes)
    {
        if (_configTextDic.TryGetValue(name, out bytes)) return bytes;
        if (_configAssetDic.TryGetValue(name, out var asset)) return bytes = asset.Bytes;
        EngineLog.Error($"Can't find config: {name}");
        return null;
    }

    /// <summary>The text of a name; a missing one is empty.</summary>
    public string GetConfigText(string name)
    {
        if (_configTextDic.TryGetValue(name, out var bytes)) return Encoding.UTF8.GetString(bytes);
        if (_configTextEditor.TryGetValue(name, out var text)) return text;
        return _configAssetDic.TryGetValue(name, out var asset) ? asset.Text : "";
    }

    /// <summary>Keeps an imported text's bytes, so that a worker thread need not touch the asset. Twice is an error.</summary>
    public void CacheConfigBytes(string name)
    {
        if (!_configAssetDic.TryGetValue(name, out var asset)) return;
        if (!_configTextDic.TryAdd(name, asset.Bytes)) throw new ArgumentException($"The config \"{name}\" is cached already.");
    }

    /// <summary>Drops the cached bytes of a name, or else its loose text. Imported assets stay.</summary>
    public void RemoveConfigText(string name)
    {
        if (!_configTextDic.TryRemove(name, out _)) _configTextEditor.TryRemove(name, out _);
    }

    /// <summary>Makes room for another import of that name, as tests bring them.</summary>
    internal void ForgetConfig(string name)
    {
        _configTextDic.TryRemove(name, out _);
        _configAssetDic.Remove(name);
    }
}
