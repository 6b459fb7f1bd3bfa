/*
 * Lists the round maps as data and holds the code that furnishes them. Each entry of All gives a
 * RoundMap its light, colours and stone tint, and names one of the Furnish methods. RoundMap.Build
 * calls that method after it has laid the ground and set a ring of bars, and adds the mark for the
 * entrance in the south afterwards. Places are mostly given through RoundMap.At, as degrees from
 * north and a distance from the middle. High things stand mainly in the north, because the camera
 * looks from the south.
 */
using System.Numerics;
using Engine;
using Pack.Art.Studio;

namespace Pack.Art.Maps;

/// <summary>The round maps, each for one activity: a tower, a battle front, a hunt, a boss.</summary>
internal static class RoundMaps
{
    /// <summary>
    /// In the tower map both growth and soil take this colour, the soil only a little darker, so
    /// the patches of the ground nearly vanish and it reads as mist. Static fields get their values
    /// in the order of the text, so this one and the daytimes must stay above All, which copies
    /// them.
    /// </summary>
    private static readonly Color Mist = Color.Parse("#AFB4C6");

    /// <summary>
    /// The horizon is nearly as pale as the fog, so distant ground fades into the sky rather than
    /// ending in a visible line.
    /// </summary>
    private static readonly Daytime AboveClouds = new()
    {
        SunAngles = new Vector3(42, 60, 0),
        Sun = new(0.88f, 0.76f, 0.58f),
        SkyLight = new(0.42f, 0.47f, 0.6f),
        GroundLight = new(0.32f, 0.33f, 0.4f),
        Fog = new(0.84f, 0.84f, 0.9f),
        FogStart = 14,
        FogEnd = 46,
        SkyTop = new(0.5f, 0.62f, 0.84f),
        SkyHorizon = new(0.97f, 0.89f, 0.88f),
    };

    /// <summary>
    /// Fog and horizon have the same dark colour, so what lies beyond FogEnd merges with the sky.
    /// Change both together.
    /// </summary>
    private static readonly Daytime BehindScreens = new()
    {
        SunAngles = new Vector3(58, 50, 0),
        Sun = new(0.66f, 0.63f, 0.68f),
        SkyLight = new(0.46f, 0.48f, 0.6f),
        GroundLight = new(0.34f, 0.33f, 0.42f),
        Fog = new(0.17f, 0.13f, 0.18f),
        FogStart = 14,
        FogEnd = 40,
        SkyTop = new(0.05f, 0.08f, 0.19f),
        SkyHorizon = new(0.17f, 0.13f, 0.18f),
        Lanterns = 1,
    };

    /// <summary>
    /// The red of the sun is above 1: light colours are factors rather than shares, and may
    /// brighten a surface. The horizon is much brighter than the fog here, so far things stand out
    /// dark against a glow.
    /// </summary>
    private static readonly Daytime OverEmbers = new()
    {
        SunAngles = new Vector3(30, 70, 0),
        Sun = new(1.05f, 0.56f, 0.4f),
        SkyLight = new(0.4f, 0.32f, 0.4f),
        GroundLight = new(0.34f, 0.2f, 0.2f),
        Fog = new(0.52f, 0.32f, 0.32f),
        FogStart = 14,
        FogEnd = 60,
        SkyTop = new(0.3f, 0.18f, 0.26f),
        SkyHorizon = new(0.86f, 0.46f, 0.34f),
        Lanterns = 0.9f,
    };

    /// <summary>
    /// As in BehindScreens, the fog equals the horizon, which hides where the ground ends.
    /// </summary>
    private static readonly Daytime UnderGround = new()
    {
        SunAngles = new Vector3(60, 50, 0),
        // Red enough for red clothes. The cave is green by its stones too.
        Sun = new(0.6f, 0.7f, 0.68f),
        SkyLight = new(0.33f, 0.44f, 0.49f),
        GroundLight = new(0.2f, 0.27f, 0.31f),
        Fog = new(0.1f, 0.22f, 0.26f),
        FogStart = 13,
        FogEnd = 42,
        SkyTop = new(0.05f, 0.1f, 0.14f),
        SkyHorizon = new(0.1f, 0.22f, 0.26f),
        Lanterns = 1,
    };

