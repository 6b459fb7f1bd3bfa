/*
 * Paints signs, badges, bars and lettering for the common and fight atlases. AddCommonTo and
 * AddFightTo choose names and colours, and small painters such as Icon, Fill and Name draw the
 * pictures. Sprites are found by name, so a changed string breaks the lookup even though the
 * picture is still painted. Name and Coin are public and can be used apart from an atlas.
 */
using Engine;
using Pack.Art.Painting;

namespace Pack.Art.Interface;

/// <summary>Bars, badges and signs with names that the game's code knows.</summary>
internal static class Marks
{
    /// <summary>Signs over heads, on buttons and in texts.</summary>
    public static Atlas AddCommonTo(Atlas atlas)
    {
        atlas.Add("com_tipkuang_3", Bubble(), 14).Add("hongdian", RedDot()).Add("icon_ling", Token());
        atlas.Add("icon_tanhao1", Sign("!", Ink.Gold)).Add("icon_wenhao1", Sign("?", Ink.Gold))
            .Add("icon_wenhao2", Sign("?", Ink.Quiet.Lit(0.3f)));
        atlas.Add("hodi", Side(Ink.Warning)).Add("landi", Side(Palette.Water));
        // The count of 5 equals the length of Ink.Qualities; a higher one would read past its end.
        for (var i = 0; i < 5; i++) atlas.Add($"icon_vip_bg_{i + 1}", Badge(Ink.Qualities[i]));
        foreach (var (name, sign, color) in Signs()) atlas.Add("icon_" + name, Icon(sign, color));
        return atlas.Add("coin", Coin()).Add("coin_bag_1", CoinBag());
    }

    /// <summary>Bars for HP and armor: backgrounds and fills, which the game's code stretches.</summary>
    public static Atlas AddFightTo(Atlas atlas)
    {
        // The position decides the name: the first colour becomes "xuetiao_1" and the last
        // "xuetiao_5".
        Color[] layers = [Ink.Warning, Palette.Gold.Lit(-0.05f), Ink.Jade, Palette.Water, Ink.Qualities[3]];
        for (var i = 0; i < layers.Length; i++) atlas.Add($"xuetiao_{i + 1}", Fill(layers[i]), 5);
        // Here and in the next loops, two names get pictures that look the same, so both stay
        // valid for the code that asks for them.
        foreach (var back in new[] { "xuetiao_7", "ZD_xuetiaodi_2" }) atlas.Add(back, Back(), 5);
        foreach (var friend in new[] { "com_xuetiao_2", "ZD_xuetiao_1" }) atlas.Add(friend, Fill(Ink.Jade), 5);
        foreach (var enemy in new[] { "xuetiao_8", "ZD_xuetiao_2" }) atlas.Add(enemy, Fill(Ink.Warning), 5);
        foreach (var armor in new[] { "guaiwu_hujia_1", "ZD_hujia_1" }) atlas.Add(armor, Fill(Palette.Gold), 5);
        atlas.Add("ZD_juesehujia_1", Fill(Palette.PaleStone.Lit(0.3f)), 5);
        atlas.Add("icon_guaji", Switch("自动", true)).Add("icon_shoudong", Switch("手动", false));
        atlas.Add("name_stone_lion", Name("石狮子", Ink.Warning)).Add("title_newcomer", Name("初入江湖", Ink.Jade));
        atlas.Add("go", Name("前进", Ink.Gold)).Add("combo", Name("连击", Ink.Warning)).Add("enemy_arrow", Arrow(Ink.Warning))
            .Add("hint_ring", HintRing());
        return atlas;
    }

    public static Picture Name(string text, Color color)
    {
        // Reserves 44 pixels per character and 24 for both ends together, so three characters make
        // a picture 156 wide and two make 112.
        var width = text.Length * 44 + 24;
        var letters = Letters.Write(text, width / 2f, 32, 40, 2);
        // From back to front: a shadow 2 pixels lower, a dark rim 3 pixels wide and the bright
        // letters.
        return new Picture(width, 64).Fill(letters.Moved(0, 2), Ink.Deep.Faded(0.7f), 9).Fill(letters.Grown(3), color.Lit(-0.55f))
            .Fill(letters, Brush.Down(12, Ink.Text, 52, color.Lit(0.25f)));
    }

