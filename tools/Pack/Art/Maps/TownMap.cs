/*
 * Builds the town map from one curve, Shore, and one density, Kept. Shore gives the z of the
 * waterline for each x; the ground, the lake, its bed, the bars along the quay and the things near
 * the water all take it from there, so they move together. Kept decides where paving lies, and
 * with it where grass grows and how earthy or mossy the ground looks. Make runs Build, then bakes
 * the light, then finishes the assets, while BuildDry takes the built scene without the lake.
 * Random numbers have fixed seeds, so each run gives the same town.
 */
using System.Numerics;
using Engine;
using Pack.Art.Studio;
using Pack.Bundles;

namespace Pack.Art.Maps;

/// <summary>青石镇: a market square between grey houses and a lake with willows. North is +z.</summary>
internal static class TownMap
{
    /// <summary>
    /// Half the width of the walkable area. Shore counts x from -Half, so a change of this value
    /// also moves the waterline, and Meadow relies on it to fit its grid of 4 units around the
    /// town.
    /// </summary>
    public const int Half = 34;
    /// <summary>
    /// The ground is at 0, so the quay rises 0.75 above the water. Meshes of the lake are made at
    /// height 0 and lowered by this when they are put on the map.
    /// </summary>
    public const float WaterLevel = -0.75f;

    /// <summary>How far the ground goes on behind the eastern end of the walk, where the camera still sees it.</summary>
    private const int East = Half + 16;

    /// <summary>
    /// Lift keeps the slabs of the outer roads above the grass of their mesh. Rosette is the radius
    /// at which the paving changes from rows to rings.
    /// </summary>
    private const float Lift = 0.04f, Rosette = 4.7f;

    /// <summary>
    /// The centre of the rosette; Y holds the z of the map. Kept repeats this point as the centre
    /// of the market, so both need the same change.
    /// </summary>
    private static readonly Vector2 Middle = new(0, 4.5f);

    private static readonly Daytime Day = new()
    {
        Sun = new(1.02f, 0.86f, 0.6f),
        SkyLight = new(0.42f, 0.5f, 0.63f),
        GroundLight = new(0.28f, 0.29f, 0.33f),
        Lanterns = 0.32f,
    };

    /// <summary>
    /// The light is baked after Build, when everything stands in its place, and Finish comes last.
    /// Unlike the round maps, the town hands BakeLight a night of its own, with a changed sky
    /// light.
    /// </summary>
    public static IEnumerable<Asset> Make(OtherBundles others)
    {
        var map = Build(others);
        map.BakeLight(Daytime.Night with { SkyLight = new(0.32f, 0.37f, 0.54f) });
        return map.Finish();
    }

    /// <summary>The town without its water, for pictures that add the water themselves.</summary>
    public static SceneObject BuildDry()
    {
        var root = Build().Root;
        // Goes backwards, so that removing a child does not shift those still to be looked at.
        for (var i = root.ChildCount - 1; i >= 0; i--)
            if (root.Child(i).Name.StartsWith("lake")) root.Child(i).Destroy();
        return root;
    }

