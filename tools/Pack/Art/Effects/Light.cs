/*
 * Paints the named pictures that serve as particle and ground textures. Make looks a name up in a
 * table of functions, runs the one it finds and turns the result into a texture. Some functions
 * fill shapes with brushes, others compute a strength for each pixel, mostly through Shine, which
 * hands them the place that Away derives from the pixel. Nothing is kept between calls;
 * EffectBuilder stores the textures it has asked for, so an effect holds one for each picture
 * name.
 */
using System.Numerics;
using Engine;
using Pack.Art.BuiltIn;
using Pack.Art.Interface;
using Pack.Art.Painting;

namespace Pack.Art.Effects;

/// <summary>The small white pictures that particles are made of; emitters colour them.</summary>
internal static class Light
{
    /// <summary>
    /// The values are functions, so a picture is painted only when its name is asked for. The keys
    /// are the names that callers pass as `picture`.
    /// </summary>
    private static readonly Dictionary<string, Func<Picture>> Pictures = new()
    {
        ["dot"] = static () => Soft(32, static away => MathF.Pow(1 - away, 2)),
        ["glow"] = static () => Soft(64, static away => MathF.Pow(1 - away, 3)),
        ["ball"] = static () => Soft(64, static away => Math.Clamp((1 - away) * 4, 0, 1)),
        ["ring"] = static () =>
            Soft(128, static away => away >= 1 ? 0 : MathF.Exp(-MathF.Pow((away - 0.84f) * 16, 2)) + 0.1f * away * away),
        ["disc"] = static () => Soft(128, static away => away > 0.97f ? 0 : 0.3f + 0.25f * away),
        ["rim"] = static () => new Picture(128, 128).Fill(Shape.Circle(64, 64, 60).Outline(3), Color.White, 2),
        // A thin ring for large circles, such as guarded areas.
        ["thread"] = static () => new Picture(512, 512).Fill(Shape.Circle(256, 256, 240).Outline(2), Color.White, 2),
        ["star"] = static () => Soft(64, static away => MathF.Pow(1 - away, 4)).Fill(Ray(0) | Ray(90), Color.White, 3),
        ["slash"] = static () => Sweep(250),
        ["whirl"] = static () => Sweep(350),
        ["crescent"] = static () => Crescent(),
        ["cut"] = static () => new Picture(128, 128)
            .Fill(Shape.Taper(64, 64, 64, 2, 5, 0.5f) | Shape.Taper(64, 64, 64, 126, 5, 0.5f), Color.White, 3),
        ["flame"] = static () => new Picture(64, 64)
            .Fill(Shape.Drop(32, 42, 14, 34), Brush.Round(32, 44, 30, Color.White, Color.White.Faded(0.1f)), 9),
        ["puff"] = static () => Puff(64),
        ["chip"] = static () => new Picture(32, 32)
            .Fill(Shape.Polygon(new(6, 8), new(26, 5), new(22, 25), new(10, 27)),
            Brush.Down(4, Color.White, 28, Palette.PaleStone)),
        ["leaf"] = static () => new Picture(32, 32).Fill(SkillIcons.Leaf(16, 29, 27, 0), Color.White),
        ["spike"] = static () => new Picture(64, 64)
            .Fill(Shape.Taper(32, 70, 32, 3, 15, 1), Brush.Down(0, Color.White, 64, Palette.PaleStone.Lit(0.3f)))
            .Fill(Shape.Box(24, 28, 16, 1.5f) | Shape.Box(24, 46, 16, 1.5f), Ink.Deep.Faded(0.35f)),
        ["beam"] = static () => Beam(),
        ["crack"] = static () => Crack(128),
        ["sector"] = static () => new Picture(128, 128)
            .Fill(Shape.Circle(64, 64, 62) & Shape.Polygon(new(64, 64), new(0, 0), new(128, 0)), Color.White),
        ["frame"] = static () => new Picture(128, 128).Fill(Shape.Box(3, 3, 122, 122, 4).Outline(4), Color.White, 2),
        ["plain"] = static () => new Picture(8, 8).Fill(Shape.Box(-1, -1, 10, 10), Color.White),
        ["swirl"] = static () => Swirl(),
        ["arrow"] = static () => new Picture(64, 64)
            .Fill(Shape.Polygon(new(32, 4), new(58, 44), new(32, 34), new(6, 44)),
            Brush.Down(0, Color.White, 50, Color.White.Faded(0.4f))),
        ["foot"] = static () => new Picture(32, 32)
            .Fill(Shape.Oval(16, 12, 11, 16) | Shape.Oval(16, 25, 9, 8), Color.White.Faded(0.8f), 2),
        ["alert"] = static () => Sign(Letters.Write("!", 32, 34, 60)),
        ["swords"] = static () =>
            Sign(SkillIcons.Sword().Scaled(0.6f).Turned(45, 29, 29).Moved(3, 3) | SkillIcons.Sword().Scaled(0.6f)
            .Turned(-45, 29, 29).Moved(3, 3)),
        ["bolt"] = static () => Bolt(),
        ["bubble"] = static () => Soft(32, static away => away > 0.94f ? 0 : 0.25f + 0.75f * MathF.Pow(away, 5))
            .Fill(Shape.Circle(11, 10, 3.4f), Color.White, 2),
        ["crystal"] = static () => new Picture(64, 64)
            .Fill(Shape.Polygon(new(32, 2), new(42, 22), new(40, 60), new(24, 60), new(22, 22)),
                Brush.Down(0, Color.White, 64, Color.White.Faded(0.5f)))
            .Fill(Shape.Polygon(new(32, 2), new(42, 22), new(40, 60), new(33, 60)), Palette.PaleStone.Faded(0.4f)),
        ["dart"] = static () => new Picture(64, 64)
            .Fill(Shape.Polygon(new(32, 2), new(37, 18), new(35, 60), new(29, 60), new(27, 18)),
                Brush.Down(0, Color.White, 64, Palette.PaleStone)),
        ["cross"] = static () => new Picture(32, 32)
            .Fill(Shape.Box(12, 4, 8, 24, 2) | Shape.Box(4, 12, 24, 8, 2), Color.White, 2),
    };

