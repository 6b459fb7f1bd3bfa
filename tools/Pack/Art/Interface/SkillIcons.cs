/*
 * Draws the pictures of skills and of fighters' states by joining and cutting simple shapes. AddTo
 * walks the Skills table and sends each sign through Paint, which sets it on a round coloured
 * disc, and then adds the overlays; AddStatesTo sends its signs through State, which sets them on
 * a square. Skill signs live in a 96 by 96 space and state signs in a 48 by 48 one, so a sign
 * shared by both is halved for the smaller. The helpers below build the signs, and Portraits uses
 * the sword and the flame for its crests.
 */
using Engine;
using Pack.Art.Painting;

namespace Pack.Art.Interface;

/// <summary>The round pictures of skills and states: a sign in light ink on the element's colour.</summary>
internal static class SkillIcons
{
    /// <summary>
    /// The signs are written with fixed coordinates for 96, so a change here would move the discs
    /// and the blade traces but not the rest of the signs.
    /// </summary>
    private const int Size = 96;
    private const float Middle = Size / 2f;

    /// <summary>
    /// Element is an index into Ink.Elements. In the signs, minus binds tighter than the bar: in
    /// 1010 the circle is taken out of the star only, and the arc is joined afterwards, while 1107
    /// needs its brackets to cut the hole through both parts. Angles may run past 360 to cross the
    /// top, as in 300 to 420, a sweep of 120 degrees.
    /// </summary>
    private static readonly (string Name, int Element, Shape Sign)[] Skills =
    [
        ("1001", 0, Sword().Turned(45, 48, 48)),
        ("1002", 0, Sword().Turned(70, 48, 48) | Cut(30, 300, 420) | Cut(38, 312, 408)),
        ("1003", 0, Cut(28, 0, 150) | Cut(28, 180, 330) | Cut(17, 80, 230) | Cut(17, 260, 410) | Shape.Circle(48, 48, 5)),
        ("1004", 1, Leaf(34, 62, 30, -40) | Leaf(52, 48, 34, -20) | Leaf(68, 30, 24, 10) | Shape.Line(22, 78, 74, 78, 3)),
        ("1005", 1, Shield() - Leaf(48, 62, 30, 0).Grown(-2)),
        ("1006", 0, Shape.Taper(14, 62, 66, 36, 1, 10) | Shape.Polygon(new(60, 24), new(84, 27), new(70, 47))
            | Shape.Taper(18, 76, 50, 62, 1, 5) | Shape.Taper(20, 46, 44, 34, 1, 5)),
        ("1007", 0, Cut(30, 200, 470) | Cut(16, 20, 250) | Shape.Polygon(new(66, 16), new(84, 26), new(66, 36))),
        ("1008", 1, Dart(30, 0.85f, -16) | Dart(48, 1, 0) | Dart(66, 0.85f, 16)),
        ("1010", 4, Shape.Star(48, 46, 11, 32, 8) - Shape.Circle(48, 46, 7) | Shape.Arc(48, 48, 36, 110, 250, 3)),
        ("1009", 0, Shape.Arc(48, 48, 23, 40, 320, 8) | Shape.Polygon(new(24, 30), new(42, 14), new(44, 36))),
        ("1101", 2, Flame(48, 58, 15, 30) | Shape.Taper(20, 76, 36, 66, 1, 9)),
        ("1102", 2, Flame(56, 48, 21, 26).Turned(48, 56, 48) | Shape.Taper(14, 80, 40, 60, 1, 12)),
        ("1103", 2, Falling(30, 46, 0.8f) | Falling(48, 66, 1) | Falling(68, 42, 0.85f) | Shape.Oval(48, 80, 44, 5)),
        ("1104", 2, Lantern(48, 48, 1) | Cut(36, 20, 110) | Cut(36, 140, 230) | Cut(36, 260, 350)),
        ("1105", 0, Cup()),
        ("1106", 4, Shape.Oval(48, 58, 30, 24) | Shape.Circle(30, 42, 7) | Shape.Circle(41, 31, 7) | Shape.Circle(55, 31, 7)
            | Shape.Circle(66, 42, 7) | Cut(38, 200, 340)),
        ("1107", 1, (Shape.Circle(48, 40, 17) | Shape.Polygon(new(32, 46), new(64, 46), new(48, 78))) - Shape.Circle(48, 40, 8)
            | Shape.Arc(48, 72, 22, 60, 300, 3)),
        ("1108", 2, Flame(48, 56, 13, 24) | Shape.Circle(48, 50, 33).Outline(4)),
        ("1109", 0, Shape.Taper(20, 34, 60, 34, 1, 6) | Shape.Taper(14, 50, 58, 50, 1, 7) | Shape.Taper(24, 66, 58, 66, 1, 6)
            | Shape.Polygon(new(56, 26), new(80, 50), new(56, 74), new(62, 50))),
    ];

