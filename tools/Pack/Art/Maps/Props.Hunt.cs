/*
 * Builds the meshes of the tower, the hunt and the camp. Each method fills its own MeshBuilder,
 * where a colour holds for the shapes added after it, and returns what Build makes of it. Cloud
 * and Crystal draw their variation from a seeded Random through Vary, so the order of their draws
 * matters; the other shapes follow from their arguments alone. Angles passed to Block and
 * RoundMap.At are in degrees, those for MathF.SinCos in radians.
 */
using System.Numerics;
using Engine;
using Pack.Art.Figures;

namespace Pack.Art.Maps;

/// <summary>Objects of the tower, the hunt and the camp.</summary>
internal static partial class Props
{
    /// <summary>An eight-sided tower, each storey a little narrower than the one below.</summary>
    public static Mesh Pagoda(int storeys)
    {
        var b = new MeshBuilder { Color = Palette.PaleStone };
        b.Lathe(Vector3.Zero, 8, (0, 4.6f), (0.5f, 4.5f)).Lathe(new Vector3(0, 0.5f, 0), 8, (0, 4), (0.3f, 3.9f));
        // The height at which the next part starts: first the top of the base, 0.5 + 0.3, then
        // raised by each storey.
        var foot = 0.8f;
        for (var i = 0; i < storeys; i++)
        {
            // The radius of the storey at its corners. It stays above zero for up to ten storeys;
            // an eleventh would get -0.3.
            var wide = 3.1f - i * 0.34f;
            b.Color = Palette.Plaster.Shaded(1 - i * 0.02f);
            b.Lathe(new Vector3(0, foot, 0), 8, (0, wide), (1.7f, wide * 0.97f));
            for (var side = 0; side < 8; side++)
            {
                var (sin, cos) = MathF.SinCos((side + 0.5f) * MathF.Tau / 8);
                // The middle of a side of an octagon is 0.924 of the corner radius from the
                // centre, so 0.93 sets the panel just outside the wall. The half step in the angle
                // aims between two corners.
                var at = new Vector3(sin * wide * 0.93f, foot + 0.85f, cos * wide * 0.93f);
                b.Color = side % 2 == 0 ? Palette.Lantern.Shaded(0.8f) : Palette.Gold;
                b.Block(at, new Vector3(wide * 0.3f, 1.1f, 0.1f), new Vector3(0, (side + 0.5f) * 45, 0));
            }
            b.Color = Palette.Jade.Shaded(0.66f);
            // The roof starts 0.1 below the top of the wall and ends 0.05 above the foot of the
            // next storey, so both joints are closed. A change to the step of 2.35 must keep that
            // overlap.
            b.Lathe(new Vector3(0, foot + 1.6f, 0), 8, (0, wide + 1), (0.1f, wide + 0.94f), (0.8f, wide * 0.74f));
            b.Color = Palette.Gold;
            for (var corner = 0; corner < 8; corner++)
            {
                var (sin, cos) = MathF.SinCos(corner * MathF.Tau / 8);
                // The gilded tips start 0.1 inside the eaves, so that they grow out of the roof.
                var end = new Vector3(sin, 0, cos) * (wide + 0.9f) + new Vector3(0, foot + 1.66f, 0);
                b.Spike(end, end + new Vector3(sin * 0.34f, 0.26f, cos * 0.34f), 0.09f, 4);
            }
            foot += 2.35f;
        }
        b.Color = Palette.Gold;
        // Begins 0.15 below the top of the last roof. With three storeys foot is 7.85 by now and
        // the point ends at 9.55.
        b.Lathe(new Vector3(0, foot - 0.1f, 0), 7, (0, 0.34f), (0.3f, 0.5f), (0.6f, 0.2f), (1.8f, 0));
        return b.Build("pagoda");
    }

    /// <summary>Drifts of mist, as seen from above.</summary>
    public static Mesh Cloud(int seed)
    {
        var random = new Random(seed);
        var b = new MeshBuilder();
        for (var i = 0; i < 6; i++)
        {
            b.Color = Color.Parse("#BEC1D0").Shaded(Vary(random, 0.94f, 1.04f));
            var size = Vary(random, 0.8f, 1.7f);
            // The centres stay 1.1 apart in x, from -2.75 to 2.75, and vary only in height and
            // depth, so the drift remains a long band.
            var place = new Vector3((i - 2.5f) * 1.1f, Vary(random, -0.5f, 0), Vary(random, -0.7f, 0.7f));
            b.Ball(place, new Vector3(size * 1.3f, size * 0.6f, size), 8);
        }
        return b.Build("cloud" + seed);
    }

