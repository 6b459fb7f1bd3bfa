/*
 * Builds the meshes of houses, a gate, lanterns, walls, rocks and hills, and holds the helpers for
 * roofs, tiles, timber frames, doors and lanterns. A public method makes a MeshBuilder, hands it
 * to the helpers it needs and returns the result of Build. The helpers add to the builder they are
 * given and leave their last colour set, so a caller must set Color again before its next shape.
 * AddRoof works round x and z of zero; to put a roof elsewhere, set the builder's Place first.
 * Fronts face -z.
 */
using System.Numerics;
using Engine;
using Pack.Art.Figures;

namespace Pack.Art.Maps;

/// <summary>The things that stand about in the maps, each a mesh with its foot at the origin.</summary>
internal static partial class Props
{
    /// <summary>
    /// Thickness shared by all rows of tiles, in both stretches of a folded row, so that the pieces
    /// match where they meet.
    /// </summary>
    private const float TileRadius = 0.065f;

    /// <summary>A house of plaster and timber with a curved tile roof; the door faces back, towards -z.</summary>
    public static Mesh House(string name, float width, float depth, float height, bool hasUpperFloor)
    {
        // The stone base is 0.4 high and everything above counts from there. AddDoorAndWindows has
        // that height built into its numbers, so the base cannot be changed here alone. The walls
        // should be at least 2 high, as the door is.
        var b = new MeshBuilder { Color = Palette.DarkStone };
        b.Box(new Vector3(0, 0.2f, 0), new Vector3(width + 0.8f, 0.4f, depth + 0.8f));
        b.Color = Palette.Plaster;
        b.Box(new Vector3(0, 0.4f + height / 2, 0), new Vector3(width, height, depth));
        AddFrame(b, width, depth, 0.4f, height);
        AddDoorAndWindows(b, width, depth);
        var top = 0.4f + height;
        AddRoof(b, width + 1.8f, depth + 1.8f, top, 1.5f);
        if (hasUpperFloor)
        {
            b.Color = Palette.Plaster.Shaded(0.95f);
            // The upper walls run from top + 0.5 to top + 2.3. Their foot lies above the eaves but
            // below the lower ridge at top + 1.5: on a house of 6 by 6 the roof covers the joint.
            b.Box(new Vector3(0, top + 1.4f, 0), new Vector3(width * 0.65f, 1.8f, depth * 0.6f));
            b.Color = Palette.Lantern.Shaded(0.75f);
            // Set against the front face of the upper walls, which lies at -0.3 of the depth, half
            // of their 0.6.
            b.Box(new Vector3(0, top + 1.5f, -depth * 0.3f - 0.05f), new Vector3(width * 0.5f, 0.9f, 0.1f));
            AddRoof(b, width * 0.65f + 1.6f, depth * 0.6f + 1.6f, top + 2.3f, 1.3f);
        }
        return b.Build(name);
    }

    /// <summary>A gate of red posts with two small roofs across a street.</summary>
    public static Mesh Gate()
    {
        var b = new MeshBuilder();
        foreach (var x in new[] { -4.6f, -2.4f, 2.4f, 4.6f })
        {
            // The inner pair of posts carries the high roof and the outer pair the low ones.
            var tall = Math.Abs(x) < 3 ? 5.6f : 4.2f;
            b.Color = Palette.PaleStone;
            b.Box(new Vector3(x, 0.35f, 0), new Vector3(0.9f, 0.7f, 0.9f));
            b.Color = Palette.Lantern.Shaded(0.85f);
            // The shaft starts at 0.6, inside the stone foot, so its own height is tall - 0.6 and
            // its top is at tall.
            b.Lathe(new Vector3(x, 0.6f, 0), 8, (0, 0.26f), (tall - 0.6f, 0.22f));
        }
        b.Color = Palette.Wood;
        b.Box(new Vector3(0, 4.7f, 0), new Vector3(5.6f, 0.45f, 0.4f));
        b.Box(new Vector3(0, 3.7f, 0), new Vector3(10, 0.35f, 0.35f));
        b.Color = Palette.Jade.Shaded(0.8f);
        b.Box(new Vector3(0, 4.2f, 0), new Vector3(3, 0.6f, 0.2f));
        b.Color = Palette.Gold;
        b.Box(new Vector3(0, 4.2f, -0.12f), new Vector3(2.2f, 0.3f, 0.04f));
        AddRoof(b, 6.8f, 2, 5.2f, 0.9f);
        foreach (var side in new[] { -1, 1 })
        {
            // Set only after the middle parts are done, since it moves the shapes added later.
            // Each roof spans 3.7 - 1.6 = 2.1 to 5.3 and so covers the posts at 2.4 and 4.6.
            b.Place = Matrix4x4.CreateTranslation(side * 3.7f, 0, 0);
            AddRoof(b, 3.2f, 1.7f, 4, 0.7f);
        }
        return b.Build("gate");
    }