    /// <summary>
    /// Whatever is not set here comes from Daytime.Night, so a change there changes this map too.
    /// </summary>
    private static readonly Daytime ByTheMoon = Daytime.Night with
    {
        SunAngles = new Vector3(40, 60, 0),
        Sun = new(0.5f, 0.58f, 0.8f),
        SkyLight = new(0.34f, 0.4f, 0.58f),
        FogStart = 14,
        FogEnd = 70,
    };

    /// <summary>
    /// Takes its sun and sky colours from Daytime.Dawn and sets only the sun's angles, the fog
    /// distances and the lanterns.
    /// </summary>
    private static readonly Daytime Autumn = Daytime.Dawn with
    {
        SunAngles = new Vector3(34, 64, 0),
        FogStart = 22,
        FogEnd = 85,
        Lanterns = 0.5f,
    };

    /// <summary>
    /// Sets no sky light, ground light or sky colours, so those stay at the defaults of Daytime.
    /// </summary>
    private static readonly Daytime Summer = new()
    {
        SunAngles = new Vector3(44, 62, 0),
        Sun = new(1.12f, 0.92f, 0.6f),
        Fog = new(0.92f, 0.88f, 0.74f),
        FogStart = 20,
        FogEnd = 85,
    };

    /// <summary>
    /// Creating the list builds no mesh: Tint and Furnish are delegates that run only when a map is
    /// built. It has to come after the daytimes above, which would still be unset if it were
    /// initialized before them.
    /// </summary>
    public static readonly IReadOnlyList<RoundMap> All =
    [
        // 古塔: a terrace above the clouds, with the tower behind it.
        new("SceneGuta", 1007, AboveClouds)
        {
            // Since growth and soil differ by only 5 percent, the colour of this map comes from
            // its stones: gold in ring 5, jade in rings 10 and 11, pale stone elsewhere.
            Growth = Mist,
            Soil = Mist.Shaded(0.95f),
            Tint = static at => Ring(at) switch
            {
                10 or 11 => Palette.Jade.Shaded(0.9f),
                5 => Palette.Gold,
                _ => Color.Lerp(Palette.PaleStone, Palette.Plaster, 0.6f * Grain.At(at.X, at.Y, 4)),
            },
            Furnish = FurnishTower,
        },
        // 塔层: a floor of that tower, at night behind paper screens.
        new("SceneTaceng", 3003, BehindScreens)
        {
            Growth = Color.Parse("#2E2732"),
            Soil = Color.Parse("#372C34"),
            IsWooden = true,
            Tint = static at => at.Length() switch
            {
                < 2.6f => Palette.Plaster.Shaded(0.5f),
                < 3.3f => Palette.Gold.Shaded(0.8f),
                // Grey old wood, so that only monsters and lanterns have warm colours.
                _ => Color.Lerp(Color.Lerp(Palette.Wood, Palette.Stone, 0.6f), Palette.DarkWood,
                    Grain.At(at.X * 0.3f, at.Y, 1.2f, 4)),
            },
            Furnish = FurnishFloor,
        },
        // 战旗: the front between two guilds, red on one side and green on the other.
        new("SceneZhanqi", 1008, Autumn)
        {
            Growth = Color.Parse("#A98A54"),
            Soil = Color.Parse("#8F7048"),
            Kept = 0.45f,
            Tint = static at => Color.Lerp(
                MathF.Abs(at.X) < 0.5f ? Palette.Plaster : at.X > 0 ? Palette.Lantern : Palette.Jade,
                Palette.Stone, 0.45f + 0.3f * Grain.At(at.X, at.Y, 3)),
            Furnish = FurnishFront,
        },
        // 狮岭: black stone over embers, where the king of the lions sits.
        new("SceneShiling", 1009, OverEmbers)
        {
            Growth = Color.Parse("#4A3A3E"),
            Soil = Color.Parse("#6A4038"),
            Kept = 0.5f,
            Tint = static at => Ring(at) is 3 or 7 ? Palette.Lantern.Shaded(0.7f)
                : Color.Lerp(Palette.DarkStone, Palette.Hair, 0.3f + 0.4f * Grain.At(at.X, at.Y, 3)),
            Furnish = FurnishRidge,
        },
        // 锁龙井: water round a dragon in chains.
        new("SceneSuolong", 1010, ByTheMoon)
        {
            Growth = Color.Parse("#3E5A55"),
            Soil = Color.Parse("#3C4A5C"),
            Kept = 0.7f,
            Tint = static at => Color.Lerp(Palette.Stone, Palette.Water, 0.2f + 0.4f * Grain.At(at.X, at.Y, 2.5f)),
            Furnish = FurnishWell,
        },
        // 猎营: tents in the afternoon sun, and the hunting ground beyond the stakes.
        new("SceneLieying", 30001, Summer)
        {
            Growth = Palette.Leaf.Shaded(0.82f),
            Soil = Color.Parse("#A08A5A"),
            Kept = 0.15f,
            Tint = static at => Color.Lerp(Palette.PaleStone, Palette.Gold, 0.25f + 0.3f * Grain.At(at.X, at.Y, 3)),
            Furnish = FurnishCamp,
        },
        // 龙穴: a cave lit by its crystals.
        new("SceneLongxue", 3004, UnderGround)
        {
            Growth = Color.Parse("#2C4A4C"),
            Soil = Color.Parse("#16343C"),
            Kept = 0.25f,
            Tint = static at => Color.Lerp(Color.Parse("#2A5563"), Palette.Jade, 0.15f + 0.3f * Grain.At(at.X, at.Y, 2)),
            Furnish = FurnishLair,
        },
    ];

