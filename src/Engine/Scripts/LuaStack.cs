/*
 * Moves arguments, results and receivers between a Lua stack and C# types, and words the errors
 * when a value doesn't fit. Read picks a conversion by the requested type and ends in
 * ReadReference for classes, lists and delegates; Push does the reverse and ends in PushAny and
 * PushOther, which go by the runtime type. Is answers whether a value fits, so that an overload
 * can be chosen before Read is called, and NoForm reports that none did. The shared state is
 * Lacking: ForgetMissingArgument clears it before a member runs, Need sets it, and CauseOf uses it
 * after a failure.
 */
using System.Collections;
using System.Globalization;
using System.Numerics;
using System.Runtime.CompilerServices;
using static Engine.LuaApi;

namespace Engine;

/// <summary>
/// Converts values between the core and a script's stack, for the generated binding. 64-bit numbers are passed to scripts as
/// decimal texts, since they are ids that a script's numbers can't hold; scripts may pass texts, numbers or LuaJIT's own 64-bit
/// numbers.
/// </summary>
public static unsafe partial class LuaStack
{
    /// <summary>The last nil that the running member got for a value that shouldn't be null.</summary>
    internal static (int Place, string Expected) Lacking;

    public static int Count(nint L) => lua_gettop(L);

    /// <summary>
    /// The type is -1 for an index above the top of the stack, so an argument left out counts as
    /// none just like nil.
    /// </summary>
    public static bool IsNone(nint L, int index) => lua_type(L, index) <= Nil;

    /// <summary>The object on which a member was called.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static T Self<T>(nint L) => ReadObject(L, 1) is T self ? self : RefuseSelf<T>(L);

    /// <summary>The script's own copy of a structure, which it can change.</summary>
    public static ref T SelfCopy<T>(nint L) where T : struct
    {
        // This is the boxed structure itself. Unboxing by reference below gives access to the
        // inside of that box, so changes through the result stay in the object that the script
        // holds.
        var found = ReadObject(L, 1);
        if (found is not T) RefuseSelf<T>(L);
        return ref Unsafe.Unbox<T>(found!);
    }

    /// <summary>
    /// For value types the JIT compiles a version for each T and drops the branches that don't
    /// match, so the casts through object cost no boxing there. Types with their own form must be
    /// tested before the general enum and reference cases.
    /// </summary>
    public static T Read<T>(nint L, int index)
    {
        if (typeof(T) == typeof(int)) return (T)(object)(int)ReadNumber(L, index);
        if (typeof(T) == typeof(float)) return (T)(object)(float)ReadNumber(L, index);
        if (typeof(T) == typeof(double)) return (T)(object)ReadNumber(L, index);
        // Lua's own rule applies: nil, false and a missing argument give false, everything else
        // true, even 0 and an empty text. This read therefore never fails.
        if (typeof(T) == typeof(bool)) return (T)(object)(lua_toboolean(L, index) != 0);
        if (typeof(T) == typeof(long)) return (T)(object)ReadLong(L, index);
        // ReadWhole takes the bits of an unsigned record as a long, and the cast back restores the
        // unsigned value.
        if (typeof(T) == typeof(ulong)) return (T)(object)(ulong)ReadLong(L, index);
        // The step through long keeps the upper half of the range: 3000000000 doesn't fit an int,
        // but fits a long and then a uint.
        if (typeof(T) == typeof(uint)) return (T)(object)(uint)(long)ReadNumber(L, index);
        if (typeof(T) == typeof(short)) return (T)(object)(short)(int)ReadNumber(L, index);
        if (typeof(T) == typeof(ushort)) return (T)(object)(ushort)(int)ReadNumber(L, index);
        if (typeof(T) == typeof(byte)) return (T)(object)(byte)(int)ReadNumber(L, index);
        if (typeof(T) == typeof(sbyte)) return (T)(object)(sbyte)(int)ReadNumber(L, index);
        if (typeof(T) == typeof(char)) return (T)(object)ReadLetter(L, index);
        if (typeof(T) == typeof(Vector2)) return (T)(object)*(Vector2*)ReadRecord(L, index, Records.Vector2, "Vector2");
        if (typeof(T) == typeof(Vector3)) return (T)(object)*(Vector3*)ReadRecord(L, index, Records.Vector3, "Vector3");
        if (typeof(T) == typeof(Vector4)) return (T)(object)*(Vector4*)ReadRecord(L, index, Records.Vector4, "Vector4");
        if (typeof(T) == typeof(Quaternion))
            return (T)(object)*(Quaternion*)ReadRecord(L, index, Records.Quaternion, "Quaternion");
        if (typeof(T) == typeof(Color)) return (T)(object)*(Color*)ReadRecord(L, index, Records.Color, "Color");
        if (typeof(T) == typeof(ShaderName)) return (T)(object)ReadName(L, index);
        if (typeof(T).IsEnum) return ReadEnum<T>(L, index);
        return ReadReference<T>(L, index);
    }