    /// <summary>A round stone with a sign, at which players climb the tower.</summary>
    public static Mesh ClimbingStone()
    {
        var b = new MeshBuilder { Color = Palette.PaleStone.Shaded(1.1f) };
        b.Lathe(Vector3.Zero, 16, (0, 1.5f), (0.1f, 1.42f));
        b.Color = Palette.Jade.Shaded(1.3f);
        // Each disc starts 0.01 below the top of the one under it and is narrower, so a ring of
        // the lower colour stays in view.
        b.Lathe(new Vector3(0, 0.09f, 0), 16, (0, 1.2f), (0.03f, 1.16f));
        b.Color = Palette.PaleStone.Shaded(1.1f);
        b.Lathe(new Vector3(0, 0.11f, 0), 16, (0, 0.94f), (0.03f, 0.9f));
        b.Color = Palette.Gold.Shaded(1.15f);
        for (var i = 0; i < 8; i++)
            b.Block(RoundMap.At(i * 45, 0.6f) with { Y = 0.15f }, new Vector3(0.34f, 0.03f, 0.12f), new Vector3(0, i * 45, 0));
        b.Lathe(new Vector3(0, 0.13f, 0), 8, (0, 0.26f), (0.04f, 0.22f));
        return b.Build("climbing stone");
    }

    /// <summary>A wall of lattice and paper, lit from behind, along x.</summary>
    public static Mesh Screen(float width)
    {
        const float tall = 2.9f;
        var b = new MeshBuilder { Color = Palette.DarkWood };
        b.Box(new Vector3(0, 0.25f, 0), new Vector3(width, 0.5f, 0.24f))
            .Box(new Vector3(0, tall, 0), new Vector3(width + 0.2f, 0.24f, 0.3f));
        b.Color = Palette.Gold.Shaded(1.05f);
        // The paper is 0.05 thick and the lattice 0.13, so the bars stand out on both sides.
        b.Box(new Vector3(0, tall / 2 + 0.2f, 0), new Vector3(width, tall - 0.6f, 0.05f));
        b.Color = Palette.Wood.Shaded(0.72f);
        // Six uprights from edge to edge. The extra 0.01 keeps the last one when rounding carries
        // x slightly past the edge. The width must be above zero, since a step of zero would never
        // end the loop.
        for (var x = -width / 2; x <= width / 2 + 0.01f; x += width / 5)
            b.Box(new Vector3(x, tall / 2 + 0.2f, 0), new Vector3(0.09f, tall - 0.5f, 0.13f));
        // Bars at 1, 1.6, 2.2 and 2.8; the last touches the underside of the top beam.
        for (var y = 1f; y < tall; y += 0.6f) b.Box(new Vector3(0, y, 0), new Vector3(width, 0.07f, 0.13f));
        return b.Build("screen");
    }

    /// <summary>A hunter's tent, open towards -z.</summary>
    public static Mesh Tent(Color cloth, string name)
    {
        var b = new MeshBuilder();
        const float wide = 1.7f, tall = 2.3f, depth = 1.7f;
        Vector3 front = new(0, tall, -depth), back = new(0, tall * 0.94f, depth);
        foreach (var sign in new[] { -1f, 1f })
        {
            b.Color = cloth.Shaded(sign > 0 ? 1 : 0.92f);
            b.Sheet(new(sign * wide, 0, -depth), front, back, new(sign * wide, 0, depth));
            b.Color = cloth.Shaded(0.8f);
            // A front flap. Its fourth corner, at 1.1, lies on the ground line between 0.62 and
            // 1.7, so the flap is really a triangle; the two leave an entrance 1.24 wide at the
            // ground that closes at the ridge.
            b.Sheet(new(sign * wide, 0, -depth), front, new(sign * 0.62f, 0, -depth), new(sign * 1.1f, 0, -depth));
            b.Color = Palette.Plaster;
            // The band stands upright while the cloth leans inwards, so it stays outside the cloth
            // and isn't hidden by it.
            b.Sheet(new(sign * wide, 0.02f, -depth), new(sign * wide, 0.26f, -depth),
                new(sign * wide, 0.26f, depth), new(sign * wide, 0.02f, depth));
        }
        b.Color = cloth.Shaded(0.86f);
        // The corners run counter-clockwise as seen from behind the tent, which turns the face
        // outwards.
        b.Triangle(new(wide, 0, depth), back, new(-wide, 0, depth));
        b.Color = Palette.DarkWood;
        b.Limb(new Vector3(0, 0, -depth - 0.1f), front + new Vector3(0, 0.35f, -0.1f), 0.06f, 0.05f, 5);
        b.Limb(front + new Vector3(0, 0.04f, -0.3f), back + new Vector3(0, 0.04f, 0.2f), 0.05f, 0.05f, 5);
        b.Color = Palette.Gold;
        b.Ball(front + new Vector3(0, 0.4f, -0.1f), 0.1f);
        return b.Build(name);
    }

