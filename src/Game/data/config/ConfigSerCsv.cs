using System.Collections;
using System.Globalization;

namespace GameData;

/// <summary>
/// A design table with its rows by key. The rows of a class are read once and shared by all its tables. Tables can be created and
/// read on any thread.
/// </summary>
public sealed class ConfigSerCsv<T> : IDisposable, IEnumerable<T> where T : ConfigBase, new()
{
    private static readonly bool resets = GameReset.Join(static () => shared = null);
    private static volatile ConfigRows<T>? shared;

    private readonly string _fileName;
    private readonly ConfigRows<T> rows;

    /// <summary>
    /// Opens a table by name. Throws <see cref="InvalidDataException"/> if the stream holds rows of another class.
    /// </summary>
    public ConfigSerCsv(string fileName, bool loadCache)
    {
        _fileName = fileName;
        if (loadCache && shared is { } parsed)
        {
            rows = parsed;
            return;
        }
        rows = ConfigManager.isResourcesLoad ? TabTextTable.Read<T>(fileName) : ReadStream(fileName);
        shared = rows;
    }

    /// <summary>The row of a key; null for an unknown key, which is logged.</summary>
    public T? this[string key] => GetConfig(key);

    public T? this[int key] => GetConfig(KeyOf(key));

    public T? GetConfig(string key)
    {
        if (rows.ByKey.TryGetValue(key, out var row)) return row;
        EngineLog.Error($"读取配置失败: {_fileName}[{key}]");
        return null;
    }

    /// <summary>The row of a key; null for an unknown key.</summary>
    public T? Find(string key) => rows.ByKey.GetValueOrDefault(key);

    public T? Find(int key) => Find(KeyOf(key));

    public bool ContainsKey(string key) => rows.ByKey.ContainsKey(key);

    public bool ContainsKey(int key) => rows.ByKey.ContainsKey(KeyOf(key));

    public int GetCount() => rows.ByKey.Count;

    /// <summary>The row at an index in the table's order; null after the last one.</summary>
    public T? GetDataByIndex(int index) => (uint)index < (uint)rows.InOrder.Count ? rows.InOrder[index] : null;

    /// <summary>All rows in the table's order. The list is the table's own, so it must not be changed.</summary>
    public List<T> GetCopy() => rows.InOrder;

    public List<T> All(Predicate<T> predicate) => rows.InOrder.FindAll(predicate);

    public List<T>.Enumerator GetEnumerator() => rows.InOrder.GetEnumerator();

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>
    /// Frees the shared rows: all tables of the class are empty from now on, and the next new one reads the rows again.
    /// </summary>
    public void Dispose()
    {
        shared?.Clear();
        shared = null;
    }

    private static string KeyOf(int key) => key.ToString(CultureInfo.InvariantCulture);

    private static ConfigRows<T> ReadStream(string name)
    {
        if (ConfigManager.Instance.GetConfigText(name, out _) is not { } bytes) return new ConfigRows<T>(0);
        try
        {
            var list = RecordStream.ReadList<T>(bytes, new T().Kind);
            var rows = new ConfigRows<T>(list.Length);
            foreach (var row in list)
            {
                if (row.key is null) throw new InvalidDataException("A row has no key.");
                rows.TryKeep(row);
            }
            return rows;
        }
        catch (InvalidDataException exception)
        {
            throw new InvalidDataException($"The table \"{name}\" cannot be read. {exception.Message}", exception);
        }
    }
}
