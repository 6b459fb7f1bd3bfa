using System.Runtime.CompilerServices;
using System.Text;
using static Engine.LuaApi;

namespace Engine;

/// <summary>
/// Caches texts that scripts pass repeatedly. Each entry holds the last text with its bytes, so that it needn't be decoded or
/// allocated again.
/// </summary>
internal static unsafe class TextCache
{
    private const int Places = 1024;
    private const int LongestKept = 64;

    private static readonly (byte[] Bytes, string Text)[] Kept = new (byte[], string)[Places];

    // Recently pushed texts, with a reference to the script's text from the second push on.
    private static readonly (string? Text, int Reference)[] Pushed = new (string?, int)[256];

    /// <summary>Pushes a text. One that the core passes repeatedly, such as an event's name, isn't encoded again.</summary>
    public static void Push(nint L, string text)
    {
        ref var kept = ref Pushed[RuntimeHelpers.GetHashCode(text) & 255];
        if (!ReferenceEquals(kept.Text, text))
        {
            if (kept.Reference != 0) luaL_unref(L, Registry, kept.Reference);
            kept = (text, 0);
            Encode(L, text);
        }
        else if (kept.Reference == 0)
        {
            Encode(L, text);
            lua_pushvalue(L, -1);
            kept.Reference = luaL_ref(L, Registry);
        }
        else
        {
            lua_rawgeti(L, Registry, kept.Reference);
        }
    }

    /// <summary>Must be called for each new script state, to which the references belong.</summary>
    public static void Forget() => Array.Clear(Pushed);

    private static void Encode(nint L, string text)
    {
        var longest = Encoding.UTF8.GetMaxByteCount(text.Length);
        var bytes = longest <= 512 ? stackalloc byte[longest] : new byte[longest];
        fixed (byte* start = bytes) lua_pushlstring(L, start, Encoding.UTF8.GetBytes(text, bytes));
    }

    public static string Read(byte* start, int length)
    {
        var bytes = new ReadOnlySpan<byte>(start, length);
        if (length == 0) return "";
        if (length > LongestKept) return Encoding.UTF8.GetString(bytes);
        // Equal texts of a script have the same address.
        ref var kept = ref Kept[((nint)start >> 4 ^ length) & (Places - 1)];
        if (kept.Text is not null && bytes.SequenceEqual(kept.Bytes)) return kept.Text;
        kept = (bytes.ToArray(), Encoding.UTF8.GetString(bytes));
        return kept.Text;
    }
}