    /// <summary>An iron-bound post from which a chain runs to a place beside it.</summary>
    public static Mesh ChainPost(string name, Vector3 to)
    {
        var b = new MeshBuilder { Color = Palette.DarkStone };
        b.Lathe(Vector3.Zero, 6, (0, 0.62f), (0.4f, 0.5f), (2.6f, 0.38f), (3, 0.5f), (3.2f, 0.2f));
        b.Color = Palette.Gold.Shaded(0.8f);
        b.Lathe(new Vector3(0, 2.1f, 0), 6, (0, 0.47f), (0.2f, 0.46f));
        var from = new Vector3(0, 2.2f, 0);
        // Counted along the straight line, so the sag stretches the links a little: for a distance
        // of 3.6 there are about 12. Below 0.3 there are none, and the division in Hung isn't
        // reached.
        var links = (int)(Vector3.Distance(from, to) / 0.3f);
        for (var i = 0; i < links; i++)
        {
            var (start, end) = (Hung(i), Hung(i + 1));
            b.Color = (i % 2 == 0 ? Palette.PaleStone : Palette.Stone).Shaded(0.85f);
            // Thick and thin pieces take turns, which makes a row of plain limbs read as a chain.
            b.Limb(start, end, i % 2 == 0 ? 0.1f : 0.055f, i % 2 == 0 ? 0.1f : 0.055f, 4);
        }
        return b.Build(name);

        // A point on the chain, numbered from 0 at the post to links at the far end. The sag is a
        // parabola: nothing at the ends, 0.375 at a quarter and 0.5 in the middle. Neighbouring
        // links ask for the same point and so meet exactly.
        Vector3 Hung(int link)
        {
            var share = link / (float)links;
            return Vector3.Lerp(from, to, share) - new Vector3(0, 4 * share * (1 - share) * 0.5f, 0);
        }
    }

    /// <summary>Crystals that glow in the dark.</summary>
    public static Mesh Crystal(int seed)
    {
        var random = new Random(seed);
        var b = new MeshBuilder { Color = Palette.DarkStone.Shaded(0.8f) };
        b.Lathe(new Vector3(0, -0.1f, 0), 6, (0, 0.9f), (0.35f, 0.7f), (0.6f, 0.3f));
        for (var i = 0; i < 6; i++)
        {
            // The crystals stand 60 degrees apart, and each seed turns the ring by another 20
            // degrees, so seeds that differ by 3 share their directions but not their lengths.
            var lean = RoundMap.At(i * 60 + seed * 20, Vary(random, 0.25f, 0.8f));
            var color = i % 3 == 0 ? Color.Parse("#8FE6D2") : i % 3 == 1 ? Color.Parse("#5FC7C4") : Palette.Jade;
            b.Color = color.Shaded(Vary(random, 1, 1.15f));
            // The foot is only 0.1 to 0.32 from the centre, inside the rock, and the tip lies
            // further out, so the crystals spread as they rise.
            b.Spike(lean * 0.4f, lean + new Vector3(0, Vary(random, 0.9f, 2.1f), 0), Vary(random, 0.16f, 0.3f), 5);
        }
        return b.Build("crystal" + seed);
    }

    /// <summary>A pair of giant ribs.</summary>
    public static Mesh Ribs(float size)
    {
        var b = new MeshBuilder { Color = Palette.Plaster.Shaded(0.92f) };
        foreach (var sign in new[] { -1f, 1f })
        {
            Vector3[] bow =
            [
                new(sign * 1.5f, -0.2f, 0), new(sign * 2, 1.3f, 0.1f),
                new(sign * 1.6f, 2.6f, 0.2f), new(sign * 0.5f, 3.4f, 0.2f),
            ];
            // The widths go from 0.2 to 0.16, 0.12 and 0.08, each piece starting where the last
            // one ended. Points and widths are both scaled by size, which keeps the proportions.
            for (var i = 1; i < bow.Length; i++)
                b.Limb(bow[i - 1] * size, bow[i] * size, (0.24f - i * 0.04f) * size, (0.2f - i * 0.04f) * size);
        }
        return b.Build($"ribs {size:F1}");
    }
}
