using System.Collections;
using System.Globalization;

namespace GameBase.UtilsExt;

/// <summary>
/// A tree of JSON values that never throws for a missing key or a wrong type, but returns a default. Nodes of a parsed text are
/// created at the first access.
/// </summary>
public sealed partial class JsonNode
{
    /// <summary>The result of every failed search. The shared list and map must not be changed.</summary>
    public static readonly JsonNode null_node = new(null);

    public static readonly JsonMap null_dict = new(new JsonKeys(0), new JsonItems([]));
    public static readonly JsonItems null_list = new([]);

    // The plain value, or the text that still holds it under the number `value`.
    private readonly object? source;
    private readonly int value;

    // What was created from it: the list or map of child nodes, or the string.
    private object? made;

    public JsonNode(object? plainValue)
    {
        source = plainValue;
        switch (plainValue)
        {
            case null:
                nodeType = NodeType.NUL;
                break;
            case string:
                nodeType = NodeType.STR;
                break;
            case JsonObject map:
                (nodeType, made) = (NodeType.DICT, map.Text is { } text ? ReadMap(text, map.Value) : NodesOf(map.Items));
                break;
            case JsonList list:
                (nodeType, made) = (NodeType.LST, list.Text is { } inText ? ReadList(inText, list.Value) : NodesOf(list.Items));
                break;
            case IDictionary map:
                (nodeType, made) = (NodeType.DICT, NodesOf(map));
                break;
            case IList list:
                (nodeType, made) = (NodeType.LST, NodesOf(list));
                break;
            case Vector2 v:
                (nodeType, made) = (NodeType.LST, NodesOf(new[] { v.X, v.Y }));
                break;
            case Vector3 v:
                (nodeType, made) = (NodeType.LST, NodesOf(new[] { v.X, v.Y, v.Z }));
                break;
            case Vector4 v:
                (nodeType, made) = (NodeType.LST, NodesOf(new[] { v.X, v.Y, v.Z, v.W }));
                break;
            default:
                nodeType = NodeType.VAL;
                break;
        }
    }

    internal JsonNode(ParsedText text, int value)
    {
        source = text;
        this.value = value;
        nodeType = text.KindOf(value) switch
        {
            ParsedKind.Null => NodeType.NUL,
            ParsedKind.String or ParsedKind.EscapedString => NodeType.STR,
            ParsedKind.List or ParsedKind.AngleList => NodeType.LST,
            ParsedKind.Object => NodeType.DICT,
            _ => NodeType.VAL,
        };
        made = text.ChangedChildren(value);
    }

    public NodeType nodeType { get; }

    public NodeType type => nodeType;

    /// <summary>The plain value of this node.</summary>
    public object? rawData => source is ParsedText text ? text.PlainValue(value) : source;

    /// <summary>The children of an object in the order of the text; null for all other nodes.</summary>
    public JsonMap? dictData =>
        nodeType == NodeType.DICT ? (JsonMap)(made ??= ReadMap((ParsedText)source!, value)) : null;

    /// <summary>The children of a list; null for all other nodes.</summary>
    public JsonItems? listData =>
        nodeType == NodeType.LST ? (JsonItems)(made ??= ReadList((ParsedText)source!, value)) : null;

    /// <summary>Setting only works for objects.</summary>
    public JsonNode this[string key]
    {
        get => get(key);
        set
        {
            (dictData ?? throw new InvalidOperationException($"A node of kind {nodeType} has no keys.")).Set(key, value);
            KeepChanged();
        }
    }

    /// <summary>Setting only works for existing elements of lists.</summary>
    public JsonNode this[int index]
    {
        get => get(index);
        set
        {
            (listData ?? throw new InvalidOperationException($"A node of kind {nodeType} has no elements."))[index] = value;
            KeepChanged();
        }
    }

    public JsonNode get(string key) =>
        dictData is { } map && map.TryGetValue(key, out var child) ? child : null_node;

