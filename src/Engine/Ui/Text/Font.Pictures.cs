namespace Engine;

/// <summary>
/// Fonts made of pictures, for numbers that should look like more than numbers. Their letters keep their own colours, dimmed by
/// the text's, and have no outline; the highest one is as high as the text's size.
/// </summary>
public sealed partial class Font
{
    [Stored] private List<PictureLetter> pictures = [];

    private Dictionary<int, Sprite>? pictureOf;
    private float pictureHeight;
    private Texture? pictureTexture;

    /// <summary>All pictures must lie on one texture.</summary>
    public Font(IEnumerable<PictureLetter> letters) => pictures = [.. letters];

    /// <summary>Where texts in this font have their letters from.</summary>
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

    /// <summary>Null for letters from the file.</summary>
    internal Sprite? PictureOf(int character) => Pictures.GetValueOrDefault(character);

    /// <summary>How many units a pixel of the pictures takes.</summary>
    internal float PictureScale(int size) => size / pictureHeight;
}
