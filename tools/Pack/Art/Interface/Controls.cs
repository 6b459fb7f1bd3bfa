/*
 * Paints the reusable window sprites in code and registers them in an atlas under fixed names.
 * AddTo adds the full set, while AddStartTo adds a smaller one that shares painters such as Panel,
 * Button and Bar, so a change to a shared painter alters both. A painter builds Shape forms and
 * lays them over each other with Fill, and later fills cover earlier ones, so the order of calls
 * is the order of layers. Coordinates are pixels with y growing downwards, and colours come mainly
 * from Ink, whose Lit and Faded derive the shades.
 */
using Engine;
using Pack.Art.Figures;
using Pack.Art.Painting;

namespace Pack.Art.Interface;

/// <summary>The panels, buttons, bars and marks that all windows are made of.</summary>
internal static class Controls
{
    /// <summary>
    /// Several statements discard the result of Add, so the method relies on Add changing the given
    /// atlas in place; the returned atlas is there for chaining.
    /// </summary>
    public static Atlas AddTo(Atlas atlas)
    {
        // Ink.Panel is slightly transparent. The solid variant sets alpha to 1, and Lit keeps
        // alpha, so its whole gradient stays opaque.
        atlas.Add("panel", Panel(48, Ink.Panel), 16).Add("panel_solid", Panel(48, Ink.Panel with { A = 1 }), 16)
            .Add("panel_plain", Plain(32, Ink.Panel), 12)
            .Add("panel_title", Title(), 16).Add("shadow", Shadow(), 20).Add("line", Line()).Add("cell", Cell(Ink.Quiet), 14);
        // Names count from 1 but the array from 0, so Qualities[0] becomes "cell_1". The plain
        // "cell" has the quiet rim.
        for (var i = 0; i < Ink.Qualities.Length; i++) atlas.Add($"cell_{i + 1}", Cell(Ink.Qualities[i]), 14);
        // Paper is Ink.Text moved 14% towards Ink.Deep. Button paints its highlight in Ink.Text,
        // which would vanish on a base of exactly that colour.
        foreach (var (name, color) in new[] { ("jade", Ink.Jade), ("warning", Ink.Warning), ("quiet", Ink.Quiet),
            ("gold", Ink.Gold.Lit(-0.12f)), ("paper", Ink.Text.Lit(-0.14f)) })
            atlas.Add("button_" + name, Button(color), 14);
        atlas.Add("button_round", RoundButton(64)).Add("tab", Tab(false), 14).Add("tab_on", Tab(true), 14);
        atlas.Add("field", Field(), 12).Add("bar_back", Bar(Ink.Deep.Faded(0.85f), false), 7)
            .Add("scroll", Bar(Ink.Quiet, true), 7);
        foreach (var (name, color) in new[] { ("jade", Ink.Jade), ("gold", Ink.Gold), ("red", Ink.Warning),
            ("blue", Palette.Water) })
            atlas.Add("bar_" + name, Bar(color, true), 7);
        atlas.Add("knob", Knob()).Add("toggle", Toggle(false)).Add("toggle_on", Toggle(true)).Add("check", Check());
        // The chevron points up and is centred on (16, 16), so turning it about that point keeps
        // it in the middle; 90 degrees turns it clockwise to the right.
        foreach (var (name, turn) in new[] { ("up", 0), ("right", 90), ("down", 180), ("left", 270) })
            atlas.Add("arrow_" + name, new Picture(32, 32).Fill(Chevron().Turned(turn, 16, 16), Ink.Gold));
        atlas.Add("close", Close()).Add("dot", new Picture(32, 32).Fill(Shape.Circle(16, 16, 14), Ink.Text));
        atlas.Add("glow", new Picture(64, 64).Fill(Shape.Circle(32, 32, 15), Ink.Text, 32)).Add("ring", Ring(96, Ink.Gold));
        atlas.Add("shade", Shade()).Add("bar_loading", LoadingBar()).Add("bar_frame", BarFrame(), 7).Add("spark", Spark())
            .Add("toast", Toast());
        return atlas.Add("stick_base", StickBase()).Add("stick", Stick()).Add("wait", Waiting());
    }

    /// <summary>The few sprites that the first screen needs before any atlas has loaded.</summary>
    public static Atlas AddStartTo(Atlas atlas) => atlas.Add("panel", Panel(48, Ink.Panel), 16)
        .Add("panel_solid", Panel(48, Ink.Panel with { A = 1 }), 16)
        .Add("rule_left", Rule(false)).Add("rule_right", Rule(true)).Add("field", Field(), 12)
        .Add("button_jade", Button(Ink.Jade), 14).Add("button_quiet", Button(Ink.Quiet), 14)
        .Add("tab", Tab(false), 14).Add("tab_on", Tab(true), 14)
        .Add("bar_back", Bar(Ink.Deep.Faded(0.85f), false), 7).Add("bar_jade", Bar(Ink.Jade, true), 7).Add("close", Close());