    public JsonNode get(int index) =>
        listData is { } list && (uint)index < (uint)list.Count ? list[index] : null_node;

    /// <summary>True for a failed search; false for a null in the text.</summary>
    public bool isNull() => ReferenceEquals(this, null_node);

    public object? toObject() => rawData;

    public JsonMap toDict() => dictData ?? null_dict;

    public JsonItems toList() => listData ?? null_list;

    public bool toBool(bool def = false) => nodeType == NodeType.VAL ? toDouble() != 0 : def;

    /// <summary>Fractions are rounded, halves to the even number. Throws for a number beyond 32 bits.</summary>
    public int toInt(int def = 0)
    {
        if (nodeType != NodeType.VAL) return def;
        return source is ParsedText text ? text.ToInt(value) : ParsedText.ToInt(source);
    }

    public float toFloat(float def = 0) => nodeType == NodeType.VAL ? (float)toDouble() : def;

    public double toDouble(double def = 0)
    {
        if (nodeType != NodeType.VAL) return def;
        return source is ParsedText text ? text.ToDouble(value) : Convert.ToDouble(source, CultureInfo.InvariantCulture);
    }

    /// <summary>The text of a string; for all other nodes, numbers included, the default.</summary>
    public string toString(string def = "") =>
        nodeType == NodeType.STR ? (string)(made ??= source is ParsedText text ? text.String(value) : source!) : def;

    public Vector2 toVector2(Vector2 def = default) =>
        listData is [var x, var y] ? new Vector2(x.toFloat(), y.toFloat()) : def;

    public Vector3 toVector3(Vector3 def = default) =>
        listData is [var x, var y, var z] ? new Vector3(x.toFloat(), y.toFloat(), z.toFloat()) : def;

    public Vector4 toVector4(Vector4 def = default) =>
        listData is [var x, var y, var z, var w] ? new Vector4(x.toFloat(), y.toFloat(), z.toFloat(), w.toFloat()) : def;

    /// <summary>Stores changed children in the text, so that other nodes of the same value have them, too.</summary>
    private void KeepChanged()
    {
        if (source is ParsedText text) text.KeepChanged(value, made!);
    }

    private static JsonItems NodesOf(IList list)
    {
        var nodes = new JsonNode[list.Count];
        for (var i = 0; i < nodes.Length; i++) nodes[i] = new JsonNode(list[i]);
        return new JsonItems(nodes);
    }

    private static JsonMap NodesOf(IDictionary map)
    {
        var keys = new JsonKeys(map.Count);
        var nodes = new JsonNode[map.Count];
        foreach (DictionaryEntry item in map) nodes[keys.Add((string)item.Key)] = new JsonNode(item.Value);
        return new JsonMap(keys, new JsonItems(nodes));
    }

    private static JsonItems ReadList(ParsedText text, int value)
    {
        var (count, end) = (text.CountOf(value), text.After(value));
        if (end == value + 1 + count) return new JsonItems(text, value + 1, step: 1, count);
        var items = new int[count];
        var place = 0;
        for (var item = value + 1; item < end; item = text.After(item)) items[place++] = item;
        return new JsonItems(text, items);
    }

    private static JsonMap ReadMap(ParsedText text, int value)
    {
        var end = text.After(value);
        var keys = text.KeysOf(value);
        var count = keys.Names.Count;
        var isRepeating = count < text.CountOf(value);
        if (!isRepeating && end == value + 1 + count * 2)
            return new JsonMap(keys, new JsonItems(text, value + 2, step: 2, count));
        var items = new int[count];
        var place = 0;
        for (var key = value + 1; key < end; key = text.After(key + 1))
        {
            // For a repeated key, the last value counts.
            if (isRepeating) place = keys.IndexOf(text.String(key));
            items[place++] = key + 1;
        }
        return new JsonMap(keys, new JsonItems(text, items));
    }
}
