/*
 * Builds the valley scene: Build fills a MapBuilder with ground, water, props and invisible bars,
 * and Make bakes the light and turns the result into assets. Two functions tie the parts together.
 * Bank gives the curved western edge of the brook, which the shore, reeds, rocks, bars and grass
 * follow, so a change there moves them together. Kept gives the share of paving at a place, which
 * lays the stones and also thins the grass around them.
 */
using System.Numerics;
using Engine;
using Pack.Art.Studio;
using Pack.Bundles;

namespace Pack.Art.Maps;

/// <summary>
/// 山谷: fields beside a brook, and a ring of old stones on the grass. Players farm, search for treasure and fight here.
/// </summary>
internal static class ValleyMap
{
    /// <summary>
    /// The western slope falls 1.1 over a width of 1.4, so the water meets it about 0.45 beyond
    /// Bank (1.4 * 0.35 / 1.1). The reeds at Bank + 0.5 depend on this.
    /// </summary>
    private const float WaterLevel = -0.35f;

    /// <summary>
    /// X and z of the ring's centre. Its floor has a radius of 5.6 and so begins at z = 7 - 5.6 =
    /// 1.4, a number that Stones repeats: move them together.
    /// </summary>
    private static readonly Vector2 Ring = new(0, 7);

    private static readonly Daytime Morning = new()
    {
        SunAngles = new Vector3(46, 48, 0),
        Sun = new(1.05f, 0.92f, 0.66f),
        SkyLight = new(0.44f, 0.54f, 0.64f),
        GroundLight = new(0.29f, 0.32f, 0.3f),
        Fog = new(0.82f, 0.88f, 0.84f),
        FogStart = 18,
        FogEnd = 75,
    };

    public static IEnumerable<Asset> Make(OtherBundles others)
    {
        // The light is baked only once Build has placed everything, and before Finish hands out
        // the assets.
        var map = Build(others);
        map.BakeLight();
        return map.Finish();
    }

    public static MapBuilder Build(OtherBundles? others = null)
    {
        // WalkGrid.Make cuts "Scene" off this name and casts the area's size to whole numbers, so
        // keep the prefix and whole sides. These 36 by 36 units give 72 by 72 cells.
        var map = new MapBuilder("SceneShangu", new Bounds(new Vector3(-18, -2, -16), new Vector3(18, 8, 20)), Morning, others);
        map.PutGround(Ground(), Stones());
        map.Spread(Props.Hills(50, 33), Vector3.Zero);
        const int reach = Sod.Reach;
        // The sheet is wider than the channel, so its borders lie hidden under the ground: Bank
        // never goes below 9.9, and the eastern slope starts at 16.3.
        var brook = new MeshBuilder()
            .Quad(new(9, 0, -reach), new(9, 0, reach), new(17, 0, reach), new(17, 0, -reach)).Build("brook");
        map.PutWater(brook, new Vector3(0, WaterLevel, 0));
        map.Spread(Bed(), new Vector3(0, WaterLevel - 0.6f, 0));
        AddFields(map);
        AddRing(map);
        AddEdges(map);
        map.AddFallingLeaves(new Vector3(0, 7, 2), new Vector3(30, 0.5f, 28), 6, Palette.Leaf);
        map.Mark("Birth", new Vector3(0, 0, -8));
        return map;
    }

    /// <summary>The x of the brook's western bank.</summary>
    private static float Bank(float z) => 11.2f + MathF.Sin(z * 0.24f) * 1.3f;

    private static void AddFields(MapBuilder map)
    {
        map.Put(Props.House("house small", 6, 5, 3, false), new Vector3(-13, 0, 15.5f), -18, wall: new Vector3(6.8f, 5, 5.8f));
        foreach (var (kind, z) in new[] { (1, 8.6f), (2, 3.4f), (3, -2), (4, -7.4f) })
            map.Plant(Props.Field(kind, 6.4f, 4), new Vector3(-13, -Paving.Thickness, z));
        map.Put(Props.Scarecrow(), new Vector3(-12.6f, 0, 5.9f), 140, 1, new Vector3(0.5f, 3, 0.5f));
        map.Put(Props.Goods(2), new Vector3(-8.6f, 0, 13.4f), 60, 1, new Vector3(1.6f, 3, 1.2f));
        map.Put(Props.Well(), new Vector3(-8, 0, -10.4f), 0, 1, new Vector3(1.9f, 3, 1.9f));
    }

