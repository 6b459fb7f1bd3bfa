using System.Collections.Concurrent;
using System.Text;

namespace GameData;

/// <summary>
/// All imported configuration texts by name. The import adds them on the main thread; worker threads read bytes kept for them.
/// </summary>
public sealed class ConfigManager : Singleton<ConfigManager>
{
    private readonly ConcurrentDictionary<string, byte[]> _configTextDic = [];
    private readonly ConcurrentDictionary<string, string> _configTextEditor = [];
    private readonly Dictionary<string, BytesAsset> _configAssetDic = [];

    private static readonly bool resets = GameReset.Join(static () => _IsResourcesLoad = false);
    private static bool _IsResourcesLoad;

    /// <summary>Whether this is a developer's client, which may read loose files; set by the switch "Game.IsEditor".</summary>
    public static bool IsEditor { get; internal set; } = AppContext.TryGetSwitch("Game.IsEditor", out var isOn) && isOn;

    /// <summary>Whether tables are read from loose text files; only possible in a developer's client.</summary>
    public static bool isResourcesLoad
    {
        get => _IsResourcesLoad && IsEditor;
        set => _IsResourcesLoad = value;
    }

    /// <summary>Adds an asset, unless the name is known already.</summary>
    public void AddConfigText(string name, BytesAsset asset) => _configAssetDic.TryAdd(name, asset);

    public void AddConfigText(string name, string text) => _configTextEditor.TryAdd(name, text);

    /// <summary>The bytes of a text; null for an unknown name, which is logged.</summary>
    public byte[]? GetConfigText(string name, out byte[]? bytes)
    {
        if (_configTextDic.TryGetValue(name, out bytes)) return bytes;
        if (_configAssetDic.TryGetValue(name, out var asset)) return bytes = asset.Bytes;
        EngineLog.Error($"Can't find config: {name}");
        return null;
    }

    /// <summary>A text by name; empty if it is unknown.</summary>
    public string GetConfigText(string name)
    {
        if (_configTextDic.TryGetValue(name, out var bytes)) return Encoding.UTF8.GetString(bytes);
        if (_configTextEditor.TryGetValue(name, out var text)) return text;
        return _configAssetDic.TryGetValue(name, out var asset) ? asset.Text : "";
    }

    /// <summary>Keeps a text's bytes for worker threads, which must not use the asset. Throws if they are kept already.</summary>
    public void CacheConfigBytes(string name)
    {
        if (!_configAssetDic.TryGetValue(name, out var asset)) return;
        if (!_configTextDic.TryAdd(name, asset.Bytes)) throw new ArgumentException($"The config \"{name}\" is cached already.");
    }

    /// <summary>Removes the kept bytes of a text, or otherwise its loose text. Imported assets stay.</summary>
    public void RemoveConfigText(string name)
    {
        if (!_configTextDic.TryRemove(name, out _)) _configTextEditor.TryRemove(name, out _);
    }

    /// <summary>Removes a name, so that tests can import it again.</summary>
    internal void ForgetConfig(string name)
    {
        _configTextDic.TryRemove(name, out _);
        _configAssetDic.Remove(name);
    }
}
