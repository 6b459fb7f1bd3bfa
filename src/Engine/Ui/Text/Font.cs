namespace Engine;

[ForScripts]
public enum FontStyle
{
    Normal,
    Bold,
    Italic,
    BoldItalic,
}

/// <summary>
/// The letters of a TrueType file (the first face of a collection), or a set of pictures. Measuring needs no window.
/// </summary>
[Stored]
[ForScripts]
public sealed partial class Font : Asset
{
    /// <summary>The path of the system's font.</summary>
    public const string SystemFont = "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc";

    private static Font? standard;

    [Stored] private byte[] bytes = [];

    // Stored plus one, since 0 means unknown. Characters beyond the basic plane are rare and not stored.
    private ushort[]? advances;
    private FontFile? file;

    public Font() { }

    public Font(byte[] bytes)
    {
        this.bytes = bytes;
        file = new FontFile(bytes);
    }

    /// <summary>The font of texts without one: the system's Chinese font, unless the game sets another.</summary>
    public static Font Standard
    {
        get => standard.IfExists() ?? (standard = new Font(System.IO.File.ReadAllBytes(SystemFont)) { Name = "Standard" });
        set
        {
            standard = value;
            UiText.MeasureAll();
        }
    }

    internal FontFile File => file ??= new FontFile(bytes);

    /// <summary>The distance to the next character in whole units; 0 for a character that the font lacks.</summary>
    public int Advance(int character, int size, FontStyle style = FontStyle.Normal)
    {
        if (Pictures.Count > 0)
            return PictureOf(character) is { } picture ? (int)MathF.Round(picture.Size.X * PictureScale(size)) : 0;
        if (character < ' ') return character == '\t' ? 4 * Advance(' ', size, style) : 0;
        var units = UnitsOf(character);
        if (units <= 0) return 0;
        var advance = units * size / (float)File.UnitsPerEm;
        if (style is FontStyle.Bold or FontStyle.BoldItalic) advance += 2 * GlyphAtlas.BoldReach(size);
        return (int)MathF.Round(advance, MidpointRounding.AwayFromZero);
    }

    public bool Has(int character) => Pictures.Count > 0 ? Pictures.ContainsKey(character) : UnitsOf(character) >= 0;

    /// <summary>The distance from the top of the highest letters to the bottom of the lowest, in whole units.</summary>
    public int LineHeight(int size) =>
        Pictures.Count > 0 ? size : (int)MathF.Ceiling((File.Ascent + File.Descent) * size / (float)File.UnitsPerEm - 0.25f);

    /// <summary>Draws a letter at a size; null for blanks and for characters that the font lacks.</summary>
    public LetterPicture? DrawLetter(int character, int pixels)
    {
        if (!Has(character)) return null;
        // The file's measure is the height of the line, not the letter's size.
        var lineHeight = (int)MathF.Round(pixels * (File.Ascent + File.Descent) / (float)File.UnitsPerEm);
        return File.Draw(character, Math.Max(lineHeight, 1));
    }

    /// <summary>The distance from the top of the highest letters to the base line.</summary>
    internal float Ascent(int size) => Pictures.Count > 0 ? size : File.Ascent * size / (float)File.UnitsPerEm;

    protected override void Release()
    {
        GlyphAtlas.Forget(this);
        (bytes, advances, file) = ([], null, null);
        (pictures, pictureOf) = ([], null);
    }

    private int UnitsOf(int character)
    {
        if ((uint)character > 0xFFFF) return File.AdvanceOf(character);
        advances ??= new ushort[0x10000];
        ref var known = ref advances[character];
        if (known == 0) known = (ushort)(File.AdvanceOf(character) + 2);
        return known - 2;
    }
}
