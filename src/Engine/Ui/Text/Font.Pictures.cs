namespace Engine;

/// <summary>
/// Fonts made of pictures, such as decorated numbers. Letters keep their own colours, multiplied by the text's, and have no
/// outline. The highest picture is as high as the text's size.
/// </summary>
public sealed partial class Font
{
    [Stored] private List<PictureLetter> pictures = [];

    private Dictionary<int, Sprite>? pictureOf;
    private float pictureHeight;
    private Texture? pictureTexture;

    /// <summary>All pictures must be on the same texture.</summary>
    public Font(IEnumerable<PictureLetter> letters) => pictures = [.. letters];

    /// <summary>The texture with the letters of this font.</summary>
    internal Texture Texture => Pictures.Count > 0 ? pictureTexture! : GlyphAtlas.Texture;

    private Dictionary<int, Sprite> Pictures
    {
        get
        {
            if (pictureOf is not null) return pictureOf;
            pictureOf = [];
            foreach (var letter in pictures)
            {
                if (!letter.Picture.Exists()) continue;
                pictureOf[letter.Character] = letter.Picture;
                pictureTexture = letter.Picture.Texture;
                pictureHeight = Math.Max(pictureHeight, letter.Picture.Size.Y);
            }
            return pictureOf;
        }
    }

    /// <summary>Null for letters from the font file.</summary>
    internal Sprite? PictureOf(int character) => Pictures.GetValueOrDefault(character);

    /// <summary>Units for a pixel of the pictures.</summary>
    internal float PictureScale(int size) => size / pictureHeight;
}