    /// <summary>Whether a value can be read as a type, to choose between overloads.</summary>
    public static bool Is<T>(nint L, int index)
    {
        // The order of the tests matters: bool, long, float and double are primitive too, and
        // would otherwise fall under the rule for whole numbers below.
        var type = lua_type(L, index);
        if (typeof(T) == typeof(bool)) return type == LuaApi.Boolean;
        if (typeof(T) == typeof(string) || typeof(T) == typeof(byte[])) return type is Text or Nil;
        // Only the kind of value is tested, not the digits: the text "abc" passes here, and
        // ReadWhole refuses it later.
        if (typeof(T) == typeof(long) || typeof(T) == typeof(ulong)) return type is Number or Text || IsLong(L, index);
        if (typeof(T) == typeof(float) || typeof(T) == typeof(double)) return type == Number;
        // Fractions are refused so that 2.5 selects a float form and not an int form. The number 2
        // fits both, so the order in which a caller asks decides. The range isn't tested.
        if (typeof(T).IsPrimitive || typeof(T).IsEnum) return type == Number && double.IsInteger(lua_tonumber(L, index));
        if (typeof(T) == typeof(Vector2)) return IsRecord(L, index, Records.Vector2);
        if (typeof(T) == typeof(Vector3)) return IsRecord(L, index, Records.Vector3);
        if (typeof(T) == typeof(Vector4)) return IsRecord(L, index, Records.Vector4);
        if (typeof(T) == typeof(Quaternion)) return IsRecord(L, index, Records.Quaternion);
        if (typeof(T) == typeof(Color)) return IsRecord(L, index, Records.Color);
        if (typeof(T) == typeof(ShaderName)) return type is Number or Text;
        if (typeof(T) == typeof(object)) return true;
        // Nil and missing arguments fit reference types only; a nullable structure is a value type
        // and gives false.
        if (type <= Nil) return !typeof(T).IsValueType;
        if (type == Function) return typeof(T) == typeof(LuaFunction) || typeof(T).IsAssignableTo(typeof(Delegate));
        // The items aren't looked at, so forms that differ only in their item type can't be told
        // apart here.
        if (type == Table) return typeof(T) == typeof(LuaTable) || typeof(T).IsArray || IsList(typeof(T));
        // Texts, numbers, booleans and records give null from ReadObject, so they fit none of the
        // types that are left.
        return ReadObject(L, index) is T;
    }

    /// <summary>
    /// Numbers are accepted as well as texts; nil and a missing argument give null, and booleans,
    /// tables, functions and objects are refused.
    /// </summary>
    public static string? ReadText(nint L, int index)
    {
        switch (lua_type(L, index))
        {
            // lua_tolstring is only used for real texts, since it would turn a number on the stack
            // into a text in place.
            case Text:
                nint length;
                var text = lua_tolstring(L, index, &length);
                return TextCache.Read(text, (int)length);
            case <= Nil:
                return null;
            case Number:
                // Fractions are formatted as scripts do, ids as whole numbers.
                var number = lua_tonumber(L, index);
                // With 14 digits, 0.1 + 0.2 gives "0.3" instead of "0.30000000000000004". The
                // invariant culture keeps the decimal point whatever the system's language.
                return number.ToString(double.IsInteger(number) ? "R" : "g14", CultureInfo.InvariantCulture);
            default:
                return IsLong(L, index) ? ReadLong(L, index).ToString(CultureInfo.InvariantCulture)
                    : throw Wrong(L, index, "text");
        }
    }