    /// <summary>A lantern on a pole.</summary>
    public static Mesh LanternPole()
    {
        var b = new MeshBuilder { Color = Palette.PaleStone };
        b.Lathe(Vector3.Zero, 6, (0, 0.32f), (0.3f, 0.24f));
        b.Color = Palette.DarkWood;
        b.Lathe(Vector3.Zero, 5, (0.3f, 0.09f), (3, 0.07f));
        b.Box(new Vector3(0.35f, 2.95f, 0), new Vector3(0.9f, 0.09f, 0.09f));
        AddLantern(b, new Vector3(0.7f, 2.05f, 0), 1);
        return b.Build("lantern pole");
    }

    /// <summary>A rope of lanterns between two posts, along x.</summary>
    public static Mesh LanternRope(float length)
    {
        var b = new MeshBuilder();
        // The number of stretches between the posts, each at least about 2.2 long. A length of 10
        // gives 4 stretches of 2.5 and 3 lanterns. The length must be large enough for one
        // stretch, or the mesh gets no shapes.
        var count = (int)(length / 2.2f);
        for (var i = 0; i <= count; i++)
        {
            var share = (float)i / count;
            // A parabola that is 0 at both ends and 1 in the middle. The rope hangs from 4.6 down
            // to 3.7; at a quarter of the way sag is 0.75 and the height 3.925.
            var sag = 4 * share * (1 - share);
            var at = new Vector3((share - 0.5f) * length, 4.6f - sag * 0.9f, 0);
            if (i > 0)
            {
                var before = (float)(i - 1) / count;
                // The same curve at the previous point; the two formulas must agree, or the
                // stretches no longer join.
                var from = new Vector3((before - 0.5f) * length, 4.6f - 4 * before * (1 - before) * 0.9f, 0);
                b.Color = Palette.DarkWood;
                b.Limb(from, at, 0.022f, 0.022f, 4);
            }
            // The ends belong to the posts and get no lantern.
            if (i == 0 || i == count) continue;
            var size = i % 2 == 0 ? 0.9f : 0.7f;
            b.Color = Palette.DarkWood;
            // The lantern's foot is fixed 0.95 under the rope, and a lantern is 0.68 of its size
            // high. Using 0.66 here lets the cord end slightly inside the cap, so a small lantern
            // simply gets a longer cord.
            b.Limb(at, at - new Vector3(0, 0.95f - 0.66f * size, 0), 0.012f, 0.012f, 3);
            AddLantern(b, at - new Vector3(0, 0.95f, 0), size);
        }
        return b.Build("lantern rope");
    }

    /// <summary>A post for one end of a rope.</summary>
    public static Mesh RopePost()
    {
        var b = new MeshBuilder { Color = Palette.PaleStone };
        b.Lathe(Vector3.Zero, 6, (0, 0.24f), (0.24f, 0.17f));
        b.Color = Palette.DarkWood;
        // The pole rises to 5.3, well over the 4.6 at which LanternRope ends.
        b.Lathe(Vector3.Zero, 5, (0.2f, 0.07f), (5.3f, 0.05f));
        b.Color = Palette.Gold;
        b.Lathe(Vector3.Zero, 5, (5.28f, 0.07f), (5.42f, 0));
        return b.Build("rope post");
    }

    /// <summary>
    /// A squat shape of six sides, stretched along x and then turned; in the other order all rocks
    /// would be long in the same direction. The foot lies 0.1 under the ground to hide the lower
    /// edge. With wide at 0.8 the top is at 0.84 - 0.1 = 0.74.
    /// </summary>
    public static Mesh Rock(int seed)
    {
        var random = new Random(seed);
        var b = new MeshBuilder { Color = Palette.Stone.Shaded(0.85f + (float)random.NextDouble() * 0.25f) };
        var wide = 0.6f + (float)random.NextDouble() * 0.5f;
        b.Place = Matrix4x4.CreateScale(1.3f, 1, 1) * Matrix4x4.CreateRotationY((float)random.NextDouble() * 6);
        b.Lathe(new Vector3(0, -0.1f, 0), 6, (0, wide), (wide * 0.55f, wide * 0.95f), (wide * 1.05f, wide * 0.45f));
        return b.Build("rock" + seed);
    }

