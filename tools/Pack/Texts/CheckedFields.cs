/*
 * Reads one record of a config text and reports its errors to the ConfigText. Check creates an
 * instance for each record, lets it be filled through the overrides here, and then looks for
 * unknown and repeated names. The overrides get their JSON from Take or Items, which also move the
 * current place, so that an exception thrown while converting is reported at the right field.
 * Nested records and lists call Check again with an instance of their own, so an error ends only
 * the record it is in. Words that stand for numbers are passed to the ConfigText, which writes the
 * numbers into the text.
 */
using System.Numerics;
using System.Text.Json;
using GameBase.UtilsExt;

namespace Pack.Texts;

/// <summary>Fills the fields of a record, and reports wrong fields and those that the record doesn't have.</summary>
internal sealed class CheckedFields : JsonFields
{
    /// <summary>
    /// Shared by all records of the file: it collects their faults, names and replacements.
    /// </summary>
    private readonly ConfigText text;
    /// <summary>
    /// The record itself. It stays fixed while the current place moves from field to field.
    /// </summary>
    private readonly FieldPlace place;

    /// <summary>The class of a record in a list, and its position in that list, counted from 1.</summary>
    private readonly (Type Kind, int Number) self;

    /// <summary>
    /// The names that the record asked for, whether the text has them or not; they are also the
    /// suggestions for a misspelt name.
    /// </summary>
    private readonly HashSet<string> asked = [];

    /// <summary>The field that is being read.</summary>
    private FieldPlace current;

    /// <summary>
    /// The current place starts at the record, so an error before the first field is reported
    /// there.
    /// </summary>
    private CheckedFields(ConfigText text, FieldPlace place, (Type Kind, int Number) self) =>
        (this.text, this.place, this.self, current) = (text, place, self, place);

    public override bool IsReading => true;

    /// <summary>Creates a record and fills it; null, with an error reported, if that fails.</summary>
    public static T? Check<T>(ConfigText text, FieldPlace place, Func<JsonFields, T?> make, int number = 0)
        where T : class, IJsonRecord
    {
        var fields = new CheckedFields(text, place, (typeof(T), number));
        try
        {
            // Undefined stands for a record that the text leaves out or sets to null. It is read
            // all the same, and its fields get their values for missing ones.
            if (place.Json.ValueKind is not (JsonValueKind.Object or JsonValueKind.Undefined))
                throw WrongType(place.Json, "an object");
            var made = Read(fields, make);
            // Only now are the asked names complete. The class of the made object is used, as it
            // may be more specific than T.
            fields.CheckAllKnown(made?.GetType());
            return made;
        }
        catch (InvalidDataException exception)
        {
            // The first wrong value ends the reading of this record; the caller goes on with the
            // next one.
            text.AddFault(fields.current, exception.Message);
            return null;
        }
    }

    /// <summary>
    /// A missing or null field overwrites what the record held before with the given value.
    /// </summary>
    public override void Value(string key, ref int value, int missing = 0) =>
        value = Take(key, out var json) ? Number(json) : missing;

    public override void Value(string key, ref float value, float missing = 0) =>
        value = Take(key, out var json) ? Fraction(json) : missing;

    public override void Value(string key, ref bool value, bool missing = false) =>
        value = Take(key, out var json) ? Bool(json) : missing;

    public override void Value(string key, ref string value) => value = Take(key, out var json) ? Text(json) : "";

    public override void Value(string key, ref Vector3 value) =>
        value = Take(key, out var json) ? new Vector3(Fractions(json, 3)) : default;

    public override void Value(string key, ref Vector4 value) =>
        value = Take(key, out var json) ? new Vector4(Fractions(json, 4)) : default;

    /// <summary>
    /// A missing list gives an empty array, not null.
    /// </summary>
    public override void Value(string key, ref int[] value) => value = [.. Items(key).Select(Number)];

    public override void Value(string key, ref float[] value) => value = [.. Items(key).Select(Fraction)];

    public override void Value(string key, ref string[] value) => value = [.. Items(key).Select(Text)];

    public override void Value(string key, ref int value, Type meaning) =>
        value = Take(key, out var json) ? Number(json, meaning) : 0;

    public override void Value(string key, ref int[] value, Type meaning) =>
        value = [.. Items(key).Select(json => Number(json, meaning))];

