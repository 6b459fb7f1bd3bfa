using System.Numerics;
using Engine;
using GameCore.LayerExt;
using Pack.Art.Effects;
using Pack.Art.Painting;
using Pack.Art.Studio;
using Pack.Bundles;

namespace Pack.Art.Maps;

/// <summary>
/// Puts a map together: things with their looks and colliders, the ground, the light, and at the end the navigation mesh and the
/// picture of the light on the ground.
/// </summary>
internal sealed partial class MapBuilder(string name, Bounds area, Daytime day)
{
    private const int LightSize = 768;

    private static readonly Color Shine = new(1, 0.55f, 0.26f, 0.5f);

    /// <summary>All that stands on the map so far.</summary>
    public SceneObject Root { get; } = SceneObject.CreateStored(name);

    /// <summary>Level ground above the rest: its middle, its size and how high it lies.</summary>
    public List<(Vector2 Middle, Vector2 Size, float Height)> Terraces { get; } = [];

    private readonly List<Asset> assets = [];
    private readonly Dictionary<string, Mesh> meshes = [];
    private readonly Dictionary<string, List<Vector3>> wicks = [];
    private readonly Material surface = new() { Name = "surface" };
    private readonly Material plants = new() { Name = "plants" };
    private readonly Material paper = new() { Name = "lantern paper", Color = new Color(2.2f, 2.5f, 2.1f) };
    private readonly Material water = new() { Name = "water", Color = new Color(0.26f, 0.46f, 0.52f) };
    private readonly Material glow = new() { Name = "shine" };
    private readonly Material leaf = new() { Name = "leaves" };

    public string Name => name;

    public Bounds Area => area;

    /// <summary>A thing on the ground. With a size it is a wall for whoever walks.</summary>
    public SceneObject Put(Mesh mesh, Vector3 at, float yaw = 0, float scale = 1, Vector3 wall = default)
    {
        var o = new SceneObject(mesh.Name, Root)
        {
            LocalPosition = at,
            LocalAngles = new Vector3(0, yaw, 0),
            LocalScale = new Vector3(scale)
        };
        var renderer = o.Add<MeshRenderer>();
        renderer.Mesh = Keep(mesh);
        var lights = wicks[mesh.Name];
        renderer.SharedMaterials = lights.Count > 0 ? [surface, paper] : [surface];
        foreach (var light in lights) AddShine(o, light);
        o.Layer = GameLayer.GetLayer(GameLayer.Scene);
        if (wall != default) AddWall(o, wall);
        return o;
    }

    /// <summary>Something that sways in the wind.</summary>
    public SceneObject Plant(Mesh mesh, Vector3 at, float yaw = 0, float scale = 1, Vector3 wall = default)
    {
        var o = Put(mesh, at, yaw, scale, wall);
        o.Get<MeshRenderer>()!.SharedMaterial = plants;
        return o;
    }

    /// <summary>Something to stand on.</summary>
    public void PutGround(Mesh mesh, Vector3 at = default, Mesh? floor = null)
    {
        // The main camera draws what lies on the scene's layer, while rays look for the ground's.
        var walked = new SceneObject("floor", Put(mesh, at)) { Layer = GameLayer.GetLayer(GameLayer.Ground) };
        walked.Add<MeshCollider>().Mesh = Keep(floor ?? mesh);
    }

    /// <summary>Nobody passes here, though nothing is seen.</summary>
    public void Bar(Vector3 at, Vector3 size, float yaw = 0) =>
        AddWall(new SceneObject("bar", Root) { LocalPosition = at, LocalAngles = new Vector3(0, yaw, 0) }, size);

    /// <summary>Still water, as a level mesh.</summary>
    public void PutWater(Mesh mesh, Vector3 at)
    {
        var o = new SceneObject(mesh.Name, Root) { LocalPosition = at, Layer = GameLayer.GetLayer(GameLayer.Scene) };
        var renderer = o.Add<MeshRenderer>();
        (renderer.Mesh, renderer.SharedMaterial) = (Keep(mesh), water);
    }

    /// <summary>A wall that the course of a fight shows and hides by its number. The game begins with all of them hidden.</summary>
    public void PutSwitched(int number, Mesh mesh, Vector3 at, Vector3 wall, float yaw = 0)
    {
        var walls = Root.Find("SceneWall") ?? new SceneObject("SceneWall", Root);
        var o = Put(mesh, at, yaw, wall: wall);
        o.Name = number.ToString();
        o.SetParent(walls);
        o.Active = false;
    }

