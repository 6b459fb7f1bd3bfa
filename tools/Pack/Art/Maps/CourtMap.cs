using System.Numerics;
using Engine;
using Pack.Art.Studio;
using Pack.Bundles;

namespace Pack.Art.Maps;

/// <summary>
/// 竹院: a ruined court among bamboo, where the fights take place. Players arrive from the south in a yard; behind the gate, which
/// a barricade closes, lies the round place of the stone lion in front of the old hall. Everything that could hide an entity from
/// the camera in the south is low.
/// </summary>
internal static class CourtMap
{
    /// <summary>The numbers of the two barricades: in the gate, and at the entrance.</summary>
    private const int Gate = 1, WayIn = 2;
    private const float Terrace = 0.3f, Ring = 0.76f;

    private static readonly Vector2 Place = new(0, 10);
    private static readonly Daytime Day = new()
    {
        SunAngles = new Vector3(44, 94, 0),
        Sun = new(1.1f, 0.9f, 0.58f),
        SkyLight = new(0.4f, 0.5f, 0.62f),
        GroundLight = new(0.27f, 0.3f, 0.32f),
        Fog = new(0.74f, 0.83f, 0.76f),
        FogStart = 20,
        FogEnd = 80,
        Lanterns = 0.32f,
    };

    public static IEnumerable<Asset> Make(OtherBundles others)
    {
        var map = Build(others);
        map.BakeLight();
        return map.Finish();
    }

    public static MapBuilder Build(OtherBundles? others = null)
    {
        var map = new MapBuilder("SceneZhuyuan", new Bounds(new Vector3(-16, -2, -26), new Vector3(16, 8, 26)), Day, others);
        map.Terraces.Add((Place, new Vector2(22.6f, 22.6f), Terrace));
        map.PutGround(Ground(), Stones(), Floor());
        AddYard(map);
        AddGate(map);
        AddPlaceOfTheLion(map);
        AddGrove(map);
        AddGrowth(map);
        map.AddFallingLeaves(new Vector3(0, 7, 0), new Vector3(26, 0.5f, 40), 9, Palette.Leaf);
        map.Mark("Birth", new Vector3(0, 0, -16));
        map.Mark("Boss", new Vector3(0, Terrace, 12), 180);
        return map;
    }

    private static void AddYard(MapBuilder map)
    {
        var (west, east) = (Props.Masonry("wall west", 3, 17, static x => 1.9f + MathF.Sin(x * 0.9f) * 0.7f),
            Props.Masonry("wall east", 5, 17, static x => 1.7f + MathF.Sin(x * 0.7f + 2) * 0.9f));
        map.Put(west, new Vector3(-11.4f, 0, -2), 90);
        map.Put(east, new Vector3(11.4f, 0, -2), 90);
        map.Bar(new Vector3(-11.6f, 0, -11), new Vector3(1, 4, 20));
        map.Bar(new Vector3(11.6f, 0, -11), new Vector3(1, 4, 20));
        // The south side is a row of bushes and stubs, with the way in between them.
        foreach (var side in new[] { -1, 1 })
        {
            map.Bar(new Vector3(side * 7.2f, 0, -20.6f), new Vector3(9.4f, 4, 1));
            map.Bar(new Vector3(side * 3.5f, 0, -23.4f), new Vector3(1, 4, 5));
            // Far enough outside that they hide no entity at the edge.
            map.Put(Props.StoneLantern(), new Vector3(side * 3.7f, 0, -22.4f), 0, 0.95f);
            for (var i = 0; i < 6; i++)
            {
                var place = new Vector3(side * (3.9f + i * 1.4f), 0, -20.6f - i % 2 * 0.6f);
                map.Plant(Props.Shrub(i % 3), place, i * 70, 1 + i % 3 * 0.15f);
            }
        }
        map.Bar(new Vector3(0, 0, -25.5f), new Vector3(8, 4, 1));
        map.PutSwitched(WayIn, Props.Barricade(5), new Vector3(0, 0, -20.4f), new Vector3(5.4f, 3, 0.8f));

        map.Put(Props.LotusBasin(1.7f), new Vector3(-8, 0, -14.6f), 0, 1, new Vector3(3.1f, 3, 3.1f));
        var pool = new MeshBuilder().Lathe(Vector3.Zero, 16, (0, 1.6f), (0.01f, 1.6f)).Build("pool");
        map.PutWater(pool, new Vector3(-8, 0.29f, -14.6f));
        map.Put(Props.Column(3.2f, true), new Vector3(8.2f, 0, -13.4f), 62, 1, new Vector3(0.8f, 2, 3.2f));
        map.Put(Props.Column(1.1f, false), new Vector3(9.6f, 0, -16.4f), 0, 1, new Vector3(0.9f, 3, 0.9f));
        map.Put(Props.Column(1.5f, false), new Vector3(9.6f, 0, -5.4f), 0, 1, new Vector3(0.9f, 3, 0.9f));
        map.Put(Props.Column(0.8f, false), new Vector3(-9.6f, 0, -5.4f), 0, 1, new Vector3(0.9f, 3, 0.9f));
        map.Put(Props.Rubble(1), new Vector3(9.9f, 0, -9.6f), 20);
        map.Put(Props.Rubble(2), new Vector3(-10, 0, -9), 80);
        map.Put(Props.Rubble(3), new Vector3(10, 0, -18.6f), 140);
    }

