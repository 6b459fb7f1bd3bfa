/*
 * Paints chat faces and lanterns into an atlas. Face supplies the shaded disc and takes the
 * features as one united shape, while Lantern draws a frame from an angle and a scale. AddTo and
 * AddSwayTo share SwayOf, so both sets of lantern frames move alike.
 */
using Engine;
using Pack.Art.Painting;

namespace Pack.Art.Interface;

/// <summary>The emoticons of the chat, and a small swaying lantern.</summary>
internal static class Faces
{
    public static Atlas AddTo(Atlas atlas)
    {
        var eyes = Shape.Oval(23, 28, 7, 10) | Shape.Oval(41, 28, 7, 10);
        // Arc angles start at the top, so 115 to 245 is centred on the bottom and curves as a
        // smile; the frown below uses -55 to 55.
        var smile = Shape.Arc(32, 32, 14, 115, 245, 4);
        atlas.Add("emoji_smile", Face(Palette.Gold, eyes | smile));
        atlas.Add("emoji_laugh", Face(Palette.Gold, Shape.Arc(23, 31, 6, -75, 75, 4) | Shape.Arc(41, 31, 6, -75, 75, 4)
            | (Shape.Circle(32, 36, 13) & Shape.Box(0, 37, 64, 30))));
        atlas.Add("emoji_cry", Face(Palette.Water.Lit(0.2f), eyes | Shape.Arc(32, 56, 12, -55, 55, 4))
            .Fill(Shape.Drop(45, 42, 4, 9), Ink.Text));
        atlas.Add("emoji_angry",
            Face(Ink.Warning,
            eyes | Shape.Line(15, 17, 28, 23, 4) | Shape.Line(49, 17, 36, 23, 4) | Shape.Box(23, 43, 18, 4, 2)));
        // Texts reserve as much room for the swaying lantern as this sprite takes.
        atlas.Add("lantern", Lantern(0, 0.5f));
        for (var i = 0; i < 4; i++) atlas.Add($"frame_lantern_{i + 1}", Lantern(SwayOf(i), 1));
        return atlas;
    }

    /// <summary>The frames of the swaying lantern, as small built-in sprites.</summary>
    public static Atlas AddSwayTo(Atlas atlas)
    {
        for (var i = 0; i < 4; i++) atlas.Add($"lantern/{i + 1}", Lantern(SwayOf(i), 0.5f));
        return atlas;
    }

    /// <summary>
    /// The frames give -12, 0, 12 and 0 degrees, so playing them in a loop swings back and forth
    /// without a jump.
    /// </summary>
    private static int SwayOf(int frame) => frame == 3 ? 0 : (frame - 1) * 12;

    private static Picture Face(Color color, Shape features) => new Picture(64, 64)
        .Fill(Shape.Circle(32, 32, 31), color.Lit(-0.55f))
        .Fill(Shape.Circle(32, 32, 28.5f), Brush.Round(26, 20, 46, color.Lit(0.35f), color.Lit(-0.1f)))
            .Fill(features, Palette.DarkWood.Lit(-0.5f));

    private static Picture Lantern(float sway, float scale)
    {
        // The pivot lies near the top, so the lantern swings as if hung there. Each coordinate is
        // multiplied by scale; 0.5 gives the same drawing in 32 pixels.
        var form = SkillIcons.Lantern(32 * scale, 34 * scale, 1.05f * scale).Turned(sway, 32 * scale, 4 * scale);
        return new Picture((int)(64 * scale), (int)(64 * scale))
            .Fill(form.Grown(6 * scale), Palette.Lantern.Faded(0.5f), 18 * scale)
            .Fill(form, Brush.Down(12 * scale, Palette.Gold, 52 * scale, Palette.Lantern));
    }
}