    private static void AddRing(MapBuilder map)
    {
        for (var i = 0; i < 9; i++)
        {
            // The half step puts the stones at 20, 60, 100 degrees and so on, clockwise from
            // north. Those at 140, 180 and 220 have a cosine below -0.6 and are skipped, which
            // leaves six. The yaw i * 40 + 20 is the same angle, so each stone turns with its
            // place.
            var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / 9);
            // The ring is open to the south, where the camera is.
            if (cos < -0.6f) continue;
            var at = new Vector3(Ring.X + sin * 7.4f, 0, Ring.Y + cos * 7.4f);
            map.Put(Props.StandingStone(i), at, i * 40 + 20, 1, new Vector3(1, 3, 0.8f));
        }
        foreach (var (x, z, yaw) in new[] { (5.6f, 15f, 200f), (-5.4f, 15.4f, 160f), (6.8f, -4.4f, 250f) })
            map.Put(Props.Chest(), new Vector3(x, 0, z), yaw, 1, new Vector3(1, 2, 0.8f));
        foreach (var x in new[] { -3.2f, 3.2f })
            map.Put(Props.StoneLantern(), new Vector3(x, 0, -6), 0, 0.9f, new Vector3(0.8f, 3, 0.8f));
    }

    private static void AddEdges(MapBuilder map)
    {
        Mesh[] clumps = [Props.Bamboo(11), Props.Bamboo(12, 7, 7), Props.PlumTree(5)];
        for (var i = 0; i < 22; i++)
        {
            // Each fifth clump is a plum tree, the others alternate between the two bamboos. The
            // rows start beyond the map's area, staggered in three depths by i % 3.
            map.Plant(clumps[i % 5 == 4 ? 2 : i % 2], new Vector3(-19.5f - i % 3 * 2, 0, -13 + i * 1.6f), i * 50);
            map.Plant(clumps[i % 2], new Vector3(-18 + i * 1.8f, 0, 21.5f + i % 3 * 2), i * 70);
            map.Plant(clumps[(i + 1) % 2], new Vector3(18.6f + i % 3 * 2, 0, -13 + i * 1.6f), i * 30);
        }
        for (var i = 0; i < 20; i++)
            map.Plant(Props.Shrub(i % 3), new Vector3(-17 + i * 1.4f, 0, -14.6f - i % 3 * 0.7f), i * 60, 1.1f);
        for (var z = -14; z < 20; z += 3)
        {
            // Math.Abs is needed because the remainder of a negative z would be negative; this way
            // the argument stays within 1 to 3.
            map.Plant(Props.Reeds(Math.Abs(z) % 3 + 1), new Vector3(Bank(z) + 0.5f, WaterLevel, z), z * 20, 0.8f);
            map.Put(Props.Rock(z + 20), new Vector3(Bank(z) + 1.8f, WaterLevel - 0.2f, z + 1.2f), z * 30, 0.6f);
            // Each bar spans the chord between two bank points. For z = -2 the bank goes from 10.6
            // to 11.51, so the bar is about 3.13 long, turned by 17 degrees and centred at x =
            // 11.05, z = -0.5.
            var way = new Vector2(Bank(z + 3) - Bank(z), 3);
            // The ends of longer bars would stick out and stop a hero who slides along the bank.
            map.Bar(new Vector3(Bank(z) + way.X / 2, 0, z + 1.5f), new Vector3(0.8f, 2, way.Length() + 0.02f),
                MathF.Atan2(way.X, way.Y) * Space.RadiansToDegrees);
        }
        // These three bars and the chain along the bank close off the walkable land. The northern
        // and southern ones end at x = 12, past the bank at their z, so no gap is left at the
        // corners.
        map.Bar(new Vector3(-17, 0, 2), new Vector3(0.6f, 4, 36));
        map.Bar(new Vector3(-3, 0, 19.4f), new Vector3(30, 4, 0.6f));
        map.Bar(new Vector3(-3, 0, -13.6f), new Vector3(30, 4, 0.6f));
        // The fixed seed repeats the same meadow on every run. The third number is drawn only for
        // places that pass the x test, so changing those limits also shifts all later tufts.
        var random = new Random(25);
        var grass = new List<Vector3>();
        for (var i = 0; i < 3400; i++)
        {
            // Covers x from -18 to 12 and z from -16 to 20; the test then leaves out the fields
            // and the brook. Where Kept is above about 0.77, its product with 1.3 exceeds 1 and no
            // grass grows.
            var at = new Vector2(random.NextSingle() * 30 - 18, random.NextSingle() * 36 - 16);
            if (at.X > -9.4f && at.X < Bank(at.Y) - 0.2f && random.NextSingle() > Kept(at) * 1.3f)
                grass.Add(new Vector3(at.X, 0, at.Y));
        }
        // Applies to the grass alone: Into(null) ends it before Build adds the leaves and the
        // birth mark.
        map.Into(SceneProxyObjectName.Environment_H);
        map.Plant(Props.Grass("grass", 9, grass), Vector3.Zero);
        map.Into(null);
    }

    /// <summary>The share of paving stones at a place: a path to the ring, and the remains of the ring's floor.</summary>
    private static float Kept(Vector2 at)
    {
        // Positive within 1.7 of a winding centre line and, after the clamp, full within 0.7. At z
        // = 0 the line is at x = 0, so x = 1.2 gives 0.5.
        var path = 1.7f - MathF.Abs(at.X - MathF.Sin(at.Y * 0.4f) * 0.8f);
        var floor = at.Y > 0 ? 5.6f - Vector2.Distance(at, Ring) : -1;
        return Math.Clamp(Math.Max(at.Y < 2 ? path : -1, floor), 0, 1) * (1.15f - Grain.At(at.X, at.Y, 2.2f, 6) * 0.75f);
    }

    private static Mesh Stones()
    {
        var b = new MeshBuilder();
        // The path stops at z = 1.4, where the ring's floor begins, so that the two pavings don't
        // overlap.
        new Paving(b, 61) { Kept = static at => at.Y < 1.4f ? Kept(at) : 0 }.Rows(-4, -16, 4, 1.4f, 0.75f);
        new Paving(b, 62)
        {
            Kept = Kept,
            Tint = static at => Color.Lerp(
                Color.Lerp(Palette.Stone, Palette.PaleStone, Grain.At(at.X, at.Y, 3)),
                Palette.Moss, 0.35f * Grain.At(at.X, at.Y, 1.3f, 2)),
        }.Rings(Ring, 0.2f, 5.6f, 0.85f);
        return b.Build("stones");
    }

    private static Mesh Ground()
    {
        // Sod.Add leaves out the columns from 8 to 15, and AddShore fills the part up to the bank.
        // Both limits must be constants for the pattern below, and west must stay under Bank's
        // minimum of 9.9.
        const int west = 8, east = 16;
        var b = new MeshBuilder();
        for (var z = -Sod.Reach; z < Sod.Reach; z++)
        {
            for (var x = -Sod.Reach; x < Sod.Reach; x++)
                if (x is < west or >= east) Sod.Add(b, x, z);
            Sod.AddShore(b, west, z, (Bank(z), Bank(z + 1)));
            // The banks slope into the brook's bed.
            b.Color = Sod.Earth.Shaded(0.8f + Grain.At(10, z, 0.7f, 4) * 0.2f);
            // North is the next strip's south, so the slope has no cracks along the curve.
            Vector3 south = new(Bank(z), 0, z), north = new(Bank(z + 1), 0, z + 1), down = new(1.4f, -1.1f, 0);
            b.Quad(south + down, south, north, north + down);
            Vector3 top = new(east + 0.3f, 0, z - 0.3f), low = new(east - 0.8f, -1.1f, z - 0.3f), ahead = new(0, 0, 1.6f);
            b.Quad(top, low, low + ahead, top + ahead);
        }
        return b.Build("ground");
    }

    /// <summary>
    /// Build lowers this sheet to -0.95, above the foot of the slopes at -1.1, so they pass through
    /// it and leave no gap.
    /// </summary>
    private static Mesh Bed()
    {
        var b = new MeshBuilder();
        for (var z = -Sod.Reach; z < Sod.Reach; z += 2)
        {
            b.Color = Palette.Stone.Shaded(0.75f + Grain.At(3, z, 3) * 0.3f) with { A = 0 };
            b.Quad(new(9, 0, z), new(9, 0, z + 2), new(17, 0, z + 2), new(17, 0, z));
        }
        return b.Build("bed");
    }
}