    private static void AddGate(MapBuilder map)
    {
        foreach (var side in new[] { -1, 1 })
        {
            map.Put(Props.GatePost(), new Vector3(side * 3.1f, 0, -2.2f), side > 0 ? 0 : 180, 1, new Vector3(1.1f, 4, 1.1f));
            var wall = Props.Masonry($"gate wall {side}", 7 + side, 7.6f,
                x => 1.25f - x * 0.05f + MathF.Sin(x * 1.6f + side) * 0.35f);
            // The wall runs from the gate post outwards.
            map.Put(wall, new Vector3(side > 0 ? 3.6f : -11.2f, 0, -2.2f));
            map.Bar(new Vector3(side * 7.4f, 0, -2.2f), new Vector3(7.8f, 4, 0.9f));
        }
        map.PutSwitched(Gate, Props.Barricade(5), new Vector3(0, 0, -2.2f), new Vector3(5.4f, 3, 0.8f));
    }

    private static void AddPlaceOfTheLion(MapBuilder map)
    {
        map.Put(Props.HallRuin(), new Vector3(0, Terrace, 20), wall: new Vector3(17, 6, 1));
        map.Bar(new Vector3(0, 0, 22.6f), new Vector3(20, 5, 4));
        var lion = Figures.LionArt.Statue();
        map.Put(Props.Plinth(), new Vector3(-6.4f, Terrace, 17.4f), 180, 1, new Vector3(1.9f, 4, 2.3f));
        map.Put(lion, new Vector3(-6.4f, Terrace + 1.03f, 17.4f), 180, 0.62f);
        // The second plinth is empty.
        map.Put(Props.Plinth(), new Vector3(6.4f, Terrace, 17.4f), 180, 1, new Vector3(1.9f, 4, 2.3f));
        map.Put(Props.Rubble(4), new Vector3(6.2f, Terrace, 15.6f), 40);
        foreach (var (x, z) in new[] { (-9.3f, 4.2f), (9.3f, 4.2f), (-10.2f, 13), (10.2f, 13) })
            map.Put(Props.StoneLantern(), new Vector3(x, Terrace, z), x * 5, 1.1f, new Vector3(0.9f, 3, 0.9f));
        // Invisible walls keep entities out of the bamboo.
        for (var i = 0; i < 14; i++)
        {
            var turn = (i - 6.5f) * 22f;
            if (MathF.Abs(turn) < 35) continue;
            var (sin, cos) = MathF.SinCos(turn * Space.DegreesToRadians);
            if (cos < -0.9f) continue;
            map.Bar(new Vector3(sin * 12, 0, Place.Y + cos * 12), new Vector3(5, 4, 1), turn);
        }
    }

    private static void AddGrove(MapBuilder map)
    {
        Mesh[] clumps = [Props.Bamboo(1), Props.Bamboo(2, 7, 7.2f), Props.Bamboo(3, 5, 5.8f)];
        var random = new Random(8);
        // Three rows on each side, and a forest behind the hall.
        for (var i = 0; i < 78; i++)
        {
            var (row, along) = (i % 3, i / 3);
            var side = along % 2 == 0 ? -1 : 1;
            var z = -19 + along / 2 * 3.5f + random.NextSingle() * 1.6f;
            var x = side * (13 + row * 2.5f + random.NextSingle() * 1.4f + (z > 0 ? 0.8f : 0));
            map.Plant(clumps[(i + along) % 3], new Vector3(x, 0, z), i * 47, 0.9f + random.NextSingle() * 0.35f);
        }
        for (var i = 0; i < 16; i++)
            map.Plant(clumps[i % 3], new Vector3(-17 + i * 2.3f, 0, 29 + i % 3 * 2), i * 61, 1.2f);
        map.Spread(Props.Hills(56, 9), new Vector3(0, 0, 10));
        foreach (var (x, z) in new[] { (-9.9f, -18.2f), (10.6f, -1), (-10.7f, 0.4f) })
            map.Plant(Props.Bamboo(4, 3, 4.2f), new Vector3(x, 0, z), x * 20, 0.8f);
    }

    /// <summary>Grass in the joints and along the edges, and fallen leaves.</summary>
    private static void AddGrowth(MapBuilder map)
    {
        var random = new Random(17);
        var (grass, leaves) = (new List<Vector3>(), new List<Vector3>());
        for (var i = 0; i < 2600; i++)
        {
            var at = new Vector2(random.NextSingle() * 26 - 13, random.NextSingle() * 46 - 24);
            var place = new Vector3(at.X, map.HeightAt(at.X, at.Y), at.Y);
            if (random.NextSingle() > Kept(at) + 0.06f) grass.Add(place);
            else if (i % 9 == 0) leaves.Add(place + new Vector3(0, 0.04f, 0));
        }
        map.Into(SceneProxyObjectName.Environment_H);
        map.Plant(Props.Grass("grass", 3, grass), Vector3.Zero);
        map.Put(Props.Litter("litter", 4, leaves), Vector3.Zero);
        map.Into(null);
    }

