using System.Collections;

namespace MORV.SceneExt;

/// <summary>The keys of one kind of chapter object, in the order in which they are written.</summary>
public abstract class ChapterKeys : IEnumerable
{
    private readonly List<Key> _keys = [];

    /// <param name="inherited">Keys that come first.</param>
    private protected ChapterKeys(ChapterKeys? inherited)
    {
        if (inherited is not null) _keys.AddRange(inherited._keys);
    }

    internal void Read(object owner, JsonNode json)
    {
        foreach (var key in _keys) key.Read(owner, json);
    }

    internal Dictionary<string, object?> Write(object owner, bool asTip)
    {
        var map = new Dictionary<string, object?>();
        foreach (var key in _keys) key.Write(owner, map, asTip);
        return map;
    }

    IEnumerator IEnumerable.GetEnumerator() => _keys.GetEnumerator();

    private protected void Add(Action<object, JsonNode> read, Action<object, Dictionary<string, object?>, bool> write) =>
        _keys.Add(new Key(read, write));

    private sealed record Key(Action<object, JsonNode> Read, Action<object, Dictionary<string, object?>, bool> Write);
}

/// <summary>
/// Each line names a key, tells designers what it means and says which field holds its value; reading, writing and explaining all
/// follow from it. A missing key reads as 0, false or empty.
/// </summary>
public sealed class ChapterKeys<T>(ChapterKeys? inherited = null) : ChapterKeys(inherited) where T : class
{
    public delegate ref TValue Field<TValue>(T owner);

    /// <param name="isUsed">Whether the object has the key at all; it may ask for the keys before this one.</param>
    public void Add<TValue>(string name, string tip, Field<TValue> field, Predicate<T>? isUsed = null) => Add(
        (owner, json) =>
        {
            if (isUsed?.Invoke((T)owner) != false) field((T)owner) = (TValue)ValueOf(json[name], typeof(TValue));
        },
        (owner, map, asTip) =>
        {
            if (isUsed?.Invoke((T)owner) != false) map[name] = asTip ? tip : Plain(field((T)owner));
        });

    /// <summary>A list of further objects, written when there are any.</summary>
    /// <param name="label">Stands behind the key where it is explained.</param>
    /// <param name="make">Null for an entry of an unknown kind, which is left out.</param>
    public void Add<TPart>(string name, string label, Field<List<TPart>> field, Func<JsonNode, TPart?> make)
        where TPart : class, IChapterSerializer => Add(
        (owner, json) =>
        {
            var parts = field((T)owner) = [];
            foreach (var item in json[name].toList())
            {
                if (make(item) is not { } part) continue;
                part.DeSerialize(item);
                parts.Add(part);
            }
        },
        (owner, map, asTip) =>
        {
            if (field((T)owner) is not { Count: > 0 } parts) return;
            if (asTip) map[name + label] = parts.ConvertAll(static part => part.SerializeTip());
            else map[name] = parts.ConvertAll(static part => part.Serialize());
        });

    private static object ValueOf(JsonNode json, Type type) => type switch
    {
        _ when type == typeof(int) => json.toInt(),
        _ when type == typeof(bool) => json.toBool(),
        _ when type == typeof(string) => json.toString(),
        _ when type == typeof(Vector3) => json.toVector3(),
        _ when type == typeof(int[]) => json.toList().Select(static item => item.toInt()).ToArray(),
        _ when type == typeof(string[]) => json.toList().Select(static item => item.toString()).ToArray(),
        _ when type.IsEnum => Enum.ToObject(type, json.toInt()),
        _ => throw new NotSupportedException($"A chapter cannot hold a {type.Name}."),
    };

    private static object? Plain(object? value) => value is Enum ? Convert.ToInt32(value) : value;
}
