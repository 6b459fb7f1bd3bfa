/*
 * Fills the stored fields of a component or record from JSON as a StoredVisitor. The field methods
 * go through Take, which looks the name up in the innermost entered element and notes that it was
 * asked for; if the JSON lacks it, the field stays as it was. Lists and nested records push
 * further elements on a stack, which must be left in reverse order. Once the fields are visited,
 * CheckAllUsed compares the names in the JSON with the noted ones; LeaveItem does this for items
 * that are objects.
 */
using System.Numerics;
using System.Text.Json;
using Engine;
using Pack.Texts;

namespace Pack.Templates;

/// <summary>
/// Sets the stored fields of a component or record from a piece of JSON. A field that isn't named keeps its default; a name
/// without a field is an error.
/// </summary>
internal sealed class JsonFields(JsonElement element, Func<string, Type, Destroyable> find) : StoredVisitor
{
    /// <summary>Marks a list item that was read as a whole, so that all of its names are right.</summary>
    private const string WholeItem = "";

    /// <summary>
    /// The element being read is on top. Each level has its own names, so a name known in one item
    /// isn't accepted in another.
    /// </summary>
    private readonly Stack<(JsonElement Element, HashSet<string> Asked)> entered = new([(element, [])]);
    private JsonElement item;
    private bool hasItem;

    public override bool Sets => true;

    /// <summary>The last field that was read, for error messages.</summary>
    public string Current { get; private set; } = "";

    /// <summary>Throws if the JSON contains a name that no field has.</summary>
    public void CheckAllUsed()
    {
        var (at, asked) = entered.Peek();
        // An item read under the empty name was converted as a whole, so its inner names were
        // never asked for one by one.
        if (asked.Contains(WholeItem)) return;
        foreach (var property in at.EnumerateObject())
        {
            Current = property.Name;
            if (!asked.Contains(property.Name))
                throw new InvalidDataException($"there is no such field{Meanings.SuggestSimilar(property.Name, asked)}.");
        }
    }

    public override void Value<T>(string name, ref T value)
    {
        if (Take(name, out var json)) value = (T)ReadValue(json, typeof(T));
    }

    public override void Text(string name, ref string? text)
    {
        if (Take(name, out var json)) text = ReadText(json);
    }

    public override void Link<T>(string name, ref T? target) where T : class
    {
        // A JSON null clears the link, whereas a missing name keeps it.
        if (Take(name, out var json)) target = ReadText(json) is { } address ? (T)find(address, typeof(T)) : null;
    }

    public override void Block<T>(string name, ref T[]? values)
    {
        if (Take(name, out var json)) values = [.. json.EnumerateArray().Select(e => (T)ReadValue(e, typeof(T)))];
    }

    protected override int EnterItems(string name, int count, bool isList)
    {
        // Nothing is pushed for a missing name, so LeaveItems must not follow a result of -1.
        if (!Take(name, out var json)) return -1;
        entered.Push((json, []));
        // A single record counts as one item, or as none if it is null.
        return isList ? json.GetArrayLength() : json.ValueKind == JsonValueKind.Null ? 0 : 1;
    }

    protected override void LeaveItems() => entered.Pop();

    protected override void EnterItem(int index)
    {
        var list = entered.Peek().Element;
        item = list.ValueKind == JsonValueKind.Array ? list[index] : list;
        hasItem = true;
        entered.Push((item, []));
    }

    protected override void LeaveItem()
    {
        hasItem = false;
        // Only objects have names to compare: enumerating a number or a text as an object would
        // throw.
        if (entered.Peek().Element.ValueKind == JsonValueKind.Object) CheckAllUsed();
        entered.Pop();
    }

    private static string? ReadText(JsonElement json) => json.ValueKind is JsonValueKind.String or JsonValueKind.Null
        ? json.GetString()
        : throw new InvalidDataException($"{json.GetRawText()} does not fit: it should be a text.");

    public static object ReadValue(JsonElement json, Type type)
    {
        try
        {
            return Convert(json, type);
        }
        catch (Exception exception) when (exception is InvalidOperationException or FormatException)
        {
            // The JSON getters throw these for a wrong kind or an unfitting number, such as 1.5
            // for an int. The message that Convert has for enums is an InvalidDataException
            // already and passes through.
            throw new InvalidDataException($"{json.GetRawText()} does not fit: it should be a {type.Name}.", exception);
        }
    }

    private static object Convert(JsonElement json, Type type)
    {
        if (type.IsEnum)
        {
            // A number is taken even if no member has it; a name must match in case.
            return json.ValueKind == JsonValueKind.Number ? Enum.ToObject(type, json.GetInt32())
                : Enum.TryParse(type, json.GetString(), out var named) ? named!
                : throw new InvalidDataException($"\"{json}\" is none of {string.Join(", ", Enum.GetNames(type))}.");
        }
        if (type == typeof(bool)) return json.GetBoolean();
        if (type == typeof(int)) return json.GetInt32();
        if (type == typeof(uint)) return json.GetUInt32();
        if (type == typeof(long)) return json.GetInt64();
        if (type == typeof(short)) return json.GetInt16();
        if (type == typeof(byte)) return json.GetByte();
        if (type == typeof(float)) return json.GetSingle();
        if (type == typeof(Color)) return Color.Parse(json.GetString());
        float[] numbers = [.. json.EnumerateArray().Select(static n => n.GetSingle())];
        // The length must fit as well: [1, 2] for a Vector3 ends in the FormatException, which
        // ReadValue turns into a message. A Quaternion is written as three angles.
        return (type.Name, numbers.Length) switch
        {
            (nameof(Vector2), 2) => new Vector2(numbers[0], numbers[1]),
            (nameof(Vector3), 3) => new Vector3(numbers[0], numbers[1], numbers[2]),
            (nameof(Vector4), 4) => new Vector4(numbers[0], numbers[1], numbers[2], numbers[3]),
            (nameof(Quaternion), 3) => Space.FromAngles(numbers[0], numbers[1], numbers[2]),
            _ => throw new FormatException(),
        };
    }

    private bool Take(string name, out JsonElement json)
    {
        var (at, asked) = entered.Peek();
        if (name.Length == 0 && hasItem)
        {
            json = item;
            asked.Add(WholeItem);
            return true;
        }
        // Noted before the lookup, so that absent fields are known too and can be suggested for a
        // misspelt name.
        asked.Add(name);
        json = default;
        if (at.ValueKind != JsonValueKind.Object || !at.TryGetProperty(name, out json)) return false;
        Current = name;
        return true;
    }
}
