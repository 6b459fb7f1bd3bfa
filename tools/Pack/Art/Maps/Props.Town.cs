/*
 * Builds the meshes of trees, goods, a well, a deck, a watch tower and other things of a town, one
 * static method for each. A method sets a colour on its own MeshBuilder, adds shapes that take
 * that colour, and returns what Build makes. Variation comes from a Random whose seed is the
 * caller's, a constant or worked out from the size, so a result can be repeated as long as the
 * draws keep their order. The tower also uses AddRoof and AddLantern, which set the builder's
 * colour themselves.
 */
using System.Numerics;
using Engine;
using Pack.Art.Figures;

namespace Pack.Art.Maps;

/// <summary>Objects in the streets of the town.</summary>
internal static partial class Props
{
    /// <summary>A willow whose branches hang in strands, which can be seen through; the seed varies its shape.</summary>
    public static Mesh Willow(int seed)
    {
        var random = new Random(seed);
        var b = new MeshBuilder { Color = Palette.Wood.Shaded(0.78f) };
        var fork = new Vector3(Vary(random, -0.3f, 0.3f), 2.3f, Vary(random, -0.2f, 0.2f));
        b.Limb(new Vector3(0, -0.2f, 0), fork, 0.36f, 0.22f, 7);
        // Branches turn by 2.4 radians, about 137 degrees, from one to the next, so that seven of
        // them spread round the trunk without lying over each other. The seed turns the whole
        // crown.
        for (var i = 0; i < 7; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f + seed);
            var reach = Vary(random, 0.7f, 1.5f);
            var top = fork + new Vector3(sin * reach, Vary(random, 1.1f, 1.9f), cos * reach);
            b.Color = Palette.Wood.Shaded(0.82f);
            b.Limb(fork, top, 0.12f, 0.05f, 5);
            // Strands wind outwards and down round the branch's end: the first starts 0.12 away
            // and 0.3 above it, the last 0.64 away and 0.1 below it.
            for (var strand = 0; strand < 9; strand++)
            {
                var turn = strand * 2.4f + i;
                var outwards = new Vector3(MathF.Sin(turn), 0, MathF.Cos(turn));
                var at = top + outwards * (0.12f + 0.13f * strand * 0.5f) + new Vector3(0, 0.3f - strand * 0.05f, 0);
                var length = Vary(random, 1.5f, 2.7f);
                // This is level and at right angles to outwards, so a strand shows its broad side
                // to someone looking at the tree from outside. It is half the strand's full width.
                var side = new Vector3(MathF.Cos(turn), 0, -MathF.Sin(turn)) * 0.13f;
                var drift = outwards * 0.35f;
                for (var part = 0; part < 3; part++)
                {
                    // A part ends at the share where the next one begins, which keeps the three
                    // sheets of a strand joined.
                    var (from, to) = (at + Hang(drift, length, part / 3f), at + Hang(drift, length, (part + 1) / 3f));
                    var color = Color.Lerp(Palette.Leaf, Palette.Moss, Vary(random, 0, 0.7f));
                    b.Color = color.Shaded(Vary(random, 0.92f, 1.14f) - part * 0.05f);
                    // Half widths at the upper and the lower edge: the strand starts at 0.4 of its
                    // width, is full in the middle and runs out to 0.15. The full edges must agree
                    // between neighbouring parts, or steps would show.
                    var (near, far) = (side * (part == 0 ? 0.4f : 1), side * (part == 2 ? 0.15f : 1));
                    // The corners go round the outline, from the lower one up, across and down
                    // again, as for the cloth in Banner.
                    b.Sheet(to - far, from - near, from + near, to + far);
                }
            }
        }
        return b.Build("willow" + seed);