    /// <summary>A low wall of stone along x; a broken one lacks its top in places.</summary>
    public static Mesh Wall(float length, float height, bool isBroken)
    {
        // Seeded from the length, so a wall of the same length comes out the same each time.
        var random = new Random((int)(length * 10));
        var b = new MeshBuilder();
        // Blocks are 1 long and are not cut, so a length of 4.5 takes five of them and runs past
        // the end. The 0.01 keeps a rounding error in x from adding one more.
        for (var x = -length / 2; x < length / 2 - 0.01f; x += 1)
        {
            // A broken wall's blocks reach 0.45 to 1.05 of the height and get no coping.
            var tall = isBroken ? height * (0.45f + (float)random.NextDouble() * 0.6f) : height;
            b.Color = Palette.Stone.Shaded(0.85f + (float)random.NextDouble() * 0.2f);
            b.Box(new Vector3(x + 0.5f, tall / 2, 0), new Vector3(0.98f, tall, 0.6f));
            if (isBroken) continue;
            b.Color = Palette.Tile;
            b.Box(new Vector3(x + 0.5f, tall + 0.1f, 0), new Vector3(1, 0.2f, 0.9f));
        }
        return b.Build($"wall{length:F0}{(isBroken ? " broken" : "")}");
    }

    /// <summary>A stall with a striped awning and jars.</summary>
    public static Mesh Stall()
    {
        var b = new MeshBuilder { Color = Palette.Wood };
        b.Box(new Vector3(0, 0.5f, 0), new Vector3(2.4f, 1, 0.9f));
        foreach (var x in new[] { -1.15f, 1.15f })
            foreach (var z in new[] { -0.5f, 0.7f }) b.Lathe(new Vector3(x, 0, z), 4, (0, 0.07f), (2.5f, 0.07f));
        for (var i = 0; i < 6; i++)
        {
            b.Color = i % 2 == 0 ? Palette.Lantern : Palette.Plaster;
            var (left, right) = (-1.5f + i * 0.5f, -1 + i * 0.5f);
            b.Quad(new(left, 2.2f, -1), new(left, 2.7f, 0.9f), new(right, 2.7f, 0.9f), new(right, 2.2f, -1));
            // The same corners in the opposite turn give the strip a face on its other side, for
            // people under the awning.
            b.Quad(new(left, 2.7f, 0.9f), new(left, 2.2f, -1), new(right, 2.2f, -1), new(right, 2.7f, 0.9f));
        }
        foreach (var (x, color) in new[] { (-0.8f, Palette.Jade), (-0.2f, Palette.Gold), (0.5f, Palette.Lantern) })
        {
            b.Color = color.Shaded(0.9f);
            b.Lathe(new Vector3(x, 1, 0), 6, (0, 0.14f), (0.2f, 0.22f), (0.4f, 0.1f), (0.46f, 0.14f));
        }
        return b.Build("stall");
    }

    /// <summary>The peaks at the horizon, in a ring round the map.</summary>
    public static Mesh Hills(float radius, int seed)
    {
        var random = new Random(seed);
        var b = new MeshBuilder();
        for (var i = 0; i < 26; i++)
        {
            // Each peak has a sector of about 14 degrees and moves by at most 0.6 of it, so the
            // peaks keep their order and leave no large hole in the ring.
            var angle = (i + (float)random.NextDouble() * 0.6f) * MathF.Tau / 26;
            var away = radius * (1 + (float)random.NextDouble() * 0.5f);
            // The foot's radius is 12 to 28 while the centre may lie close to radius, so a hill
            // can reach up to 28 into the ring.
            var wide = 12 + (float)random.NextDouble() * 16;
            var tall = 9 + (float)random.NextDouble() * 20;
            b.Color = Color.Lerp(Palette.Moss, Palette.Stone, (float)random.NextDouble()).Shaded(0.9f);
            b.Lathe(new Vector3(MathF.Sin(angle) * away, -3, MathF.Cos(angle) * away), 7,
                (0, wide), (tall * 0.4f, wide * 0.62f), (tall * 0.8f, wide * 0.22f), (tall, 0));
        }
        return b.Build("hills");
    }

