using System.Numerics;
using Engine;
using Pack.Art.Studio;
using Pack.Bundles;

namespace Pack.Art.Maps;

/// <summary>
/// A closed round place with paving, entered from the south. The maps of this kind differ in light, ground and objects.
/// </summary>
internal sealed record RoundMap(string Name, int Scene, Daytime Day)
{
    /// <summary>The radius of the paving, and of the area that entities can reach.</summary>
    public const float Paved = 9.2f, Edge = 9.8f;

    private const int Bars = 18, Half = 13;

    /// <summary>The colour of the plants around the paving.</summary>
    public required Color Growth { get; init; }

    public required Color Soil { get; init; }

    /// <summary>The colour of the stone at a place.</summary>
    public required Func<Vector2, Color> Tint { get; init; }

    /// <summary>The share of stones that remain towards the edge.</summary>
    public float Kept { get; init; } = 1;

    /// <summary>Whether the floor is made of planks instead of stones.</summary>
    public bool IsWooden { get; init; }

    /// <summary>Puts the objects on the map.</summary>
    public required Action<MapBuilder> Furnish { get; init; }

    public IEnumerable<Asset> Make(OtherBundles others)
    {
        var map = Build(others);
        map.BakeLight();
        return map.Finish();
    }

    public MapBuilder Build(OtherBundles? others = null)
    {
        var map = new MapBuilder(Name, new Bounds(new Vector3(-Half, -2, -Half), new Vector3(Half, 8, Half)), Day, others);
        map.PutGround(Ground(), Stones());
        for (var i = 0; i < Bars; i++)
        {
            var at = At(i * 360f / Bars, Edge + 0.4f);
            map.Bar(at, new Vector3(Edge * MathF.Tau / Bars + 0.4f, 4, 0.8f), i * 360f / Bars);
        }
        Furnish(map);
        map.Mark("Birth", new Vector3(0, 0, -7));
        return map;
    }

    /// <summary>A place by its direction from the centre, 0 being north and 90 east.</summary>
    public static Vector3 At(float degrees, float away)
    {
        var (sin, cos) = MathF.SinCos(degrees * Space.DegreesToRadians);
        return new Vector3(sin * away, 0, cos * away);
    }

    private Mesh Ground()
    {
        var b = new MeshBuilder();
        Sod.AddAll(b, Growth, Soil);
        return b.Build("ground");
    }

    private Mesh Stones()
    {
        var b = new MeshBuilder();
        var paving = new Paving(b, Scene) { Tint = Tint, Kept = KeptAt };
        if (IsWooden) paving.Rows(-Paved, -Paved, Paved, Paved, 0.5f, 4);
        else paving.Rings(Vector2.Zero, 0.3f, Paved, 0.8f);
        return b.Build("stones");
    }

    private float KeptAt(Vector2 at)
    {
        var away = at.Length() / Paved;
        return away > 1 ? 0 : 1.2f - (1 - Kept) * away * (0.7f + Grain.At(at.X, at.Y, 2.4f, 5));
    }
}
