/*
 * Builds the meshes that stand in, on or around the lake. Simple objects are put together from
 * boxes, limbs and lathed parts, while the hull of the boat, the bank and the peak are made by
 * joining neighbouring points of an outline that is fixed beforehand. Those points must be settled
 * before the faces are added, because adjoining faces use the same ones and would otherwise gape.
 * Random draws come from a given or fixed seed in a set order, so a new draw changes what follows
 * it in the mesh.
 */
using System.Numerics;
using Engine;
using Pack.Art.Figures;

namespace Pack.Art.Maps;

/// <summary>Objects at the lake.</summary>
internal static partial class Props
{
    /// <summary>Planks on piles, along z from the origin.</summary>
    public static Mesh Jetty(float length)
    {
        var random = new Random(5);
        var b = new MeshBuilder();
        // Planks of 0.36 at steps of 0.42 leave gaps of 0.06. The last one starts before length
        // but may end up to 0.38 beyond it.
        for (var z = 0f; z < length; z += 0.42f)
        {
            b.Color = Palette.Wood.Shaded(0.8f + (float)random.NextDouble() * 0.25f);
            b.Block(new Vector3((float)random.NextDouble() * 0.1f, 0.42f, z + 0.2f), new Vector3(1.7f, 0.08f, 0.36f),
                new Vector3(0, (float)random.NextDouble() * 3 - 1.5f, 0));
        }
        b.Color = Palette.DarkWood;
        foreach (var x in new[] { -0.7f, 0.7f })
        {
            // The top of the beam, at 0.39, is 0.01 above the underside of the planks, so they
            // rest on it without a gap.
            b.Box(new Vector3(x, 0.33f, length / 2), new Vector3(0.12f, 0.12f, length));
            // The piles run from 0.5 below the origin to 0.24 above the deck. A jetty no longer
            // than 0.3 gets none.
            for (var z = 0.3f; z < length; z += 2.4f)
                b.Lathe(new Vector3(x * 1.1f, 0, z), 6, (-0.5f, 0.11f), (0.7f, 0.09f));
        }
        return b.Build("jetty");
    }

    /// <summary>A boat with a rounded mat roof and a lantern at its bow, along z.</summary>
    public static Mesh Boat()
    {
        var b = new MeshBuilder();
        // Half the width, the keel and the rim at stations from stern to bow.
        (float Z, float Half, float Keel, float Rim)[] ribs =
            [(-2.3f, 0.22f, 0.2f, 0.62f), (-1.5f, 0.5f, -0.1f, 0.42f), (0, 0.62f, -0.16f, 0.34f), (1.5f, 0.46f, -0.1f, 0.42f),
                (2.5f, 0.1f, 0.3f, 0.74f)];
        // Joins each station to the one before it, so the table must stay in order along z.
        for (var i = 1; i < ribs.Length; i++)
        {
            var (from, to) = (ribs[i - 1], ribs[i]);
            foreach (var side in new[] { -1f, 1f })
            {
                b.Color = Palette.DarkWood.Shaded(side > 0 ? 1.1f : 1);
                // The side goes from half the station's width at the keel to its full width at the
                // rim. The two sides don't meet at the bottom; the floor closes the hull as seen
                // from above.
                b.Sheet(new(side * from.Half * 0.5f, from.Keel, from.Z), new(side * from.Half, from.Rim, from.Z),
                    new(side * to.Half, to.Rim, to.Z), new(side * to.Half * 0.5f, to.Keel, to.Z));
            }
            b.Color = Palette.Wood.Shaded(0.85f);
            // The floor lies 0.2 below the rim. Amidships that is 60 percent of the way up from
            // the keel, where the side has reached 0.5 + 0.5 * 0.6 = 0.8 of the half width, hence
            // the factor.
            b.Quad(new(-from.Half * 0.8f, from.Rim - 0.2f, from.Z), new(-to.Half * 0.8f, to.Rim - 0.2f, to.Z),
                new(to.Half * 0.8f, to.Rim - 0.2f, to.Z), new(from.Half * 0.8f, from.Rim - 0.2f, from.Z));
        }
        for (var i = 0; i < 6; i++)
        {
            var (from, to) = (Arch(i), Arch(i + 1));
            b.Color = (i % 2 == 0 ? Palette.Gold : Palette.Wood).Shaded(0.62f);
            b.Sheet(new(from.X, from.Y, -1.1f), new(from.X, from.Y, 0.7f), new(to.X, to.Y, 0.7f), new(to.X, to.Y, -1.1f));
        }
        b.Color = Palette.DarkWood;
        b.Limb(new Vector3(0, 0.6f, 2.2f), new Vector3(0, 1.75f, 2.3f), 0.035f, 0.025f, 4)
            .Limb(new Vector3(0, 1.72f, 2.28f), new Vector3(0, 1.66f, 2.65f), 0.02f, 0.02f, 4);
        AddLantern(b, new Vector3(0, 1.05f, 2.62f), 0.85f);
        return b.Build("boat");

        // A point on the half circle of the roof in steps of 30 degrees, stretched upwards: step 0
        // is (-0.62, 0.36), step 3 the top at (0, 1.21) and step 6 (0.62, 0.36). Six strips
        // therefore need seven points.
        static Vector2 Arch(int step)
        {
            var (sin, cos) = MathF.SinCos(step * MathF.PI / 6);
            return new Vector2(-cos * 0.62f, 0.36f + sin * 0.85f);
        }
    }

