/*
 * Builds the scene of a road, a village and a landing stage by a river, from generated meshes and
 * props set at fixed places. Make calls Build, which lays ground, water and hills, then places the
 * props through AddStage, AddVillage and AddBanks; Make then bakes the light and returns the
 * assets. Land and Decks are shared: ground, stones, floor and grass are worked out from them. The
 * invisible walls and the coping repeat some of their edges as plain numbers, so a shore that
 * moves in Land must also be moved in Kept, Ground and AddBanks.
 */
using System.Numerics;
using Engine;
using Pack.Art.Studio;
using Pack.Bundles;

namespace Pack.Art.Maps;

/// <summary>
/// 渡口: where the road north of the town meets the river, at nightfall. The road comes in from the south, the landing stage runs
/// out over the water in the north.
/// </summary>
internal static class FerryMap
{
    /// <summary>
    /// Land and decks lie at height 0, so the water is 0.8 below them. The river bed follows at 1.5
    /// below this level, at -2.3, just above the foot of the quay wall at -2.4; a lower level needs
    /// a deeper wall in Ground.
    /// </summary>
    private const float WaterLevel = -0.8f;

    /// <summary>The rectangles of land, by their west, south, east and north edges.</summary>
    private static readonly (float West, float South, float East, float North)[] Land =
        [(-Sod.Reach, -22, Sod.Reach, 0), (-Sod.Reach, 0, 11, 5)];

    /// <summary>
    /// Each rectangle gives both a visible deck in AddStage and a piece of Floor. The first two
    /// share the edge z = 13.4, which leaves no gap in the floor between them. The walls around
    /// them are set by hand in AddStage and AddBanks.
    /// </summary>
    private static readonly (float West, float South, float East, float North)[] Decks =
        [(-1.9f, 5, 1.9f, 13.4f), (-7.4f, 13.4f, 7.4f, 17.6f), (-13.4f, 5, -9.6f, 9.4f)];

    /// <summary>Hidden ground behind the portal, so that a click through its ring finds a place to walk to.</summary>
    private static readonly (float West, float South, float East, float North) BehindPortal = (-1.8f, 17.6f, 1.8f, 20.6f);

    private static readonly Daytime Dusk = new()
    {
        SunAngles = new Vector3(30, 62, 0),
        Sun = new(0.78f, 0.5f, 0.42f),
        SkyLight = new(0.5f, 0.49f, 0.66f),
        GroundLight = new(0.3f, 0.27f, 0.38f),
        Fog = new(0.5f, 0.47f, 0.62f),
        FogStart = 18,
        FogEnd = 80,
        SkyTop = new(0.2f, 0.24f, 0.46f),
        SkyHorizon = new(0.86f, 0.58f, 0.54f),
        Lanterns = 0.8f,
    };

    /// <summary>
    /// Light is baked only after Build has put everything in place, and Finish comes last. There is
    /// no yield here, so building and baking run at the call, not when the result is read.
    /// </summary>
    public static IEnumerable<Asset> Make(OtherBundles others)
    {
        var map = Build(others);
        map.BakeLight();
        return map.Finish();
    }

    public static MapBuilder Build(OtherBundles? others = null)
    {
        // The bounds hold only the middle of the scene: the hills, most of the river and the boat
        // at z = 30 reach beyond them.
        var map = new MapBuilder("SceneDukou", new Bounds(new Vector3(-22, -2, -20), new Vector3(22, 8, 20)), Dusk, others);
        map.PutGround(Ground(), Stones(), Floor());
        // The sheet starts at z = -10, well under the land, so no edge of it shows at the shore;
        // the land at height 0 covers that part.
        map.PutWater(new MeshBuilder().Quad(new(-70, 0, -10), new(-70, 0, 80), new(70, 0, 80), new(70, 0, -10)).Build("river"),
            new Vector3(0, WaterLevel, 0));
        map.Spread(RiverBed(), new Vector3(0, WaterLevel - 1.5f, 0));
        map.Spread(Props.Hills(58, 12), new Vector3(0, -1, 10));
        AddStage(map);
        AddVillage(map);
        AddBanks(map);
        map.AddFireflies(new Vector3(0, 1, -4), new Vector3(34, 1.6f, 22), 9);
        map.Mark("Birth", new Vector3(0, 0, -9));
        return map;
    }

