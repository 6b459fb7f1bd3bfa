using System.Globalization;
using System.Security.Cryptography;

namespace GameUpdate;

/// <summary>A file as a file list names it: by its key, its tagged name and its size in bytes.</summary>
internal readonly record struct PatchFile(string Key, string Name, int Size)
{
    private const int DigestLength = 32;

    /// <summary>False when the size is no number, or one that no file of the client has.</summary>
    public static bool TryRead(string[] row, out PatchFile file)
    {
        var isSound = int.TryParse(row[2], NumberStyles.AllowTrailingWhite, CultureInfo.InvariantCulture, out var size);
        file = new PatchFile(row[0], row[1], size);
        return isSound;
    }

    /// <summary>Whether these are its bytes. Most tags are the MD5 of the content; others say nothing.</summary>
    public bool IsMadeOf(ReadOnlySpan<byte> bytes)
    {
        if (bytes.Length != Size) return false;
        var tag = Path.GetFileNameWithoutExtension(Name.AsSpan(Name.LastIndexOf('_') + 1));
        return tag.Length != DigestLength || tag.ContainsAnyExcept("0123456789abcdefABCDEF")
            || tag.Equals(Convert.ToHexString(MD5.HashData(bytes)), StringComparison.OrdinalIgnoreCase);
    }
}