    public static Atlas AddTo(Atlas atlas)
    {
        foreach (var (name, element, sign) in Skills) atlas.Add("skill_" + name, Paint(sign, Ink.Elements[element]));
        atlas.Add("skill_ring", Controls.Ring(Size, Ink.Gold)).Add("skill_locked", Paint(Lock(), Ink.Quiet));
        // A radius of 43 stops short of the gold rim, which Paint draws at 45.
        atlas.Add("skill_shade", new Picture(Size, Size).Fill(Shape.Circle(Middle, Middle, Middle - 5), Ink.Deep.Faded(0.72f)));
        atlas.Add("skill_mana", new Picture(Size, Size)
            .Fill(Shape.Circle(Middle, Middle, Middle - 5), Palette.Water.Lit(-0.3f).Faded(0.82f))
            .Fill(Shape.Drop(Middle, 54, 13, 28), Ink.Text.Faded(0.85f)));
        // Only the outline is filled, so the middle of this ring stays open.
        return atlas.Add("szys_1", new Picture(Size, Size)
            .Fill(Shape.Circle(Middle, Middle, Middle - 4).Outline(5), Palette.Water.Lit(0.3f)));
    }

    /// <summary>The small square pictures of states on a fighter.</summary>
    public static Atlas AddStatesTo(Atlas atlas) => atlas
        .Add("buff_burn", State(Flame(24, 30, 9, 18), Ink.Elements[2]))
        .Add("buff_stun", State(Shape.Star(17, 20, 5, 9, 4) | Shape.Star(32, 28, 5, 10, 4.5f, 20), Ink.Elements[4]))
        .Add("buff_guard", State(Shield().Scaled(0.5f), Ink.Jade))
        .Add("buff_slow",
            State(Shape.Arc(24, 24, 12, 30, 330, 4) | Shape.Line(24, 24, 24, 15, 3) | Shape.Line(24, 24, 30, 28, 3),
            Ink.Elements[3]))
        .Add("buff_attack", State(Sword().Scaled(0.5f).Turned(45, 24, 24), Ink.Warning))
        .Add("buff_heal", State(Shape.Box(20, 10, 8, 28, 2) | Shape.Box(10, 20, 28, 8, 2), Ink.Elements[1]))
        .Add("buff_poison", State(Shape.Circle(19, 29, 8) | Shape.Circle(31, 24, 6) | Shape.Circle(24, 13, 4), Ink.Elements[1]))
        .Add("buff_freeze", State(Crystal(0) | Crystal(60) | Crystal(120), Ink.Elements[3]))
        .Add("buff_silence", State(Shape.Oval(24, 22, 28, 20) | Shape.Line(11, 37, 37, 9, 4), Ink.Quiet))
        .Add("buff_bind", State(Shape.Circle(24, 24, 13).Outline(5) | Shape.Line(24, 8, 24, 40, 3.5f), Ink.Elements[1]))
        .Add("buff_pull", State(Shape.Arc(24, 24, 13, 0, 200, 2, 6) | Shape.Arc(24, 24, 7, 180, 400, 2, 5), Ink.Elements[4]))
        .Add("buff_revive", State(Shape.Drop(24, 28, 10, 20) - Shape.Box(22, 20, 4, 16) - Shape.Box(16, 26, 16, 4), Ink.Gold))
        .Add("buff_armor", State(Shield().Scaled(0.5f) - Shape.Line(24, 10, 24, 38, 3), Palette.Water))
        .Add("buff_safe", State(Shape.Star(24, 24, 8, 17, 8), Ink.Gold))
        .Add("buff_speed", State(
            Shape.Polygon(new(9, 12), new(25, 24), new(9, 36)) | Shape.Polygon(new(23, 12), new(39, 24), new(23, 36)), Ink.Jade))
        .Add("icon_BUFF_mengban", new Picture(48, 48).Fill(Shape.Box(1, 1, 46, 46, 8), Ink.Deep.Faded(0.6f))
            .Fill(Shape.Box(2, 2, 44, 44, 7).Outline(1.5f), Ink.Gold.Faded(0.8f)));