    /// <summary>
    /// Without other bundles, as BuildDry calls it, the same scene is built.
    /// </summary>
    public static MapBuilder Build(OtherBundles? others = null)
    {
        // Covers only the walkable part. The ground itself goes on to East, and the meadow further
        // still.
        var area = new Bounds(new Vector3(-Half, -2, -Half), new Vector3(Half, 8, Half));
        var map = new MapBuilder("SceneQingshi", area, Day, others);
        map.PutGround(Ground(), Stones());
        foreach (var strip in Lake()) map.PutWater(strip, new Vector3(0, WaterLevel, 0));
        // The bed lies 1.4 below the surface, at -2.15.
        map.Spread(LakeBed(), new Vector3(0, WaterLevel - 1.4f, 0));
        map.Spread(Meadow(), new Vector3(0, -Paving.Thickness, 0));
        map.Spread(Props.Hills(62, 4), Vector3.Zero);

        // Each mesh serves several houses. The walls below are 0.8 larger both ways than the first
        // two numbers here, as 6.8 by 5.8 for 6 by 5, so a new size needs new walls at each use.
        var (small, wide, inn) = (Props.House("house small", 6, 5, 3, false), Props.House("house wide", 9, 5.5f, 3.2f, false),
            Props.House("inn", 10, 6.5f, 3.4f, true));
        map.Put(inn, new Vector3(-9, 0, 19), wall: new Vector3(10.8f, 6, 7.3f));
        map.Put(wide, new Vector3(9, 0, 20), wall: new Vector3(9.8f, 5, 6.3f));
        map.Put(small, new Vector3(19.5f, 0, 17), 25, wall: new Vector3(6.8f, 5, 5.8f));
        map.Put(small, new Vector3(-20, 0, 12), -60, wall: new Vector3(6.8f, 5, 5.8f));
        map.Put(wide, new Vector3(-21, 0, 1), -90, wall: new Vector3(9.8f, 5, 6.3f));
        map.Put(small, new Vector3(-20, 0, -10), -115, wall: new Vector3(6.8f, 5, 5.8f));
        map.Put(inn, new Vector3(-24, 0, 27), -35, wall: new Vector3(10.8f, 6, 7.3f));
        map.Put(small, new Vector3(26, 0, 25), 15, wall: new Vector3(6.8f, 5, 5.8f));

        var gate = map.Put(Props.Gate(), new Vector3(0, 0, 15));
        // The gate has no wall of its own, since a single box would fill its opening. Each of its
        // four posts gets one instead.
        foreach (var x in new[] { -4.6f, -2.4f, 2.4f, 4.6f }) AddPost(map, gate, x);
        map.Put(Props.Stall(), new Vector3(7.5f, 0, 9), 160, wall: new Vector3(2.6f, 3, 1.6f));
        map.Put(Props.Stall(), new Vector3(-8, 0, 8.5f), 200, wall: new Vector3(2.6f, 3, 1.6f));
        map.Put(Props.Stall(), new Vector3(-11, 0, -2), 265, wall: new Vector3(2.6f, 3, 1.6f));
        map.Put(Props.LanternRope(16), new Vector3(0, 0.6f, 10.9f));
        // Close to the houses, where it hangs over no way: the camera would look along it.
        map.Put(Props.LanternRope(14), new Vector3(-17, 0.6f, 1), 90);
        // The posts stand just beyond the ends of the two ropes: 16.4 apart for the rope of 16,
        // and 14.2 apart for the rope of 14. Move a rope and its posts together.
        foreach (var (x, z) in new[] { (-8.2f, 10.9f), (8.2f, 10.9f), (-17, 8.1f), (-17, -6.1f) })
            map.Put(Props.RopePost(), new Vector3(x, 0, z), wall: new Vector3(0.4f, 4, 0.4f));

        var pole = Props.LanternPole();
        foreach (var (x, z, yaw) in new[] { (3.6f, 21f, 0f), (-3.6f, 21f, 180f), (-12.5f, 4f, 90f), (12.5f, 11f, 180f) })
            map.Put(pole, new Vector3(x, 0, z), yaw, wall: new Vector3(0.5f, 3, 0.5f));

        // One bar for every two units of x follows the shore as a chain of straight pieces.
        for (var x = -Half; x < Half; x += 2)
        {
            // The step from one end of the piece to the other, with z in Y. At x = -34 it is about
            // (2, 1.93), which gives a bar 2.8 long and a yaw of -44: yaw turns clockwise from
            // above, the arc tangent the other way, hence the minus below.
            var way = new Vector2(2, Shore(x + 2) - Shore(x));
            // The ends of longer bars would stick out and stop a hero who slides along the quay.
            map.Bar(new Vector3(x + 1, 0, (Shore(x) + Shore(x + 2)) / 2 - 0.1f), new Vector3(way.Length() + 0.02f, 2, 0.3f),
                -MathF.Atan2(way.Y, way.X) * Space.RadiansToDegrees);
        }
        // Behind the houses, roofs would hide the entities.
        map.Bar(new Vector3(8, 0, 14.9f), new Vector3(52, 3, 0.4f));
        // Does the same for the western houses, from z -17 to 17.
        map.Bar(new Vector3(-17.4f, 0, 0), new Vector3(0.4f, 3, 34));
        AddLife(map);
        // The willows stand where no entity can walk behind them.
        Mesh[] willows = [Props.Willow(1), Props.Willow(2), Props.Willow(3)];
        var at = 0;
        // The second number is the distance inland from the shore, not a z of the map.
        foreach (var (x, z) in new[] { (-28f, 2.2f), (-22.5f, 1.6f), (19.5f, 2.2f), (26f, 2), (32f, 2.4f), (14.6f, 7.6f) })
        {
            // Arguments are evaluated from left to right, so the mesh uses the old counter and the
            // yaw and scale the raised one. The first willow gets mesh 0, yaw 70 and scale 1.12.
            // Swapping the arguments or moving the increment changes all the trees.
            map.Plant(willows[at++ % 3], new Vector3(x, 0, Shore(x) + z), at * 70, 1 + at % 3 * 0.12f,
                new Vector3(0.8f, 3, 0.8f));
        }
        foreach (var x in new[] { -9f, -1.5f, 8f })
            map.Put(pole, new Vector3(x, 0, Shore(x) + 1.3f), 70, wall: new Vector3(0.5f, 3, 0.5f));
        for (var i = 0; i < 12; i++)
        {
            var x = -26 + i * 5.1f;
            // The product is taken before the remainder, so the rocks lie between 1.2 and 3.7 out
            // from the shore: the fifth has 2.8 % 2.5 = 0.3 and lies 1.5 out. Their origin is 0.2
            // below the water.
            map.Put(Props.Rock(i), new Vector3(x, -0.95f, Shore(x) - 1.2f - i * 0.7f % 2.5f), i * 40);
        }
        map.Mark("Birth", new Vector3(0, 0, 2), 0);
        map.Mark("NPC1", new Vector3(7.3f, 0, 7.6f), 200);
        map.Mark("NPC2", new Vector3(-8.6f, 0, 7), 150);
        return map;
    }