    /// <summary>
    /// Adds a paper lantern between two gold caps. The point given is its underside, not where it
    /// hangs; the top is 0.68 * size higher and the widest radius is 0.34 * size.
    /// </summary>
    public static void AddLantern(MeshBuilder b, Vector3 foot, float size)
    {
        b.Color = Palette.Gold;
        b.Lathe(foot, 6, (0, 0.1f * size), (0.08f * size, 0.14f * size));
        b.Color = Palette.LanternPaper;
        b.Lathe(foot, 8, (0.08f * size, 0.2f * size), (0.32f * size, 0.34f * size), (0.58f * size, 0.2f * size));
        b.Color = Palette.Gold;
        b.Lathe(foot, 6, (0.58f * size, 0.14f * size), (0.68f * size, 0.08f * size));
    }

    /// <summary>A hipped roof whose lower edge turns up at the corners.</summary>
    private static void AddRoof(MeshBuilder b, float width, float depth, float foot, float height)
    {
        var (x, z) = (width / 2, depth / 2);
        // Half the length of the ridge, which runs along x. It is shorter than the eaves by three
        // quarters of half the depth: 9.8 by 7.8 gives 4.9 - 2.925 = 1.975. The lower limit keeps
        // a short ridge on a roof that is deep for its width.
        var ridge = Math.Max(x - z * 0.75f, 0.25f);
        const float lift = 0.28f;
        // Corners go round from the front left by the back to the front right, eaves from the
        // front by the left side to the right. The calls below rely on these places. Corners are
        // raised by lift and the middles of the eaves are not, which makes the curve.
        Vector3[] corners = [new(-x, foot + lift, -z), new(-x, foot + lift, z), new(x, foot + lift, z), new(x, foot + lift, -z)];
        Vector3[] eaves = [new(0, foot, -z), new(-x, foot, 0), new(0, foot, z), new(x, foot, 0)];
        var (left, right) = (new Vector3(-ridge, foot + height, 0), new Vector3(ridge, foot + height, 0));
        // The ridge sags a little here, so the long sides fold along the lines from the eave to
        // the ridge's ends.
        var middle = new Vector3(0, foot + height - 0.12f, 0);
        b.Color = Palette.Tile;
        // Four triangles fan out from the middle of the eave; the back repeats them from its own
        // left to right, which keeps the same turn of the corners.
        b.Triangle(corners[0], left, eaves[0]).Triangle(eaves[0], left, middle).Triangle(eaves[0], middle, right)
            .Triangle(eaves[0], right, corners[3]);
        b.Triangle(corners[2], right, eaves[2]).Triangle(eaves[2], right, middle).Triangle(eaves[2], middle, left)
            .Triangle(eaves[2], left, corners[1]);
        b.Color = Palette.Tile.Shaded(0.88f);
        b.Triangle(corners[1], left, eaves[1]).Triangle(eaves[1], left, corners[0]);
        b.Triangle(corners[3], right, eaves[3]).Triangle(eaves[3], right, corners[2]);
        b.Color = Palette.DarkWood;
        b.Quad(corners[0], eaves[0], corners[3], eaves[2]).Quad(corners[1], corners[0], eaves[2], corners[2]);
        AddTiles(b, eaves[0], corners[3], corners[0], right, left, middle);
        AddTiles(b, eaves[2], corners[1], corners[2], left, right, middle);
        // A short side meets the ridge in one point, so that point stands for both ends and the
        // middle.
        AddTiles(b, eaves[1], corners[0], corners[1], left, left, left);
        AddTiles(b, eaves[3], corners[2], corners[3], right, right, right);
        b.Color = Palette.PaleStone.Shaded(0.8f);
        foreach (var corner in corners) b.Limb(corner, corner.X < 0 ? left : right, 0.09f, 0.07f, 4);
        b.Color = Palette.PaleStone;
        b.Box(new Vector3(0, foot + height + 0.02f, 0), new Vector3(ridge * 2 + 0.3f, 0.16f, 0.2f));
    }