    /// <summary>
    /// The bytes of a text are copied without decoding, so the result outlives the Lua text. A byte
    /// array that is a core object is returned itself, and changes to it are shared.
    /// </summary>
    public static byte[]? ReadBytes(nint L, int index) => lua_type(L, index) switch
    {
        Text => ReadSpan(L, index).ToArray(),
        <= Nil => null,
        _ => ReadObject(L, index) as byte[] ?? throw Wrong(L, index, "text"),
    };

    /// <summary>Reads a value as its own type: whole numbers in the range of int as int, other numbers as double.</summary>
    public static object? ReadAny(nint L, int index)
    {
        switch (lua_type(L, index))
        {
            case <= Nil: return null;
            case LuaApi.Boolean: return lua_toboolean(L, index) != 0;
            case Number:
                var number = lua_tonumber(L, index);
                // 3.0 becomes the int 3, while 3.5, 3000000000 and NaN differ from their cast and
                // stay double. Without the cast to object, both branches would have the type
                // double and no int would come out.
                return (int)number == number ? (object)(int)number : number;
            case Text: return ReadText(L, index);
            case Table: return LuaState.Live.ReadTable(L, index);
            case Function: return LuaState.Live.ReadFunction(L, index);
            case LuaApi.Object: return ReadObject(L, index);
            case Record: return ReadAnyRecord(L, index);
            default: throw Wrong(L, index, "value that the core can hold");
        }
    }

    public static void Push(nint L, bool value) => lua_pushboolean(L, value ? 1 : 0);

    public static void Push(nint L, int value) => lua_pushnumber(L, value);

    /// <summary>
    /// Widening is exact, so 0.1f reaches the script as 0.10000000149011612, not as 0.1.
    /// </summary>
    public static void Push(nint L, float value) => lua_pushnumber(L, value);

    public static void Push(nint L, double value) => lua_pushnumber(L, value);

    public static void Push(nint L, string? value)
    {
        if (value is null) lua_pushnil(L);
        else TextCache.Push(L, value);
    }

    /// <summary>
    /// Makes a Lua text from raw bytes, which may include zeros, as the length is passed along.
    /// </summary>
    public static void Push(nint L, ReadOnlySpan<byte> bytes)
    {
        // Lua copies the bytes, so they need to be pinned only during this call.
        fixed (byte* start = bytes) lua_pushlstring(L, start, bytes.Length);
    }

    /// <summary>
    /// Chooses by the static type, to avoid boxing for the usual value types. Types without a
    /// branch, such as string, ulong, char and classes, go to PushAny, which looks at the value
    /// itself.
    /// </summary>
    public static void Push<T>(nint L, T value)
    {
        if (typeof(T) == typeof(int)) lua_pushnumber(L, (int)(object)value!);
        else if (typeof(T) == typeof(float)) lua_pushnumber(L, (float)(object)value!);
        else if (typeof(T) == typeof(double)) lua_pushnumber(L, (double)(object)value!);
        else if (typeof(T) == typeof(bool)) lua_pushboolean(L, (bool)(object)value! ? 1 : 0);
        else if (typeof(T) == typeof(long)) Push(L, (long)(object)value!);
        else if (typeof(T) == typeof(byte)) lua_pushnumber(L, (byte)(object)value!);
        else if (typeof(T) == typeof(short)) lua_pushnumber(L, (short)(object)value!);
        else if (typeof(T) == typeof(ushort)) lua_pushnumber(L, (ushort)(object)value!);
        else if (typeof(T) == typeof(uint)) lua_pushnumber(L, (uint)(object)value!);
        else if (typeof(T).IsEnum) lua_pushnumber(L, NumberOf(value));
        else if (typeof(T) == typeof(Vector2)) Push(L, (Vector2)(object)value!);
        else if (typeof(T) == typeof(Vector3)) Push(L, (Vector3)(object)value!);
        else if (typeof(T) == typeof(Vector4)) Push(L, (Vector4)(object)value!);
        else if (typeof(T) == typeof(Quaternion)) Push(L, (Quaternion)(object)value!);
        else if (typeof(T) == typeof(Color)) Push(L, (Color)(object)value!);
        else PushAny(L, value);
    }