    private static void AddLife(MapBuilder map)
    {
        map.Plant(Props.PlumTree(1), new Vector3(-9.6f, 0, 13.2f), 0, 1.15f, new Vector3(1.9f, 3, 1.9f));
        map.Plant(Props.PlumTree(2), new Vector3(9.8f, 0, 13.4f), 120, 1.05f, new Vector3(1.8f, 3, 1.8f));
        // The second place is that of the mark NPC1 in Build. Move both together.
        foreach (var (x, z) in new[] { (2.5f, 12f), (7.3f, 7.6f) }) map.Occupy(new Vector3(x, 0, z));
        map.Occupy(new Vector3(-5, 0, 11), 2.2f, 0.4f);
        map.Put(Props.TeaTable(), new Vector3(10.6f, 0, 6.2f), 20, 1, new Vector3(2.2f, 2, 2.2f));
        map.Put(Props.TeaTable(), new Vector3(5.9f, 0, 11.2f), 180, 1, new Vector3(2.2f, 2, 2.2f));
        map.Put(Props.Well(), new Vector3(-6.4f, 0, -2.6f), 30, 1, new Vector3(1.9f, 3, 1.9f));
        (int Kind, float X, float Z, float Yaw)[] goods =
            [(1, -10.2f, 9.6f, 10), (2, 9.9f, 9.4f, 200), (3, -12.4f, -4.2f, 80), (2, -3.6f, 15.2f, 0), (1, -16.2f, 5.4f, 95)];
        foreach (var (kind, x, z, yaw) in goods)
            map.Put(Props.Goods(kind), new Vector3(x, 0, z), yaw, 1, new Vector3(1.6f, 3, 1.2f));
        map.Plant(Props.Banner(Palette.Jade.Shaded(0.85f), "banner tea"), new Vector3(5.9f, 0, 9.8f), 0, 1,
            new Vector3(0.4f, 3, 0.4f));
        map.Plant(Props.Banner(Palette.Lantern, "banner smith"), new Vector3(-6.2f, 0, 9.4f), 0, 1, new Vector3(0.4f, 3, 0.4f));
        // At the quay.
        map.Put(Props.FishRack(), new Vector3(-14, 0, Shore(-14) + 3), 30, 1, new Vector3(2.4f, 2, 0.7f));
        map.Put(Props.Jetty(6), new Vector3(2.4f, -0.1f, Shore(2.4f) - 5.4f), 0);
        map.Put(Props.Boat(), new Vector3(5.2f, WaterLevel, Shore(5.2f) - 4.6f), 100);
        map.Put(Props.Boat(), new Vector3(-16, WaterLevel, Shore(-16) - 3.4f), 60, 0.9f);
        // The second number counts from the shore out over the water: at x = 0 the shore is at z
        // -7.3, so a distance of 9 gives -16.3.
        foreach (var (x, away) in new[] { (-10f, 4f), (-4f, 6f), (8f, 7f), (10f, 4f), (16f, 8f), (-20f, 6f), (0f, 9f) })
            map.Put(Props.WaterLantern(), new Vector3(x, WaterLevel, Shore(x) - away), x * 30, 1.1f);
        foreach (var (kind, x) in new[] { (1, -24f), (2, -12.6f), (3, 9.2f), (1, 17f), (2, 24f) })
            map.Plant(Props.Reeds(kind), new Vector3(x, WaterLevel, Shore(x) - 0.9f), x * 20);
        var random = new Random(5);
        var grass = new List<Vector3>();
        // These are tries rather than tufts, spread over the town and the strip up to East. Those
        // in the water or on the paving are dropped.
        for (var i = 0; i < 6400; i++)
        {
            var place = new Vector2(random.NextSingle() * (Half + East) - Half, random.NextSingle() * 2 * Half - Half);
            // Where Kept is about 0.71 or more, no grass passes; at 0.25 about 65 of 100 tries do.
            // The second random number is drawn only for places on land, so a change of the shore
            // moves later tufts as well.
            if (place.Y > Shore(place.X) + 0.8f && random.NextSingle() > Kept(place) * 1.4f)
                grass.Add(new Vector3(place.X, 0, place.Y));
        }
        // The target stays set in the builder, so it has to go back to null after the grass;
        // otherwise the fireflies and all that Build adds later would be put there too.
        map.Into(SceneProxyObjectName.Environment_H);
        // All tufts form one mesh whose points are already places on the map, which is why it is
        // put at zero.
        map.Plant(Props.Grass("grass", 6, grass), Vector3.Zero);
        map.Into(null);
        for (var x = -20f; x < 20; x += 8) map.AddFireflies(new Vector3(x, 0.8f, Shore(x) + 0.5f), new Vector3(8, 1, 5), 2.5f);
        map.AddFallingLeaves(new Vector3(0, 7, 6), new Vector3(34, 0.5f, 24), 7, Color.Parse("#F5C6C4"));
    }