    /// <summary>
    /// The number of the 0.8 wide ring around the middle in which a place lies, counted from 0. A
    /// stone 4.3 from the middle gives 5.375, cut to 5, which is the gold ring of the tower. The
    /// width repeats the one that RoundMap.Stones hands to Rings; if only one of them changes, the
    /// coloured bands no longer follow the courses of stone.
    /// </summary>
    private static int Ring(Vector2 at) => (int)(at.Length() / 0.8f);

    /// <summary>
    /// For this and the other Furnish methods: entities reach only 9.8 from the middle, where the
    /// bars of RoundMap.Build begin. Things inside that should stop them get the size of a wall as
    /// the last argument of Put or Plant; things further out go without.
    /// </summary>
    private static void FurnishTower(MapBuilder map)
    {
        map.Put(Props.Pagoda(4), new Vector3(0, 0, 14.8f));
        map.Put(Props.ClimbingStone(), new Vector3(0, 0, 4));
        map.Occupy(new Vector3(3.6f, 0, 2.6f));
        map.AddFireflies(new Vector3(0, 1.2f, 4), new Vector3(1.6f, 2, 1.6f), 9);
        // Pairs of opposite angles mirror the lanterns in the line from south to north. At 9 they
        // stand just inside the paving, which ends at 9.2, and so need walls.
        foreach (var degrees in new[] { 38, -38, 82, -82, 128, -128 })
            map.Put(Props.StoneLantern(), RoundMap.At(degrees, 9), degrees, 0.95f, new Vector3(0.8f, 3, 0.8f));
        // Adding 200 keeps the argument positive and different for each tree: -104 gives 96 and
        // 104 gives 304.
        foreach (var degrees in new[] { 58, -58, 104, -104 })
            map.Plant(Props.PlumTree(degrees + 200), RoundMap.At(degrees, 11), degrees);
        // Steps of 137.5 degrees, the golden angle, with a growing distance spread things evenly
        // without visible rows. Here they go from 12.6 out to 23.1. The same pattern places rocks
        // and trees below.
        for (var i = 0; i < 26; i++)
        {
            // The clouds in the south lie low, since they are in front of the camera.
            var at = RoundMap.At(i * 137.5f, 12.6f + i * 0.42f);
            // The remainder binds before the product, so the scale runs through 1, 1.25 and 1.5,
            // while the shape repeats after four clouds.
            map.Put(Props.Cloud(i % 4), at with { Y = at.Z < 0 ? -0.9f : 0 }, i * 50, 1 + i % 3 * 0.25f);
        }
        map.AddFallingLeaves(new Vector3(0, 7, 2), new Vector3(22, 0.5f, 20), 6, new Color(0.95f, 0.7f, 0.72f));
    }