    /// <summary>
    /// Paints anew at each call, and throws a KeyNotFoundException for a name that is not in the
    /// table.
    /// </summary>
    public static Texture Make(string name) => Pictures[name]().ToTexture(name);

    /// <summary>A white spot that fades with the distance from its centre, from 0 to 1.</summary>
    private static Picture Soft(int size, Func<float, float> strength) =>
        Shine(size, place => Math.Clamp(strength(Math.Min(place.Length(), 1)), 0, 1));

    /// <summary>The trace of a blade: bright at its outer edge and at the blade's present place.</summary>
    private static Picture Sweep(float degrees) => Shine(256, place =>
    {
        // The angle starts at 0 at the top and grows towards the right; adding 360 before the
        // remainder keeps it from being negative. With 250 degrees, a place at 125 gives 0.5, and
        // places beyond 250 give more than 1 and stay empty.
        var turned = (MathF.Atan2(place.X, -place.Y) * Space.RadiansToDegrees + 360) % 360 / degrees;
        var away = place.Length();
        if (turned > 1 || away > 1) return 0;
        // The inner edge moves from 0.98 at the start of the sweep to 0.36 at its end, so the
        // trace widens towards the blade. The second factor fades the outer edge between 0.943 and
        // 0.985.
        var body = Math.Clamp((away - 0.98f + 0.62f * turned) / 0.5f, 0, 1) * Math.Clamp((0.985f - away) * 24, 0, 1);
        // Strength grows along the sweep, then drops to 0 over its last fourteenth, about 18 of
        // 250 degrees, which softens the front edge.
        return body * turned * Math.Clamp((1 - turned) * 14, 0, 1);
    });

    /// <summary>A blade of air, flying upwards in the picture.</summary>
    private static Picture Crescent() => Shine(128, static place =>
    {
        // `aside` is 0 straight up and 1 at 1.5 radians, about 86 degrees, to either side.
        var (away, aside) = (place.Length(), MathF.Abs(MathF.Atan2(place.X, -place.Y)) / 1.5f);
        if (aside > 1 || away > 1) return 0;
        // The inner edge lies at 0.5 in the middle and at 0.92 at the tips, so the blade narrows
        // sideways, while the last factor also dims it to 0 there.
        return Math.Clamp((away - 0.5f - 0.42f * aside) / 0.45f, 0, 1)
            * Math.Clamp((0.98f - away) * 16, 0, 1) * (1 - aside * aside);
    });

    private static Picture Swirl() => Shine(128, static place =>
    {
        var away = place.Length();
        if (away >= 1) return 0;
        // The factor 3 makes three arms. The 9 shifts the phase by 9 radians from centre to edge,
        // which bends each arm by 9 / 3 = 3 radians.
        var arm = 0.5f + 0.5f * MathF.Cos(3 * MathF.Atan2(place.Y, place.X) + 9 * away);
        // Squaring narrows the arms. The other factors fade the outer third and the inner quarter,
        // where the arms would run together.
        return arm * arm * Math.Clamp((1 - away) * 3, 0, 1) * Math.Clamp(away * 4, 0, 1);
    });

    private static Picture Puff(int size)
    {
        var noise = Masks.Noise(size, 4);
        var picture = new Picture(size, size);
        for (var y = 0; y < size; y++)
        {
            for (var x = 0; x < size; x++)
            {
                var away = Math.Min(Away(x, y, size).Length(), 1);
                // Noise only scales the round falloff, so the border still reaches 0. At the
                // centre, noise of 0 leaves 0.35, and 0.6 gives 1.01, which is cut to 1.
                picture[x, y] = Vector4.One * Math.Clamp((1 - away * away) * (0.35f + noise[x, y].X * 1.1f), 0, 1);
            }
        }
        return picture;
    }

