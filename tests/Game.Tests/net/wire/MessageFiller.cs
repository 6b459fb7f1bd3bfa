/*
 * Walks the public instance fields of an object and of the records and arrays inside it. `Fill`
 * sets them through `Value`, which calls `Fill` again for a nested record. `Difference` descends
 * in the same way and stops at the first mismatch, which it reports with its path.
 */
using System.Reflection;

namespace Game.Tests.Net.Wire;

/// <summary>
/// Fills messages with random values and compares two of them. Uses reflection, to be independent of the codec's field lists.
/// </summary>
internal static class MessageFiller
{
    /// <summary>
    /// The texts cover the empty string, characters of one to four bytes in UTF-8, a format
    /// placeholder and a length above 255.
    /// </summary>
    private static readonly string[] s_texts = ["", "a", "青石镇", "naïve {0}", "𝄞 beyond the first plane", new('x', 300)];

    /// <summary>
    /// Changes the given object and returns the same one. `depth` is 0 for the message and grows by
    /// one for each nested record, but not for an array.
    /// </summary>
    public static object Fill(object filled, Random random, int depth = 0)
    {
        foreach (var field in filled.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public))
        {
            field.SetValue(filled, Value(field.FieldType, random, depth));
        }

        return filled;
    }

    /// <summary>Where the second object differs from the first, or null.</summary>
    public static string? Difference(object? a, object? b, string path = "")
    {
        // Null equals only null, so an empty array that became null is a difference.
        if (a is null || b is null) return ReferenceEquals(a, b) ? null : $"{path}: {a ?? "null"} became {b ?? "null"}";
        if (a.GetType() != b.GetType()) return $"{path}: {a.GetType()} became {b.GetType()}";
        if (a is Array first && b is Array second)
        {
            if (first.Length != second.Length) return $"{path}: {first.Length} elements became {second.Length}";
            return Enumerable.Range(0, first.Length)
                .Select(i => Difference(first.GetValue(i), second.GetValue(i), $"{path}[{i}]"))
                .FirstOrDefault(difference => difference != null);
        }

        // `Equals` treats two NaN values as equal, which `==` would not.
        if (a is not IWireObject) return a.Equals(b) ? null : $"{path}: {a} became {b}";
        return a.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public)
            .Select(field => Difference(field.GetValue(a), field.GetValue(b), $"{path}.{field.Name}"))
            .FirstOrDefault(difference => difference != null);
    }

    private static object? Value(Type type, Random random, int depth)
    {
        if (type.IsArray)
        {
            // Arrays get 0 to 3 elements. From depth 4 on they stay empty and records stay null,
            // which ends the recursion for types that contain themselves.
            var array = Array.CreateInstance(type.GetElementType()!, depth > 3 ? 0 : random.Next(4));
            for (var i = 0; i < array.Length; i++) array.SetValue(Value(type.GetElementType()!, random, depth), i);
            return array;
        }

        if (type == typeof(bool)) return random.Next(2) == 1;
        // The casts keep the low bits, so a `short` can be negative although `Next()` never is. An
        // `int` needs explicit limits for that.
        if (type == typeof(byte)) return (byte)random.Next();
        if (type == typeof(short)) return (short)random.Next();
        if (type == typeof(int)) return random.Next(int.MinValue, int.MaxValue);
        if (type == typeof(long)) return random.NextInt64(long.MinValue, long.MaxValue);
        if (type == typeof(float)) return random.NextSingle() * 1000 - 500;
        if (type == typeof(string)) return s_texts[random.Next(s_texts.Length)];
        // The client never sends a `p_msg`, and the server encodes it in a format of its own.
        return type == typeof(p_msg) || depth > 3 ? null : Fill(Activator.CreateInstance(type)!, random, depth + 1);
    }
}