    /// <summary>Dark glass with one thin gold line.</summary>
    public static Picture Panel(int size, Color color)
    {
        // The half-pixel inset makes the form run from 0.5 to size - 0.5. Shrinking it by 3.5 puts
        // the gold line at 4 pixels from the picture's edge.
        var form = Shape.Box(0.5f, 0.5f, size - 1, size - 1, 8);
        return new Picture(size, size).Fill(form, Brush.Down(0, color.Lit(0.05f), size, color))
            .Fill(form.Grown(-3.5f).Outline(1), Ink.Gold.Faded(0.75f));
    }

    private static Picture Plain(int size, Color color) => new Picture(size, size).Fill(Shape.Box(0, 0, size, size, 8), color);

    /// <summary>
    /// The box is 60 high in a picture of 48, so its lower rounded corners fall outside and the
    /// title ends in a straight edge, with the gold line just above it.
    /// </summary>
    private static Picture Title() => new Picture(48, 48)
        .Fill(Shape.Box(0, 0, 48, 60, 8), Brush.Down(0, Ink.Jade.Lit(-0.45f), 48, Ink.Jade.Lit(-0.68f)))
        .Fill(Shape.Box(0, 46, 48, 1.5f), Ink.Gold.Faded(0.75f));

    /// <summary>
    /// The box leaves 12 pixels free on each side, which is the room the shadow has to fade out.
    /// </summary>
    private static Picture Shadow() => new Picture(48, 48).Fill(Shape.Box(12, 12, 24, 24, 6), Ink.Deep.Faded(0.7f), 22);

    /// <summary>
    /// Alpha falls with the distance from the middle: 1 at x = 64, 0.5 at x = 32 and 0 at both
    /// ends.
    /// </summary>
    private static Picture Line() => new Picture(128, 4).Fill(Shape.Box(0, 1, 128, 2), new Brush(static p =>
        Ink.Gold.Faded(1 - MathF.Abs(p.X - 64) / 64)));

    /// <summary>A line that grows towards a heading at one of its ends.</summary>
    private static Picture Rule(bool isRight) => new Picture(256, 4).Fill(Shape.Box(0, 1, 256, 2), new Brush(p =>
        Ink.Gold.Faded((isRight ? 256 - p.X : p.X) / 256)));

    /// <summary>The frame of an item; the colour of its rim shows the item's quality.</summary>
    private static Picture Cell(Color color)
    {
        // The centre of the round gradient lies at y = 26, above the middle at 32, so the cell
        // looks lit from above.
        var form = Shape.Box(1, 1, 62, 62, 8);
        return new Picture(64, 64).Fill(form, Brush.Round(32, 26, 44, color.Lit(-0.45f), Ink.Deep.Faded(0.95f)))
            .Fill(form.Grown(-1).Outline(2), color);
    }

    private static Picture Button(Color color)
    {
        // The form is 44 high and ends at y = 45, so the dark copy moved down by 2 still fits into
        // 48. That copy is painted first, and just its lower strip stays visible as the button's
        // thickness.
        var form = Shape.Box(1, 1, 46, 44, 8);
        return new Picture(48, 48)
            .Fill(form.Moved(0, 2), color.Lit(-0.6f))
            .Fill(form, Brush.Down(0, color.Lit(0.14f), 46, color.Lit(-0.14f)))
            .Fill(Shape.Box(5, 2.5f, 38, 1), Ink.Text.Faded(0.4f))
            .Fill(form.Grown(-2.5f).Outline(1), Ink.Text.Faded(0.16f));
    }

    private static Picture RoundButton(int size)
    {
        // Dividing by 2f keeps the half pixel, so an odd size would still be centred.
        var middle = size / 2f;
        return new Picture(size, size)
            .Fill(Shape.Circle(middle, middle, middle - 1), Brush.Down(0, Ink.Panel.Lit(0.14f), size, Ink.Panel))
            .Fill(Shape.Circle(middle, middle, middle - 3).Outline(1.5f), Ink.Gold);
    }

