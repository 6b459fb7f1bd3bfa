/*
 * Splits a settings file into words and parses them in order, accepting it only if the count is
 * exact and each word parses.
 */
using System.Globalization;

namespace Client;

/// <summary>Reads the mask that hides the bytes on the wire: 128 bytes in hexadecimal, with comments after "#".</summary>
internal static class MaskSettings
{
    public const int Size = 128;

    public static string DefaultPath => Path.Combine(AppContext.BaseDirectory, "settings", "mask.txt");

    public static byte[] Read(string path)
    {
        var words = File.ReadLines(path)
            .SelectMany(line => line.Split('#')[0].Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries))
            .ToArray();
        var mask = new byte[Size];
        var read = 0;
        // The bound keeps extra words from indexing past the array; a word such as "1FF" overflows
        // a byte and ends the loop.
        while (read < Math.Min(words.Length, Size) && byte.TryParse(words[read], NumberStyles.HexNumber, null, out mask[read]))
        {
            read++;
        }

        // With 130 valid words, the error names word 129.
        return read == Size && words.Length == Size
            ? mask
            : throw new InvalidDataException($"{path} must hold {Size} bytes in hexadecimal. Word {read + 1} is not right.");
    }
}