    /// <summary>
    /// Layers go from the bottom up: a dark disc of radius 47, a coloured one of 44 that leaves a
    /// dark edge, the sign's shadow 3 lower, the sign, and the rim last so that it lies over
    /// whatever reaches the edge. The glow's centre is above the middle, at (48, 33.6).
    /// </summary>
    private static Picture Paint(Shape sign, Color color) => new Picture(Size, Size)
        .Fill(Shape.Circle(Middle, Middle, Middle - 1), Ink.Deep)
        .Fill(Shape.Circle(Middle, Middle, Middle - 4),
            Brush.Round(Middle, Middle * 0.7f, Size * 0.62f, color.Lit(0.12f), color.Lit(-0.62f)))
        .Fill(sign.Moved(0, 3), Ink.Deep.Faded(0.55f), 7)
        .Fill(sign, Brush.Down(18, Ink.Text, 80, Color.Lerp(Ink.Text, color, 0.35f)))
        .Fill(Shape.Circle(Middle, Middle, Middle - 3).Outline(2), Ink.Gold);

    /// <summary>
    /// Expects a sign in the 48 by 48 space and does not cut it to the square, so larger signs have
    /// to be scaled beforehand.
    /// </summary>
    private static Picture State(Shape sign, Color color) => new Picture(48, 48)
        .Fill(Shape.Box(2, 2, 44, 44, 8), Brush.Down(0, color.Lit(-0.1f), 48, color.Lit(-0.55f)))
        .Fill(sign.Moved(0, 2), Ink.Deep.Faded(0.5f), 5).Fill(sign, Ink.Text);

    /// <summary>
    /// Stands upright with its tip at y 10 and its pommel ending at y 88, nearly centred on (48,
    /// 48). Callers turn it about that point, or halve it and turn it about (24, 24).
    /// </summary>
    public static Shape Sword() =>
        Shape.Polygon(new(48, 10), new(53, 18), new(52, 60), new(44, 60), new(43, 18)) | Shape.Box(34, 60, 28, 5, 2)
        | Shape.Line(48, 64, 48, 80, 5) | Shape.Circle(48, 84, 4);

    /// <summary>
    /// A smaller drop, 0.42 of the size and set lower by 0.3 of the radius, is taken out to leave a
    /// hollow. Flame(24, 30, 9, 18) loses a drop at y 32.7 with radius 3.78 and height 7.56.
    /// </summary>
    public static Shape Flame(float x, float y, float radius, float height) =>
        Shape.Drop(x, y, radius, height) - Shape.Drop(x, y + radius * 0.3f, radius * 0.42f, height * 0.42f);

    /// <summary>
    /// The overlap of two circles makes the blade, and (x, y) is its foot, which stays in place
    /// when the leaf turns. A length of 30 gives a leaf about 30 long and 14.4 wide, with a vein of
    /// 21 cut from the foot upwards.
    /// </summary>
    public static Shape Leaf(float x, float y, float length, float turn) =>
        ((Shape.Circle(x - length * 0.42f, y - length / 2, length * 0.66f) & Shape.Circle(x + length * 0.42f, y - length / 2,
            length * 0.66f))
            - Shape.Line(x, y, x, y - length * 0.7f, 1.4f)).Turned(turn, x, y);