    /// <summary>
    /// Signs are drawn around (36, 36) for a picture of 72 pixels. In C#, - binds tighter than
    /// &amp;, and &amp; tighter than |. In "exit" the cut therefore hollows the door but not the
    /// arrow, and in "friends" the box trims the shoulders but not the heads. The colour is for the
    /// disc; Icon paints the sign itself in Ink.Text.
    /// </summary>
    private static (string Name, Shape Sign, Color Color)[] Signs() =>
    [
        ("bag", Shape.Box(16, 28, 40, 30, 7) | Shape.Arc(36, 28, 11, -90, 90, 5), Palette.Wood),
        ("skill", SkillIcons.Sword().Scaled(0.75f).Turned(45, 36, 36), Ink.Elements[0]),
        ("hero", Shape.Circle(36, 26, 11) | (Shape.Oval(36, 62, 44, 44) & Shape.Box(0, 0, 72, 60)), Palette.Cloth),
        ("pet", Shape.Oval(36, 44, 24, 20) | Shape.Circle(20, 32, 6) | Shape.Circle(30, 22, 6)
            | Shape.Circle(42, 22, 6) | Shape.Circle(52, 32, 6), Palette.Lantern),
        ("mail", Shape.Box(14, 22, 44, 30, 4) - Shape.Line(14, 24, 36, 40, 3) - Shape.Line(58, 24, 36, 40, 3), Palette.Water),
        ("friends", Shape.Circle(26, 28, 9) | Shape.Circle(47, 28, 9)
            | (Shape.Oval(26, 56, 30, 34) | Shape.Oval(47, 56, 30, 34)) & Shape.Box(0, 0, 72, 56), Ink.Jade),
        ("map", (Shape.Circle(36, 30, 14) | Shape.Polygon(new(23, 35), new(49, 35), new(36, 58))) - Shape.Circle(36, 30, 6),
            Palette.Moss),
        ("settings", Shape.Star(36, 36, 8, 23, 16) - Shape.Circle(36, 36, 7), Ink.Quiet),
        ("shop", SkillIcons.Lantern(36, 36, 0.95f), Palette.Lantern),
        ("chat", Shape.Oval(36, 32, 46, 34) | Shape.Polygon(new(22, 42), new(36, 46), new(20, 60)), Palette.Water),
        ("exit", Shape.Box(16, 16, 26, 40, 3) - Shape.Box(21, 21, 16, 30) | Shape.Line(32, 36, 56, 36, 5)
            | Shape.Line(48, 28, 57, 36, 5) | Shape.Line(48, 44, 57, 36, 5), Ink.Warning),
        ("pause", Shape.Box(22, 18, 10, 36, 3) | Shape.Box(40, 18, 10, 36, 3), Ink.Quiet),
        ("award", Shape.Box(16, 32, 40, 26, 3) | Shape.Box(13, 23, 46, 9, 2) - Shape.Box(33, 23, 6, 36) | Shape.Circle(29, 17, 6)
            .Outline(4) | Shape.Circle(43, 17, 6).Outline(4), Ink.Warning),
    ];

    private static Picture Icon(Shape sign, Color color) => new Picture(72, 72)
        .Fill(Shape.Circle(36, 36, 35), Brush.Down(0, color.Lit(0.1f), 72, color.Lit(-0.5f)))
            .Fill(Shape.Circle(36, 36, 33).Outline(1.5f), Ink.Gold)
        .Fill(sign.Moved(0, 2), Ink.Deep.Faded(0.5f), 5).Fill(sign, Ink.Text);

    private static Picture Bubble()
    {
        // The box ends at y = 39 and the tail begins at 38, so they overlap and join without a
        // gap. The gold line follows the box alone and doesn't run into the tail.
        var form = Shape.Box(1, 1, 46, 38, 10);
        return new Picture(48, 48).Fill(form | Shape.Polygon(new(18, 38), new(30, 38), new(24, 47)), Ink.Text.Faded(0.94f))
            .Fill(form.Grown(-2).Outline(1), Ink.Gold);
    }

    /// <summary>
    /// The light disc is 2 pixels larger in radius than the red one and stays visible as a rim.
    /// </summary>
    private static Picture RedDot() => new Picture(24, 24).Fill(Shape.Circle(12, 12, 11), Ink.Text)
        .Fill(Shape.Circle(12, 12, 9), Brush.Down(2, Ink.Warning.Lit(0.16f), 22, Ink.Warning));

    private static Picture Token()
    {
        var form = Shape.Polygon(new(10, 4), new(30, 4), new(36, 12), new(32, 44), new(20, 52), new(8, 44), new(4, 12));
        return new Picture(40, 56).Fill(form, Brush.Down(0, Ink.Gold.Lit(0.3f), 56, Palette.Wood))
            .Fill(form.Outline(2), Palette.DarkWood).Fill(Letters.Write("令", 20, 27, 24), Palette.DarkWood);
    }

    private static Picture Sign(string letter, Color color)
    {
        // The bare letter is never painted: it is grown by 5 for the dark backing and by 2 for the
        // bright face, which leaves a border of 3 pixels.
        var form = Letters.Write(letter, 24, 30, 54);
        return new Picture(48, 64).Fill(form.Grown(5), Ink.Deep.Faded(0.85f))
            .Fill(form.Grown(2), Brush.Down(8, Ink.Text, 56, color));
    }

