/*
 * Paints item icons from a table of shapes. A row holds a main form and a detail, each with a
 * colour, and AddTo gives the rows the same glow, shadow, rim and shading, so a new item needs
 * just a row. Coordinates refer to a picture of 80 by 80 pixels.
 */
using Engine;
using Pack.Art.Painting;

namespace Pack.Art.Interface;

/// <summary>The icons of items, by the ids of goods, equipment and gems.</summary>
internal static class Items
{
    /// <summary>
    /// Quality is an index into Ink.Qualities and must be from 0 to 4; it sets the colour of the
    /// glow. The id becomes part of the sprite's name, such as "item_101".
    /// </summary>
    private static readonly (int Id, int Quality, Shape Form, Color Color, Shape Detail, Color DetailColor)[] All =
    [
        (1, 0, Shape.Circle(40, 40, 21) - Shape.Box(34, 34, 12, 12), Palette.Gold, Shape.Circle(40, 40, 17)
            .Outline(1.5f), Palette.DarkWood),
        (2, 0, Gourd(), Palette.Lantern, Shape.Box(35, 14, 10, 8, 2) | Shape.Line(30, 38, 50, 38, 3), Palette.Gold),
        (3, 1, Shape.Box(24, 34, 32, 28, 8) | Shape.Box(34, 22, 12, 14, 3), Palette.Water, SkillIcons.Flame(40, 51, 5, 11),
            Palette.Gold),
        (4, 0, SkillIcons.Flame(40, 48, 17, 34), Palette.Gold, SkillIcons.Flame(40, 53, 8, 16), Ink.Text),
        (101, 1, Blade(0), Palette.PaleStone, Hilt(0), Palette.Wood),
        (102, 2, SkillIcons.Lantern(48, 30, 0.9f), Palette.Lantern, Shape.Line(18, 64, 42, 16, 4), Palette.Wood),
        (103, 2, Blade(2), Palette.Water.Lit(0.35f), Hilt(2), Palette.Gold),
        (104, 1, Shape.Polygon(new(44, 8), new(58, 16), new(58, 34), new(46, 38), new(41, 22)), Palette.PaleStone.Lit(0.25f),
            Shape.Line(16, 70, 44, 32, 4) | Shape.Circle(43, 35, 4), Palette.Wood),
        (201, 2, Shape.Polygon(new(40, 14), new(62, 32), new(52, 62), new(28, 62), new(18, 32)), Palette.Water,
            Shape.Line(40, 14, 40, 62, 1) | Shape.Line(18, 32, 62, 32, 1) | Shape.Line(40, 14, 28, 32, 1)
                | Shape.Line(40, 14, 52, 32, 1), Ink.Text),
    ];

    public static Atlas AddTo(Atlas atlas)
    {
        foreach (var (id, quality, form, color, detail, detailColor) in All)
        {
            var shine = Ink.Qualities[quality];
            // Shadow and rim use the union of form and detail, so the dark rim runs around the
            // whole item and not between its parts. The detail comes last because it lies on top
            // of the form.
            atlas.Add($"item_{id}", new Picture(80, 80).Fill(Shape.Circle(40, 40, 20), shine.Faded(0.55f), 38)
                .Fill((form | detail).Moved(0, 3), Ink.Deep.Faded(0.6f), 7)
                .Fill((form | detail).Grown(1.8f), Ink.Deep.Faded(0.8f))
                    .Fill(form, Brush.Down(12, color.Lit(0.35f), 68, color.Lit(-0.3f))).Fill(detail, detailColor));
        }
        return atlas;
    }

    private static Shape Gourd() => Shape.Circle(40, 50, 16) | Shape.Circle(40, 29, 10);

    /// <summary>
    /// Drawn upright with the tip at (40, 8), then turned clockwise to point to the upper right.
    /// Half of the extra width goes to each side: 0 gives 10 pixels at the shoulder, 2 gives 14.
    /// </summary>
    private static Shape Blade(float wide) =>
        Shape.Polygon(new(40, 8), new(45 + wide, 15), new(44 + wide, 52), new(36 - wide, 52), new(35 - wide, 15))
        .Turned(42, 40, 40);

    /// <summary>
    /// The guard starts at y = 52, where the blade ends. Angle and pivot must equal those in Blade,
    /// or the two come apart.
    /// </summary>
    private static Shape Hilt(float wide) =>
        (Shape.Box(28 - wide, 52, 24 + 2 * wide, 5, 2) | Shape.Line(40, 57, 40, 68, 5) | Shape.Circle(40, 71, 3.5f))
        .Turned(42, 40, 40);
}