    /// <summary>
    /// Built around the origin so that scaling keeps it centred; the move has to come last. The two
    /// slits are taken from the oval only, since the caps and cords are joined after the cuts.
    /// </summary>
    public static Shape Lantern(float x, float y, float size) =>
        (Shape.Oval(0, 0, 30, 26) - Shape.Line(-6, -9, -6, 9, 1.2f) - Shape.Line(6, -9, 6, 9, 1.2f)
        | Shape.Box(-7, -17, 14, 3) | Shape.Box(-7, 14, 14, 3) | Shape.Line(0, -22, 0, -17, 2) | Shape.Line(0, 17, 0, 25, 2.4f))
            .Scaled(size).Moved(x, y);

    /// <summary>
    /// Scaled and turned around the origin before the move, so x and 50 place the dart's own middle
    /// whatever its turn. At size 1 it reaches from y 16 to y 84.
    /// </summary>
    private static Shape Dart(float x, float size, float turn)
    {
        var shaft = Shape.Polygon(new(0, -34), new(7, -16), new(3, -14), new(3, 30), new(-3, 30), new(-3, -14), new(-7, -16));
        // The point at y 22 lies inside the shaft, which ends at 30, so the two parts join without
        // a gap.
        var feathers = Shape.Polygon(new(-8, 34), new(0, 22), new(8, 34));
        return (shaft | feathers).Scaled(size).Turned(turn, 0, 0).Moved(x, 50);
    }

    /// <summary>
    /// One bar through (24, 24), forked at both ends. It looks the same after half a turn, so the
    /// turns 0, 60 and 120 are enough for six arms.
    /// </summary>
    private static Shape Crystal(float turn) =>
        (Shape.Line(24, 8, 24, 40, 3.4f) | Shape.Line(24, 13, 19, 9, 2.4f) | Shape.Line(24, 13, 29, 9, 2.4f)
            | Shape.Line(24, 35, 19, 39, 2.4f) | Shape.Line(24, 35, 29, 39, 2.4f)).Turned(turn, 24, 24);

    /// <summary>
    /// The tail starts nearly as wide as the ball and thins out up and to the right. Falling(30,
    /// 46, 0.8f) has a ball of radius 6.4 and a tail ending at (41.2, 22).
    /// </summary>
    private static Shape Falling(float x, float y, float size) =>
        (Shape.Circle(0, 0, 8) | Shape.Taper(0, 0, 14, -30, 15, 1)).Scaled(size).Moved(x, y);

    /// <summary>
    /// Centred on (48, 48), so halving it for the states puts it at (24, 24) without a move.
    /// </summary>
    private static Shape Shield() => Shape.Polygon(new(48, 16), new(74, 26), new(72, 54), new(48, 80), new(24, 54), new(22, 26))
        .Grown(1.5f);

    /// <summary>
    /// Only the bowl is grown. The handle's ring begins at about x 62, inside the bowl's right
    /// wall, so it joins the cup.
    /// </summary>
    private static Shape Cup() => Shape.Polygon(new(24, 46), new(68, 46), new(60, 72), new(32, 72))
        .Grown(1.5f) | Shape.Circle(70, 55, 8).Outline(4)
        | Shape.Box(24, 77, 44, 3.5f, 1.5f) | Steam(38) | Steam(54);

    /// <summary>
    /// Two arcs curve to opposite sides, one above the other, and so form a wavy line around x.
    /// </summary>
    private static Shape Steam(float x) => Shape.Arc(x - 4, 34, 6, 20, 160, 3, 2) | Shape.Arc(x + 4, 22, 6, 200, 340, 3, 1.5f);

    /// <summary>
    /// The keyhole is cut from the body before the shackle is joined. Angle 0 points up, so the arc
    /// from -95 to 95 arches over the top; its legs at x 35 and 61 run down to y 46, past the
    /// body's upper edge at 44, and leave no gap.
    /// </summary>
    private static Shape Lock() => Shape.Box(28, 44, 40, 32, 5) - Shape.Circle(48, 57, 4.5f) - Shape.Line(48, 57, 48, 67, 3.5f)
        | (Shape.Arc(48, 42, 13, -95, 95, 6) | Shape.Line(35, 42, 35, 46, 6) | Shape.Line(61, 42, 61, 46, 6));

    /// <summary>The trace of a blade.</summary>
    private static Shape Cut(float radius, float from, float to) => Shape.Arc(Middle, Middle, radius, from, to, 1, 8);
}
