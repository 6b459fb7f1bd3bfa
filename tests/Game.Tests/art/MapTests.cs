/*
 * Sends a hero's capsule over the built maps and compares the places it reaches with the
 * navigation mesh or with fixed bounds. `Maps` holds a builder for each name, and `Names` hands
 * the names to the first test. `FindEdge` lists places at the rim of the mesh, and `WalkOff`
 * spreads outwards from them. The slide tests need only the colliders of a copied map. Each test
 * calls `GameLayer.Configure` before it builds a map.
 */
using Pack.Art.Maps;

namespace Game.Tests.Art;

public sealed class MapTests : GameTest
{
    /// <summary>The farthest from the walkable ground that an agent still finds its way back.</summary>
    private const float AgentReach = 2;
    /// <summary>
    /// The distance between sampled places, and the width of the cells by which `WalkOff` tells
    /// places apart.
    /// </summary>
    private const float Step = 0.25f;

    private static readonly Vector3[] Ways = [Vector3.UnitX, -Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ];

    public static TheoryData<string> Names => [.. Maps.Keys];

    private static Dictionary<string, Func<MapBuilder>> Maps { get; } = new()
    {
        ["town"] = static () => TownMap.Build(),
        ["ferry"] = static () => FerryMap.Build(),
        ["guild"] = static () => GuildMap.Build(),
        ["valley"] = static () => ValleyMap.Build(),
        ["court"] = static () => CourtMap.Build(),
    };

    /// <summary>
    /// The initialiser of `Maps` has run before this body, so the round maps join the five above. A
    /// round map with a name already in use would replace that entry.
    /// </summary>
    static MapTests()
    {
        foreach (var map in RoundMaps.All) Maps[map.Name] = () => map.Build();
    }

    [Theory]
    [MemberData(nameof(Names))]
    public void Wherever_keys_lead_a_hero_a_click_leads_back(string name)
    {
        GameLayer.Configure();
        var map = Maps[name]();
        var mesh = map.MakeNavMesh();
        var birth = map.Root.Copy().Find("Birth")!.Position;
        var path = new List<Vector3>();
        // A place fails if no mesh lies within reach, or if the nearest point on the mesh has no
        // path to the birth place.
        Assert.DoesNotContain(WalkOff(mesh, birth), at =>
            !mesh.FindNearest(at, AgentReach, out var near) || !mesh.FindPath(near, birth, path));
    }

    [Fact]
    public void No_thrown_fighter_lands_on_top_of_a_thing()
    {
        const float highestThrow = 2;
        GameLayer.Configure();
        var map = CourtMap.Build();
        var mesh = map.MakeNavMesh();
        var capsule = AddCapsule();
        var birth = map.Root.Copy().Find("Birth")!.Position;
        foreach (var start in FindEdge(mesh, birth))
        {
            foreach (var way in Ways)
            {
                // From this height the capsule goes one unit sideways and then drops. A flat top
                // at a height of 1 would hold it there and fail the check, while ground near 0
                // passes.
                capsule.Object.Position = start + new Vector3(0, highestThrow, 0);
                capsule.Move(way);
                capsule.Move(new Vector3(0, -5, 0));
                Assert.InRange(capsule.Object.Position.Y, -0.1f, 0.4f);
            }
        }
    }

    [Theory]
    [InlineData(25)]
    [InlineData(60)]
    [InlineData(144)]
    public void A_hero_slides_along_the_quay_without_a_stop(int framesPerSecond)
    {
        GameLayer.Configure();
        // The copy brings the colliders into the scene, so its result is not needed.
        TownMap.Build().Root.Copy();
        var capsule = AddCapsule();
        capsule.Object.Position = new Vector3(5.4f, 0, 1.6f);
        // A step is 0.14 long at 25 frames per second and about 0.024 at 144. The pull downwards
        // is 0.1 per move at every rate.
        var way = new Vector3(1, 0, -1).Normalized() * 3.5f / framesPerSecond + new Vector3(0, -0.1f, 0);
        for (var i = 0; i < 6 * framesPerSecond; i++) capsule.Move(way);
        // Without obstacles, six seconds would lead to about 5.4 + 6 * 3.5 * 0.71 = 20.3. A hero
        // who got stuck on the quay would stay below 15.
        Assert.InRange(capsule.Object.Position.X, 15, 16);
    }

