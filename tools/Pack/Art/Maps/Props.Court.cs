/*
 * Builds the meshes of the court, from plants and rubble to lanterns, columns and the front of a
 * ruined hall. Each public method fills a MeshBuilder of its own: it sets Color, adds the shapes
 * that take that colour, and ends with Build, which gets the mesh's name. The uneven look comes
 * from a Random with a given or fixed seed, so an added, removed or moved draw changes what is
 * drawn after it. Leaf and AddRim, like AddLantern and AddRoof, add to the caller's builder, while
 * Vary makes one draw from the caller's Random.
 */
using System.Numerics;
using Engine;
using Pack.Art.Figures;

namespace Pack.Art.Maps;

/// <summary>The ruins and plants of the court.</summary>
internal static partial class Props
{
    /// <summary>Tall stems that lean a little, with leaves in tufts at their upper joints.</summary>
    public static Mesh Bamboo(int seed, int stems = 6, float tall = 6.4f)
    {
        var random = new Random(seed);
        var b = new MeshBuilder();
        for (var i = 0; i < stems; i++)
        {
            // Steps of 2.4 radians, about 137.5 degrees, keep the stems from standing in rows; the
            // seed turns the whole clump.
            var (sin, cos) = MathF.SinCos(i * 2.4f + seed);
            // The square root spreads the stems evenly over the area instead of crowding them at
            // the centre. With six stems the first stands 0.52 from the middle and the last 1.16.
            var away = 0.25f + 0.95f * MathF.Sqrt((i + 0.5f) / stems);
            var foot = new Vector3(sin * away, -0.1f, cos * away);
            var height = tall * Vary(random, 0.7f, 1.1f);
            // The offset from foot to tip. Its x and z have the signs of sin and cos, so a stem
            // leans away from the middle of the clump.
            var lean = new Vector3(sin * Vary(random, 0.1f, 0.9f), height, cos * Vary(random, 0.1f, 0.9f));
            var green = Color.Lerp(Palette.Bamboo, Palette.Moss, random.NextSingle() * 0.7f).Shaded(Vary(random, 0.82f, 1.05f));
            const int joints = 5;
            for (var joint = 0; joint < joints; joint++)
            {
                b.Color = green.Shaded(joint % 2 == 0 ? 1 : 0.9f);
                // Each segment starts with the width at which the one below it ended, from 0.085
                // at the foot to 0.035 at the top. The taper allows eight joints at most: with
                // nine, the last width would fall below zero.
                b.Limb(foot + Bent(lean, joint / (float)joints), foot + Bent(lean, (joint + 1f) / joints), 0.085f - joint * 0.01f,
                    0.075f - joint * 0.01f, 4);
            }
            for (var leaf = 0; leaf < 15; leaf++)
            {
                // Leaves begin at 45 percent of the height and may sit 2 percent beyond the tip,
                // where Bent simply carries the curve on.
                var at = foot + Bent(lean, Vary(random, 0.45f, 1.02f));
                var turn = random.NextSingle() * MathF.Tau;
                var way = new Vector3(MathF.Sin(turn), Vary(random, -0.5f, 0.15f), MathF.Cos(turn));
                var color = leaf % 3 == 0 ? Palette.Moss : leaf % 3 == 1 ? Palette.Leaf : Palette.Bamboo;
                b.Color = color.Shaded(Vary(random, 0.9f, 1.2f));
                Leaf(b, at, way * Vary(random, 0.7f, 1.25f), 0.17f);
            }
        }
        return b.Build($"bamboo {seed} {stems}");

        // Height grows evenly but the sideways part with the square, so a stem leaves the ground
        // upright and bends further up: at half its height it has made a quarter of its lean.
        static Vector3 Bent(Vector3 lean, float share) => new(lean.X * share * share, lean.Y * share, lean.Z * share * share);
    }