    private static Picture Beam()
    {
        var picture = new Picture(64, 128);
        // Across, the strength is a bell curve around 31.5, the middle of 64 columns. Down, it
        // rises from 0 at row 0, peaks near row 117 and falls to 0 at row 127.
        for (var y = 0; y < 128; y++)
            for (var x = 0; x < 64; x++)
                picture[x, y] = Vector4.One * (MathF.Exp(-MathF.Pow((x - 31.5f) / 13, 2))
                    * MathF.Sin(y / 127f * MathF.PI / 2) * Math.Clamp((127 - y) / 10f, 0, 1));
        return picture;
    }

    private static Picture Crack(int size)
    {
        // The fixed seed makes the cracks repeatable; changing the number or order of the draws
        // below changes their form.
        var random = new Random(3);
        var cracks = Shape.Circle(size / 2f, size / 2f, 6);
        for (var i = 0; i < 9; i++)
        {
            // Nine starts 0.7 radians apart go once around the circle, as 9 * 0.7 is about 6.3.
            var (at, angle) = (new Vector2(size / 2f), i * 0.7f);
            for (var j = 0; j < 4; j++)
            {
                angle += (float)random.NextDouble() * 1.1f - 0.55f;
                // A step is 10 to 16 long, so four steps reach at most 64, half of the 128 that
                // the table passes. The lengths do not scale with `size`.
                var next = at + new Vector2(MathF.Sin(angle), MathF.Cos(angle)) * (10 + random.Next(7));
                // Each piece starts as wide as the last one ended: 6 to 4.7, then 3.4, 2.1 and
                // 0.8. A fifth piece would end below zero.
                cracks |= Shape.Taper(at.X, at.Y, next.X, next.Y, 6 - j * 1.3f, 4.7f - j * 1.3f);
                at = next;
            }
        }
        return new Picture(size, size)
            .Fill(cracks, Brush.Round(size / 2f, size / 2f, size / 2f, Color.White, Color.White.Faded(0.5f)));
    }

    /// <summary>A jagged bolt from the top down, with one branch.</summary>
    private static Picture Bolt()
    {
        Vector2[] way = [new(62, 0), new(48, 26), new(66, 44), new(44, 74), new(62, 92), new(54, 127)];
        var form = Shape.Taper(way[0].X, way[0].Y, way[1].X, way[1].Y, 3, 5);
        // Starts at 1 because the first piece, which widens instead of narrowing, is already in
        // the form.
        for (var i = 1; i < way.Length - 1; i++)
            form |= Shape.Taper(way[i].X, way[i].Y, way[i + 1].X, way[i + 1].Y, 5 - i * 0.6f, 4.4f - i * 0.6f);
        // The branch leaves from (66, 44), the third point of `way`, and has to move along with
        // it.
        form |= Shape.Taper(66, 44, 92, 66, 3, 1.6f) | Shape.Taper(92, 66, 84, 88, 1.6f, 0.5f);
        // The faint fill comes first so that the full white one lies on top of it.
        return new Picture(128, 128).Fill(form, Color.White.Faded(0.35f), 12).Fill(form, Color.White, 2);
    }

    /// <summary>
    /// The grown form is painted first, so a dark rim of 3.5 remains around the white sign.
    /// </summary>
    private static Picture Sign(Shape form) => new Picture(64, 64).Fill(form.Grown(3.5f), Palette.Hair.Faded(0.7f))
        .Fill(form, Color.White);

    /// <summary>
    /// Two tapers run from the centre (32, 32) to opposite sides, so this fits only a picture of 64
    /// by 64.
    /// </summary>
    private static Shape Ray(float turn) => (Shape.Taper(32, 32, 32, 2, 4, 0.4f) | Shape.Taper(32, 32, 32, 62, 4, 0.4f))
        .Turned(turn, 32, 32);

    /// <summary>White in the strength of each place. Places are counted from the middle, and the edges are 1 away.</summary>
    private static Picture Shine(int size, Func<Vector2, float> strength)
    {
        var picture = new Picture(size, size);
        // The strength goes into all four channels alike, so colour fades together with alpha.
        for (var y = 0; y < size; y++)
            for (var x = 0; x < size; x++) picture[x, y] = Vector4.One * strength(Away(x, y, size));
        return picture;
    }

    /// <summary>
    /// Adding 0.5 takes the middle of the pixel: with size 64, x runs from -0.984 to 0.984. Corners
    /// are more than 1 away, so strength functions must handle that.
    /// </summary>
    private static Vector2 Away(int x, int y, int size) => new Vector2(x + 0.5f, y + 0.5f) / size * 2 - Vector2.One;
}