    /// <summary>
    /// Puts a wall without a picture: the mesh is empty and only its box counts. The offset is
    /// added along the x axis and ignores any turn, so it fits only a gate that stands unturned.
    /// </summary>
    private static void AddPost(MapBuilder map, SceneObject gate, float x)
    {
        var post = new Mesh { Name = "post" };
        map.Put(post, gate.LocalPosition + new Vector3(x, 0, 0), wall: new Vector3(0.9f, 5, 0.9f));
    }

    /// <summary>The z of the shore, which curves from the south-west to the east.</summary>
    private static float Shore(float x) => Math.Min(-26 + (x + Half) * 0.55f + MathF.Sin(x * 0.2f) * 2.2f, 11);

    private static Mesh Ground()
    {
        var random = new Random(11);
        var b = new MeshBuilder();
        // Taken once outside the loops, because stack memory is freed only when the method
        // returns. Five points are the most that CutAtShore writes.
        Span<Vector3> land = stackalloc Vector3[5];
        for (var x = -Half; x < East; x++)
        {
            for (var z = -Half; z < Half; z++)
            {
                var count = CutAtShore(x, z, 1, land, out var edge);
                if (count == 0) continue;
                // More earth where more stones lie, so that the gaps in the paving show soil
                // rather than moss.
                var earth = Grain.At(x, z, 4, 3) * 1.7f - 0.4f + Kept(new Vector2(x, z)) * 0.3f;
                b.Color = Color.Lerp(Palette.Moss.Shaded(0.8f), Sod.Earth, Math.Clamp(earth, 0, 0.85f))
                    .Shaded(0.95f + random.NextSingle() * 0.08f);
                // A fan from the first point covers the whole piece, which works because a square
                // cut by one line stays convex.
                for (var i = 2; i < count; i++) b.Triangle(land[0], land[i - 1], land[i]);
                if (edge is not { } quay) continue;
                var (start, end) = quay;
                b.Color = Palette.DarkStone;
                // The face of the quay, from the edge down to -2 and so well below the water.
                b.Quad(start with { Y = -2 }, start, end, end with { Y = -2 });
                b.Color = Palette.PaleStone;
                var rim = new Vector3(0, 0.02f, 0);
                // Despite its name this vector points out over the water. For a shore that runs
                // east, the cross product gives north and the negative factor turns it south. The
                // next line subtracts it, so the pale rim reaches 0.35 onto the land.
                var inland = Vector3.Cross(end - start, Vector3.UnitY).Normalized() * -0.35f;
                b.Quad(start + rim, start - inland + rim, end - inland + rim, end + rim);
            }
        }
        return b.Build("ground");
    }