    /// <summary>A bush of leaves, low enough to stand before a camera.</summary>
    public static Mesh Shrub(int seed)
    {
        var random = new Random(seed);
        var b = new MeshBuilder();
        for (var i = 0; i < 26; i++)
        {
            var turn = i * 2.4f;
            var steep = Vary(random, 0.25f, 1.3f);
            // The level part has length one before scaling, so steeper leaves are also longer, and
            // way is never vertical, which Leaf needs.
            var way = new Vector3(MathF.Sin(turn), steep, MathF.Cos(turn)) * Vary(random, 0.5f, 0.85f);
            b.Color = (i % 3 == 0 ? Palette.Leaf : Palette.Moss).Shaded(Vary(random, 0.8f, 1.1f));
            // Starting a little way out along its own direction keeps the leaves from all meeting
            // in one point.
            Leaf(b, way * 0.12f, way, 0.2f);
        }
        return b.Build("shrub" + seed);
    }

    /// <summary>Blades of grass in many places at once.</summary>
    public static Mesh Grass(string name, int seed, IEnumerable<Vector3> places)
    {
        var random = new Random(seed);
        var b = new MeshBuilder();
        foreach (var place in places)
        {
            for (var i = 0; i < 4; i++)
            {
                var turn = random.NextSingle() * MathF.Tau;
                var way = new Vector3(MathF.Sin(turn) * 0.14f, Vary(random, 0.16f, 0.36f), MathF.Cos(turn) * 0.14f);
                // At a right angle to the level direction of the blade, so the foot of the blade
                // is 0.07 wide across its lean.
                var side = new Vector3(MathF.Cos(turn), 0, -MathF.Sin(turn)) * 0.035f;
                b.Color = (i % 2 == 0 ? Palette.Leaf : Palette.Moss).Shaded(Vary(random, 0.85f, 1.15f));
                // The same triangle twice with opposite corner order, which gives the blade a face
                // on both sides.
                b.Triangle(place - side, place + way, place + side).Triangle(place + side, place + way, place - side);
            }
        }
        return b.Build(name);
    }

    /// <summary>Leaves that fell here and there.</summary>
    public static Mesh Litter(string name, int seed, IEnumerable<Vector3> places)
    {
        var random = new Random(seed);
        var b = new MeshBuilder();
        foreach (var place in places)
        {
            var turn = random.NextSingle() * MathF.Tau;
            // Half the length and half the width of a leaf. The small y parts tip it, so that it
            // doesn't lie quite flat.
            var (along, across) = (new Vector3(MathF.Sin(turn), 0.05f, MathF.Cos(turn)) * 0.14f,
                new Vector3(MathF.Cos(turn), 0.02f, -MathF.Sin(turn)) * 0.045f);
            b.Color = (random.Next(3) == 0 ? Palette.Gold : Palette.Leaf).Shaded(Vary(random, 0.8f, 1));
            // The corners run counter-clockwise as seen from above. There is no second quad for
            // the underside, so their order decides which side is the face.
            b.Quad(place - along, place - across, place + along, place + across);
        }
        return b.Build(name);
    }

    /// <summary>A wall of rough blocks along x, from 0 to its length; what is above the given height has fallen.</summary>
    public static Mesh Masonry(string name, int seed, float length, Func<float, float> heightAt, float thick = 0.7f)
    {
        var random = new Random(seed);
        var b = new MeshBuilder();
        const float course = 0.42f;
        // Nine courses of 0.42 end at 3.78; a greater height from heightAt adds nothing.
        for (var row = 0; row < 9; row++)
        {
            // Odd rows start 0.4 before the wall, which shifts their joints against the row below;
            // the part before 0 is cut off further down.
            for (var x = row % 2 * -0.4f; x < length;)
            {
                var width = Vary(random, 0.6f, 1.05f);
                var (from, to) = (Math.Max(x, 0), Math.Min(x + width, length));
                // This must come before the continue, or a block above the broken edge would be
                // tried again at the same x without end.
                x += width;
                // Drops slivers at the ends, and blocks that don't have 60 percent of their course
                // below the edge. With a height of 1, row 1 stays (0.672) and row 2 falls (1.092).
                // A dropped block has used only the draw for its width, so another heightAt also
                // changes the look of the blocks that remain.
                if (to - from < 0.15f || (row + 0.6f) * course > heightAt((from + to) / 2)) continue;
                var color = Color.Lerp(Palette.Stone, Palette.PaleStone, Vary(random, 0, 0.7f));
                if (random.Next(9) == 0) color = Color.Lerp(color, Palette.Moss, 0.6f);
                b.Color = color.Shaded(Vary(random, 0.86f, 1.04f));
                var depth = thick * Vary(random, 0.9f, 1.06f);
                // The block is 0.03 shorter and 0.025 lower than its space, which leaves open
                // joints. The turns are in degrees.
                b.Block(new Vector3((from + to) / 2, (row + 0.5f) * course, 0),
                    new Vector3(to - from - 0.03f, course - 0.025f, depth),
                    new Vector3(0, Vary(random, -2, 2), Vary(random, -0.8f, 0.8f)));
            }
        }
        return b.Build(name);
    }

