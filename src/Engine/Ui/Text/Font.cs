namespace Engine;

public enum FontStyle
{
    Normal,
    Bold,
    Italic,
    BoldItalic,
}

/// <summary>
/// The letters of a TrueType file, the first face of a collection, or a set of pictures. Its measures need no window.
/// </summary>
[Stored]
[ForScripts]
public sealed partial class Font : Asset
{
    /// <summary>The system's own file.</summary>
    public const string SystemFont = "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc";

    private static Font? standard;

    [Stored] private byte[] bytes = [];

    // One up, so that 0 means not yet looked up; characters beyond the basic plane are rare enough to look up each time.
    private ushort[]? advances;
    private FontFile? file;

    public Font() { }

    public Font(byte[] bytes)
    {
        this.bytes = bytes;
        file = new FontFile(bytes);
    }

    /// <summary>What texts without a font of their own use: the system's Chinese font until the game names its own.</summary>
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

    /// <summary>How far the pen moves for a character, in whole units; 0 for one that the font lacks.</summary>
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

    /// <summary>From the top of the highest letters to the bottom of the lowest, in whole units.</summary>
    public int LineHeight(int size) =>
        Pictures.Count > 0 ? size : (int)MathF.Ceiling((File.Ascent + File.Descent) * size / (float)File.UnitsPerEm - 0.25f);

    /// <summary>A letter at a size; null for blanks and for what the font lacks.</summary>
    public LetterPicture? DrawLetter(int character, int pixels)
    {
        if (!Has(character)) return null;
        // The file's size is that of the whole line, not of the letter's square.
        var lineHeight = (int)MathF.Round(pixels * (File.Ascent + File.Descent) / (float)File.UnitsPerEm);
        return File.Draw(character, Math.Max(lineHeight, 1));
    }

    /// <summary>From the top of the highest letters to the base line.</summary>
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
