using Pack.Art.Painting;

namespace Pack.Art.Interface;

/// <summary>The game's name as it stands on every title: warm letters with a small seal.</summary>
internal static class Wordmark
{
    /// <summary>Writes the name, centred at a point.</summary>
    public static Picture WriteName(this Picture picture, float x, float y, float size)
    {
        var unit = size / 132;
        var words = Letters.Write("青石镇", x, y, size, 18 * unit);
        picture.Fill(words.Moved(0, 5 * unit), Ink.Deep.Faded(0.4f), 26 * unit)
            .Fill(words.Grown(1.5f * unit), Palette.DarkWood.Faded(0.85f))
            .Fill(words, Brush.Down(y - 60 * unit, Ink.Text, y + 60 * unit, Palette.Gold));
        return picture.Seal(x + 262 * unit, y + 28 * unit, 46 * unit);
    }

    /// <summary>A red seal, as if stamped a little unevenly.</summary>
    private static Picture Seal(this Picture picture, float x, float y, float width)
    {
        var tall = width * 1.72f;
        var form = Shape.Box(x - width / 2, y - tall / 2, width, tall, width * 0.14f);
        var worn = new Brush(p => Palette.Lantern.Lit(-0.08f).Faded(0.95f + 0.04f * MathF.Sin(p.X * 0.9f + p.Y * 0.37f)));
        return picture.Fill(form, worn).Fill(form.Grown(-width * 0.08f).Outline(width * 0.035f), Ink.Text.Faded(0.75f))
            .Fill(Letters.Write("灯", x, y - width * 0.38f, width * 0.7f), Ink.Text)
            .Fill(Letters.Write("火", x, y + width * 0.4f, width * 0.7f), Ink.Text);
    }

    /// <summary>The name on a transparent background, for panels that show it over a scene.</summary>
    public static Picture Alone() => new Picture(640, 208).WriteName(304, 100, 132);
}