    private static void FurnishFloor(MapBuilder map)
    {
        // Seven screens close the northern half, with a column 15 degrees after each. The last
        // column, at 105, fills the joint to the walls that begin at 110.
        for (var degrees = -90; degrees <= 90; degrees += 30)
        {
            map.Put(Props.Screen(4.8f), RoundMap.At(degrees, 10.4f), degrees);
            map.Put(Props.Column(4.2f, false), RoundMap.At(degrees + 15, 10.2f), 0, 1.1f);
        }
        foreach (var side in new[] { -1, 1 })
        {
            map.Put(Props.LanternPole(), RoundMap.At(side * 48, 8.6f), side > 0 ? 180 : 0, 1, new Vector3(0.5f, 3, 0.5f));
            map.Put(Props.FireBowl(), RoundMap.At(side * 104, 8.6f), 0, 0.8f, new Vector3(1.6f, 3, 1.6f));
            // The flame is separate from its bowl, and its height goes with the bowl's scale: 1
            // for a scale of 0.8 here, 1.15 for 0.9 in FurnishRidge. Change them together.
            map.AddFire(RoundMap.At(side * 104, 8.6f) with { Y = 1 });
            map.Put(Props.WeaponRack(), RoundMap.At(side * 76, 9), side * 76, 1, new Vector3(2.2f, 3, 0.8f));
        }
        for (var degrees = 110; degrees <= 250; degrees += 20)
            map.Put(Props.Wall(3, 0.5f, false), RoundMap.At(degrees, 10.2f), degrees);
    }

    private static void FurnishFront(MapBuilder map)
    {
        // Side 1 is the east and -1 the west. The cloth has to match the tint of the stones in
        // All, which also takes Lantern where x is positive and Jade where it is negative.
        foreach (var side in new[] { -1, 1 })
        {
            var cloth = side > 0 ? Palette.Lantern : Palette.Jade;
            for (var i = 0; i < 4; i++)
            {
                // The banners of a side stand at 24, 50, 76 and 102 degrees, so the south stays
                // open.
                var place = RoundMap.At(side * (24 + i * 26), 9.3f);
                map.Plant(Props.Banner(cloth, $"banner {side}"), place, 0, 1.15f, new Vector3(0.4f, 3, 0.4f));
            }
            map.Put(Props.Tent(cloth, $"tent {side}"), RoundMap.At(side * 62, 12.6f), side * 50 + 180, 1.2f);
            map.Put(Props.Drum(), RoundMap.At(side * 36, 8), side * 30, 1, new Vector3(1.9f, 3, 1.2f));
            map.Put(Props.WeaponRack(), RoundMap.At(side * 84, 8.6f), 90, 1, new Vector3(2.2f, 3, 0.8f));
            map.Put(Props.Barricade(3), RoundMap.At(side * 118, 9.4f), side * 118, 0.9f);
        }
        map.Plant(Props.Banner(Palette.Lantern, "great banner"), new Vector3(5.4f, 0, 1.4f), 0, 1.5f);
        map.Occupy(new Vector3(4.6f, 0, 0.6f));
        map.Put(Props.WatchTower(), new Vector3(0, 0, 13.4f));
        map.Spread(Props.Hills(50, 12), Vector3.Zero);
        // Of these 12 steps only 7 give a tree, since Grow leaves out the southern ones.
        Grow(map, Props.PlumTree, 11.6f, 15, 12);
        map.AddFallingLeaves(new Vector3(0, 7, 2), new Vector3(22, 0.5f, 20), 8, Palette.Lantern);
    }

