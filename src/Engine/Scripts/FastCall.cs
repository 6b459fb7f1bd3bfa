using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace Engine;

/// <summary>
/// Helpers for generated members with <see cref="FastForScriptsAttribute"/>. Compiled scripts call these with plain values,
/// without using the script's stack.
/// </summary>
public static unsafe class FastCall
{
    private static string problem = "";
    private static byte* text;
    private static int textSize;

    /// <summary>Whether the last call failed, and the length of the text that it returned.</summary>
    internal static int* Status { get; } = (int*)NativeMemory.AllocZeroed(2 * sizeof(int));

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static T Self<T>(void* self) => ScriptObjects.Find((ObjectMark*)self) is T found ? found : Refuse<T>(self);

    public static string? Read(byte* start, nint length) => start is null ? null : TextCache.Read(start, (int)length);

    /// <summary>The text's bytes, valid until the next call.</summary>
    public static byte* Give(string? value)
    {
        if (value is null) return null;
        var longest = Encoding.UTF8.GetMaxByteCount(value.Length) + 1;
        if (longest > textSize) text = (byte*)NativeMemory.Realloc(text, (nuint)(textSize = longest * 2));
        Status[1] = Encoding.UTF8.GetBytes(value, new Span<byte>(text, textSize));
        return text;
    }

    /// <summary>Stores an exception's message, which the script side reads after the call.</summary>
    public static void Fail(Exception exception)
    {
        problem = exception.Message;
        Status[0] = 1;
    }

    private static T Refuse<T>(void* self) => throw LuaStack.WrongSelf<T>(ScriptObjects.Find((ObjectMark*)self));

    /// <summary>Raises the stored error; the argument is the member's name.</summary>
    internal static int Raise(nint L)
    {
        Status[0] = 0;
        throw new ScriptArgumentException($"{LuaStack.ReadText(L, 1)}: {problem}");
    }
}
