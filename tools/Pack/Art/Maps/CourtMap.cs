using System.Numerics;
using Engine;
using Pack.Bundles;

namespace Pack.Art.Maps;

/// <summary>竹院: a ruined court among bamboo, where the fights take place. The way in is in the south.</summary>
internal static class CourtMap
{
    public const int Half = 24;

    public static IEnumerable<Asset> Make(OtherBundles others)
    {
        var map = Build(others);
        map.LightLanterns();
        map.BakeLight();
        return map.Finish();
    }

    public static MapBuilder Build(OtherBundles? others = null)
    {
        var map = new MapBuilder("SceneZhuyuan", new Bounds(new Vector3(-Half, -2, -Half), new Vector3(Half, 8, Half)),
            others ?? new OtherBundles());
        map.Light(new Vector3(42, 125, 0), 22, 85);
        map.PutGround(Ground());
        map.Put(Props.Hills(48, 9), Vector3.Zero);
        var (wall, broken) = (Props.Wall(12, 2.2f, false), Props.Wall(10, 2.2f, true));
        var solid = new Vector3(12, 4, 0.8f);
        map.Put(wall, new Vector3(-8, 0, 15), wall: solid);
        map.Put(wall, new Vector3(8, 0, 15), wall: solid);
        map.Put(wall, new Vector3(-15, 0, 8), 90, wall: solid);
        map.Put(broken, new Vector3(-15, 0, -5), 90, wall: new Vector3(10, 4, 0.8f));
        map.Put(broken, new Vector3(15, 0, 8), 90, wall: new Vector3(10, 4, 0.8f));
        map.Put(wall, new Vector3(15, 0, -5), 90, wall: solid);
        map.Put(broken, new Vector3(-9, 0, -13), wall: new Vector3(10, 4, 0.8f));
        map.Put(broken, new Vector3(9, 0, -13), wall: new Vector3(10, 4, 0.8f));
        map.Put(Props.House("hall", 8, 4.5f, 3.2f, true), new Vector3(0, 0, 19.5f), wall: new Vector3(8.8f, 6, 5.3f));

        Mesh[] clumps = [Props.BambooClump(1), Props.BambooClump(2), Props.BambooClump(3)];
        var random = new Random(8);
        for (var i = 0; i < 54; i++)
        {
            var angle = i * 2.399f;
            var away = 17.5f + (float)random.NextDouble() * 9;
            var at = new Vector3(MathF.Sin(angle) * away, 0, MathF.Cos(angle) * away);
            if (Math.Abs(at.X) < 4.5f && Math.Abs(at.Z) > 10) continue;
            map.Put(clumps[i % 3], at, i * 50, 0.9f + (float)random.NextDouble() * 0.4f, new Vector3(1.6f, 4, 1.6f));
        }
        map.Put(clumps[0], new Vector3(-11, 0, 11), 20, wall: new Vector3(1.8f, 4, 1.8f));
        map.Put(clumps[1], new Vector3(11.5f, 0, -9.5f), 80, wall: new Vector3(1.8f, 4, 1.8f));
        for (var i = 0; i < 9; i++)
            map.Put(Props.Rock(20 + i), new Vector3(MathF.Sin(i * 2.1f) * 12.5f, 0, MathF.Cos(i * 2.1f) * 11), i * 33, 0.7f,
                new Vector3(1, 1, 1));
        foreach (var x in new[] { -4.5f, 4.5f })
            map.Put(Props.LanternPole(), new Vector3(x, 0, -14.5f), x < 0 ? 0 : 180, wall: new Vector3(0.5f, 3, 0.5f));
        map.Mark("Birth", new Vector3(0, 0, -10));
        map.Mark("Boss", new Vector3(0, 0, 8), 180);
        return map;
    }

    /// <summary>Slabs in rings round the middle, with moss where they are missing.</summary>
    private static Mesh Ground()
    {
        var random = new Random(21);
        var b = new MeshBuilder();
        for (var x = -Half; x < Half; x += 2)
        {
            for (var z = -Half; z < Half; z += 2)
            {
                var away = MathF.Sqrt((x + 1f) * (x + 1) + (z + 1f) * (z + 1));
                var isSlab = (away < 14 && random.Next(7) > 0) || (Math.Abs(x + 1) < 3 && z < 0);
                var color = isSlab ? (int)(away / 3) % 2 == 0 ? Palette.Stone : Palette.PaleStone.Shaded(0.85f) : Palette.Moss;
                b.Color = color.Shaded(0.9f + (float)random.NextDouble() * 0.14f);
                b.Quad(new(x, 0, z), new(x, 0, z + 2), new(x + 2, 0, z + 2), new(x + 2, 0, z));
            }
        }
        return b.Build("ground");
    }
}
