/*
 * Paints what the hero choice shows: two lines of text and a strength chart per hero, plus a
 * podium. AddTo walks through Heroes and names the sprites by position from 1, so reordering that
 * table changes which hero a sprite describes. InterfaceRecipes calls Podium separately with the
 * same element colours.
 */
using System.Numerics;
using Engine;
using Pack.Art.Painting;

namespace Pack.Art.Interface;

/// <summary>The pictures that describe the heroes while the player chooses one.</summary>
internal static class HeroSheets
{
    private static readonly string[] Talents = ["攻", "防", "速", "术", "命"];

    /// <summary>
    /// Marks are shares of the chart's full radius in the order of Talents, so the first hero has
    /// 0.85 for "攻" and 0.6 for "防". Talent reads five of them.
    /// </summary>
    private static readonly (string First, string Second, Color Color, float[] Marks)[] Heroes =
    [
        ("青锋三尺，进退如风", "近身快剑，善破护甲", Ink.Elements[0], [0.85f, 0.6f, 0.9f, 0.35f, 0.65f]),
        ("一灯如豆，可燎千山", "火术远攻，善烧群敌", Ink.Elements[2], [0.7f, 0.35f, 0.5f, 0.95f, 0.45f]),
    ];

    public static Atlas AddTo(Atlas atlas)
    {
        for (var i = 0; i < Heroes.Length; i++)
        {
            var (first, second, color, marks) = Heroes[i];
            atlas.Add($"desc_hero_{i + 1}", new Picture(320, 84)
                .Fill(Letters.Write(first, 160, 22, 32) | Letters.Write(second, 160, 64, 26), Ink.Text));
            atlas.Add($"ability_{i + 1}", Talent(marks, color));
        }
        return atlas;
    }

    /// <summary>The podium below the chosen hero.</summary>
    public static Picture Podium(Color color)
    {
        // The foot is wider and reaches down to y = 156 while the top ends at 130, so the part
        // left uncovered looks like the podium's side.
        var (top, foot) = (Shape.Oval(256, 70, 480, 120), Shape.Oval(256, 92, 500, 128));
        return new Picture(512, 160).Fill(foot, Brush.Down(60, Palette.DarkStone, 156, Ink.Deep))
            .Fill(top, Brush.Round(256, 60, 240, Palette.PaleStone, Palette.Stone))
            .Fill(top.Grown(-14).Outline(3), Ink.Gold).Fill(Shape.Oval(256, 70, 300, 72), color.Faded(0.45f), 50);
    }

    /// <summary>A chart of five strengths on five rays.</summary>
    private static Picture Talent(float[] marks, Color color)
    {
        const float middle = 96, reach = 66;
        var picture = new Picture(192, 192);
        foreach (var ring in new[] { 1, 0.66f, 0.33f })
            picture.Fill(Star(_ => ring).Outline(1.5f), Ink.Gold.Faded(ring == 1 ? 0.9f : 0.35f));
        picture.Fill(Star(i => marks[i]), color.Faded(0.65f)).Fill(Star(i => marks[i]).Outline(2), color.Lit(0.4f));
        for (var i = 0; i < Talents.Length; i++)
        {
            // A length of 1.24 puts the label about 82 pixels from the centre, outside the outer
            // ring at 66.
            var name = Tip(i, 1.24f);
            picture.Fill(Letters.Write(Talents[i], name.X, name.Y, 22), Ink.Text);
        }
        return picture;

        Shape Star(Func<int, float> lengthOf) => Shape.Polygon([.. Enumerable.Range(0, 5).Select(i => Tip(i, lengthOf(i)))]);

        Vector2 Tip(int ray, float length)
        {
            // Ray 0 points straight up and the others follow clockwise in steps of 72 degrees. The
            // centre is at (96, 100), so ray 0 with length 1 ends at (96, 34).
            var (sin, cos) = MathF.SinCos(ray * MathF.Tau / 5);
            return new(middle + sin * length * reach, middle + 4 - cos * length * reach);
        }
    }
}
