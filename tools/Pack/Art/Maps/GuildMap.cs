/*
 * Builds the scene of a walled yard with a fire in a ring of stones, most of it mirrored about x =
 * 0. Make calls Build, which lays the ground and paving and places the hall, the fire, the props
 * and the invisible walls, then bakes the light and returns the assets. The bowl, the flames and
 * both kinds of paving take their centre from Fire, so they move together; the other props stand
 * at fixed places.
 */
using System.Numerics;
using Engine;
using Pack.Art.Studio;
using Pack.Bundles;

namespace Pack.Art.Maps;

/// <summary>义馆: the yard of a hall of fighters, with a fire that never goes out.</summary>
internal static class GuildMap
{
    /// <summary>
    /// A point on the ground: its Y is the scene's z.
    /// </summary>
    private static readonly Vector2 Fire = new(0, 3);

    private static readonly Daytime Evening = new()
    {
        SunAngles = new Vector3(36, 60, 0),
        Sun = new(1, 0.68f, 0.42f),
        SkyLight = new(0.46f, 0.47f, 0.62f),
        GroundLight = new(0.3f, 0.27f, 0.33f),
        Fog = new(0.78f, 0.66f, 0.64f),
        FogStart = 20,
        FogEnd = 85,
        SkyTop = new(0.36f, 0.42f, 0.62f),
        SkyHorizon = new(0.96f, 0.74f, 0.58f),
        Lanterns = 0.7f,
    };

    /// <summary>
    /// Baking comes after Build, when all objects stand in their places, and before Finish hands
    /// out the assets.
    /// </summary>
    public static IEnumerable<Asset> Make(OtherBundles others)
    {
        var map = Build(others);
        map.BakeLight();
        return map.Finish();
    }

    public static MapBuilder Build(OtherBundles? others = null)
    {
        var map = new MapBuilder("SceneYiguan", new Bounds(new Vector3(-15, -2, -15), new Vector3(15, 8, 15)), Evening, others);
        map.PutGround(Ground(), Stones());
        map.Spread(Props.Hills(52, 21), Vector3.Zero);
        map.Put(Props.House("hall", 13, 6, 3.8f, true), new Vector3(0, 0, 15.4f), wall: new Vector3(13.8f, 6, 6.8f));
        map.Put(Props.FireBowl(), new Vector3(Fire.X, 0, Fire.Y), wall: new Vector3(2, 3, 2));
        map.AddFire(new Vector3(Fire.X, 1.3f, Fire.Y));
        foreach (var side in new[] { -1, 1 })
        {
            // The wall size is given before the turn: 26 along x becomes 26 along z at 90 degrees.
            map.Put(Props.Wall(26, 2.2f, false), new Vector3(side * 13.4f, 0, 0), 90, wall: new Vector3(26, 4, 0.9f));
            // The two front walls reach from 4.1 to 13.1 on their side, which leaves a gate 8.2
            // wide; the wall 9 wide at z = -13.4 closes it to entities.
            map.Put(Props.Wall(9, 1, false), new Vector3(side * 8.6f, 0, -12.6f), wall: new Vector3(9, 4, 0.9f));
            map.Put(Props.StoneLantern(), new Vector3(side * 3.4f, 0, -12.2f), 0, 1, new Vector3(0.9f, 3, 0.9f));
            map.Put(Props.Drum(), new Vector3(side * 8.8f, 0, 10.6f), side * 24, 1, new Vector3(1.9f, 3, 1.2f));
            map.Put(Props.WeaponRack(), new Vector3(side * 12.1f, 0, 3.6f), 90, 1, new Vector3(2.2f, 3, 0.8f));
            map.Put(Props.WeaponRack(), new Vector3(side * 12.1f, 0, 0.6f), 90, 1, new Vector3(2.2f, 3, 0.8f));
            for (var i = 0; i < 3; i++)
            {
                var place = new Vector3(side * 9.4f, 0, -3.4f - i * 2.5f);
                map.Put(Props.TrainingPost(), place, i * 40, 1, new Vector3(0.8f, 3, 0.8f));
            }
            // The colours differ by side, so the name carries the side too and the two meshes stay
            // apart.
            var banner = Props.Banner(side < 0 ? Palette.Lantern : Palette.Jade, $"banner {side}");
            map.Plant(banner, new Vector3(side * 4.6f, 0, 11), 0, 1.2f, new Vector3(0.4f, 3, 0.4f));
            map.Plant(Props.PlumTree(6 + side), new Vector3(side * 11, 0, 7), 0, 1, new Vector3(1.8f, 3, 1.8f));
        }
        // In the gate, and beside the hall.
        map.Bar(new Vector3(0, 0, -13.4f), new Vector3(9, 4, 0.9f));
        // The hall's own wall covers only x = -6.9 to 6.9; this one also shuts the gaps between it
        // and the side walls.
        map.Bar(new Vector3(0, 0, 13.4f), new Vector3(26, 4, 0.9f));
        map.Put(Props.TeaTable(), new Vector3(5.4f, 0, 7.4f), 30, 1, new Vector3(2.2f, 2, 2.2f));
        map.Mark("Birth", new Vector3(0, 0, -8));
        return map;
    }

    private static Mesh Ground()
    {
        var b = new MeshBuilder();
        Sod.AddAll(b);
        return b.Build("ground");
    }

    private static Mesh Stones()
    {
        var b = new MeshBuilder();
        const float ring = 0.78f, last = 6.3f;
        new Paving(b, 51)
        {
            // Rows leave out the circle around the fire, 0.1 wider than the rings that fill it.
            // Elsewhere the value is 0.8 to 1.3, and beyond 11 from the middle it falls by 0.4 per
            // unit, so the paving thins towards the side walls.
            Kept = static at => Vector2.Distance(at, Fire) < last + 0.1f
                ? 0
                : 1.3f - Grain.At(at.X, at.Y, 2.5f, 4) * 0.5f - MathF.Max(MathF.Abs(at.X) - 11, 0) * 0.4f,
        }.Rows(-13, -15, 13, 12.6f, 0.82f);
        new Paving(b, 52)
        {
            // Turns the distance from the fire into the number of the ring: at 3 it is 1.8 / 0.78
            // = 2.3, so ring 2, a pale one. The 1.2 and `ring` must be those given to Rings, or
            // the colours would cut across the stones.
            Tint = static at => (int)((Vector2.Distance(at, Fire) - 1.2f) / ring) switch
            {
                0 => Palette.DarkStone,
                1 or 4 => Color.Lerp(Palette.Lantern, Palette.Stone, 0.5f),
                2 or 3 => Color.Lerp(Palette.Plaster, Palette.PaleStone, 0.5f),
                _ => Palette.Stone,
            },
        }.Rings(Fire, 1.2f, last, ring);
        return b.Build("stones");
    }
}
