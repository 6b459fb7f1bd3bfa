namespace GameBase.UtilsExt;

/// <summary>
/// A single list of fields for reading, writing and checking: a record names each field once, in order, and the same lines read
/// it from a text, write it to one, or describe what a text may contain.
/// </summary>
public abstract class JsonFields
{
    /// <summary>Whether values are read. Conditions on earlier fields are valid in both directions.</summary>
    public abstract bool IsReading { get; }

    public static JsonFields Reading(JsonNode json) => new Reader(json);

    public static JsonFields Writing(Dictionary<string, object?> map) => new Writer(map);

    public abstract void Value(string key, ref int value, int missing = 0);

    public abstract void Value(string key, ref float value, float missing = 0);

    public abstract void Value(string key, ref bool value, bool missing = false);

    public abstract void Value(string key, ref string value);

    public abstract void Value(string key, ref Vector3 value);

    public abstract void Value(string key, ref Vector4 value);

    public abstract void Value(string key, ref int[] value);

    public abstract void Value(string key, ref float[] value);

    public abstract void Value(string key, ref string[] value);

    /// <summary>A number that refers to something else.</summary>
    /// <param name="meaning">
    /// The type that it refers to: a row class, an enumeration, a class of constants, the class of another record in the same
    /// text, or the class of effects.
    /// </param>
    public virtual void Value(string key, ref int value, Type meaning) => Value(key, ref value);

    public virtual void Value(string key, ref int[] value, Type meaning) => Value(key, ref value);

    /// <summary>The name of a class.</summary>
    /// <param name="meaning">Its base class, in whose namespace it is.</param>
    public virtual void Value(string key, ref string value, Type meaning) => Value(key, ref value);

    /// <summary>Values whose types are only known at run time.</summary>
    public abstract void Values(string key, Span<object?> values, Type[] types);

    /// <summary>Names fields without which the record has no effect. The game still reads it; tools report it.</summary>
    public virtual void Need(params ReadOnlySpan<string> keys) { }

    public void Value<T>(string key, ref T value) where T : struct, Enum
    {
        var number = System.Runtime.CompilerServices.Unsafe.As<T, int>(ref value);
        Value(key, ref number, typeof(T));
        value = System.Runtime.CompilerServices.Unsafe.As<int, T>(ref number);
    }

    /// <summary>A record that exists already and gets the text's values.</summary>
    public abstract void Record(string key, IJsonRecord value);

    /// <summary>A record that is created when it is read; null is not written.</summary>
    /// <param name="make">Creates the object; its class may depend on the record's own fields, which are read afterwards.</param>
    public abstract void Record<T>(string key, ref T? value, Func<JsonFields, T?> make) where T : class, IJsonRecord;

    /// <summary>A list whose items are created when it is read.</summary>
    /// <param name="make">Creates an item, as for a single record.</param>
    public abstract void List<T>(string key, List<T> value, Func<JsonFields, T?> make) where T : class, IJsonRecord;

    /// <summary>A value of a type that is only known at run time. Texts hold enumerations as numbers.</summary>
    protected static object? ValueOf(JsonNode json, Type type) => JsonNode.thunkVal(type.IsEnum ? typeof(int) : type, json);

    /// <summary>Creates a record and reads its fields.</summary>
    protected static T? Read<T>(JsonFields fields, Func<JsonFields, T?> make) where T : class, IJsonRecord
    {
        var made = make(fields);
        made?.VisitFields(fields);
        return made;
    }

    private sealed class Reader(JsonNode json) : JsonFields
    {
        public override bool IsReading => true;

        public override void Value(string key, ref int value, int missing = 0) => value = json.get(key, missing);

        public override void Value(string key, ref float value, float missing = 0) => value = json.get(key, missing);

        public override void Value(string key, ref bool value, bool missing = false) => value = json.get(key, missing);

        public override void Value(string key, ref string value) => value = json[key].toString();

        public override void Value(string key, ref Vector3 value) => value = json[key].toVector3();

        public override void Value(string key, ref Vector4 value) => value = json[key].toVector4();

        public override void Value(string key, ref int[] value) =>
            value = [.. json[key].toList().Select(static item => item.toInt())];

        public override void Value(string key, ref float[] value) =>
            value = [.. json[key].toList().Select(static item => item.toFloat())];

        public override void Value(string key, ref string[] value) =>
            value = [.. json[key].toList().Select(static item => item.toString())];

        public override void Values(string key, Span<object?> values, Type[] types)
        {
            var items = json[key];
            for (var i = 0; i < types.Length; i++) values[i] = ValueOf(items[i], types[i]);
        }

        public override void Record(string key, IJsonRecord value) => value.VisitFields(new Reader(json[key]));

        public override void Record<T>(string key, ref T? value, Func<JsonFields, T?> make) where T : class =>
            value = Read(new Reader(json[key]), make);

        public override void List<T>(string key, List<T> value, Func<JsonFields, T?> make) where T : class
        {
            value.Clear();
            foreach (var item in json[key].toList())
                if (Read(new Reader(item), make) is { } made) value.Add(made);
        }
    }

    private sealed class Writer(Dictionary<string, object?> map) : JsonFields
    {
        public override bool IsReading => false;

        public override void Value(string key, ref int value, int missing = 0) => map[key] = value;

        public override void Value(string key, ref float value, float missing = 0) => map[key] = value;

        public override void Value(string key, ref bool value, bool missing = false) => map[key] = value;

        public override void Value(string key, ref string value) => map[key] = value;

        public override void Value(string key, ref Vector3 value) => map[key] = value;

        public override void Value(string key, ref Vector4 value) => map[key] = value;

        public override void Value(string key, ref int[] value) => map[key] = new List<object?>(value.Cast<object?>());

        public override void Value(string key, ref float[] value) => map[key] = new List<object?>(value.Cast<object?>());

        public override void Value(string key, ref string[] value) => map[key] = new List<object?>(value);

        public override void Values(string key, Span<object?> values, Type[] types)
        {
            var items = new List<object?>();
            foreach (var value in values) items.Add(value is Enum ? Convert.ToInt32(value) : value);
            map[key] = items;
        }

        public override void Record(string key, IJsonRecord value) => map[key] = value.ToDict();

        public override void Record<T>(string key, ref T? value, Func<JsonFields, T?> make) where T : class
        {
            if (value is not null) map[key] = value.ToDict();
        }

        public override void List<T>(string key, List<T> value, Func<JsonFields, T?> make) where T : class =>
            map[key] = new List<object?>(value.Select(static item => item.ToDict()));
    }
}

/// <summary>A record that lists its fields for <see cref="JsonFields"/>.</summary>
public interface IJsonRecord
{
    void VisitFields(JsonFields fields);
}

public static class JsonRecordExtensions
{
    public static void FromJsonNode(this IJsonRecord record, JsonNode json) => record.VisitFields(JsonFields.Reading(json));

    /// <summary>Writes the fields into a dictionary, or into a new one if none is given.</summary>
    public static Dictionary<string, object?> ToDict(this IJsonRecord record, Dictionary<string, object?>? map = null)
    {
        map ??= [];
        record.VisitFields(JsonFields.Writing(map));
        return map;
    }
}