    /// <summary>The banner behind one side of a duel.</summary>
    private static Picture Side(Color color) => new Picture(320, 96)
        .Fill(Shape.Polygon(new(0, 8), new(300, 8), new(318, 48), new(300, 88), new(0, 88)),
        new Brush(p => Color.Lerp(color.Lit(-0.55f), color, p.X / 320) with { A = 0.9f }))
            .Fill(Shape.Box(0, 12, 296, 1.5f) | Shape.Box(0, 82, 296, 1.5f), Ink.Gold.Faded(0.8f));

    private static Picture Badge(Color color)
    {
        // The points at x = 54 and x = 10 cut a notch of 6 pixels into both ends, like a ribbon.
        var form = Shape.Polygon(new(4, 4), new(60, 4), new(54, 16), new(60, 28), new(4, 28), new(10, 16));
        return new Picture(64, 32).Fill(form, Brush.Down(4, color.Lit(0.16f), 28, color.Lit(-0.3f)))
            .Fill(form.Outline(1.5f), Ink.Gold);
    }

    /// <summary>
    /// Colours change downwards and not along the bar, so stretching its middle sideways doesn't
    /// distort the shading. Back has the same size, which lets a fill lie exactly over it.
    /// </summary>
    private static Picture Fill(Color color) => new Picture(32, 14)
        .Fill(Shape.Box(0, 0, 32, 14, 3), Brush.Down(0, color.Lit(0.24f), 14, color.Lit(-0.22f)))
        .Fill(Shape.Box(2, 2.5f, 28, 1.5f), Ink.Text.Faded(0.4f));

    private static Picture Back() => new Picture(32, 14).Fill(Shape.Box(0, 0, 32, 14, 3), Ink.Deep.Faded(0.86f))
        .Fill(Shape.Box(0.5f, 0.5f, 31, 13, 3).Outline(1), Ink.Text.Faded(0.2f));

    /// <summary>
    /// When on, the arc stops at 320 degrees and leaves a gap of 40 at the upper left; when off, it
    /// is a closed, quiet ring with fainter text.
    /// </summary>
    private static Picture Switch(string text, bool isOn) => new Picture(88, 88)
        .Fill(Shape.Circle(44, 44, 42), Brush.Down(0, Ink.Panel.Lit(0.16f), 88, Ink.Panel))
        .Fill(Shape.Arc(44, 44, 36, 0, isOn ? 320 : 360, 3), isOn ? Ink.Jade.Lit(0.2f) : Ink.Quiet)
            .Fill(Letters.Write(text, 44, 44, 28), isOn ? Ink.Text : Ink.Text.Faded(0.7f));

    /// <summary>
    /// The arrow points up, and the point at (32, 40) notches its base. The same polygon, grown by
    /// 2, is painted first as a dark rim, so both copies must change together.
    /// </summary>
    private static Picture Arrow(Color color) => new Picture(64, 64)
        .Fill(Shape.Polygon(new(32, 4), new(56, 52), new(32, 40), new(8, 52)).Grown(2), Ink.Deep.Faded(0.6f))
            .Fill(Shape.Polygon(new(32, 4), new(56, 52), new(32, 40), new(8, 52)), color);

    /// <summary>The ring around a button that the player should press.</summary>
    private static Picture HintRing()
    {
        // A radius of 60 in a picture of 160 leaves 20 pixels outside the circle for the glow. The
        // bright line is thinner than the dark one beneath it, so it keeps a dark border on any
        // background.
        var ring = Shape.Circle(80, 80, 60);
        return new Picture(160, 160).Fill(ring.Outline(8), Palette.Lantern.Lit(0.2f), 14)
            .Fill(ring.Outline(8), Ink.Deep.Faded(0.5f)).Fill(ring.Outline(5), Ink.Gold.Lit(0.45f));
    }

    /// <summary>
    /// The square hole is cut from the gold disc alone, so the dark disc painted before it shows
    /// through. The hole runs from 11.5 to 20.5 and is centred on 16.
    /// </summary>
    public static Picture Coin() => new Picture(32, 32).Fill(Shape.Circle(16, 16, 15), Palette.DarkWood)
        .Fill(Shape.Circle(16, 16, 13.5f) - Shape.Box(11.5f, 11.5f, 9, 9),
            Brush.Down(2, Ink.Gold.Lit(0.35f), 30, Ink.Gold.Lit(-0.25f))).Fill(Shape.Circle(16, 16, 11).Outline(1), Palette.Wood);

    private static Picture CoinBag()
    {
        // The round body reaches up to y = 29 and the neck down to 34, so the two merge; the gold
        // band at y = 32 covers the joint.
        var bag = Shape.Oval(48, 60, 70, 62) | Shape.Polygon(new(36, 34), new(60, 34), new(68, 14), new(28, 14));
        // The coin is 32 pixels wide, so placing it at x = 32 centres it in the width of 96. It
        // comes last to lie on the bag.
        return new Picture(96, 96).Fill(bag, Brush.Round(40, 46, 60, Palette.Wood.Lit(0.3f), Palette.DarkWood))
            .Fill(Shape.Box(32, 32, 32, 5, 2), Ink.Gold)
            .Place(Coin(), 32, 48);
    }
}