    private static void AddStage(MapBuilder map)
    {
        // A deck is placed by its centre: the first one is 3.8 wide and 8.4 long and stands at x =
        // 0, z = 9.2.
        foreach (var (west, south, east, north) in Decks)
            map.Put(Props.Deck(east - west, north - south), new Vector3((west + east) / 2, 0, (south + north) / 2));
        // Invisible walls keep entities on the landing stage; towards the boats only a rope is visible.
        foreach (var side in new[] { -1, 1 })
        {
            // Each wall is given by its centre and full size. This one spans z = 5 to 13.4, just
            // outside the deck edge at 1.9; the next two close the sides of the cross deck and its
            // southern edge, leaving the way between x = -2.1 and 2.1 open.
            map.Bar(new Vector3(side * 2.1f, 0, 9.2f), new Vector3(0.3f, 2, 8.4f));
            map.Bar(new Vector3(side * 7.6f, 0, 15.5f), new Vector3(0.3f, 2, 4.4f));
            map.Bar(new Vector3(side * 4.8f, 0, 13.2f), new Vector3(5.5f, 2, 0.3f));
            // These poles stand outside the walls at 2.1 and need none of their own; those at x =
            // 7 stand inside the walls at 7.6, so they get one.
            map.Put(Props.LanternPole(), new Vector3(side * 2.3f, 0, 6), side > 0 ? 0 : 180, 0.95f);
            map.Put(Props.LanternPole(), new Vector3(side * 7, 0, 17.2f), side > 0 ? 0 : 180, 0.95f, new Vector3(0.4f, 3, 0.4f));
        }
        map.Bar(new Vector3(0, 0, 17.8f), new Vector3(15, 2, 0.3f));
        // Covers the whole BehindPortal rectangle, so that the ground there can be clicked but not
        // entered.
        map.Bar(new Vector3(0, 0, 19.2f), new Vector3(4, 2, 3));
        map.Put(Props.LanternRope(13), new Vector3(0, -1.5f, 17.3f));
        map.Put(Props.Boat(), new Vector3(-3.4f, WaterLevel, 20.4f), 84, 1.9f);
        map.Put(Props.Boat(), new Vector3(12.2f, WaterLevel, 14.4f), 68, 1.2f);
        map.Put(Props.Boat(), new Vector3(-15.6f, WaterLevel, 8.2f), 8);
        map.Put(Props.Boat(), new Vector3(20, WaterLevel, 30), 130, 1.2f);
        map.Put(Props.Goods(2), new Vector3(-6.2f, 0, 14.4f), 20, 0.9f, new Vector3(1.4f, 3, 1.1f));
        map.Put(Props.Goods(1), new Vector3(5.9f, 0, 16.6f), 190, 0.9f, new Vector3(1.4f, 3, 1.1f));
        // The remainder scatters the lanterns without chance: i * 37 % 11 gives 0, 4, 8, 1 and so
        // on, so z is 19, 24.6, 30.2, 20.4, and never more than 33.
        for (var i = 0; i < 13; i++)
            map.Put(Props.WaterLantern(), new Vector3(-24 + i * 4.1f, WaterLevel, 19 + i * 37 % 11 * 1.4f), i * 50, 1.15f);
    }

