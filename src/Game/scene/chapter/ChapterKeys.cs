using System.Collections;

namespace MORV.SceneExt;

/// <summary>The keys of one kind of chapter object, in the order in which they are written.</summary>
public abstract class ChapterKeys : IEnumerable
{
    private readonly List<Key> _keys = [];

    /// <param name="inherited">Keys of the base class, which come first.</param>
    private protected ChapterKeys(ChapterKeys? inherited)
    {
        if (inherited is not null) _keys.AddRange(inherited._keys);
    }

    internal void Visit(object owner, JsonFields fields)
    {
        foreach (var key in _keys) key.Visit(owner, fields);
    }

    /// <summary>The object's keys with an explanation in place of each value.</summary>
    internal Dictionary<string, object?> Explain(object owner)
    {
        var map = new Dictionary<string, object?>();
        foreach (var key in _keys) key.Explain(owner, map);
        return map;
    }

    IEnumerator IEnumerable.GetEnumerator() => _keys.GetEnumerator();

    private protected void Add(Action<object, JsonFields> visit, Action<object, Dictionary<string, object?>> explain) =>
        _keys.Add(new Key(visit, explain));

    private sealed record Key(Action<object, JsonFields> Visit, Action<object, Dictionary<string, object?>> Explain);
}

/// <summary>
/// Each line names a key, its meaning for designers and the field that holds its value; reading, writing and explaining follow
/// from that. A missing key reads as 0, false or empty.
/// </summary>
public sealed class ChapterKeys<T>(ChapterKeys? inherited = null) : ChapterKeys(inherited) where T : class
{
    public delegate ref TValue Field<TValue>(T owner);

    /// <param name="isUsed">Whether the object has the key; the test may read the keys before this one.</param>
    public void Add(string name, string tip, Field<int> field, Predicate<T>? isUsed = null) =>
        Add(name, tip, isUsed, (owner, fields) => fields.Value(name, ref field(owner)));

    /// <param name="meaning">The enum that the number belongs to.</param>
    public void Add(string name, string tip, Field<int> field, Type meaning, Predicate<T>? isUsed = null) =>
        Add(name, tip, isUsed, (owner, fields) => fields.Value(name, ref field(owner), meaning));

    public void Add<TValue>(string name, string tip, Field<TValue> field, Predicate<T>? isUsed = null)
        where TValue : struct, Enum =>
        Add(name, tip, isUsed, (owner, fields) => fields.Value(name, ref field(owner)));

    public void Add(string name, string tip, Field<bool> field) =>
        Add(name, tip, null, (owner, fields) => fields.Value(name, ref field(owner)));

    public void Add(string name, string tip, Field<string> field, Predicate<T>? isUsed = null) =>
        Add(name, tip, isUsed, (owner, fields) => fields.Value(name, ref field(owner)));

    public void Add(string name, string tip, Field<Vector3> field) =>
        Add(name, tip, null, (owner, fields) => fields.Value(name, ref field(owner)));

    public void Add(string name, string tip, Field<int[]> field, Type meaning) =>
        Add(name, tip, null, (owner, fields) => fields.Value(name, ref field(owner), meaning));

    public void Add(string name, string tip, Field<string[]> field) =>
        Add(name, tip, null, (owner, fields) => fields.Value(name, ref field(owner)));

    /// <summary>A list of further chapter objects, written unless it is empty.</summary>
    /// <param name="label">Follows the key in the explanation.</param>
    /// <param name="make">Creates the object of an entry; null for an unknown kind, which is left out.</param>
    public void Add<TPart>(string name, string label, Field<List<TPart>> field, Func<JsonFields, TPart?> make)
        where TPart : ChapterObject => Add(
        (owner, fields) =>
        {
            if (fields.IsReading || field((T)owner).Count > 0) fields.List(name, field((T)owner), make);
        },
        (owner, map) =>
        {
            if (field((T)owner) is { Count: > 0 } parts) map[name + label] = parts.ConvertAll(static part => part.SerializeTip());
        });

    private void Add(string name, string tip, Predicate<T>? isUsed, Action<T, JsonFields> visit) => Add(
        (owner, fields) =>
        {
            if (isUsed?.Invoke((T)owner) != false) visit((T)owner, fields);
        },
        (owner, map) =>
        {
            if (isUsed?.Invoke((T)owner) != false) map[name] = tip;
        });
}