    [Theory]
    [InlineData(25)]
    [InlineData(60)]
    [InlineData(144)]
    public void A_hero_slides_along_the_brook_without_a_stop(int framesPerSecond)
    {
        GameLayer.Configure();
        ValleyMap.Build().Root.Copy();
        foreach (var north in new[] { 1, -1 })
        {
            var capsule = AddCapsule();
            capsule.Object.Position = new Vector3(8, 0, north * -12);
            var way = new Vector3(1, 0, north).Normalized() * 3.5f / framesPerSecond + new Vector3(0, -0.1f, 0);
            for (var i = 0; i < 12 * framesPerSecond; i++) capsule.Move(way);
            // The sign lets one check serve both directions. Twelve seconds allow 29.7 units along
            // z and 24 are needed, so only a short delay is forgiven.
            Assert.True(capsule.Object.Position.Z * north > 12, capsule.Object.Position.ToString());
        }
    }

    /// <summary>The places beside the mesh that a hero reaches by steps along the axes.</summary>
    private static IEnumerable<Vector3> WalkOff(NavMesh mesh, Vector3 birth)
    {
        // One capsule serves the whole search and is put back to the starting place before each
        // step.
        var capsule = AddCapsule();
        var known = new HashSet<(int, int)>();
        var open = new Queue<Vector3>(FindEdge(mesh, birth));
        while (open.TryDequeue(out var at))
        {
            foreach (var way in Ways)
            {
                capsule.Object.Position = at;
                for (var i = 0; i < 2; i++) capsule.Move(way * (Step / 2) + new Vector3(0, -0.1f, 0));
                var end = capsule.Object.Position;
                // Each cell is tried once, which brings the search to an end. Rounding down keeps
                // the cells on both sides of zero apart: -0.1 / 0.25 gives -1, where a cast alone
                // would give 0.
                if (!known.Add(((int)MathF.Floor(end.X / Step), (int)MathF.Floor(end.Z / Step)))) continue;
                // Places on the connected mesh need no check, and the search does not spread over
                // them.
                if (IsOn(mesh, end.X, end.Z) && mesh.FindPath(end, birth, [])) continue;
                yield return end;
                open.Enqueue(end);
            }
        }
    }

    private static CapsuleController AddCapsule()
    {
        // The centre is half the height above the object, so the object's position is that of the
        // feet.
        var capsule = new SceneObject("hero").Add<CapsuleController>();
        (capsule.Centre, capsule.Radius, capsule.Height) = (new Vector3(0, 0.9f, 0), 0.3f, 1.8f);
        GameLayer.SetLayer(capsule.Object, GameLayer.Role);
        return capsule;
    }

    /// <summary>The places at the edge of the mesh that a path connects with the hero's first place.</summary>
    private static IEnumerable<Vector3> FindEdge(NavMesh mesh, Vector3 birth)
    {
        // An iterator cannot keep a span across `yield return`, hence the array.
        foreach (var field in mesh.Fields.ToArray())
        {
            if (!mesh.FindPath(new Vector3(field.Centre.X, 0, field.Centre.Y), birth, [])) continue;
            for (var x = field.MinX + Step / 2; x < field.MaxX; x += Step)
            {
                for (var z = field.MinZ + Step / 2; z < field.MaxZ; z += Step)
                {
                    // With mesh a step away in all four directions, the place is not at the edge.
                    if (Array.TrueForAll(Ways, way => IsOn(mesh, x + way.X * Step, z + way.Z * Step))) continue;
                    yield return new Vector3(x, field.HeightAt(x, z), z);
                }
            }
        }
    }

    private static bool IsOn(NavMesh mesh, float x, float z)
    {
        // Only x and z count, so a place above or below a field is on it too.
        foreach (ref readonly var field in mesh.Fields)
            if (field.Contains(x, z)) return true;
        return false;
    }
}