    /// <summary>A stone lantern with a burning wick.</summary>
    public static Mesh StoneLantern()
    {
        var b = new MeshBuilder { Color = Palette.Stone };
        // Each pair is a height and a radius. Every part up to the roof starts at or slightly
        // below the top of the one before it, so no gap shows between them.
        b.Lathe(Vector3.Zero, 6, (0, 0.42f), (0.16f, 0.4f), (0.24f, 0.26f));
        b.Color = Palette.PaleStone.Shaded(0.94f);
        b.Lathe(Vector3.Zero, 6, (0.2f, 0.17f), (0.95f, 0.14f));
        b.Color = Palette.Stone;
        b.Lathe(Vector3.Zero, 6, (0.92f, 0.18f), (1.06f, 0.34f), (1.14f, 0.34f));
        b.Color = Palette.LanternPaper;
        b.Lathe(Vector3.Zero, 6, (1.14f, 0.2f), (1.46f, 0.2f));
        b.Color = Palette.PaleStone;
        for (var i = 0; i < 6; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 6);
            // The posts reach from 1.13 to 1.47 and so run into the slab below and the roof above,
            // just outside the lit core.
            b.Box(new Vector3(sin * 0.23f, 1.3f, cos * 0.23f), new Vector3(0.07f, 0.34f, 0.07f));
        }
        b.Color = Palette.Tile.Shaded(1.15f);
        b.Lathe(Vector3.Zero, 6, (1.45f, 0.5f), (1.52f, 0.5f), (1.72f, 0.2f), (1.8f, 0.07f));
        b.Color = Palette.Moss;
        // The moss is narrower than the roof at the same height, 0.32 against 0.38 at its lower
        // edge. Only its shift to the side lets it break through, and so it shows as a patch on
        // one side.
        b.Lathe(new Vector3(0.08f, 0, 0.05f), 5, (1.6f, 0.32f), (1.69f, 0.22f), (1.72f, 0));
        b.Color = Palette.PaleStone;
        b.Ball(new Vector3(0, 1.87f, 0), 0.09f);
        return b.Build("stone lantern");
    }

    /// <summary>A post of the gate, as tall as a man, with a lantern hung from its beam stump.</summary>
    public static Mesh GatePost()
    {
        var b = new MeshBuilder { Color = Palette.PaleStone };
        b.Box(new Vector3(0, 0.3f, 0), new Vector3(1.1f, 0.6f, 1.1f));
        b.Color = Palette.Stone;
        b.Box(new Vector3(0, 0.66f, 0), new Vector3(0.92f, 0.14f, 0.92f));
        b.Color = Palette.Lantern.Shaded(0.72f);
        b.Lathe(Vector3.Zero, 8, (0.7f, 0.3f), (2.5f, 0.26f));
        b.Color = Palette.Gold.Shaded(0.92f);
        b.Lathe(Vector3.Zero, 8, (0.72f, 0.33f), (0.84f, 0.33f));
        b.Lathe(Vector3.Zero, 8, (2.28f, 0.3f), (2.4f, 0.3f));
        b.Color = Palette.DarkWood;
        // Beam, roof slabs, ribs and ridge share this tilt of 3 degrees about z; change them
        // together or they come apart.
        b.Block(new Vector3(0.34f, 2.56f, 0), new Vector3(1.5f, 0.2f, 0.26f), new Vector3(0, 0, 3));
        b.Color = Palette.Tile;
        b.Block(new Vector3(0.1f, 2.74f, 0.2f), new Vector3(1.3f, 0.09f, 0.56f), new Vector3(20, 0, 3));
        b.Block(new Vector3(0.1f, 2.74f, -0.2f), new Vector3(1.3f, 0.09f, 0.56f), new Vector3(-20, 0, 3));
        b.Color = Palette.Tile.Shaded(1.2f);
        for (var i = -3; i <= 3; i++)
            foreach (var side in new[] { -1, 1 })
            {
                // A rise of 0.01 for each 0.19 along x follows the tilt, since 0.19 times the
                // tangent of 3 degrees is 0.01.
                var place = new Vector3(0.1f + i * 0.19f, 2.8f + i * 0.01f, side * 0.21f);
                b.Block(place, new Vector3(0.07f, 0.07f, 0.58f), new Vector3(side * 20, 0, 3));
            }
        b.Color = Palette.PaleStone;
        b.Block(new Vector3(0.1f, 2.88f, 0), new Vector3(1.36f, 0.1f, 0.12f), new Vector3(0, 0, 3));
        AddLantern(b, new Vector3(0.82f, 1.76f, 0), 0.95f);
        b.Color = Palette.DarkWood;
        // The cord of the lantern ends inside the beam, whose underside is at about 2.49 here.
        b.Limb(new Vector3(0.82f, 2.4f, 0), new Vector3(0.82f, 2.5f, 0), 0.015f, 0.015f, 3);
        return b.Build("gate post");
    }

    /// <summary>A barricade of sharpened bamboo, tied crosswise with red rope.</summary>
    public static Mesh Barricade(float width)
    {
        var random = new Random(4);
        var b = new MeshBuilder();
        // There are count + 1 stakes, the outer ones right at the ends: a width of 3 gives 7 gaps
        // of 0.43 and 8 stakes. The width must be at least 0.42, because a count of 0 would make
        // the place of the stake 0 / 0.
        var count = (int)(width / 0.42f);
        for (var i = 0; i <= count; i++)
        {
            var x = (i / (float)count - 0.5f) * width;
            // The sign changes from stake to stake, so neighbours lean against each other and
            // cross at z = 0, about 59 percent of the way up.
            var (lean, tall) = (i % 2 == 0 ? 0.42f : -0.42f, Vary(random, 1.5f, 1.9f));
            b.Color = Palette.Bamboo.Shaded(Vary(random, 0.78f, 1.08f));
            var (foot, tip) = (new Vector3(x, 0, -lean), new Vector3(x + Vary(random, -0.12f, 0.12f), tall, lean * 0.7f));
            b.Limb(foot, tip, 0.09f, 0.08f, 5);
            b.Color = Palette.Plaster;
            // The pale point starts 2 percent inside the stake to hide the seam and adds 14
            // percent to its length.
            b.Spike(tip - (tip - foot) * 0.02f, tip + (tip - foot) * 0.14f, 0.075f, 5);
        }
        b.Color = Palette.Bamboo.Shaded(0.7f);
        foreach (var (y, z) in new[] { (0.55f, -0.16f), (1.1f, 0.16f) })
            b.Limb(new Vector3(-width / 2 - 0.1f, y, z), new Vector3(width / 2 + 0.1f, y + 0.06f, z), 0.08f, 0.07f, 5);
        b.Color = Palette.Lantern;
        // Ropes go on every second stake and leave out the two at the ends. With a count of 7 they
        // are at 1, 3 and 5, and the hanging strips at 1 and 5.
        for (var i = 1; i < count; i += 2)
        {
            var x = (i / (float)count - 0.5f) * width;
            b.Block(new Vector3(x, 0.83f, 0), new Vector3(0.2f, 0.14f, 0.26f), new Vector3(0, 0, 30));
            if (i % 4 == 1)
            {
                b.Sheet(new(x - 0.05f, 0.2f, -0.28f), new(x - 0.04f, 0.8f, -0.2f),
                    new(x + 0.07f, 0.8f, -0.2f), new(x + 0.04f, 0.26f, -0.3f));
            }
        }
        return b.Build($"barricade {width:F0}");
    }

    /// <summary>The plinth of a stone lion.</summary>
    public static Mesh Plinth()
    {
        var b = new MeshBuilder { Color = Palette.Stone.Shaded(0.9f) };
        // The three boxes overlap by 0.01 to 0.02, and the top of the last is at 1.03, the height
        // at which something can stand on the plinth.
        b.Box(new Vector3(0, 0.12f, 0), new Vector3(2, 0.24f, 2.4f));
        b.Color = Palette.PaleStone;
        b.Box(new Vector3(0, 0.55f, 0), new Vector3(1.6f, 0.66f, 2));
        b.Color = Palette.Stone;
        b.Box(new Vector3(0, 0.95f, 0), new Vector3(1.8f, 0.16f, 2.2f));
        b.Color = Palette.Moss;
        b.Ball(new Vector3(0.42f, 1.02f, 0.62f), new Vector3(0.42f, 0.07f, 0.36f), 7);
        return b.Build("plinth");
    }

    /// <summary>The stump of a column, or a fallen column.</summary>
    public static Mesh Column(float tall, bool lies)
    {
        var b = new MeshBuilder();
        // Turned first, then moved: the column runs along z with its middle at the origin. Its
        // axis lies at 0.36, less than its radius of 0.38, so it sinks slightly into the ground.
        // The other order would swing the offset round as well.
        if (lies) b.Place = Matrix4x4.CreateRotationX(MathF.PI / 2) * Matrix4x4.CreateTranslation(0, 0.36f, -tall / 2);
        b.Color = Palette.Lantern.Shaded(0.5f);
        for (var y = 0f; y < tall; y += 1)
        {
            b.Color = Color.Lerp(Palette.Lantern.Shaded(0.6f), Palette.Wood, y % 2 * 0.5f);
            // Drums one unit high, the last cut to fit: 2.5 gives 0 to 1, 1 to 2 and 2 to 2.5.
            // Each begins a little wider than the one below it ends, which marks the joint.
            b.Lathe(Vector3.Zero, 8, (y, 0.38f), (Math.Min(y + 1, tall), 0.37f));
        }
        b.Color = Palette.DarkWood;
        // The splintered core rises 0.3 above tall, so the whole mesh is longer than the argument
        // says.
        b.Lathe(Vector3.Zero, 5, (tall, 0.3f), (tall + 0.3f, 0.05f));
        if (!lies)
        {
            b.Color = Palette.PaleStone;
            b.Lathe(Vector3.Zero, 8, (0, 0.6f), (0.2f, 0.58f), (0.3f, 0.42f));
        }
        return b.Build($"column {tall:F1}{(lies ? " lying" : "")}");
    }

    /// <summary>The rim of a well: a ring of stones, knee-high.</summary>
    public static Mesh Rim(float radius, int stones)
    {
        var b = new MeshBuilder();
        // The number of stones is also the seed, so rims with equal counts have the same pattern
        // of shades.
        AddRim(b, new Random(stones), radius, stones);
        return b.Build($"rim {stones}");
    }

    /// <summary>A round basin with a rim of stone and flowers on its water.</summary>
    public static Mesh LotusBasin(float radius)
    {
        var random = new Random(6);
        var b = new MeshBuilder();
        // The rim takes its draws from the same Random first, so another number of stones would
        // also change the shades of the leaves.
        AddRim(b, random, radius, 14);
        for (var i = 0; i < 9; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            var away = radius * 0.72f * MathF.Sqrt((i + 0.5f) / 9);
            // No water surface is built here. The leaves lie at 0.3, which is 0.15 below the top
            // of the rim.
            var at = new Vector3(sin * away, 0.3f, cos * away);
            b.Color = (i % 2 == 0 ? Palette.Leaf : Palette.Moss).Shaded(Vary(random, 0.9f, 1.1f));
            b.Lathe(at, 7, (0, 0.26f), (0.015f, 0.25f));
            // Only leaves 1, 4 and 7 carry a flower.
            if (i % 3 != 1) continue;
            for (var petal = 0; petal < 6; petal++)
            {
                var (s, c) = MathF.SinCos(petal * MathF.Tau / 6 + i);
                b.Color = Color.Parse("#F0B7B4").Shaded(petal % 2 == 0 ? 1 : 1.08f);
                b.Spike(at + new Vector3(0, 0.03f, 0), at + new Vector3(s * 0.2f, 0.2f, c * 0.2f), 0.06f, 4);
            }
            b.Color = Palette.Gold;
            b.Ball(at + new Vector3(0, 0.12f, 0), 0.05f);
        }
        return b.Build("lotus basin");
    }

    /// <summary>The hall's front: steps, two rows of columns and the remains of the roof.</summary>
    public static Mesh HallRuin()
    {
        var b = new MeshBuilder();
        for (var step = 0; step < 4; step++)
        {
            b.Color = (step % 2 == 0 ? Palette.PaleStone : Palette.Stone).Shaded(0.92f);
            // Each step is smaller and set further back: the front edges are at z = 0, 0.7, 1.4
            // and 2.1, the back edges at 8 to 7.4. The top of the last, 1.2, is the floor on which
            // the columns stand.
            b.Box(new Vector3(0, 0.15f + step * 0.3f, 4 + step * 0.25f), new Vector3(17 - step * 0.7f, 0.3f, 8 - step * 0.9f));
        }
        foreach (var z in new[] { 2.6f, 6 })
        {
            for (var i = 0; i < 6; i++)
            {
                // The back row is whole. In the front row columns 1 and 4 are stumps, 2 is broken
                // halfway, and 0, 3 and 5 still stand.
                var tall = z > 3 ? 4.6f : i is 1 or 4 ? 1.4f : i == 2 ? 2.6f : 4.6f;
                var at = new Vector3(-7 + i * 2.8f, 1.2f, z);
                b.Color = Palette.PaleStone;
                b.Lathe(at, 8, (0, 0.5f), (0.2f, 0.46f));
                b.Color = Palette.Lantern.Shaded(0.66f);
                b.Lathe(at, 8, (0.2f, 0.32f), (tall, 0.3f));
            }
        }
        b.Color = Palette.Plaster.Shaded(0.86f);
        b.Box(new Vector3(0, 3.2f, 6.9f), new Vector3(14.6f, 4, 0.4f));
        b.Color = Palette.Tile.Shaded(0.6f);
        // The dark panel stands 0.09 out from the front of the wall at 6.7, so the two faces don't
        // coincide.
        b.Box(new Vector3(0, 2.7f, 6.66f), new Vector3(2.8f, 3, 0.1f));
        b.Color = Palette.DarkWood;
        b.Box(new Vector3(0, 5.7f, 6), new Vector3(15.6f, 0.4f, 0.5f));
        b.Block(new Vector3(-5.4f, 5.6f, 2.6f), new Vector3(4, 0.36f, 0.4f), new Vector3(0, 0, -4));
        b.Block(new Vector3(5.8f, 5.7f, 2.6f), new Vector3(3.4f, 0.36f, 0.4f), Vector3.Zero);
        // AddRoof takes sizes and heights but no place, so the builder is moved instead. Without
        // the reset after it, the later shapes would be shifted by 6.2 as well.
        b.Place = Matrix4x4.CreateTranslation(0, 0, 6.2f);
        AddRoof(b, 18, 4.6f, 5.9f, 1.8f);
        b.Place = Matrix4x4.Identity;
        // The front half of the roof hangs where its columns still stand.
        foreach (var (x, wide) in new[] { (-6.3f, 3.4f), (6.4f, 3) })
        {
            b.Color = Palette.Tile;
            b.Block(new Vector3(x, 6.05f, 2.9f), new Vector3(wide, 0.16f, 3.2f), new Vector3(-17, 0, x > 0 ? 2 : -3));
            b.Color = Palette.Tile.Shaded(0.85f);
            for (var i = 0; i < 5; i++)
            {
                var place = new Vector3(x + (i - 2) * wide * 0.2f, 6.16f, 2.9f);
                // The ribs have the same turns as the slab under them; if only one is changed,
                // they cut into it or lift off.
                b.Block(place, new Vector3(0.12f, 0.1f, 3.3f), new Vector3(-17, 0, x > 0 ? 2 : -3));
            }
        }
        foreach (var x in new[] { -2.2f, 2.2f }) AddLantern(b, new Vector3(x, 4.2f, 5.4f), 1.3f);
        return b.Build("hall ruin");
    }

    /// <summary>Rubble for the ground beside ruins.</summary>
    public static Mesh Rubble(int seed)
    {
        var random = new Random(seed);
        var b = new MeshBuilder();
        for (var i = 0; i < 7; i++)
        {
            var size = Vary(random, 0.2f, 0.55f);
            var color = Color.Lerp(Palette.Stone, i % 3 == 0 ? Palette.Moss : Palette.PaleStone, 0.5f);
            b.Color = color.Shaded(Vary(random, 0.85f, 1.05f));
            // The centre is lower than half the height, which sinks the stone into the ground: at
            // a size of 0.5 it reaches from -0.05 to 0.35 before it is tilted.
            b.Block(new Vector3(Vary(random, -1, 1), size * 0.3f, Vary(random, -0.6f, 0.6f)),
                new Vector3(size * 1.3f, size * 0.8f, size),
                new Vector3(Vary(random, -20, 20), Vary(random, 0, 90), Vary(random, -20, 20)));
        }
        return b.Build("rubble" + seed);
    }

    /// <summary>
    /// Adds a pointed leaf that arches and then droops: for a way of (1, 0, 0) the middle is raised
    /// by 0.1 and the tip lowered by 0.15. The way must not be vertical, since its cross product
    /// with the up axis would be zero and give no direction for the width. The second quad has the
    /// reverse corner order and forms the other side.
    /// </summary>
    private static void Leaf(MeshBuilder b, Vector3 from, Vector3 way, float wide)
    {
        var side = Vector3.Cross(way, Vector3.UnitY).Normalized() * (wide * 0.5f);
        var middle = from + way * 0.45f + new Vector3(0, way.Length() * 0.1f, 0);
        var tip = from + way - new Vector3(0, way.Length() * 0.15f, 0);
        b.Quad(from, middle - side, tip, middle + side).Quad(from, middle + side, tip, middle - side);
    }

    /// <summary>
    /// One draw per call, evenly spread from the first bound up to the second.
    /// </summary>
    private static float Vary(Random random, float from, float to) => from + random.NextSingle() * (to - from);

    /// <summary>
    /// Sets stones in a ring around the origin, with one draw for each. The turn is kept in degrees
    /// for Block and converted for the sine and cosine. A stone's length is its share of the
    /// circumference less a gap of 0.04, so 14 stones at radius 1 are 0.41 long; with too many
    /// stones for the radius it would drop below zero.
    /// </summary>
    private static void AddRim(MeshBuilder b, Random random, float radius, int stones)
    {
        for (var i = 0; i < stones; i++)
        {
            var turn = i * 360f / stones;
            var (sin, cos) = MathF.SinCos(turn * Space.DegreesToRadians);
            b.Color = (i % 4 == 0 ? Palette.Stone : Palette.PaleStone).Shaded(Vary(random, 0.88f, 1.05f));
            b.Block(new Vector3(sin * radius, 0.22f, cos * radius),
                new Vector3(radius * MathF.Tau / stones - 0.04f, 0.46f, 0.42f), new Vector3(0, turn, 0));
        }
    }
}