    public static void Push(nint L, long value)
    {
        // The longest value, long.MinValue, takes 20 characters, so formatting always fits in 24
        // bytes and its result needs no check.
        var text = stackalloc byte[24];
        value.TryFormat(new Span<byte>(text, 24), out var length, default, CultureInfo.InvariantCulture);
        lua_pushlstring(L, text, length);
    }

    /// <summary>
    /// This and the record overloads below write the value to the shared Scratch memory, from which
    /// a constructor on the script side fills a new record. An error in that constructor is thrown
    /// as a ScriptArgumentException.
    /// </summary>
    public static void Push(nint L, Vector2 value) => PushRecord(L, Records.Vector2, value);

    public static void Push(nint L, Vector3 value) => PushRecord(L, Records.Vector3, value);

    public static void Push(nint L, Vector4 value) => PushRecord(L, Records.Vector4, value);

    public static void Push(nint L, Quaternion value) => PushRecord(L, Records.Quaternion, value);

    public static void Push(nint L, Color value) => PushRecord(L, Records.Color, value);

    /// <summary>
    /// Gives null for anything but an object instead of throwing, so callers can test the result
    /// with a type pattern and word their own error. For a destroyed object the result can be a
    /// Vanished, which fails such a test.
    /// </summary>
    internal static object? ReadObject(nint L, int index)
    {
        if (lua_type(L, index) != LuaApi.Object) return null;
        return ScriptObjects.Find((ObjectMark*)lua_touserdata(L, index));
    }

    /// <summary>
    /// The span points into Lua's memory, so it must be used up while the text is still on the
    /// stack. Callers check for Text first, as lua_tolstring converts numbers in place and gives no
    /// text for other types.
    /// </summary>
    internal static ReadOnlySpan<byte> ReadSpan(nint L, int index)
    {
        nint length;
        var text = lua_tolstring(L, index, &length);
        return new ReadOnlySpan<byte>(text, (int)length);
    }

    /// <summary>
    /// Returns the exception instead of throwing it, so that it can stand in a throw expression.
    /// The index goes along so that the message can name the argument.
    /// </summary>
    internal static ScriptArgumentException Wrong(nint L, int index, string expected) =>
        new($"{expected} expected, got {Describe(L, index)}", index);

    /// <summary>The exception if none of a member's overloads accepts the arguments from an index on.</summary>
    public static ScriptArgumentException NoForm(nint L, int first)
    {
        // With first = 2 and three values on the stack, two are described. If there are no
        // arguments, the top is below first and the maximum keeps the length at 0.
        var given = new string[Math.Max(lua_gettop(L) - first + 1, 0)];
        for (var i = 0; i < given.Length; i++) given[i] = Describe(L, first + i);
        return new ScriptArgumentException($"no form takes ({string.Join(", ", given)})");
    }

    /// <summary>
    /// Checks a value whose type doesn't allow null. Many members accept null all the same, so nil only leads to an error if the
    /// member then fails.
    /// </summary>
    public static T Need<T>(nint L, int index, T? value) where T : class
    {
        // An argument that was left out fails at once; an explicit nil is only noted below, and
        // CauseOf names it if the member then fails because of null.
        if (value is null && lua_type(L, index) < Nil) throw Wrong(L, index, NameOf<T>());
        if (value is null) Lacking = (index, NameOf<T>());
        return value!;
    }

    /// <summary>Called before each call of a member.</summary>
    internal static void ForgetMissingArgument() => Lacking.Place = 0;

    /// <summary>
    /// The exception for the script: the member's own one, or an error about a nil argument that has caused it.
    /// </summary>
    internal static Exception CauseOf(Exception failure) =>
        failure is NullReferenceException or ArgumentNullException && Lacking.Place > 0
            ? new ScriptArgumentException($"{Lacking.Expected} expected, got nil", Lacking.Place) : failure;

