using System.Numerics;
using Engine;
using GameCore.LayerExt;
using Pack.Bundles;

namespace Pack.Art.Maps;

/// <summary>
/// Puts a map together: things with their looks and colliders, the ground, the light, and at the end the navigation mesh.
/// </summary>
internal sealed partial class MapBuilder(string name, Bounds area, OtherBundles others)
{
    /// <summary>All that stands on the map so far: one object in the scene, which bears the scene's name.</summary>
    public SceneObject Root { get; } = new(name, SceneObject.CreateStored(name));

    private readonly List<Asset> assets = [];
    private readonly Dictionary<string, Mesh> meshes = [];
    private readonly Material surface = new(others.At<Shader>("shader#Scene/Surface")) { Name = "surface" };

    /// <summary>A thing on the ground. With a size it is a wall for whoever walks.</summary>
    public SceneObject Put(Mesh mesh, Vector3 at, float yaw = 0, float scale = 1, Vector3 wall = default)
    {
        var o = new SceneObject(mesh.Name, group ?? Root)
        {
            LocalPosition = at,
            LocalAngles = new Vector3(0, yaw, 0),
            LocalScale = new Vector3(scale)
        };
        var renderer = o.Add<MeshRenderer>();
        renderer.Mesh = Keep(mesh);
        renderer.SharedMaterial = surface;
        o.Layer = GameLayer.GetLayer(GameLayer.Scene);
        if (wall == default) return o;
        var box = new SceneObject("wall", o) { Layer = GameLayer.GetLayer(GameLayer.Wall) }.Add<BoxCollider>();
        (box.Size, box.Centre) = (wall, new Vector3(0, wall.Y / 2, 0));
        return o;
    }

    /// <summary>Something to stand on.</summary>
    public void PutGround(Mesh mesh, Vector3 at = default, Mesh? floor = null)
    {
        // The main camera draws what lies on the scene's layer, while rays look for the ground's.
        var walked = new SceneObject("floor", Put(mesh, at)) { Layer = GameLayer.GetLayer(GameLayer.Ground) };
        walked.Add<MeshCollider>().Mesh = Keep(floor ?? mesh);
    }

    /// <summary>A place that code finds by its name.</summary>
    public void Mark(string markName, Vector3 at, float yaw = 0) =>
        _ = new SceneObject(markName, Root) { LocalPosition = at, LocalAngles = new Vector3(0, yaw, 0) };

    public void Light(Vector3 angles, float fogStart = 30, float fogEnd = 120)
    {
        var sun = new SceneObject("Sun", Root) { LocalAngles = angles }.Add<Daylight>();
        (sun.FogStart, sun.FogEnd) = (fogStart, fogEnd);
        (Surroundings._ShadowVAngle, Surroundings._ShadowHAngle) = (angles.X, angles.Y);
    }

    /// <summary>The scene first, then everything it is made of.</summary>
    public IEnumerable<Asset> Finish()
    {
        var ground = new SceneObject("Navigation", Root).Add<NavGround>();
        ground.Mesh = MakeNavMesh();
        ground.Mesh.Name = "navigation";
        var content = new Template(Root.Parent!) { Name = "content" };
        return [new SceneAsset(name, content), content, surface, ground.Mesh, .. assets];
    }

    private NavMesh MakeNavMesh()
    {
        var copy = Root.Copy();
        var (ground, wall) = (1u << GameLayer.GetLayer(GameLayer.Ground), 1u << GameLayer.GetLayer(GameLayer.Wall));
        var mesh = NavMeshBuilder.Build(area, ground, wall);
        copy.DestroyNow();
        return mesh;
    }

    private Mesh Keep(Mesh mesh)
    {
        if (meshes.TryGetValue(mesh.Name, out var known)) return known;
        assets.Add(mesh);
        return meshes[mesh.Name] = mesh;
    }
}