    private static void FurnishRidge(MapBuilder map)
    {
        map.Put(Props.HallRuin(), new Vector3(0, 0, 11.6f));
        // The lion sits here until its fight begins.
        map.PutSwitched(1, null, new Vector3(0, 0, -0.6f), new Vector3(2.6f, 3, 4));
        foreach (var degrees in new[] { 54, -54, 112, -112 })
        {
            map.Put(Props.FireBowl(), RoundMap.At(degrees, 8.4f), 0, 0.9f, new Vector3(1.8f, 3, 1.8f));
            map.AddFire(RoundMap.At(degrees, 8.4f) with { Y = 1.15f });
        }
        // Each pair holds an angle and a height; the unequal heights make the columns look broken.
        foreach (var (degrees, tall) in new[] { (80, 2.6f), (-80, 1.4f), (140, 0.9f), (-140, 1.1f) })
            map.Put(Props.Column(tall, false), RoundMap.At(degrees, 9.6f));
        // Five shapes and four sizes have no common divisor, so the same pair of shape and size
        // returns only after 20 rocks.
        for (var i = 0; i < 22; i++)
            map.Put(Props.Rock(i % 5), RoundMap.At(i * 137.5f, 11.4f + i * 0.4f), i * 40, 1.1f + i % 4 * 0.6f);
        for (var i = 0; i < 6; i++) map.Put(Props.Rubble(i), RoundMap.At(i * 60 + 25, 9.2f), i * 50);
        map.Spread(Props.Hills(46, 4), Vector3.Zero);
        map.AddFallingLeaves(new Vector3(0, 7, 2), new Vector3(22, 0.5f, 20), 8, new Color(1, 0.5f, 0.25f));
    }

    private static void FurnishWell(MapBuilder map)
    {
        // The neck is relative to the dragon, and the dragon is also the centre of the pool, its
        // rim, the walls and the posts. To move the whole group, change only the first vector.
        Vector3 dragon = new(0, 0, 4.6f), neck = new(0, 1.9f, -0.9f);
        // A disc of radius 3.3, only 0.01 thick. The ground below has no hole, so the next line
        // lifts the water by 0.03, and the slightly wider rim covers its edge.
        var pool = new MeshBuilder().Lathe(Vector3.Zero, 24, (0, 3.3f), (0.01f, 3.3f)).Build("pool");
        map.PutWater(pool, dragon with { Y = 0.03f });
        map.Put(Props.Rim(3.35f, 26), dragon);
        // Four crossed walls cover the round water, so that no entity gets onto it.
        for (var degrees = 0; degrees < 180; degrees += 45) map.Bar(dragon, new Vector3(6.6f, 2, 2.7f), degrees);
        map.Occupy(new Vector3(-4.2f, 0, 0.6f));
        foreach (var degrees in new[] { 50, -50, 125, -125 })
        {
            var post = dragon + RoundMap.At(degrees, 3.9f);
            // The second argument is the way from this post to the neck: for 50 degrees about (-3,
            // 1.9, -3.4). Each post therefore needs a mesh of its own, and stands with yaw 0 and
            // scale 1, as any turn or scaling would lead the chain past the neck.
            map.Put(Props.ChainPost($"chain post {degrees}", dragon + neck - post), post, 0, 1, new Vector3(1, 3, 1));
        }
        // Ten stones from west over north to east, each turned by half a circle against its own
        // direction.
        for (var i = 0; i < 10; i++) map.Put(Props.StandingStone(i), RoundMap.At(-90 + i * 20, 10.4f), -90 + i * 20 + 180, 1.2f);
        foreach (var degrees in new[] { 100, -100, 150, -150 })
            map.Put(Props.StoneLantern(), RoundMap.At(degrees, 8.8f), 0, 1, new Vector3(0.9f, 3, 0.9f));
        map.Spread(Props.Hills(48, 17), Vector3.Zero);
        Grow(map, static seed => Props.Bamboo(seed), 12, 20, 22);
        map.AddFireflies(new Vector3(0, 1, 1), new Vector3(18, 1.8f, 16), 9);
    }