    private static Picture Tab(bool isOn)
    {
        var form = Shape.Box(1, 1, 46, 46, 8);
        // Lit keeps alpha, so a tab that is off stays as transparent as the panel colour.
        var color = isOn ? Ink.Jade.Lit(-0.2f) : Ink.Panel.Lit(0.06f);
        var tab = new Picture(48, 48).Fill(form, Brush.Down(0, color.Lit(0.08f), 48, color));
        return isOn ? tab.Fill(form.Grown(-1).Outline(1.5f), Ink.Gold)
            : tab.Fill(form.Grown(-1).Outline(1), Ink.Text.Faded(0.2f));
    }

    private static Picture Field()
    {
        var form = Shape.Box(0.5f, 0.5f, 31, 31, 6);
        return new Picture(32, 32).Fill(form, Ink.Deep.Faded(0.8f)).Fill(form.Grown(-0.5f).Outline(1), Ink.Text.Faded(0.28f));
    }

    private static Picture Bar(Color color, bool isFull)
    {
        // Both branches end as a Brush: the plain colour converts to one. A full bar gets a
        // gradient and then a highlight, an empty one a flat colour and then a faint rim.
        var bar = new Picture(24, 16)
            .Fill(Shape.Box(0, 0, 24, 16, 6), isFull ? Brush.Down(0, color.Lit(0.2f), 16, color.Lit(-0.18f)) : color);
        return isFull ? bar.Fill(Shape.Box(3, 3, 18, 2, 1), Ink.Text.Faded(0.35f))
            : bar.Fill(Shape.Box(0.5f, 0.5f, 23, 15, 6).Outline(1), Ink.Text.Faded(0.16f));
    }

    /// <summary>A gradient from transparent to white, for texts at the lower edge of a picture.</summary>
    private static Picture Shade() => new Picture(8, 128).Fill(Shape.Box(-1, -1, 10, 130), new Brush(static p =>
    {
        // This curve starts and ends flat, so no edge shows where the shade begins: y = 32 gives
        // 0.16, y = 64 gives 0.5 and y = 96 gives 0.84. The box reaches one pixel past the
        // picture, which keeps its own edge out of sight.
        var share = p.Y / 128;
        return Color.White.Faded(share * share * (3 - 2 * share));
    }));

    /// <summary>
    /// Squaring the share holds the jade longer: halfway along, the colour is just a quarter of the
    /// way to gold. Downwards the light drops from 0.25 at the top through 0 at y = 6.25 to a
    /// slight darkening.
    /// </summary>
    private static Picture LoadingBar() => new Picture(256, 8).Fill(Shape.Box(-1, -1, 258, 10),
        new Brush(static p => Color.Lerp(Ink.Jade, Ink.Gold.Lit(0.3f), MathF.Pow(p.X / 256, 2)).Lit(0.25f - p.Y * 0.04f)));

    /// <summary>
    /// Has the size of the pictures from Bar but paints just an outline, so a bar laid beneath it
    /// stays visible.
    /// </summary>
    private static Picture BarFrame() =>
        new Picture(24, 16).Fill(Shape.Box(0.5f, 0.5f, 23, 15, 7).Outline(1), Ink.Gold.Faded(0.8f));

    /// <summary>A dark band that fades out to both sides, between two thin lines.</summary>
    private static Picture Toast()
    {
        return new Picture(160, 56).Fill(Shape.Box(-1, 1, 162, 54), Band(Ink.Panel, 0))
            .Fill(Shape.Box(-1, 0, 162, 2) | Shape.Box(-1, 54, 162, 2), Band(Ink.Gold, 20));

        // Measures from the nearer side, so x = 20 and x = 140 get the same alpha. The gold lines
        // pass 20 as their start and so begin further in than the band.
        static Brush Band(Color color, float from) =>
            new(p => color.Faded(Motions.Between(Math.Min(p.X, 160 - p.X), from, 70)));
    }

    /// <summary>The spark at the head of the loading bar.</summary>
    private static Picture Spark() => new Picture(96, 48).Fill(Shape.Box(-1, -1, 98, 50), new Brush(static p =>
    {
        // Scales both axes to -1 to 1 with 0 in the middle, so the formulas below don't depend on
        // the picture's size.
        var (x, y) = ((p.X - 48) / 48, (p.Y - 24) / 24);
        // The first term is a long flat streak. The second is a nearly round core, because the
        // picture is twice as wide as high and 70 / 48² is close to 18 / 24².
        var light = MathF.Exp(-7 * x * x - 60 * y * y) + MathF.Exp(-70 * x * x - 18 * y * y);
        // The two factors reach 0 at the borders, so the light is never cut off there. In the
        // middle the sum is 2, which the clamp brings down to 1.
        return Ink.Gold.Lit(0.7f).Faded(Math.Clamp(light * (1 - x * x) * (1 - y * y), 0, 1));
    }));