    public override void Value(string key, ref string value, Type meaning)
    {
        // This overload reads plain text and gives "" for a missing field, so the check for length
        // covers missing and empty alike.
        Value(key, ref value);
        // A record that the text leaves out has no class.
        if (place.Json.ValueKind == JsonValueKind.Undefined) return;
        if (value.Length == 0) throw new InvalidDataException($"the field {key} is missing.");
        // The text names a class without its namespace, so only concrete classes beside the base
        // class count.
        var classes = meaning.Assembly.GetTypes()
            .Where(type => !type.IsAbstract && type.IsAssignableTo(meaning) && type.Namespace == meaning.Namespace)
            .Select(static type => type.Name);
        if (!classes.Contains(value))
            throw new InvalidDataException($"there is no {meaning.Name} \"{value}\"{Meanings.SuggestSimilar(value, classes)}.");
    }

    public override void Values(string key, Span<object?> values, Type[] types)
    {
        var next = 0;
        foreach (var json in Items(key))
        {
            // The number of values must match exactly. With two types, a third value is refused
            // here before it is read, and a single one is refused after the loop.
            if (next == types.Length)
                throw new InvalidDataException($"there are too many values: only {types.Length} are allowed.");
            // The index on the left is evaluated before the increment, so value and type have the
            // same position.
            values[next] = ValueOf(json, types[next++]);
        }
        if (next < types.Length) throw new InvalidDataException($"{key} has only {next} of {types.Length} values.");
    }

    public override void Need(params ReadOnlySpan<string> keys)
    {
        // The record around one that the text leaves out says whether it needs it.
        if (place.Json.ValueKind != JsonValueKind.Object) return;
        // Faults are added instead of thrown, so that all missing fields are reported together. A
        // field set to null counts as present here.
        foreach (var key in keys)
            if (!place.Json.TryGetProperty(key, out _)) text.AddFault(place, $"the field {key} is missing.");
    }

    public override void Record(string key, IJsonRecord value)
    {
        var json = Take(key, out var found) ? found : default;
        // Fills the existing object: the function ignores its argument and returns it. After an
        // error it keeps what was read until then.
        Check(text, current with { Json = json }, _ => value);
    }

    public override void Record<T>(string key, ref T? value, Func<JsonFields, T?> make) where T : class
    {
        var json = Take(key, out var found) ? found : default;
        // If the record can't be made, the field keeps its former value.
        value = Check(text, current with { Json = json }, make) ?? value;
    }

    public override void List<T>(string key, List<T> value, Func<JsonFields, T?> make) where T : class
    {
        value.Clear();
        var number = 0;
        // Items moves the current place to each item, which is why the item itself isn't needed.
        // The number also rises for records that fail, so it remains the position in the list.
        foreach (var _ in Items(key))
            if (Check(text, current, make, ++number) is { } made) value.Add(made);
    }

    /// <summary>
    /// Some fields count only beside others, such as a scale that can be switched off: those are always allowed.
    /// </summary>
    private void CheckAllKnown(Type? record)
    {
        if (place.Json.ValueKind != JsonValueKind.Object) return;
        var names = new HashSet<string>();
        foreach (var property in place.Json.EnumerateObject())
        {
            // The line comes from the property's value, while the path remains that of the record.
            var (at, name) = (place with { Json = property.Value }, property.Name);
            // An unknown name is reported as unknown each time it occurs, and not also as a
            // repetition.
            if (!asked.Contains(name) && !HasField(record, name))
                text.AddFault(at, $"there is no field {name}{Meanings.SuggestSimilar(name, asked)}.");
            else if (!names.Add(name))
                text.AddFault(at, $"the field {name} occurs twice: delete one of them.");
        }
    }

    /// <summary>Also in a group of values, such as a shape.</summary>
    private static bool HasField(Type? record, string name) => record?.GetFields()
        .Any(field => field.Name == name || (field.FieldType.IsValueType && field.FieldType.GetField(name) is not null)) == true;

    private bool Take(string key, out JsonElement json)
    {
        // Noted first, so that a field which is absent or null is still a known one.
        asked.Add(key);
        json = default;
        if (place.Json.ValueKind != JsonValueKind.Object || !place.Json.TryGetProperty(key, out json)) return false;
        if (json.ValueKind == JsonValueKind.Null) return false;
        // Moves only when a value was found. In a record at "waves[2]", the key "delay" gives
        // "waves[2]/delay"; at the root it is the key alone.
        current = new FieldPlace(json, place.Path.Length == 0 ? key : $"{place.Path}/{key}");
        return true;
    }

