using System.Buffers.Binary;
using static StbTrueTypeSharp.StbTrueType;

namespace Engine;

/// <summary>A TrueType or OpenType file: its characters with their widths and shapes, and the line's height.</summary>
internal sealed class FontFile
{
    private const uint CollectionTag = 0x74746366;

    private readonly byte[] bytes;
    private readonly int metrics;
    private readonly int metricCount;
    private readonly int characters;
    private readonly int characterFormat;

    /// <summary>Reads the file, or the first face of a collection.</summary>
    public FontFile(byte[] file)
    {
        try
        {
            bytes = OnlyFirstFace(file);
            UnitsPerEm = U16(Table("head") + 18);
            var header = Table("hhea");
            Ascent = (short)U16(header + 4);
            Descent = -(short)U16(header + 6);
            metricCount = U16(header + 34);
            metrics = Table("hmtx");
            (characters, characterFormat) = FindCharacterTable(Table("cmap"));
        }
        catch (Exception exception) when (exception is ArgumentException or IndexOutOfRangeException)
        {
            throw new InvalidDataException("This is no font file, or a damaged one.", exception);
        }
        if (UnitsPerEm == 0 || metricCount == 0) throw new InvalidDataException("The font has no measures.");
    }

    public int UnitsPerEm { get; }

    public int Ascent { get; }

    /// <summary>The distance of the lowest letters below the base line; positive.</summary>
    public int Descent { get; }

    /// <summary>The distance to the next character, in the font's own units; -1 for a character that the font lacks.</summary>
    public int AdvanceOf(int character)
    {
        try
        {
            var glyph = characterFormat == 4 ? GlyphInSegments(character) : GlyphInGroups(character);
            return glyph == 0 ? -1 : U16(metrics + 4 * Math.Min(glyph, metricCount - 1));
        }
        catch (ArgumentException)
        {
            return -1;
        }
    }

    /// <summary>Draws a letter for a line height in pixels; null for blanks.</summary>
    public unsafe LetterPicture? Draw(int character, int lineHeight)
    {
        fixed (byte* file = bytes)
        {
            // Created here, since it points into the file, which only has a fixed address within this block.
            var outlines = new stbtt_fontinfo();
            if (stbtt_InitFont(outlines, file, 0) == 0) return null;
            var scale = stbtt_ScaleForPixelHeight(outlines, lineHeight);
            int width, height, x, y;
            var drawn = stbtt_GetCodepointBitmap(outlines, scale, scale, character, &width, &height, &x, &y);
            if (drawn is null) return null;
            var cover = new Span<byte>(drawn, width * height).ToArray();
            stbtt_FreeBitmap(drawn, null);
            return new LetterPicture(width, height, x, y + (int)(Ascent * scale), cover);
        }
    }

    /// <summary>
    /// Faces of a collection share a file, and their tables' offsets start at its beginning, so only the first directory must be
    /// moved there.
    /// </summary>
    private static byte[] OnlyFirstFace(byte[] file)
    {
        if (BinaryPrimitives.ReadUInt32BigEndian(file) != CollectionTag) return file;
        var directory = BinaryPrimitives.ReadInt32BigEndian(file.AsSpan(12));
        var size = 12 + 16 * BinaryPrimitives.ReadUInt16BigEndian(file.AsSpan(directory + 4));
        var face = (byte[])file.Clone();
        file.AsSpan(directory, size).CopyTo(face);
        return face;
    }

    private int U16(int at) => BinaryPrimitives.ReadUInt16BigEndian(bytes.AsSpan(at));

    private int U32(int at) => BinaryPrimitives.ReadInt32BigEndian(bytes.AsSpan(at));

    private int Table(string tag)
    {
        var count = U16(4);
        for (var entry = 12; entry < 12 + 16 * count; entry += 16)
            if (bytes[entry] == tag[0] && bytes[entry + 1] == tag[1] && bytes[entry + 2] == tag[2] && bytes[entry + 3] == tag[3])
                return U32(entry + 8);
        throw new InvalidDataException($"The font has no table \"{tag}\".");
    }

    /// <summary>Finds the character table. Format 12 holds all characters, format 4 those of the basic plane.</summary>
    private (int Place, int Format) FindCharacterTable(int table)
    {
        var found = (Place: 0, Format: 0);
        for (var i = 0; i < U16(table + 2); i++)
        {
            var place = table + U32(table + 8 + 8 * i);
            var platform = U16(table + 4 + 8 * i);
            var format = U16(place);
            if (platform is 0 or 3 && format is 4 or 12 && format > found.Format) found = (place, format);
        }
        return found.Format > 0 ? found : throw new InvalidDataException("The font has no table of Unicode characters.");
    }

    private int GlyphInSegments(int character)
    {
        if (character > 0xFFFF) return 0;
        var twice = U16(characters + 6);
        var (low, high) = (0, twice / 2 - 1);
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (U16(characters + 14 + 2 * middle) < character) low = middle + 1;
            else high = middle;
        }
        var start = characters + 16 + twice + 2 * low;
        if (U16(start) > character || U16(characters + 14 + 2 * low) < character) return 0;
        var offset = U16(start + 2 * twice);
        var shift = U16(start + twice);
        if (offset == 0) return character + shift & 0xFFFF;
        var glyph = U16(start + 2 * twice + offset + 2 * (character - U16(start)));
        return glyph == 0 ? 0 : glyph + shift & 0xFFFF;
    }

    private int GlyphInGroups(int character)
    {
        var (low, high) = (0, U32(characters + 12) - 1);
        while (low <= high)
        {
            var middle = (low + high) / 2;
            var group = characters + 16 + 12 * middle;
            if (character < U32(group)) high = middle - 1;
            else if (character > U32(group + 4)) low = middle + 1;
            else return U32(group + 8) + character - U32(group);
        }
        return 0;
    }
}