    private static void AddVillage(MapBuilder map)
    {
        // The small house is one mesh placed twice. The walls of the houses are 0.8 larger than
        // the house in both directions, 6 by 5 becoming 6.8 by 5.8, so a new size needs a new
        // wall.
        var (small, wide) = (Props.House("house small", 6, 5, 3, false), Props.House("house wide", 9, 5.5f, 3.2f, false));
        map.Put(wide, new Vector3(-12.5f, 0, 1.2f), -24, wall: new Vector3(9.8f, 5, 6.3f));
        map.Put(small, new Vector3(-18.5f, 0, -8.5f), -78, wall: new Vector3(6.8f, 5, 5.8f));
        map.Put(small, new Vector3(16.6f, 0, -4.2f), 28, wall: new Vector3(6.8f, 5, 5.8f));
        map.Put(Props.WatchTower(), new Vector3(9.2f, 0, 2.4f), 0, 1, new Vector3(2.8f, 5, 2.8f));
        map.Put(Props.FishRack(), new Vector3(-6.6f, 0, 3.4f), 8, 1, new Vector3(2.4f, 2, 0.7f));
        map.Put(Props.FishRack(), new Vector3(5.4f, 0, 3.8f), 172, 1, new Vector3(2.4f, 2, 0.7f));
        map.Put(Props.TeaTable(), new Vector3(-6.8f, 0, -2.6f), 40, 1, new Vector3(2.2f, 2, 2.2f));
        map.Put(Props.Goods(3), new Vector3(12, 0, -4.6f), 60, 1, new Vector3(1.6f, 3, 1.2f));
        map.Put(Props.Goods(1), new Vector3(-14.4f, 0, -5.2f), 100, 1, new Vector3(1.6f, 3, 1.2f));
        foreach (var (x, z) in new[] { (3.4f, 14.6f), (5.6f, 0.6f) }) map.Occupy(new Vector3(x, 0, z));
        // Behind the houses and the tower, roofs would hide the entities.
        map.Bar(new Vector3(-15.1f, 0, -4), new Vector3(1.4f, 3, 1.4f));
        map.Bar(new Vector3(-7.4f, 0, 4.4f), new Vector3(3.2f, 3, 1.4f));
        map.Bar(new Vector3(9.4f, 0, 4.4f), new Vector3(3.4f, 3, 1.4f));
        map.Plant(Props.PlumTree(3), new Vector3(7.4f, 0, -7.6f), 30, 1, new Vector3(1.8f, 3, 1.8f));
        map.Plant(Props.Banner(Palette.Water, "banner ferry"), new Vector3(3.1f, 0, 2.9f), 0, 1, new Vector3(0.4f, 3, 0.4f));
        foreach (var side in new[] { -1, 1 })
        {
            map.Put(Props.StoneLantern(), new Vector3(side * 3, 0, -4.4f), 0, 0.95f, new Vector3(0.9f, 3, 0.9f));
            map.Put(Props.StoneLantern(), new Vector3(side * 3.1f, 0, -12.9f), 0, 0.95f, new Vector3(0.9f, 3, 0.9f));
        }
    }