    private IEnumerable<JsonElement> Items(string key)
    {
        if (!Take(key, out var json)) yield break;
        if (json.ValueKind != JsonValueKind.Array) throw WrongType(json, "a list");
        // The path of the list is kept, because the current place changes with each item.
        var (path, number) = (current.Path, 0);
        foreach (var item in json.EnumerateArray())
        {
            // Set just before the item is handed out, so callers must convert an item before they
            // ask for the next. Positions in the path count from 0.
            current = new FieldPlace(item, $"{path}[{number++}]");
            yield return item;
        }
    }

    /// <summary>Reads a number, or a word that stands for one.</summary>
    private int Number(JsonElement json, Type meaning)
    {
        var word = json.ValueKind == JsonValueKind.String ? json.GetString() : null;
        int number;
        if (!Meanings.IsNamedInText(meaning))
        {
            // This meaning has fixed names, so the number is known at once.
            number = word is null ? Number(json) : Meanings.NumberOf(meaning, word);
            // The description is passed as a function, so the lines are counted only if it is
            // called.
            text.Meanings.Check(meaning, number, () => text.Describe(current));
        }
        else if (meaning == self.Kind)
        {
            // The field is the record's own number. A word makes it the position in the list: the
            // third record gets 3, and its name then stands for 3 in references.
            number = word is null ? Number(json) : self.Number;
            text.Own(meaning, number, word);
        }
        else
        {
            // The record referred to may come later in the text, so the name is only noted. The 0
            // is provisional; the number goes into the written text once all records are read.
            if (word is not null) text.AddReference(current, meaning, word);
            return word is null ? Number(json) : 0;
        }
        // Own has thrown by now if the name or number is taken. Plain numbers stay in the text as
        // they are.
        if (word is not null) text.Replace(json, number);
        return number;
    }

    /// <summary>
    /// An enum value is returned as a boxed int, not as the enum. Types without a case of their own
    /// are left to the game's own JSON reader.
    /// </summary>
    private object? ValueOf(JsonElement json, Type type) => type switch
    {
        _ when type.IsEnum => Number(json, type),
        _ when type == typeof(int) => Number(json),
        _ when type == typeof(float) => Fraction(json),
        _ when type == typeof(double) => (double)Fraction(json),
        _ when type == typeof(bool) => Bool(json),
        _ when type == typeof(string) => Text(json),
        _ when type == typeof(Vector3) => new Vector3(Fractions(json, 3)),
        _ => JsonNode.thunkVal(type, new JsonNode(Json.Deserialize(json.GetRawText()))),
    };

    /// <summary>
    /// 3.0 counts as whole; 3.5 doesn't, nor does a number outside the range of int such as
    /// 5000000000.
    /// </summary>
    private static int Number(JsonElement json) =>
        json.ValueKind == JsonValueKind.Number && json.GetDouble() is var number && number == (int)number
            ? (int)number
            : throw WrongType(json, "a whole number");

    private static float Fraction(JsonElement json) =>
        json.ValueKind == JsonValueKind.Number ? json.GetSingle() : throw WrongType(json, "a number");

    /// <summary>
    /// The length is checked here, so the vectors get exactly as many numbers as they have
    /// components.
    /// </summary>
    private static float[] Fractions(JsonElement json, int count) =>
        json.ValueKind == JsonValueKind.Array && json.GetArrayLength() == count
            ? [.. json.EnumerateArray().Select(Fraction)]
            : throw WrongType(json, $"a list of {count} numbers");

    /// <summary>
    /// The numbers 0 and 1 are accepted as well; any other number is an error.
    /// </summary>
    private static bool Bool(JsonElement json) => json.ValueKind switch
    {
        JsonValueKind.True or JsonValueKind.False => json.GetBoolean(),
        JsonValueKind.Number when json.GetDouble() is 0 or 1 => json.GetDouble() == 1,
        _ => throw WrongType(json, "true or false"),
    };

    /// <summary>
    /// A null within a list ends here as an error, whereas Take treats a null field as missing.
    /// </summary>
    private static string Text(JsonElement json) =>
        json.ValueKind == JsonValueKind.String ? json.GetString()! : throw WrongType(json, "a text");

    /// <summary>
    /// Returned rather than thrown, so that callers can throw it within an expression. Simple
    /// values are quoted as they stand in the text, objects and lists only described.
    /// </summary>
    private static InvalidDataException WrongType(JsonElement json, string wanted)
    {
        var found = json.ValueKind switch
        {
            JsonValueKind.Object => "an object",
            JsonValueKind.Array => $"a list of {json.GetArrayLength()}",
            _ => json.GetRawText(),
        };
        return new InvalidDataException($"this must be {wanted}, not {found}.");
    }
}
