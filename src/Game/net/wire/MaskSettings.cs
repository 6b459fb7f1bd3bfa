using System.Globalization;

namespace Client;

/// <summary>Reads the mask that hides the bytes on the wire: 128 bytes in hexadecimal, "#" begins a comment.</summary>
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
        for (var i = 0; i < words.Length; i++)
        {
            if (words.Length != Size || !byte.TryParse(words[i], NumberStyles.HexNumber, CultureInfo.InvariantCulture, out mask[i]))
            {
                throw new InvalidDataException($"{path} must hold {Size} bytes in hexadecimal; it has {words.Length} words.");
            }
        }

        return mask;
    }
}