    private static void FurnishCamp(MapBuilder map)
    {
        // The order decides the place: the first two stand at 70 and -70 degrees, the others at
        // 102 and -102. A fifth cloth would put its tent into the third.
        Color[] cloths = [Palette.Lantern, Palette.Gold, Palette.Jade, Palette.Cloth];
        for (var i = 0; i < cloths.Length; i++)
        {
            var degrees = (i < 2 ? 70 : 102) * (i % 2 == 0 ? 1 : -1);
            map.Put(Props.Tent(cloths[i], $"tent {i}"), RoundMap.At(degrees, 8.4f), degrees, 1, new Vector3(3, 3, 3));
        }
        // No entity gets behind the tents.
        foreach (var side in new[] { -1, 1 })
            map.Put(Props.Goods(2), RoundMap.At(side * 86, 7.8f), side * 86, 1, new Vector3(1.8f, 3, 1.2f));
        map.Occupy(new Vector3(0, 0, 5.8f), 2, 3.6f);
        foreach (var side in new[] { -1, 1 }) map.Occupy(new Vector3(side * 4.6f, 0, 3.4f), 2.2f);
        map.Put(Props.FireBowl(), new Vector3(4.4f, 0, -2.6f), 0, 0.8f, new Vector3(1.6f, 3, 1.6f));
        map.AddFire(new Vector3(4.4f, 1, -2.6f));
        map.Put(Props.Goods(3), RoundMap.At(132, 8.8f), 30, 1, new Vector3(1.6f, 3, 1.2f));
        map.Put(Props.FishRack(), RoundMap.At(-132, 8.8f), 60, 1, new Vector3(1.6f, 3, 1.2f));
        // The stakes block no entity; they show how far the beasts come.
        foreach (var x in new[] { -6.9f, -2.3f, 2.3f, 6.9f })
            map.Put(Props.Barricade(2), new Vector3(x, 0, 2 - MathF.Abs(x) * 0.12f), x * 3, 0.62f);
        for (var i = 0; i < 9; i++) map.Put(Props.Rock(i), RoundMap.At(-60 + i * 15, 11.4f), i * 40, 1.6f + i % 3 * 0.5f);
        map.Spread(Props.Hills(50, 23), Vector3.Zero);
        // The lambda fits Bamboo to the function of one number that Grow takes, and fixes the
        // other two arguments for this camp.
        Grow(map, static seed => Props.Bamboo(seed, 6, 6), 12.6f, 20, 20);
        map.AddFallingLeaves(new Vector3(0, 7, 2), new Vector3(22, 0.5f, 20), 6, Palette.Leaf);
    }

    private static void FurnishLair(MapBuilder map)
    {
        // Three sets of ribs in one line to the north, 2.2 apart and the middle one largest, all
        // beyond the bars.
        foreach (var (z, size) in new[] { (9.4f, 1.7f), (11.6f, 1.9f), (13.8f, 1.7f) })
            map.Put(Props.Ribs(size), new Vector3(0, 0, z));
        for (var i = 0; i < 16; i++)
        {
            var degrees = i * 22.5f + 11;
            // Crystals within 50 degrees of south stay at 0.6, so that they do not rise in front
            // of the camera. These are the four at 146, 168.5, 191 and 213.5 degrees; the others
            // have a scale of 1, 1.3 or 1.6.
            var size = MathF.Abs(degrees - 180) < 50 ? 0.6f : 1 + i % 3 * 0.3f;
            map.Put(Props.Crystal(i % 5), RoundMap.At(degrees, 11.1f + i % 3 * 0.5f), i * 70, size);
        }
        for (var i = 0; i < 30; i++)
            map.Put(Props.Rock(i % 6), RoundMap.At(i * 137.5f, 12 + i * 0.34f), i * 40, 1.8f + i % 4 * 0.7f);
        map.AddFireflies(new Vector3(0, 1.6f, 2), new Vector3(20, 3, 18), 14);
    }

    /// <summary>
    /// Plants trees in the northern half of a belt: the camera is in the south, also of a hero at the eastern or western edge.
    /// </summary>
    private static void Grow(MapBuilder map, Func<int, Mesh> grow, float from, float to, int count)
    {
        // The count is the number of tries, not of trees: skipped steps still use up their angle
        // and distance. Only directions less than 100 degrees from north remain.
        for (var i = 0; i < count; i++)
        {
            var degrees = i * 137.5f % 360;
            if (MathF.Abs(degrees - 180) <= 80) continue;
            // The distance grows with the index and stays below the upper end, because the last
            // share is (count - 1) / count: with 12 steps from 11.6 to 15 it ends near 14.7.
            var place = RoundMap.At(degrees, float.Lerp(from, to, i / (float)count));
            map.Plant(grow(i % 3 + 1), place, i * 47, 0.95f + i % 3 * 0.15f);
        }
    }
}