    /// <summary>A roof on red posts over a stone floor, open to all sides.</summary>
    public static Mesh Pavilion()
    {
        var b = new MeshBuilder { Color = Palette.Stone };
        b.Lathe(Vector3.Zero, 8, (-0.6f, 3.4f), (0.5f, 3));
        b.Color = Palette.PaleStone;
        b.Box(new Vector3(0, 0.62f, 0), new Vector3(4.2f, 0.24f, 4.2f));
        foreach (var x in new[] { -1.7f, 1.7f })
        {
            foreach (var z in new[] { -1.7f, 1.7f })
            {
                b.Color = Palette.Lantern.Shaded(0.7f);
                // The posts start at 0.7, just inside the floor slab that ends at 0.74, and reach
                // 3.4, slightly above the beams.
                b.Lathe(new Vector3(x, 0.7f, z), 7, (0, 0.16f), (2.7f, 0.14f));
            }
            b.Color = Palette.Wood;
            b.Box(new Vector3(x, 1.2f, 0), new Vector3(0.08f, 0.1f, 3.4f));
            b.Box(new Vector3(x, 3.25f, 0), new Vector3(0.16f, 0.22f, 3.8f));
            // Here x serves as the place along z, so the two passes of the loop close the square
            // of beams. The low rail above is laid only along the two sides at x = -1.7 and 1.7.
            b.Box(new Vector3(0, 3.25f, x), new Vector3(3.8f, 0.22f, 0.16f));
        }
        AddRoof(b, 5.4f, 5.4f, 3.35f, 1.9f);
        b.Color = Palette.Gold;
        b.Lathe(new Vector3(0, 5.2f, 0), 6, (0, 0.14f), (0.2f, 0.2f), (0.7f, 0));
        // At z = -2 the lanterns hang in front of the posts and not between them.
        foreach (var x in new[] { -1.7f, 1.7f }) AddLantern(b, new Vector3(x, 2.3f, -2), 0.9f);
        return b.Build("pavilion");
    }

    /// <summary>A paper flower with a light in it, which floats on the water.</summary>
    public static Mesh WaterLantern()
    {
        var b = new MeshBuilder { Color = Palette.LanternPaper };
        // Steps of 36 degrees that switch between the rings give each ring five petals, 72 degrees
        // apart, with the inner ones above the gaps of the outer.
        for (var i = 0; i < 10; i++)
        {
            // Two rings of petals, the outer one lower and further open.
            var (isOuter, angle) = (i % 2 == 0, i * MathF.Tau / 10);
            var (sin, cos) = MathF.SinCos(angle);
            var (away, side) = (new Vector3(sin, 0, cos), new Vector3(cos, 0, -sin) * 0.11f);
            var (foot, tip) = (away * 0.1f, away * (isOuter ? 0.36f : 0.22f) + new Vector3(0, isOuter ? 0.17f : 0.28f, 0));
            var middle = Vector3.Lerp(foot, tip, 0.5f);
            // A kite shape, pointed at foot and tip and 0.22 wide halfway between.
            b.Sheet(foot, middle - side, tip, middle + side);
        }
        b.Color = Palette.Moss.Shaded(0.7f);
        b.Lathe(Vector3.Zero, 8, (0, 0.34f), (0.03f, 0.32f));
        return b.Build("water lantern");
    }

    /// <summary>
    /// Sixteen thin stems on a patch of 1.6 by 1, some with a thick brown head.
    /// </summary>
    public static Mesh Reeds(int seed)
    {
        var random = new Random(seed);
        var b = new MeshBuilder();
        for (var i = 0; i < 16; i++)
        {
            var foot = new Vector3((float)random.NextDouble() * 1.6f - 0.8f, 0, (float)random.NextDouble() - 0.5f);
            var tall = 0.8f + (float)random.NextDouble() * 1.1f;
            // The offset runs from -0.1 to 0.4 in x and from 0 to 0.3 in z, so the stems lean
            // mostly the same way.
            var tip = foot + new Vector3((float)random.NextDouble() * 0.5f - 0.1f, tall, (float)random.NextDouble() * 0.3f);
            b.Color = (i % 3 == 0 ? Palette.Bamboo : Palette.Moss).Shaded(0.7f + (float)random.NextDouble() * 0.3f);
            b.Spike(foot, tip, 0.035f, 3);
            // Stems 0, 4, 8 and 12 get a head, from 75 to 95 percent of their length. The draws
            // for a stem are done by now, so skipping the head doesn't affect the next one.
            if (i % 4 > 0) continue;
            b.Color = Palette.Wood.Shaded(0.8f);
            b.Limb(Vector3.Lerp(foot, tip, 0.75f), Vector3.Lerp(foot, tip, 0.95f), 0.05f, 0.045f, 5);
        }
        return b.Build("reeds" + seed);
    }

