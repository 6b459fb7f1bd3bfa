using System.Numerics;
using Engine;

namespace Pack.Art.Painting;

/// <summary>Texts as shapes, which take outlines and colours like all other shapes.</summary>
internal static class Letters
{
    private const int Size = 128;
    private const int Margin = 24;

    /// <summary>A line of text, centred at a point.</summary>
    public static Shape Write(string text, float x, float y, float size, float spacing = 0)
    {
        var advances = text.Select(letter => Font.Standard.Advance(letter, Size) * size / Size + spacing).ToArray();
        var pen = x - (advances.Sum() - spacing) / 2;
        var line = new Shape(static _ => 1e6f);
        for (var i = 0; i < text.Length; i++)
        {
            if (Draw(text[i]) is { } letter) line |= letter.Scaled(size / Size).Moved(pen, y - size * 0.62f);
            pen += advances[i];
        }
        return line;
    }

    /// <summary>The shape of a letter at the full size; its origin is the pen's position at the top of the line.</summary>
    private static Shape? Draw(char character)
    {
        if (Font.Standard.DrawLetter(character, Size) is not { } letter) return null;
        var (width, height) = (letter.Width + 2 * Margin, letter.Height + 2 * Margin);
        var inside = new float[width * height];
        for (var y = 0; y < letter.Height; y++)
            for (var x = 0; x < letter.Width; x++)
                inside[(y + Margin) * width + x + Margin] = letter.Cover[y * letter.Width + x] / 255f;
        var field = Distances(inside, width, height);
        var corner = new Vector2(letter.OffsetX - Margin, letter.OffsetY - Margin);
        return new Shape(p =>
        {
            var at = p - corner - new Vector2(0.5f);
            var held = Vector2.Clamp(at, Vector2.Zero, new Vector2(width - 1.001f, height - 1.001f));
            var (left, top) = ((int)held.X, (int)held.Y);
            var (across, down) = (held.X - left, held.Y - top);
            var place = top * width + left;
            var upper = float.Lerp(field[place], field[place + 1], across);
            var lower = float.Lerp(field[place + width], field[place + width + 1], across);
            return float.Lerp(upper, lower, down) + Vector2.Distance(at, held);
        });
    }

    /// <summary>The distance of each pixel from the letter's edge: positive outside, negative inside.</summary>
    private static float[] Distances(float[] inside, int width, int height)
    {
        var (toInside, toOutside) = (Reach(inside, width, height, 1), Reach(inside, width, height, 0));
        var field = new float[inside.Length];
        // The coverage of a half-covered pixel tells where in it the edge runs.
        for (var i = 0; i < field.Length; i++)
            field[i] = inside[i] is > 0 and < 1 ? 0.5f - inside[i] : toInside[i] > 0 ? toInside[i] - 0.5f : 0.5f - toOutside[i];
        return field;
    }

    /// <summary>
    /// The distance to the nearest pixel inside the letter, or with `side` 0 outside, in two sweeps that
    /// pass on the place of that pixel.
    /// </summary>
    private static float[] Reach(float[] inside, int width, int height, int side)
    {
        var nearest = new (int X, int Y)[inside.Length];
        for (var i = 0; i < inside.Length; i++) nearest[i] = inside[i] >= 0.5f == (side == 1) ? (i % width, i / width)
            : (-9999, -9999);
        for (var sweep = 0; sweep < 2; sweep++)
        {
            var step = sweep == 0 ? 1 : -1;
            for (var n = 0; n < inside.Length; n++)
            {
                var i = sweep == 0 ? n : inside.Length - 1 - n;
                var (x, y) = (i % width, i / width);
                Take(x - step, y);
                Take(x, y - step);
                Take(x - step, y - step);
                Take(x + step, y - step);

                void Take(int fromX, int fromY)
                {
                    if ((uint)fromX >= width || (uint)fromY >= height) return;
                    var other = nearest[fromY * width + fromX];
                    if (Squared(other) < Squared(nearest[i])) nearest[i] = other;
                }

                long Squared((int X, int Y) at) => (long)(at.X - x) * (at.X - x) + (long)(at.Y - y) * (at.Y - y);
            }
        }
        return [.. nearest.Select((at, i) => Vector2.Distance(new Vector2(at.X, at.Y), new Vector2(i % width, i / width)))];
    }
}