    /// <summary>Characters are passed to scripts as codes; scripts may pass a code or a text.</summary>
    private static char ReadLetter(nint L, int index) =>
        lua_type(L, index) == Number ? (char)lua_tonumber(L, index) : ReadText(L, index) is [var letter, ..] ? letter : '\0';

    /// <summary>
    /// Decimal texts and 64-bit records are accepted through ReadWhole. "12" gives 12, but "1.5" is
    /// refused, since only whole numbers are parsed there.
    /// </summary>
    private static double ReadNumber(nint L, int index) =>
        lua_type(L, index) == Number ? lua_tonumber(L, index) : ReadWhole(L, index, "number");

    /// <summary>Reads a name from its text or its number.</summary>
    private static ShaderName ReadName(nint L, int index) =>
        lua_type(L, index) == Text ? ReadText(L, index)! : (int)ReadNumber(L, index);

    /// <summary>
    /// A fraction is cut off toward zero, so 2.9 gives 2.
    /// </summary>
    private static long ReadLong(nint L, int index) =>
        lua_type(L, index) == Number ? (long)lua_tonumber(L, index) : ReadWhole(L, index, "whole number");

    /// <summary>Reads a 64-bit number from a decimal text or from LuaJIT's own type.</summary>
    private static long ReadWhole(nint L, int index, string expected)
    {
        // Only digits after an optional sign are allowed: "-12" is read, while " 12" and "1e3" end
        // in the error below. The bytes are parsed directly, without creating a string.
        if (lua_type(L, index) == Text && long.TryParse(
            ReadSpan(L, index), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number)) return number;
        return IsLong(L, index) ? *(long*)lua_topointer(L, index) : throw Wrong(L, index, expected);
    }

    /// <summary>
    /// The number isn't compared with the enum's members, so combined flags and undefined values
    /// pass.
    /// </summary>
    private static T ReadEnum<T>(nint L, int index)
    {
        var number = (long)ReadNumber(L, index);
        // BitCast demands equal sizes, so the number is first cut to the size of the enum. Only
        // the bits count: -1 becomes the byte 255, which is -1 again in an enum based on sbyte.
        return Unsafe.SizeOf<T>() switch
        {
            1 => Unsafe.BitCast<byte, T>((byte)number),
            2 => Unsafe.BitCast<short, T>((short)number),
            4 => Unsafe.BitCast<int, T>((int)number),
            _ => Unsafe.BitCast<long, T>(number),
        };
    }

    /// <summary>
    /// The counterpart of ReadEnum, with the same integer type for each size. An enum based on
    /// ushort with the value 65535 is passed as -1, and ReadEnum turns that back into the same
    /// bits.
    /// </summary>
    private static long NumberOf<T>(T value) => Unsafe.SizeOf<T>() switch
    {
        1 => Unsafe.BitCast<T, byte>(value),
        2 => Unsafe.BitCast<T, short>(value),
        4 => Unsafe.BitCast<T, int>(value),
        _ => Unsafe.BitCast<T, long>(value),
    };

    /// <summary>
    /// Tries the cheapest and most exact match first and converts only if the value isn't already a
    /// core object of the wanted type.
    /// </summary>
    private static T ReadReference<T>(nint L, int index)
    {
        if (ReadObject(L, index) is T found) return found;
        // The default is null for classes and nullable structures; for other structures nil goes
        // on to the error at the end.
        if (IsNone(L, index) && default(T) is null) return default!;
        // Must come before ReadAny, which would give an int or double for a number, whereas
        // ReadText formats it as text.
        if (typeof(T) == typeof(string)) return (T)(object)ReadText(L, index)!;
        var value = ReadAny(L, index);
        if (value is LuaFunction function && typeof(T).IsAssignableTo(typeof(Delegate))) return (T)(object)function.As(typeof(T));
        // Only Array and IList are served here, as they name no item type to convert to.
        if (value is LuaTable table && IsAnyList(typeof(T))) return (T)(object)table.ToArray();
        // The type must match exactly, without numeric conversion: an int? takes 5, which ReadAny
        // gives as int, but not 5.5, which is a double.
        return value is T other ? other : throw Wrong(L, index, NameOf<T>());
    }