    /// <summary>A low piece of land with a soft edge and a radius of one unit.</summary>
    public static Mesh Bank(int seed)
    {
        var random = new Random(seed);
        var b = new MeshBuilder();
        const int sides = 14;
        // One distance for each corner, drawn before the faces, so that the wall, the slope and
        // the top agree on the outline.
        var reach = Enumerable.Range(0, sides).Select(_ => 0.86f + (float)random.NextDouble() * 0.28f).ToArray();
        for (var i = 0; i < sides; i++)
        {
            // A corner of the outline, drawn in by share and set at a height. The last side asks
            // for corner 14, which wraps to the reach of corner 0 and closes the ring.
            Vector3 At(int side, float share, float height)
            {
                var (sin, cos) = MathF.SinCos(side * MathF.Tau / sides);
                return new Vector3(sin * reach[side % sides] * share, height, cos * reach[side % sides] * share);
            }
            b.Color = Palette.Stone.Shaded(0.75f + (float)random.NextDouble() * 0.15f);
            // From outside to inside come a steep edge from -0.4 to 0.22, a slope up to 0.5 and a
            // shallow fan to the middle at 0.62. The corner order turns the faces outwards and up.
            b.Quad(At(i + 1, 1.03f, -0.4f), At(i + 1, 0.97f, 0.22f), At(i, 0.97f, 0.22f), At(i, 1.03f, -0.4f));
            b.Color = Palette.Moss.Shaded(0.8f + (float)random.NextDouble() * 0.15f);
            b.Quad(At(i + 1, 0.97f, 0.22f), At(i + 1, 0.5f, 0.5f), At(i, 0.5f, 0.5f), At(i, 0.97f, 0.22f));
            b.Triangle(At(i + 1, 0.5f, 0.5f), new Vector3(0, 0.62f, 0), At(i, 0.5f, 0.5f));
        }
        return b.Build("bank" + seed);
    }

    /// <summary>A faceted mountain, one unit high and with a radius of about one unit.</summary>
    public static Mesh Peak(int seed)
    {
        var random = new Random(seed);
        var b = new MeshBuilder();
        const int sides = 9;
        (float Height, float Radius)[] rings = [(0, 1), (0.35f, 0.66f), (0.72f, 0.27f), (1, 0)];
        // The points are stored in arrays, so each is drawn once and the faces around it share it.
        var points = rings.Select(ring => Enumerable.Range(0, sides).Select(i =>
        {
            // The shift is less than half a step of 40 degrees, so the points keep their order
            // around the ring and the faces don't fold over.
            var (sin, cos) = MathF.SinCos((i + (float)random.NextDouble() * 0.5f) * MathF.Tau / sides);
            var away = ring.Radius * (0.8f + (float)random.NextDouble() * 0.4f);
            // Only the two middle rings get uneven heights, by up to 0.07. The base stays level at
            // 0, and the points of the top ring, whose radius is 0, all fall on the summit.
            var uneven = ring.Radius is > 0 and < 1 ? (float)random.NextDouble() * 0.14f - 0.07f : 0;
            return new Vector3(sin * away, ring.Height + uneven, cos * away);
        }).ToArray()).ToArray();
        for (var ring = 1; ring < rings.Length; ring++)
        {
            for (var i = 0; i < sides; i++)
            {
                var next = (i + 1) % sides;
                // The share of stone grows with height, from 0.25 to 0.45 in the lowest band to
                // 0.75 to 0.95 at the top.
                b.Color = Color.Lerp(Palette.Moss, Palette.Stone, ring * 0.25f + (float)random.NextDouble() * 0.2f)
                    .Shaded(0.85f + (float)random.NextDouble() * 0.1f);
                b.Triangle(points[ring - 1][next], points[ring][next], points[ring - 1][i]);
                // In the last band both upper points are the summit, so this second triangle would
                // have no area and is left out.
                if (ring < rings.Length - 1) b.Triangle(points[ring - 1][i], points[ring][next], points[ring][i]);
            }
        }
        return b.Build("peak" + seed);
    }
}