        // Gives the way from a strand's start to the point at a share from 0 to 1 of it. The root
        // carries it outwards early and the square lets it fall late, which makes the bend. With a
        // length of 1.8 the drop is 0.2 at one third, 0.8 at two thirds and 1.8 at the end.
        static Vector3 Hang(Vector3 drift, float length, float share) =>
            drift * MathF.Sqrt(share) - new Vector3(0, length * share * share, 0);
    }

    /// <summary>A small tree in flower, with a ring of stones about its foot.</summary>
    public static Mesh PlumTree(int seed)
    {
        var random = new Random(seed);
        var b = new MeshBuilder();
        for (var i = 0; i < 9; i++)
        {
            // The angle stays in degrees because Block takes its turns so; only SinCos needs
            // radians. The same angle turns the stone's long side along the ring.
            var turn = i * 40f;
            var (sin, cos) = MathF.SinCos(turn * Space.DegreesToRadians);
            b.Color = Palette.PaleStone.Shaded(Vary(random, 0.85f, 1.02f));
            b.Block(new Vector3(sin * 0.85f, 0.14f, cos * 0.85f), new Vector3(0.56f, 0.32f, 0.26f), new Vector3(0, turn, 0));
        }
        b.Color = Palette.Moss.Shaded(0.8f);
        // The earth reaches to 0.74, just under the stones, whose inner faces lie at 0.85 - 0.13 =
        // 0.72, so no gap shows between them.
        b.Lathe(Vector3.Zero, 9, (0, 0.74f), (0.2f, 0.74f));
        b.Color = Palette.DarkWood;
        var (knee, crown) = (new Vector3(0.18f, 0.9f, 0.05f), new Vector3(-0.08f, 1.7f, 0));
        b.Limb(new Vector3(0, 0.1f, 0), knee, 0.15f, 0.11f).Limb(knee, crown, 0.11f, 0.08f);
        for (var i = 0; i < 7; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f + seed);
            var tip = crown
                + new Vector3(sin * Vary(random, 0.5f, 1.1f), Vary(random, 0.2f, 0.95f), cos * Vary(random, 0.5f, 1.1f));
            b.Color = Palette.DarkWood;
            // Twigs start by turns at the crown and at the knee below it, but the tips are all set
            // out from the crown, so the tree has one round head.
            b.Limb(i % 2 == 0 ? crown : knee, tip, 0.055f, 0.025f, 4);
            for (var flower = 0; flower < 16; flower++)
            {
                // The direction is brought to length 1 first, so petals start 0.16 from the twig's
                // tip and point away from it on all sides.
                var way = new Vector3(Vary(random, -1, 1), Vary(random, -0.6f, 0.8f), Vary(random, -1, 1)).Normalized();
                b.Color = Color.Lerp(Color.Parse("#E99AA2"), Color.Parse("#FBE3DF"), random.NextSingle());
                Leaf(b, tip + way * 0.16f, way * Vary(random, 0.2f, 0.36f), 0.2f);
            }
        }
        return b.Build("plum" + seed);
    }

    /// <summary>A low table with a pot, cups and stools.</summary>
    public static Mesh TeaTable()
    {
        var b = new MeshBuilder { Color = Palette.Wood };
        // The top's upper face lies at 0.62 + 0.04 = 0.66, the height at which the pot and the
        // cups are set; change them together.
        b.Box(new Vector3(0, 0.62f, 0), new Vector3(1.1f, 0.08f, 1.1f));
        b.Color = Palette.DarkWood;
        b.Lathe(Vector3.Zero, 6, (0, 0.3f), (0.06f, 0.1f), (0.6f, 0.1f));
        b.Color = Palette.Jade;
        b.Lathe(new Vector3(0.1f, 0.66f, 0.05f), 7, (0, 0.08f), (0.1f, 0.15f), (0.2f, 0.07f), (0.26f, 0));
        b.Limb(new Vector3(0.22f, 0.74f, 0.05f), new Vector3(0.34f, 0.85f, 0.05f), 0.03f, 0.018f, 4);
        b.Color = Palette.Plaster;
        foreach (var (x, z) in new[] { (-0.3f, 0.26f), (-0.28f, -0.26f), (0.3f, -0.3f) })
            b.Lathe(new Vector3(x, 0.66f, z), 6, (0, 0.04f), (0.08f, 0.065f));
        foreach (var (x, z) in new[] { (-0.95f, 0.1f), (0.2f, -0.98f), (0.9f, 0.42f) })
        {
            b.Color = Palette.Wood.Shaded(0.85f);
            b.Lathe(new Vector3(x, 0, z), 7, (0, 0.16f), (0.2f, 0.2f), (0.4f, 0.17f));
            b.Color = Palette.Lantern.Shaded(0.85f);
            b.Lathe(new Vector3(x, 0, z), 7, (0.4f, 0.2f), (0.47f, 0.18f));
        }
        return b.Build("tea table");
    }

    /// <summary>Crates, a sack and baskets of fruit, one upon the other.</summary>
    public static Mesh Goods(int seed)
    {
        var random = new Random(seed);
        var b = new MeshBuilder();
        // The second number is the height of a crate's foot. The third crate stands at 0.8, which
        // is the size of the first one beneath it.
        foreach (var (x, y, z, size) in new[] { (-0.45f, 0f, 0.1f, 0.8f), (0.42f, 0f, 0.2f, 0.66f), (-0.4f, 0.8f, 0.12f, 0.55f) })
        {
            // Drawn once for a crate and used for its bands too, so that they stay square to it.
            var turn = new Vector3(0, Vary(random, -14, 14), 0);
            b.Color = Palette.Wood.Shaded(Vary(random, 0.95f, 1.15f));
            b.Block(new Vector3(x, y + size / 2, z), new Vector3(size), turn);
            b.Color = Palette.DarkWood;
            // Bands sit at 12 and 88 percent of the height and stand out by 0.02 on each side. On
            // the crate of 0.8 their middles are at 0.096 and 0.704.
            foreach (var band in new[] { 0.12f, 0.88f })
                b.Block(new Vector3(x, y + size * band, z), new Vector3(size + 0.04f, size * 0.1f, size + 0.04f), turn);
        }
        var otherFruit = seed % 2 == 0 ? Palette.Gold : Palette.Leaf;
        foreach (var (x, z, fruit) in new[] { (0.35f, -0.5f, Palette.Lantern), (-0.4f, -0.62f, otherFruit) })
        {
            b.Color = Palette.Gold.Shaded(0.72f);
            b.Lathe(new Vector3(x, 0, z), 8, (0, 0.2f), (0.24f, 0.3f));
            // One fruit lies on top in the middle and six lie round it, 0.17 away and lower.
            for (var i = 0; i < 7; i++)
            {
                var (sin, cos) = MathF.SinCos(i * 2.4f);
                var away = i == 0 ? 0 : 0.17f;
                b.Color = fruit.Shaded(Vary(random, 0.9f, 1.15f));
                b.Ball(new Vector3(x + sin * away, i == 0 ? 0.36f : 0.27f, z + cos * away), 0.09f, 5);
            }
        }
        return b.Build("goods" + seed);
    }

    /// <summary>A well with its bucket.</summary>
    public static Mesh Well()
    {
        var random = new Random(2);
        var b = new MeshBuilder();
        for (var i = 0; i < 20; i++)
        {
            // Two courses of ten stones, 36 degrees apart, the upper one shifted by half a stone
            // to cover the joints. Stone 3 stands at 108 degrees and stone 13 at 3.5 * 36 = 126.
            var turn = (i % 10 + (i < 10 ? 0 : 0.5f)) * 36;
            var (sin, cos) = MathF.SinCos(turn * Space.DegreesToRadians);
            b.Color = Color.Lerp(Palette.Stone, Palette.PaleStone, random.NextSingle()).Shaded(Vary(random, 0.88f, 1.04f));
            b.Block(new Vector3(sin * 0.78f, i < 10 ? 0.18f : 0.52f, cos * 0.78f),
                new Vector3(0.47f, 0.33f, 0.3f), new Vector3(0, turn, 0));
        }
        b.Color = Palette.Water.Shaded(0.5f);
        b.Lathe(Vector3.Zero, 10, (0.1f, 0.66f), (0.2f, 0.66f));
        b.Color = Palette.DarkWood;
        foreach (var x in new[] { -0.85f, 0.85f })
            b.Limb(new Vector3(x, 0, 0), new Vector3(x * 0.92f, 1.75f, 0), 0.07f, 0.06f, 5);
        b.Limb(new Vector3(-0.95f, 1.55f, 0), new Vector3(0.95f, 1.55f, 0), 0.09f, 0.09f, 6);
        b.Color = Palette.Gold.Shaded(0.7f);
        // The rope starts inside the beam and ends at 1.05, just over the bucket's rim at 0.78 +
        // 0.26 = 1.04.
        b.Limb(new Vector3(0.1f, 1.5f, 0), new Vector3(0.1f, 1.05f, 0), 0.015f, 0.015f, 3);
        b.Color = Palette.Wood;
        b.Lathe(new Vector3(0.1f, 0.78f, 0), 7, (0, 0.13f), (0.26f, 0.17f));
        return b.Build("well");
    }

    /// <summary>Fish that dry in the wind.</summary>
    public static Mesh FishRack()
    {
        var random = new Random(9);
        var b = new MeshBuilder { Color = Palette.Bamboo.Shaded(0.8f) };
        foreach (var x in new[] { -1.1f, 1.1f })
        {
            // The two legs of a pair lean past each other and cross at a height of about 1.34,
            // which makes a fork for the pole at 1.46.
            b.Limb(new Vector3(x, 0, -0.34f), new Vector3(x, 1.5f, 0.04f), 0.045f, 0.04f, 5);
            b.Limb(new Vector3(x, 0, 0.34f), new Vector3(x, 1.5f, -0.04f), 0.045f, 0.04f, 5);
        }
        b.Limb(new Vector3(-1.3f, 1.46f, 0), new Vector3(1.3f, 1.46f, 0), 0.04f, 0.04f, 5);
        for (var i = 0; i < 8; i++)
        {
            // Eight fish from -0.98 to 0.98, so the row is centred between the legs.
            var x = -0.98f + i * 0.28f;
            var color = Color.Lerp(Palette.PaleStone, i % 3 == 0 ? Palette.Gold : Palette.Water, 0.35f);
            b.Color = color.Shaded(Vary(random, 0.95f, 1.15f));
            b.Spike(new Vector3(x, 0.92f, 0), new Vector3(x, 1.42f, 0), 0.07f, 4);
            // The tail is nearly a triangle: its upper corners share one x, and it spreads
            // downwards. It starts at 0.96, inside the body, which begins at 0.92.
            b.Sheet(new(x - 0.07f, 0.78f, 0), new(x, 0.96f, 0.01f), new(x, 0.96f, -0.01f), new(x + 0.07f, 0.78f, 0));
        }
        return b.Build("fish rack");
    }

    /// <summary>A tall banner beside a shop.</summary>
    public static Mesh Banner(Color cloth, string name)
    {
        var b = new MeshBuilder { Color = Palette.DarkWood };
        b.Limb(Vector3.Zero, new Vector3(0, 3.5f, 0), 0.06f, 0.045f, 5);
        b.Limb(new Vector3(-0.05f, 3.3f, 0), new Vector3(0.62f, 3.34f, 0), 0.03f, 0.03f, 4);
        b.Color = cloth;
        b.Sheet(new(0.1f, 1.3f, 0.03f), new(0.08f, 3.28f, 0), new(0.58f, 3.28f, 0), new(0.56f, 1.42f, -0.03f));
        b.Color = Palette.Plaster;
        // The diamonds are set 0.02 off the cloth on either side, so the banner can be read from
        // both.
        foreach (var sign in new[] { -1f, 1f })
            for (var i = 0; i < 3; i++)
            {
                var place = new Vector3(0.33f, 2.9f - i * 0.5f, 0.02f * sign);
                b.Block(place, new Vector3(0.24f, 0.24f, 0.012f), new Vector3(0, 0, 45));
            }
        return b.Build(name);
    }

    /// <summary>Planks on posts in the water, level with the land. The planks lie across the longer side.</summary>
    public static Mesh Deck(float width, float depth)
    {
        // The seed comes from the size, so a deck of the same size gets the same planks.
        var random = new Random((int)(width * 7 + depth));
        var b = new MeshBuilder();
        var isLong = depth > width;
        var (along, across) = isLong ? (depth, width) : (width, depth);
        // Planks of 0.39 at steps of 0.42 leave gaps of 0.03. A length of 3 takes seven. The last
        // may run past the end by less than 0.3, as the loop looks only at where a plank starts.
        for (var at = -along / 2; at < along / 2 - 0.1f; at += 0.42f)
        {
            b.Color = Color.Lerp(Palette.Wood, Palette.PaleStone, Vary(random, 0.05f, 0.35f)).Shaded(Vary(random, 0.82f, 1.06f));
            var size = new Vector3(0.39f, 0.1f, across + Vary(random, -0.06f, 0.14f));
            // A plank is long in z as built. That lies across a deck that runs along x; for one
            // that runs along z it needs the quarter turn. A square deck counts as running along
            // x.
            b.Block(isLong ? new Vector3(0, 0, at + 0.2f) : new Vector3(at + 0.2f, 0, 0), size,
                new Vector3(0, (isLong ? 90 : 0) + Vary(random, -0.8f, 0.8f), 0));
        }
        b.Color = Palette.DarkWood;
        // Posts start 0.3 from the end, and the step divides the rest evenly: a length of 6 gives
        // 5.4 / 2 = 2.7, so pairs at -2.7, 0 and 2.7. The lower limit of 1 keeps the step positive
        // on very short decks. A length of 1 rounds to no spans, the step becomes infinite and one
        // pair is set.
        for (var at = -along / 2 + 0.3f; at < along / 2; at += Math.Max((along - 0.6f) / MathF.Round(along / 3), 1))
        {
            foreach (var side in new[] { -across / 2, across / 2 })
            {
                var foot = isLong ? new Vector3(side, -2.4f, at) : new Vector3(at, -2.4f, side);
                b.Limb(foot, foot with { Y = 0.5f }, 0.13f, 0.12f, 6);
            }
        }
        return b.Build($"deck {width:F0} {depth:F0}");
    }

    /// <summary>The watch tower at the river.</summary>
    public static Mesh WatchTower()
    {
        var b = new MeshBuilder { Color = Palette.PaleStone };
        // The value serves twice: as x for the posts and the first brace, then as z for the second
        // brace, so two passes cover all four sides.
        foreach (var x in new[] { -1f, 1f })
        {
            foreach (var z in new[] { -1f, 1f })
            {
                b.Color = Palette.PaleStone;
                b.Box(new Vector3(x * 1.15f, 0.16f, z * 1.15f), new Vector3(0.6f, 0.32f, 0.6f));
                b.Color = Palette.Wood.Shaded(0.85f);
                b.Limb(new Vector3(x * 1.15f, 0.2f, z * 1.15f), new Vector3(x * 0.9f, 5.6f, z * 0.9f), 0.13f, 0.1f);
            }
            b.Color = Palette.DarkWood;
            b.Limb(new Vector3(x * 1.1f, 0.7f, -1.1f), new Vector3(x * 0.98f, 3.1f, 1), 0.06f, 0.06f, 4);
            b.Limb(new Vector3(-1.1f, 0.7f, x * 1.1f), new Vector3(1, 3.1f, x * 0.98f), 0.06f, 0.06f, 4);
        }
        b.Color = Palette.Wood;
        b.Box(new Vector3(0, 3.5f, 0), new Vector3(2.9f, 0.18f, 2.9f));
        b.Color = Palette.DarkWood;
        foreach (var side in new[] { -1.35f, 1.35f })
        {
            b.Box(new Vector3(side, 4.15f, 0), new Vector3(0.09f, 0.1f, 2.8f));
            b.Box(new Vector3(0, 4.15f, side), new Vector3(2.8f, 0.1f, 0.09f));
            b.Box(new Vector3(side, 3.85f, 0), new Vector3(0.07f, 0.07f, 2.8f));
            b.Box(new Vector3(0, 3.85f, side), new Vector3(2.8f, 0.07f, 0.07f));
        }
        AddRoof(b, 3.9f, 3.9f, 5.5f, 1.2f);
        // At size 1.3 the lantern is 0.88 high and ends at 5.43, just under the eaves at 5.5.
        AddLantern(b, new Vector3(0, 4.55f, 0), 1.3f);
        b.Color = Palette.Wood.Shaded(0.9f);
        foreach (var x in new[] { -0.3f, 0.3f }) b.Limb(new Vector3(x, 0, -1.9f), new Vector3(x, 3.6f, -1.4f), 0.045f, 0.045f, 4);
        // Rungs follow the slope of the ladder's poles, which move 0.5 in z over a height of 3.6:
        // for a step of 0.44 that is 0.061.
        for (var i = 1; i < 8; i++) b.Box(new Vector3(0, i * 0.44f, -1.9f + i * 0.061f), new Vector3(0.6f, 0.06f, 0.08f));
        return b.Build("watch tower");
    }
}