    private static Mesh Stones()
    {
        var b = new MeshBuilder();
        // The rows leave out the circle of the rosette, which the rings below fill. Without this,
        // both would lie on top of each other.
        new Paving(b, 31) { Kept = static at => Vector2.Distance(at, Middle) < Rosette ? 0 : Kept(at), Tint = Tint }
            .Rows(-Half, -Half, East, Half, 0.72f);
        // RosetteTint works out the number of a ring from the same 0.6 and 0.68; the numbers must
        // agree, or the ripples no longer follow the rings.
        new Paving(b, 32) { Tint = RosetteTint }.Rings(Middle, 0.6f, Rosette, 0.68f);
        b.Color = Palette.Gold.Shaded(0.8f);
        // A low golden boss closes the hole of radius 0.6 that the rings leave in the middle.
        b.Lathe(new Vector3(Middle.X, 0, Middle.Y), 12, (0, 0.56f), (0.05f, 0.5f));
        return b.Build("stones");
    }

    /// <summary>Ripples round a drop: the sign of the town by the lake.</summary>
    private static Color RosetteTint(Vector2 at) => (int)((Vector2.Distance(at, Middle) - 0.6f) / 0.68f) switch
    {
        0 or 2 => Color.Lerp(Palette.Plaster, Palette.PaleStone, 0.5f),
        1 => Color.Lerp(Palette.Water, Palette.Stone, 0.35f),
        4 => Color.Lerp(Palette.Water, Palette.Stone, 0.6f),
        5 => Palette.DarkStone.Shaded(1.12f),
        _ => Color.Lerp(Palette.Stone, Palette.PaleStone, Grain.At(at.X, at.Y, 3)),
    };

