using System.Numerics;

namespace Engine;

/// <summary>
/// The position of a drawn letter in the atlas, in pixels. The offset leads from the pen at the line's top to the picture's upper
/// left.
/// </summary>
internal readonly record struct Glyph(short X, short Y, short Width, short Height, short OffsetX, short OffsetY)
{
    public bool IsEmpty => Width == 0;
}

/// <summary>
/// A texture with all letters drawn so far, for all fonts: shapes in the first channel, outlines in the second. Letters are drawn
/// at their first use. When the texture is full, it is cleared and, if possible, enlarged, and all texts request their letters
/// again.
/// </summary>
internal static class GlyphAtlas
{
    private const int FirstSize = 1024;
    private const int LargestSize = 4096;

    /// <summary>The largest size at which letters are drawn; larger ones are scaled up.</summary>
    public const int MostPixels = 256;

    private static readonly Dictionary<(Font Font, int Character, int Pixels, bool IsBold), Glyph> Known = [];
    private static readonly HashSet<(short X, short Y)> Outlined = [];
    private static readonly Dictionary<int, Shelf> Shelves = [];
    private static int nextShelf;

    private struct Shelf
    {
        public int X, Y;
    }

    public static Texture Texture { get; private set; } = CreateTexture(FirstSize);

    /// <summary>How much bold letters are widened on each side, in units.</summary>
    public static float BoldReach(float size) => size / 48;

    /// <summary>The width of the outline, in pixels.</summary>
    public static float OutlineReach(int pixels) => Math.Clamp(pixels / 16f, 1, 6);

    /// <summary>
    /// The space around a letter: room for the outline, and an empty pixel that keeps out the neighbours when the texture is
    /// interpolated.
    /// </summary>
    public static int Margin(int pixels) => (int)MathF.Ceiling(OutlineReach(pixels)) + 1;

    public static Glyph Find(Font font, int character, int pixels, bool isBold, bool isOutlined)
    {
        pixels = Math.Max(pixels, 1);
        if (!Known.TryGetValue((font, character, pixels, isBold), out var glyph))
        {
            glyph = Draw(font, character, pixels, isBold);
            Known[(font, character, pixels, isBold)] = glyph;
        }
        if (isOutlined && !glyph.IsEmpty && Outlined.Add((glyph.X, glyph.Y)))
        {
            DrawOutline(glyph, OutlineReach(pixels));
            Texture.PixelsChanged(glyph.X, glyph.Y, glyph.Width, glyph.Height);
        }
        return glyph;
    }

    public static void Forget(Font font)
    {
        foreach (var key in Known.Keys.Where(k => k.Font == font).ToList()) Known.Remove(key);
    }

    private static Texture CreateTexture(int size) =>
        new(size, size, new byte[size * size * 4]) { Name = "Glyphs", KeepsPixels = true };

    private static Glyph Draw(Font font, int character, int pixels, bool isBold)
    {
        if (font.DrawLetter(character, pixels) is not { } letter) return default;
        var margin = Margin(pixels);
        var (width, height) = (letter.Width + 2 * margin, letter.Height + 2 * margin);
        var (x, y) = Place(width, height);
        var target = Texture.Pixels!;
        for (var row = 0; row < letter.Height; row++)
        {
            var at = ((y + margin + row) * Texture.Width + x + margin) * 4;
            foreach (var value in letter.Cover.AsSpan(row * letter.Width, letter.Width))
            {
                target[at] = value;
                at += 4;
            }
        }
        var glyph = new Glyph((short)x, (short)y, (short)width, (short)height,
            (short)(letter.OffsetX - margin), (short)(letter.OffsetY - margin));
        if (isBold) Thicken(glyph, Math.Max((int)MathF.Round(2 * BoldReach(pixels)), 1));
        Texture.PixelsChanged(x, y, width, height);
        return glyph;
    }

    /// <summary>Finds room in a row of that height, or starts a new row.</summary>
    private static (int X, int Y) Place(int width, int height)
    {
        var shelfHeight = (height + 3) / 4 * 4;
        if (!Shelves.TryGetValue(shelfHeight, out var shelf) || shelf.X + width > Texture.Width)
        {
            if (nextShelf + shelfHeight > Texture.Height) StartAgain();
            shelf = new Shelf { Y = nextShelf };
            nextShelf += shelfHeight;
        }
        var place = (shelf.X, shelf.Y);
        shelf.X += width;
        Shelves[shelfHeight] = shelf;
        return place;
    }

    private static void StartAgain()
    {
        var size = Math.Min(Texture.Width * 2, LargestSize);
        Texture.Destroy();
        Texture = CreateTexture(size);
        Known.Clear();
        Outlined.Clear();
        Shelves.Clear();
        nextShelf = 0;
        UiText.RedrawAll();
    }

    /// <summary>Widens vertical strokes by whole pixels, which keeps their edges sharp.</summary>
    private static void Thicken(Glyph glyph, int by)
    {
        Span<byte> row = stackalloc byte[glyph.Width];
        for (var y = 0; y < glyph.Height; y++)
        {
            var start = ((glyph.Y + y) * Texture.Width + glyph.X) * 4;
            for (var x = 0; x < glyph.Width; x++) row[x] = Texture.Pixels![start + x * 4];
            for (var x = 0; x < glyph.Width; x++)
                for (var from = Math.Max(x - (by + 1) / 2, 0); from <= Math.Min(x + by / 2, glyph.Width - 1); from++)
                    Texture.Pixels![start + x * 4] = Math.Max(Texture.Pixels[start + x * 4], row[from]);
        }
    }

    /// <summary>Fills the second channel with the letter's shape from the first one, widened on all sides.</summary>
    private static void DrawOutline(Glyph glyph, float reach)
    {
        var pixels = Texture.Pixels!;
        var stride = Texture.Width * 4;
        var rim = (int)MathF.Ceiling(reach);
        Span<byte> shape = new byte[glyph.Width * glyph.Height];
        for (var y = 0; y < glyph.Height; y++)
            for (var x = 0; x < glyph.Width; x++)
                shape[y * glyph.Width + x] = pixels[(glyph.Y + y) * stride + (glyph.X + x) * 4];
        for (var dy = -rim; dy <= rim; dy++)
        {
            for (var dx = -rim; dx <= rim; dx++)
            {
                var weight = (int)(256 * Math.Clamp(reach + 1 - new Vector2(dx, dy).Length(), 0, 1));
                if (weight == 0) continue;
                for (var y = Math.Max(0, -dy); y < Math.Min(glyph.Height, glyph.Height - dy); y++)
                {
                    var source = shape.Slice(y * glyph.Width, glyph.Width);
                    var at = (glyph.Y + y + dy) * stride + (glyph.X + dx) * 4 + 1;
                    for (var x = Math.Max(0, -dx); x < Math.Min(glyph.Width, glyph.Width - dx); x++)
                    {
                        var value = (byte)(source[x] * weight >> 8);
                        ref var target = ref pixels[at + x * 4];
                        if (value > target) target = value;
                    }
                }
            }
        }
    }
}