    private static void AddBanks(MapBuilder map)
    {
        // Invisible walls keep entities off the water.
        map.Bar(new Vector3(-17.6f, 0, 5.1f), new Vector3(8.4f, 2, 0.3f));
        // This wall runs from x = -9.5 to -2.1 and the next from 2.1 to 11.1. The gaps left in the
        // row are the ways onto the small jetty in the west and onto the landing stage.
        map.Bar(new Vector3(-5.8f, 0, 5.1f), new Vector3(7.4f, 2, 0.3f));
        map.Bar(new Vector3(6.6f, 0, 5.1f), new Vector3(9, 2, 0.3f));
        // Follows the step in the shore: from here eastward the land ends at z = 0 instead of 5.
        map.Bar(new Vector3(11.1f, 0, 2.5f), new Vector3(0.3f, 2, 5.4f));
        map.Bar(new Vector3(18.6f, 0, 0.1f), new Vector3(15, 2, 0.3f));
        foreach (var side in new[] { -1, 1 }) map.Bar(new Vector3(-11.5f + side * 2.1f, 0, 7.3f), new Vector3(0.3f, 2, 4.4f));
        map.Bar(new Vector3(-11.5f, 0, 9.6f), new Vector3(4.4f, 2, 0.3f));
        Mesh[] willows = [Props.Willow(4), Props.Willow(5)];
        foreach (var (x, z, kind) in new[] { (-21f, 3f, 0), (21f, -2f, 1), (14.2f, -1.6f, 0) })
            map.Plant(willows[kind], new Vector3(x, 0, z), x * 9, 1.1f, new Vector3(0.8f, 3, 0.8f));
        for (var i = 0; i < 12; i++)
        {
            var x = -23 + i * 4.2f;
            // The water's edge plus 0.4, on either side of the step at x = 11. With i = 9, x is
            // 14.8 and the reeds stand at z = 1.1.
            var shore = x < 11 ? 5.4f : 0.4f;
            // Leaves out the plants that would stand in the landing stage (x = -2 and 2.2) or the
            // small jetty (x = -10.4).
            if (MathF.Abs(x) < 3 || x is > -14 and < -9) continue;
            map.Plant(Props.Reeds(i % 3 + 1), new Vector3(x, WaterLevel, shore + 0.7f), i * 50);
            map.Put(Props.Rock(i), new Vector3(x + 1.8f, WaterLevel - 0.2f, shore + 1 + i % 3), i * 40, 0.8f);
        }
        // Only low bushes grow in the south, where the camera is.
        for (var i = 0; i < 24; i++)
        {
            var x = -23 + i * 2;
            // Keeps the road free: the bushes at x = -3, -1, 1 and 3 are left out.
            if (MathF.Abs(x) < 3.5f) continue;
            map.Plant(Props.Shrub(i % 3), new Vector3(x, 0, -15.4f - i * 7 % 5), i * 60, 1.1f);
        }
        foreach (var side in new[] { -1, 1 }) map.Bar(new Vector3(side * 12.8f, 0, -15), new Vector3(18.4f, 2, 1));
        // Closes the road a little further south than the two walls beside it, which leave x =
        // -3.6 to 3.6 open.
        map.Bar(new Vector3(0, 0, -16.4f), new Vector3(8, 2, 1));
        // The fixed seed gives the same grass at each build. The third number is drawn only for
        // points on land, so a change to Land shifts all later points as well.
        var random = new Random(15);
        var grass = new List<Vector3>();
        for (var i = 0; i < 2600; i++)
        {
            var at = new Vector2(random.NextSingle() * 48 - 24, random.NextSingle() * 26 - 21);
            // Grass thins out towards the paving: where Kept is 0.5 about 30% of the points stay,
            // and from about 0.72 none do, as the random number is below 1.
            if (IsLand(at) && random.NextSingle() > Kept(at) * 1.4f) grass.Add(new Vector3(at.X, 0, at.Y));
        }
        map.Into(SceneProxyObjectName.Environment_H);
        map.Plant(Props.Grass("grass", 7, grass), Vector3.Zero);
        map.Into(null);
    }

    /// <summary>
    /// The comparisons are strict, so a point exactly on an edge counts as outside that rectangle.
    /// </summary>
    private static bool IsLand(Vector2 at) =>
        Array.Exists(Land, l => at.X > l.West && at.X < l.East && at.Y > l.South && at.Y < l.North);

    /// <summary>
    /// The paving stones lie on the road from the south, on the place in front of the landing stage,
    /// and in a strip along the quay.
    /// </summary>
    private static float Kept(Vector2 at)
    {
        if (!IsLand(at)) return 0;
        // How far the point lies inside the winding road or the round place, whichever is more;
        // below 0 it is outside both. At x = 2, z = -12 the road gives 0.69 and the place -3.5.
        var inside = Math.Max(2.6f - MathF.Abs(at.X + MathF.Sin(at.Y * 0.25f) * 0.6f),
            8.4f - Vector2.Distance(at, new Vector2(-1, -0.5f)));
        if (at.Y > 2.2f || at.X > 11 && at.Y > -2.4f) inside = Math.Max(inside, 1);
        // The edge fades over one unit, then noise scales the result by 0.72 to 1.22, which makes
        // the border ragged. The 0.69 above ends between 0.49 and 0.84.
        return Math.Clamp(inside, 0, 1) * (1.22f - Grain.At(at.X, at.Y, 2.4f, 9) * 0.5f);
    }