    /// <summary>The share of paving stones that remain at a place: nearly all on the paths, few at the edges.</summary>
    private static float Kept(Vector2 at)
    {
        var worn = Grain.At(at.X, at.Y, 3.2f, 5) * 0.5f;
        if (at.Y > -1)
        {
            var away = Vector2.Distance(at, Place);
            return away < 11.2f ? 1.2f - worn * Math.Clamp((away - 3) / 6, 0.1f, 1) : 0;
        }
        var aside = MathF.Abs(at.X);
        var way = at.Y < -20 ? 2.6f : 10.8f;
        return aside > way ? 0 : Math.Clamp(1.55f - aside / way * 0.7f - worn * 1.3f, 0, 1);
    }

    private static Mesh Stones()
    {
        var b = new MeshBuilder();
        new Paving(b, 21) { Kept = Kept, Tint = YardTint }.Rows(-10.8f, -26, 10.8f, -1.4f, 0.74f);
        var place = new Paving(b, 22) { Height = Terrace, Kept = Kept, Tint = PlaceTint };
        b.Color = Palette.Gold.Shaded(0.82f);
        b.Lathe(new Vector3(Place.X, Terrace, Place.Y), 12, (0, 0.66f), (0.05f, 0.6f));
        place.Rings(Place, 0.7f, 10.6f, Ring);
        new Paving(b, 23) { Height = Terrace, Tint = PlaceTint }.Rings(Place, 10.6f, 11.3f, 0.7f);
        return b.Build("stones");
    }

    private static Color YardTint(Vector2 at)
    {
        var color = Color.Lerp(Palette.Stone, Palette.PaleStone, Grain.At(at.X, at.Y, 4) * 0.9f);
        // A way worn bright through the middle, moss towards the walls.
        color = Color.Lerp(color, Palette.Plaster, 0.3f * Math.Clamp(1 - MathF.Abs(at.X + MathF.Sin(at.Y * 0.3f)) / 2.4f, 0, 1));
        return Color.Lerp(color, Palette.Moss,
            0.5f * Math.Clamp((MathF.Abs(at.X) - 7) / 4, 0, 1) * Grain.At(at.X, at.Y, 1.5f, 2));
    }

    /// <summary>Rings in the colours of an old flower, paler where more feet went.</summary>
    private static Color PlaceTint(Vector2 at)
    {
        var away = Vector2.Distance(at, Place);
        var color = (int)((away - 0.7f) / Ring) switch
        {
            0 => Color.Lerp(Palette.Lantern, Palette.Stone, 0.45f),
            1 => Color.Lerp(Palette.Plaster, Palette.PaleStone, 0.5f),
            2 or 8 => Palette.DarkStone.Shaded(1.12f),
            3 => Color.Lerp(Palette.Plaster, Palette.PaleStone, 0.6f),
            _ => Color.Lerp(Palette.Stone, Palette.PaleStone, Grain.At(at.X, at.Y, 4) * 0.9f),
        };
        return Color.Lerp(color, Palette.Moss, 0.45f * Math.Clamp((away - 6) / 5, 0, 1) * Grain.At(at.X, at.Y, 1.5f, 2));
    }

    /// <summary>Earth and moss under everything, and the terrace's edge.</summary>
    private static Mesh Ground()
    {
        var b = new MeshBuilder();
        Sod.AddAll(b);
        b.Color = Palette.PaleStone.Shaded(0.9f);
        b.Lathe(new Vector3(Place.X, 0, Place.Y), 40, (0, 11.75f), (Terrace / 2, 11.75f));
        b.Color = Palette.Moss.Shaded(0.86f);
        b.Lathe(new Vector3(Place.X, 0, Place.Y), 40, (Terrace / 2, 11.35f), (Terrace, 11.35f));
        return b.Build("ground");
    }

    /// <summary>
    /// The floor for movement: two levels and one step, without the edges of the stones. Closed areas have no floor.
    /// </summary>
    private static Mesh Floor()
    {
        var b = new MeshBuilder();
        b.Quad(new(-11.8f, 0, -21), new(-11.8f, 0, -1), new(11.8f, 0, -1), new(11.8f, 0, -21));
        b.Quad(new(-3, 0, -25), new(-3, 0, -21), new(3, 0, -21), new(3, 0, -25));
        b.Lathe(new Vector3(Place.X, -0.5f, Place.Y), 40, (0, 12.6f), (0.5f, 12.6f));
        b.Lathe(new Vector3(Place.X, 0, Place.Y), 40, (0, 11.75f), (Terrace / 2, 11.75f));
        b.Lathe(new Vector3(Place.X, 0, Place.Y), 40, (Terrace / 2, 11.35f), (Terrace, 11.35f));
        return b.Build("floor");
    }
}