    /// <summary>
    /// Rows of round tiles from the eaves up one side of a roof, which is folded between its middle and the ridge's ends.
    /// </summary>
    private static void AddTiles(
        MeshBuilder b, Vector3 eave, Vector3 corner, Vector3 otherCorner, Vector3 end, Vector3 otherEnd, Vector3 middle)
    {
        const float gap = 0.46f;
        foreach (var (outer, top) in new[] { (corner, end), (otherCorner, otherEnd) })
        {
            var along = new Vector3(outer.X - eave.X, 0, outer.Z - eave.Z);
            var half = along.Length();
            // How far along the eave the ridge's end lies, seen from above. On a short side the
            // end is straight above the eave's middle, so this is 0 and only the second branch
            // below is used.
            var ridge = Vector3.Dot(new Vector3(top.X - eave.X, 0, top.Z - eave.Z), along) / half;
            // Both halves start half a gap from the middle, so the two rows next to it are a full
            // gap apart.
            for (var at = gap / 2; at < half - 0.1f; at += gap)
            {
                var foot = Vector3.Lerp(eave, outer, at / half);
                b.Color = Palette.Tile.Shaded(1.08f + 0.07f * MathF.Sin(at * 7));
                // Under the ridge a row must bend at the fold between two triangles, so it is laid
                // in two pieces: up to the line from eave to top, then on to the ridge. With ridge
                // 1.975, the row at 1.15 meets both lines at a share of 0.58. Dividing is possible
                // as at is above 0.
                if (at < ridge)
                {
                    var fold = Vector3.Lerp(eave, top, at / ridge);
                    b.Limb(foot, fold, TileRadius, TileRadius, 4);
                    b.Limb(fold, Vector3.Lerp(middle, top, at / ridge), TileRadius, TileRadius, 4);
                }
                else
                {
                    // Beyond the ridge's end the row stops at the edge that runs down to the
                    // corner. With half 4.9 and ridge 1.975, the row at 3.45 meets it at a share
                    // of 1.475 / 2.925, about halfway.
                    b.Limb(foot, Vector3.Lerp(top, outer, (at - ridge) / (half - ridge)), TileRadius, TileRadius, 4);
                }
            }
        }
    }

    /// <summary>
    /// Adds posts and beams that stand out of the plaster. The posts split the long sides into
    /// three equal bays, and AddDoorAndWindows places its parts by the same thirds, so the two must
    /// change together.
    /// </summary>
    private static void AddFrame(MeshBuilder b, float width, float depth, float foot, float height)
    {
        b.Color = Palette.Wood;
        foreach (var x in new[] { -width / 2, -width / 6, width / 6, width / 2 })
            foreach (var z in new[] { -depth / 2, depth / 2 })
                b.Box(new Vector3(x, foot + height / 2, z), new Vector3(0.24f, height, 0.24f));
        foreach (var z in new[] { -depth / 2, depth / 2 })
            b.Box(new Vector3(0, foot + height - 0.15f, z), new Vector3(width + 0.3f, 0.26f, 0.28f));
        foreach (var x in new[] { -width / 2, width / 2 })
        {
            b.Box(new Vector3(x, foot + height / 2, 0), new Vector3(0.24f, height, 0.24f));
            foreach (var tall in new[] { height - 0.15f, height * 0.38f })
                b.Box(new Vector3(x, foot + tall, 0), new Vector3(0.2f, 0.2f, depth));
        }
        // The back is seen as often as the front.
        b.Box(new Vector3(0, foot + height * 0.38f, depth / 2), new Vector3(width, 0.2f, 0.2f));
    }

    /// <summary>
    /// Fills the front's three bays: the door in the middle and a window on each side. The width
    /// must be over 2.1, or the windows' width / 3 - 0.7 is no longer positive. The door spans 0.4
    /// to 2.4, from the top of the base.
    /// </summary>
    private static void AddDoorAndWindows(MeshBuilder b, float width, float depth)
    {
        var front = -depth / 2 - 0.06f;
        b.Color = Palette.DarkWood;
        b.Box(new Vector3(0, 1.4f, front), new Vector3(width / 3 - 0.3f, 2, 0.1f));
        b.Color = Palette.Gold.Shaded(0.95f);
        foreach (var x in new[] { -width / 3, width / 3 }) b.Box(new Vector3(x, 1.75f, front),
            new Vector3(width / 3 - 0.7f, 1, 0.08f));
        b.Color = Palette.Wood.Shaded(0.8f);
        foreach (var x in new[] { -width / 3, width / 3 })
        {
            // The bars lie 0.04 further out than the panes, so they show in front of them.
            b.Box(new Vector3(x, 1.75f, front - 0.04f), new Vector3(0.08f, 1, 0.06f));
            b.Box(new Vector3(x, 1.75f, front - 0.04f), new Vector3(width / 3 - 0.7f, 0.08f, 0.06f));
        }
        // The lanterns hang 0.61 before the wall, still under the roof, which House lets stand out
        // by 0.9.
        foreach (var x in new[] { -width / 4.2f, width / 4.2f }) AddLantern(b, new Vector3(x, 2.05f, front - 0.55f), 0.8f);
    }
}
