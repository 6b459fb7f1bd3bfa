using System.Globalization;
using System.Security.Cryptography;

namespace GameUpdate;

/// <summary>A row of a file list: the file's key, its name with a tag, and its size in bytes.</summary>
internal readonly record struct PatchFile(string Key, string Name, int Size)
{
    private const int DigestLength = 32;

    /// <summary>Reads a row; false if the size is no number or is impossible.</summary>
    public static bool TryRead(string[] row, out PatchFile file)
    {
        var isSound = int.TryParse(row[2], NumberStyles.AllowTrailingWhite, CultureInfo.InvariantCulture, out var size);
        file = new PatchFile(row[0], row[1], size);
        return isSound;
    }

    /// <summary>Checks a file's content. Most tags are the MD5 of the content; for others only the size is checked.</summary>
    public bool IsMadeOf(ReadOnlySpan<byte> bytes)
    {
        if (bytes.Length != Size) return false;
        var tag = Path.GetFileNameWithoutExtension(Name.AsSpan(Name.LastIndexOf('_') + 1));
        return tag.Length != DigestLength || tag.ContainsAnyExcept("0123456789abcdefABCDEF")
            || tag.Equals(Convert.ToHexString(MD5.HashData(bytes)), StringComparison.OrdinalIgnoreCase);
    }
}