    private static Color Tint(Vector2 at)
    {
        var color = Color.Lerp(Palette.Stone, Palette.PaleStone, Grain.At(at.X, at.Y, 4) * 0.9f);
        // A paler track follows the road: full strength, 30% plaster, up to 0.57 from its middle
        // line and gone at 2.47.
        return Color.Lerp(color, Palette.Plaster,
            0.3f * Math.Clamp(1.3f - MathF.Abs(at.X + MathF.Sin(at.Y * 0.25f)) / 1.9f, 0, 1));
    }

    private static Mesh Stones()
    {
        var b = new MeshBuilder();
        foreach (var (west, south, east, north) in Land)
            new Paving(b, 41) { Kept = Kept, Tint = Tint }.Rows(west, south, east, north, 0.74f);
        return b.Build("stones");
    }

    private static Mesh Ground()
    {
        var b = new MeshBuilder();
        foreach (var (west, south, east, north) in Land)
        {
            // Cells are one unit wide and the casts cut towards zero, so the edges in Land must be
            // whole numbers; a west edge of -0.5 would lay cell 0 twice.
            for (var x = west; x < east; x++)
                for (var z = south; z < north; z++) Sod.Add(b, (int)x, (int)z);
            // The quay wall towards the water, with a coping.
            b.Color = Palette.DarkStone;
            b.Quad(new(east, -2.4f, north), new(east, 0, north), new(west, 0, north), new(west, -2.4f, north));
            b.Quad(new(east, -2.4f, south), new(east, 0, south), new(east, 0, north), new(east, -2.4f, north));
            // The southern rectangle gets its coping only from x = 11 on, since west of that the
            // land goes on to z = 5. Blocks are 1.25 long at steps of 1.3, which leaves a narrow
            // joint.
            for (var x = north > 0 ? west : 11; x < east; x += 1.3f)
            {
                b.Color = Palette.PaleStone.Shaded(0.86f + Grain.At(x, north, 0.6f, 5) * 0.16f);
                b.Box(new Vector3(x + 0.64f, -0.04f, north - 0.12f), new Vector3(1.25f, 0.24f, 0.46f));
            }
        }
        // Coping for the short edge at x = 11 between the two shores: four blocks, at z = 0, 1.25,
        // 2.5 and 3.75.
        for (var z = 0f; z < 5; z += 1.25f)
        {
            b.Color = Palette.PaleStone.Shaded(0.86f + Grain.At(z, 11, 0.6f, 5) * 0.16f);
            b.Box(new Vector3(10.9f, -0.04f, z + 0.62f), new Vector3(0.46f, 0.24f, 1.2f));
        }
        return b.Build("ground");
    }

    private static Mesh Floor()
    {
        var b = new MeshBuilder();
        // The ground mesh ends at the quay and the decks are props, so these flat quads carry one
        // surface at height 0 on over the water.
        foreach (var (west, south, east, north) in Land.Concat(Decks).Append(BehindPortal))
            b.Quad(new(west, 0, south), new(west, 0, north), new(east, 0, north), new(east, 0, south));
        return b.Build("floor");
    }

    /// <summary>
    /// The colours have alpha 0, by which the water shader tells the ground from things that stand out of the water.
    /// </summary>
    private static Mesh RiverBed()
    {
        var b = new MeshBuilder();
        // The squares of 4 start at the same corner as the water sheet. The last row begins at z =
        // 78 and ends at 82, so the bed reaches past the sheet's edge at 80.
        for (var x = -70; x < 70; x += 4)
        {
            for (var z = -10; z < 80; z += 4)
            {
                b.Color = Palette.DarkStone.Shaded(0.7f + Grain.At(x, z, 9) * 0.5f) with { A = 0 };
                b.Quad(new(x, 0, z), new(x, 0, z + 4), new(x + 4, 0, z + 4), new(x + 4, 0, z));
            }
        }
        return b.Build("river bed");
    }
}