    /// <summary>
    /// The share of paving stones at a place: all in the market, the streets and along the quay, fewer towards the grass.
    /// </summary>
    private static float Kept(Vector2 at)
    {
        var fromShore = at.Y - Shore(at.X);
        // Leaves the edge of the quay free of stones and also returns 0 for places in the water.
        if (fromShore < 0.75f) return 0;
        // How far a place lies inside the nearest of four areas: the round market, the street to
        // the north, the street to the west and a band along the quay. The largest value wins; a
        // negative one means outside. The -1 rules out a street on its wrong side.
        var inside = Math.Max(13 - Vector2.Distance(at, new Vector2(0, 4.5f)), Math.Max(
            at.Y > 0 ? 3.2f - MathF.Abs(at.X) : -1, Math.Max(at.X < 0 ? 2.2f - MathF.Abs(at.Y - 1) : -1, 3.4f - fromShore)));
        // The share falls to 0 over the last 0.83 units before a border. At (2.8, 20) only the
        // northern street counts, with 3.2 - 2.8 = 0.4, which gives 0.48 before the grain. Inside,
        // the result may exceed 1.
        return Math.Clamp(inside * 1.2f, 0, 1) * (1.25f - Grain.At(at.X, at.Y, 2.6f, 8) * 0.45f);
    }

    private static Color Tint(Vector2 at)
    {
        var color = Color.Lerp(Palette.Stone, Palette.PaleStone, Grain.At(at.X, at.Y, 4) * 0.9f);
        // Worn bright where the streets cross the market.
        var way = Math.Min(MathF.Abs(at.X + MathF.Sin(at.Y * 0.35f) * 0.7f),
            MathF.Abs(at.Y - 1 + MathF.Sin(at.X * 0.3f) * 0.6f) + (at.X < 0 ? 0 : 9));
        // Full brightness up to 0.72 from the line of a street, none beyond 2.52. The 9 added in
        // the east puts the western street out of range there.
        color = Color.Lerp(color, Palette.Plaster, 0.34f * Math.Clamp(1.4f - way / 1.8f, 0, 1));
        // Moss grows strongest where Kept is below about 0.59, and none is left from about 1.18.
        return Color.Lerp(color, Palette.Moss, 0.4f * Grain.At(at.X, at.Y, 1.4f, 2) * Math.Clamp(2 - Kept(at) * 1.7f, 0, 1));
    }

    /// <summary>The meadow from the town's edge to the hills, where no entity walks.</summary>
    private static Mesh Meadow()
    {
        // The reach is 66. Eight squares beyond Half make the grid meet the edges of the town
        // exactly, so no square covers a part of it.
        const int square = 4, reach = Half + 8 * square;
        var random = new Random(13);
        var b = new MeshBuilder();
        Span<Vector3> land = stackalloc Vector3[5];
        for (var x = -reach; x < reach; x += square)
        {
            for (var z = -reach; z < reach; z += square)
            {
                // The town has its own, finer ground here.
                if (x is >= -Half and < East && z is >= -Half and < Half) continue;
                var count = CutAtShore(x, z, square, land, out var edge);
                b.Color = Palette.Moss.Shaded(0.95f + (float)random.NextDouble() * 0.08f);
                for (var i = 2; i < count; i++) b.Triangle(land[0], land[i - 1], land[i]);
                if (edge is not { } bank) continue;
                b.Color = Palette.DarkStone;
                b.Quad(bank.Start with { Y = -2 }, bank.Start, bank.End, bank.End with { Y = -2 });
            }
        }
        // Below the seam with the smaller squares of the town, through which single black pixels would show.
        b.Color = Palette.Moss;
        // The strips lie 0.1 lower and reach one unit to both sides of the seam. The western one
        // starts at -24 and the eastern at 12, both north of the shore there, so that neither
        // hangs over the water. The south is lake and needs none.
        AddStrip(-Half - 1, -24, -Half + 1, Half + 1);
        AddStrip(-Half + 1, Half - 1, East - 1, Half + 1);
        AddStrip(East - 1, 12, East + 1, Half + 1);
        // The roads to the north and to the west go on, a little above the grass.
        for (var away = Half; away < reach; away++)
        {
            // The northern road is six slabs wide, the western only three, from z 0 to 3. A slab
            // extends east from its x, so -away - 1 makes the first one end at the town's edge.
            for (var aside = -3; aside < 3; aside++)
            {
                AddSlab(aside, away);
                if (aside >= 0) AddSlab(-away - 1, aside);
            }
        }
        return b.Build("meadow");

        void AddStrip(int west, int south, int east, int north) =>
            b.Quad(new(west, -0.1f, south), new(west, -0.1f, north), new(east, -0.1f, north), new(east, -0.1f, south));

        void AddSlab(int x, int z)
        {
            b.Color = Tint(new Vector2(x, z)).Shaded(0.9f + random.NextSingle() * 0.1f);
            b.Quad(new(x, Lift, z), new(x, Lift, z + 1), new(x + 1, Lift, z + 1), new(x + 1, Lift, z));
        }
    }