    /// <summary>Leaves that drift down over a place all day.</summary>
    public void AddFallingLeaves(Vector3 middle, Vector3 size, float rate, Color color)
    {
        var leaves = new SceneObject("Leaves", Root) { LocalPosition = middle, LocalAngles = new Vector3(90, 0, 0) }.Add<ParticleEmitter>();
        leaves.SharedMaterial = leaf;
        (leaves.Shape, leaves.ShapeSize, leaves.StartSpeed) = (EmitterShape.Box, new Vector3(size.X, size.Z, size.Y), new Spread(0.3f, 0.7f));
        (leaves.StartColor, leaves.Gravity, leaves.Drag) = (color, 0.15f, 0.2f);
        leaves.Stream(rate, new Spread(6, 9), new Spread(0.14f, 0.24f)).Turning(new Spread(-140, 140));
        (leaves.StartsFull, leaves.Duration) = (true, 8);
    }

    /// <summary>A place that code finds by its name.</summary>
    public void Mark(string markName, Vector3 at, float yaw = 0) =>
        _ = new SceneObject(markName, Root) { LocalPosition = at, LocalAngles = new Vector3(0, yaw, 0) };

    public float HeightAt(float x, float z)
    {
        var height = 0f;
        foreach (var (middle, size, high) in Terraces)
            if (MathF.Abs(x - middle.X) < size.X / 2 && MathF.Abs(z - middle.Y) < size.Y / 2) height = Math.Max(height, high);
        return height;
    }

    /// <summary>The scene first, then everything it is made of.</summary>
    public IEnumerable<Asset> Finish(OtherBundles others)
    {
        AddDaylight();
        surface.Shader = plants.Shader = others.At<Shader>("shader#Scene/Surface");
        plants.Set("_Sway", 1);
        water.Shader = others.At<Shader>("shader#Scene/Water");
        glow.Shader = others.At<Shader>("shader#Glow");
        leaf.Shader = others.At<Shader>("shader#Unlit");
        (glow.MainTexture, leaf.MainTexture) = (Light.Make("glow"), Light.Make("leaf"));
        var light = MakeGroundLight(day).ToTexture("light");
        foreach (var material in new[] { surface, plants }) material.Set("_MainLightmap", light);
        var ground = new SceneObject("Navigation", Root).Add<NavGround>();
        ground.Mesh = MakeNavMesh();
        ground.Mesh.Name = "navigation";
        var content = new Template(Root) { Name = "content" };
        return
        [
            new SceneAsset(name, content), content, surface, plants, paper, water, glow, leaf, glow.MainTexture, leaf.MainTexture, light, ground.Mesh,
            .. assets,
        ];
    }

    public NavMesh MakeNavMesh()
    {
        var copy = Root.Copy();
        var (ground, wall) = (1u << GameLayer.GetLayer(GameLayer.Ground), 1u << GameLayer.GetLayer(GameLayer.Wall));
        var mesh = NavMeshBuilder.Build(area, ground, wall);
        copy.DestroyNow();
        return mesh;
    }

    private Picture MakeGroundLight(Daytime time)
    {
        var lanterns = new List<Vector3>();
        foreach (var o in Root.Children)
            if (wicks.TryGetValue(o.Name, out var places))
                lanterns.AddRange(places.Select(p => o.PointToWorld(p)));
        return new Stage(time).Add(Root).ShootGround(LightSize, HeightAt, lanterns, day);
    }

    private void AddDaylight()
    {
        var sun = new SceneObject("Sun", Root) { LocalAngles = day.SunAngles }.Add<Daylight>();
        (sun.SunColor, sun.SkyLight, sun.GroundLight) = (day.Sun, day.SkyLight, day.GroundLight);
        (sun.FogColor, sun.FogStart, sun.FogEnd) = (day.Fog, day.FogStart, day.FogEnd);
        (sun.SkyTop, sun.SkyHorizon) = (day.SkyTop, day.SkyHorizon);
    }

    private void AddShine(SceneObject o, Vector3 place)
    {
        var shine = new SceneObject("Shine", o) { LocalPosition = place }.Add<ParticleEmitter>();
        (shine.SharedMaterial, shine.StartColor) = (glow, Shine);
        (shine.Loops, shine.Shape, shine.StartSpeed) = (false, EmitterShape.Point, 0);
        shine.Lasting(2.2f);
    }

    private static void AddWall(SceneObject o, Vector3 size)
    {
        var box = new SceneObject("wall", o) { Layer = GameLayer.GetLayer(GameLayer.Wall) }.Add<BoxCollider>();
        (box.Size, box.Centre) = (size, new Vector3(0, size.Y / 2, 0));
    }

    private Mesh Keep(Mesh mesh)
    {
        if (meshes.TryGetValue(mesh.Name, out var known)) return known;
        wicks[mesh.Name] = Lanterns.Part(mesh);
        assets.Add(mesh);
        return meshes[mesh.Name] = mesh;
    }
}
