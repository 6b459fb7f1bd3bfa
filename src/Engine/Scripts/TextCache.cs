using System.Text;

namespace Engine;

/// <summary>
/// Scripts hand over the same names again and again. The last text at each place of this table is kept with its bytes, so that it
/// need not be decoded again, nor leave garbage.
/// </summary>
internal static unsafe class TextCache
{
    private const int Places = 1024;
    private const int LongestKept = 64;

    private static readonly (byte[] Bytes, string Text)[] Kept = new (byte[], string)[Places];

    public static string Read(byte* start, int length)
    {
        var bytes = new ReadOnlySpan<byte>(start, length);
        if (length == 0) return "";
        if (length > LongestKept) return Encoding.UTF8.GetString(bytes);
        // A script's equal texts lie at one address.
        ref var kept = ref Kept[((nint)start >> 4 ^ length) & (Places - 1)];
        if (kept.Text is not null && bytes.SequenceEqual(kept.Bytes)) return kept.Text;
        kept = (bytes.ToArray(), Encoding.UTF8.GetString(bytes));
        return kept.Text;
    }
}