    private static void PushAny(nint L, object? value)
    {
        // The most frequent types come first, in a method of their own, since the others need more preparation of the native
        // stack.
        if (value is null) lua_pushnil(L);
        else if (value is string text) TextCache.Push(L, text);
        else if (value is int number) lua_pushnumber(L, number);
        else PushOther(L, value);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static void PushOther(nint L, object value)
    {
        switch (value)
        {
            case LuaFunction function: function.Push(L); break;
            case LuaTable table: table.Push(L); break;
            case bool flag: Push(L, flag); break;
            case float number: lua_pushnumber(L, number); break;
            case double number: lua_pushnumber(L, number); break;
            case long number: Push(L, number); break;
            case ulong number: Push(L, number.ToString(CultureInfo.InvariantCulture)); break;
            // Must stand before the case for arrays, or bytes would arrive as a table of numbers
            // instead of a text.
            case byte[] bytes: Push(L, bytes.AsSpan()); break;
            case Vector2 vector: Push(L, vector); break;
            case Vector3 vector: Push(L, vector); break;
            case Vector4 vector: Push(L, vector); break;
            case Quaternion turn: Push(L, turn); break;
            case Color color: Push(L, color); break;
            case Enum or byte or sbyte or short or ushort or uint or char:
                lua_pushnumber(L, value is char letter ? letter : Convert.ToDouble(value, CultureInfo.InvariantCulture));
                break;
            // Each item is pushed by its own runtime type, so nested arrays become nested tables.
            // The script gets a copy; PushKept is the way to share an array.
            case Array array: PushArray(L, array.Cast<object?>().ToArray()); break;
            default: LuaState.Live.Objects.Push(L, value); break;
        }
    }

    /// <summary>Whether a table can be passed for the type.</summary>
    private static bool IsList(Type type) => IsAnyList(type) || (type.IsGenericType
        && (type.GetGenericTypeDefinition() == typeof(List<>)
            || (type.IsInterface && type.IsAssignableTo(typeof(IEnumerable)))));

    /// <summary>Whether it is a list without a type for its items.</summary>
    private static bool IsAnyList(Type type) => type == typeof(Array) || type == typeof(IList);

    /// <summary>
    /// Calling with a dot instead of a colon puts some other value, or nothing, in the first place;
    /// hence the hint. For a destroyed object the call was right, so its message leaves the hint
    /// out.
    /// </summary>
    internal static ScriptArgumentException WrongSelf<T>(object? found, string got = "") => new(
        found is Vanished ? $"this {typeof(T).Name} was destroyed"
            : $"{typeof(T).Name} expected as the object{got}; methods are called with a colon");

    /// <summary>
    /// Has a return type only so that Self can use it in an expression. Building the message here
    /// keeps Self small enough to be worth inlining.
    /// </summary>
    private static T RefuseSelf<T>(nint L) => throw WrongSelf<T>(ReadObject(L, 1), ", got " + Describe(L, 1));

    /// <summary>
    /// Uses the words that script authors know for types that have a Lua counterpart. Byte arrays
    /// are tested before other arrays because they are passed as text.
    /// </summary>
    private static string NameOf<T>() =>
        typeof(T) == typeof(string) || typeof(T) == typeof(byte[]) ? "text"
        : typeof(T).IsArray || IsList(typeof(T)) ? "table"
        : typeof(T).IsAssignableTo(typeof(Delegate)) ? "function"
        : typeof(T).Name;

    /// <summary>
    /// Takes any index, even one above the top, which gives "nothing". A record of an unknown type
    /// has a negative kind and falls through to "a foreign value".
    /// </summary>
    private static string Describe(nint L, int index) => lua_type(L, index) switch
    {
        -1 => "nothing",
        Nil => "nil",
        LuaApi.Boolean => "a boolean",
        Number => "a number",
        Text => "a text",
        Table => "a table",
        Function => "a function",
        LuaApi.Object => ReadObject(L, index) switch
        {
            null => "a foreign object",
            Vanished => "a destroyed object",
            var known => known.GetType().Name,
        },
        Record when KindOf(L, index) is var kind and >= 0 => "a " + kind,
        _ => "a foreign value",
    };
}