    /// <summary>The part of a square that is land, clockwise from above, and the line in which it meets the water.</summary>
    private static int CutAtShore(int x, int z, int size, Span<Vector3> land, out (Vector3 Start, Vector3 End)? edge)
    {
        ReadOnlySpan<Vector3> corners = [new(x, 0, z), new(x, 0, z + size), new(x + size, 0, z + size), new(x + size, 0, z)];
        // Walks round the four corners, collecting those on land and each point where a side
        // crosses the shore. A corner exactly on the shore counts as land.
        var count = 0;
        Vector3? into = null, outOf = null;
        for (var i = 0; i < 4; i++)
        {
            var (here, next) = (corners[i], corners[(i + 1) % 4]);
            var (above, nextAbove) = (here.Z - Shore(here.X), next.Z - Shore(next.X));
            if (above >= 0) land[count++] = here;
            if (above >= 0 == nextAbove >= 0) continue;
            // The sides differ in sign here, so the divisor is never zero. With 0.3 above and 0.7
            // below, the cut lies at 0.3 of the side.
            var cut = Vector3.Lerp(here, next, above / (above - nextAbove));
            land[count++] = cut;
            if (above >= 0) outOf = cut;
            else into = cut;
        }
        // Shore has one z for each x, so it crosses a square twice or not at all. Without a
        // crossing there is no edge, and the count is 4 for land or 0 for water.
        edge = into is { } start && outOf is { } end ? (start, end) : null;
        return count;
    }

    /// <summary>
    /// Its strips end just behind the shore, so that a camera that sees only the town draws none: water needs a copy of its picture.
    /// </summary>
    private static IEnumerable<Mesh> Lake()
    {
        // Each strip goes 2 units beyond the shore, below the land, which hides its straight end
        // although the shore bends within the 6 units.
        const int reach = 66, width = 6;
        for (var x = -reach; x < reach; x += width)
        {
            yield return new MeshBuilder()
                .Quad(
                    new(x, 0, -reach), new(x, 0, Shore(x) + 2), new(x + width, 0, Shore(x + width) + 2), new(x + width, 0, -reach))
                .Build($"lake {x}");
        }
    }

    /// <summary>
    /// Mud and stones below the water. The colours have alpha 0, by which the water shader tells the ground from things
    /// that stand out of the water.
    /// </summary>
    private static Mesh LakeBed()
    {
        var random = new Random(12);
        var b = new MeshBuilder();
        for (var x = -66; x < 66; x += 2)
        {
            for (var z = -66; z < 24; z += 2)
            {
                // The shade is drawn before the check below, so each square uses one random number
                // and a changed shore leaves the other shades as they are.
                b.Color = Palette.DarkStone.Shaded(0.9f + (float)random.NextDouble() * 0.35f) with { A = 0 };
                // Under the town the ground hides the bed.
                if (z > Math.Max(Shore(x), Shore(x + 2)) + 1) continue;
                b.Quad(new(x, 0, z), new(x, 0, z + 2), new(x + 2, 0, z + 2), new(x + 2, 0, z));
            }
        }
        return b.Build("lake bed");
    }
}