    private static Picture Knob() => new Picture(32, 32).Fill(Shape.Circle(16, 17, 13), Ink.Deep.Faded(0.5f), 5)
        .Fill(Shape.Circle(16, 16, 12), Brush.Down(4, Ink.Text, 28, Ink.Gold)).Fill(Shape.Circle(16, 16, 5), Ink.Jade);

    private static Picture Toggle(bool isOn)
    {
        var form = Shape.Box(1, 1, 54, 30, 15);
        // With a radius of 10.5 the knob covers x from 30.5 to 51.5 when on and from 5.5 to 26.5
        // when off, inside the track from 1 to 55.
        var x = isOn ? 41 : 16;
        return new Picture(56, 32).Fill(form, isOn ? Ink.Jade : Ink.Deep.Faded(0.85f))
            .Fill(form.Grown(-0.5f).Outline(1), Ink.Text.Faded(0.3f))
            .Fill(Shape.Circle(x, 17, 11), Ink.Deep.Faded(0.4f), 4)
                .Fill(Shape.Circle(x, 16, 10.5f), Brush.Down(5, Ink.Text, 27, Ink.Text.Lit(-0.14f)));
    }

    private static Picture Check() => new Picture(32, 32)
        .Fill(Shape.Line(7, 17, 13, 23, 4.5f) | Shape.Line(13, 23, 26, 9, 4.5f), Ink.Jade.Lit(0.3f));

    private static Shape Chevron() => Shape.Line(8, 20, 16, 12, 4) | Shape.Line(16, 12, 24, 20, 4);

    private static Picture Close() => new Picture(48, 48)
        .Fill(Shape.Circle(24, 24, 22), Brush.Down(0, Ink.Warning.Lit(0.08f), 48, Ink.Warning.Lit(-0.2f)))
        .Fill(Shape.Circle(24, 24, 20).Outline(1.2f), Ink.Text.Faded(0.4f))
            .Fill(Shape.Line(17, 17, 31, 31, 4) | Shape.Line(31, 17, 17, 31, 4), Ink.Text);

    /// <summary>
    /// The inner circle has a radius of size / 2 - 8, so size must be above 16. A size of 96 gives
    /// radii of 44 and 40.
    /// </summary>
    public static Picture Ring(int size, Color color) => new Picture(size, size)
        .Fill(Shape.Circle(size / 2f, size / 2f, size / 2f - 4).Outline(3), color)
            .Fill(Shape.Circle(size / 2f, size / 2f, size / 2f - 8).Outline(1), color.Faded(0.5f));

    private static Picture StickBase()
    {
        var picture = new Picture(192, 192)
            .Fill(Shape.Circle(96, 96, 94), Brush.Round(96, 96, 94, Ink.Panel.Faded(0.25f), Ink.Panel.Faded(0.6f)))
            .Fill(Shape.Circle(96, 96, 90).Outline(2), Ink.Gold.Faded(0.7f));
        // Paints one upward arrow at the top edge and repeats it at 90, 180 and 270 degrees about
        // the centre. Fill changes the picture in place, so its result can be dropped.
        for (var i = 0; i < 4; i++)
            picture.Fill((Shape.Line(88, 20, 96, 12, 3) | Shape.Line(96, 12, 104, 20, 3))
                .Turned(i * 90, 96, 96), Ink.Text.Faded(0.7f));
        return picture;
    }

    /// <summary>
    /// The shadow is centred 3 pixels lower than the knob and painted first, so it shows mainly
    /// below it.
    /// </summary>
    private static Picture Stick() => new Picture(80, 80).Fill(Shape.Circle(40, 43, 32), Ink.Deep.Faded(0.45f), 9)
        .Fill(Shape.Circle(40, 40, 33), Brush.Down(8, Ink.Jade.Lit(0.2f), 72, Ink.Jade.Lit(-0.25f)))
            .Fill(Shape.Circle(40, 40, 30).Outline(1.5f), Ink.Gold);

    private static Picture Waiting()
    {
        var picture = new Picture(64, 64);
        // Ten dots stand 36 degrees apart, going anticlockwise from the top. Radius and alpha
        // shrink from 4.2 and 1 to 2.22 and 0.19, a tail that suits clockwise turning.
        for (var i = 0; i < 10; i++) picture.Fill(Shape.Circle(32, 8, 4.2f - i * 0.22f)
            .Turned(-i * 36, 32, 32), Ink.Gold.Faded(1 - i * 0.09f));
        return picture;
    }
}
