/*
 * Lets callers use nodes like ordinary values. Conversions to a node wrap the value, so a plain
 * number can be assigned through the node's indexers; conversions from a node return a default
 * where the kind does not fit. The get overloads search by key or index first, where a failed
 * search gives null_node, and then convert with the caller's default.
 */
namespace GameBase.UtilsExt;

public sealed partial class JsonNode
{
    public static implicit operator JsonNode(int value) => new(value);

    /// <summary>
    /// A null string gives a node of the kind NUL, which converts back to an empty string, not to
    /// null.
    /// </summary>
    public static implicit operator JsonNode(string? value) => new(value);

    public static implicit operator JsonNode(float value) => new(value);

    public static implicit operator JsonNode(double value) => new(value);

    public static implicit operator JsonNode(bool value) => new(value);

    public static implicit operator JsonNode(Vector2 value) => new(value);

    public static implicit operator JsonNode(Vector3 value) => new(value);

    public static implicit operator JsonNode(Vector4 value) => new(value);

    public static implicit operator int(JsonNode node) => node.toInt();

    public static implicit operator string(JsonNode node) => node.toString();

    public static implicit operator float(JsonNode node) => node.toFloat();

    public static implicit operator double(JsonNode node) => node.toDouble();

    public static implicit operator bool(JsonNode node) => node.toBool();

    public static implicit operator Vector2(JsonNode node) => node.toVector2();

    public static implicit operator Vector3(JsonNode node) => node.toVector3();

    public static implicit operator Vector4(JsonNode node) => node.toVector4();

    /// <summary>Converts the node to a boxed value of a type that is only known at run time.</summary>
    public static object? thunkVal(Type type, JsonNode node)
    {
        if (type == typeof(int)) return node.toInt();
        if (type == typeof(float)) return node.toFloat();
        if (type == typeof(double)) return node.toDouble();
        if (type == typeof(bool)) return node.toBool();
        if (type == typeof(string)) return node.toString();
        if (type == typeof(Vector2)) return node.toVector2();
        if (type == typeof(Vector3)) return node.toVector3();
        if (type == typeof(Vector4)) return node.toVector4();
        // Types are compared exactly, so an enumeration or a nullable int ends here with the plain
        // value; JsonFields.ValueOf therefore passes int for enumerations.
        return node.rawData;
    }

    /// <summary>Whether <see cref="thunkVal"/> converts to the type.</summary>
    public static bool isValueType(Type type) =>
        type == typeof(int) || type == typeof(float) || type == typeof(double) || type == typeof(bool)
        || type == typeof(string) || type == typeof(Vector2) || type == typeof(Vector3) || type == typeof(Vector4);

    /// <summary>
    /// The type of def picks the overload: for 2.5, a default of 0 gives 2, and 0f gives 2.5. A
    /// number beyond 32 bits still throws here instead of giving def.
    /// </summary>
    public int get(string key, int def) => get(key).toInt(def);

    public float get(string key, float def) => get(key).toFloat(def);

    public double get(string key, double def) => get(key).toDouble(def);

    public bool get(string key, bool def) => get(key).toBool(def);

    public string get(string key, string def) => get(key).toString(def);

    public Vector2 get(string key, Vector2 def) => get(key).toVector2(def);

    /// <summary>
    /// Needs a list of exactly three elements, otherwise def is returned. An element that is no
    /// number becomes 0, so [1, "a", 3] gives (1, 0, 3).
    /// </summary>
    public Vector3 get(string key, Vector3 def) => get(key).toVector3(def);

    public Vector4 get(string key, Vector4 def) => get(key).toVector4(def);

    /// <summary>
    /// A negative index gives def, as does one past the end or a node that is not a list.
    /// </summary>
    public int get(int index, int def) => get(index).toInt(def);

    public float get(int index, float def) => get(index).toFloat(def);

    public double get(int index, double def) => get(index).toDouble(def);

    public bool get(int index, bool def) => get(index).toBool(def);

    public string get(int index, string def) => get(index).toString(def);

    public Vector2 get(int index, Vector2 def) => get(index).toVector2(def);

    public Vector3 get(int index, Vector3 def) => get(index).toVector3(def);

    public Vector4 get(int index, Vector4 def) => get(index).toVector4(def);
}
