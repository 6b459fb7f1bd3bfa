using System.Numerics;
using System.Text.Json;
using Engine;
using GameCore.LayerExt;
using Pack.Art.Studio;
using Pack.Bundles;

namespace Pack.Art.Maps;

/// <summary>Builds a map: objects with their colliders, the ground, the light, and at the end the navigation mesh.</summary>
internal sealed partial class MapBuilder
{
    /// <summary>After everything that stands on the earth, before sky and figures.</summary>
    private const int EarthQueue = 2400;

    /// <summary>Thrown fighters fly up to 2 units high, and must not land on top of a wall.</summary>
    private const float LeastWall = 3;

    private readonly Bounds area;
    private readonly Daytime day;
    private readonly OtherBundles others;
    private readonly List<Asset> assets = [];
    private readonly Dictionary<string, Mesh> meshes = [];
    private readonly Dictionary<string, List<Vector3>> wicks = [];
    private readonly Material surface, earth, plants, paper, water;

    public MapBuilder(string name, Bounds area, Daytime day, OtherBundles? others = null)
    {
        (Name, this.area, this.day) = (name, area, day);
        Root = new SceneObject(name, SceneObject.CreateStored(name));
        this.others = others ??= new OtherBundles();
        var solid = others.At<Shader>("shader#Scene/Surface");
        surface = new Material(solid) { Name = "surface" };
        earth = new Material(solid) { Name = "earth", Queue = EarthQueue };
        plants = new Material(solid) { Name = "plants" };
        plants.SetKeyword("SWAYS", true);
        paper = new Material(solid) { Name = "lantern paper" };
        paper.Set("_Glow", 0.72f);
        water = new Material(others.At<Shader>("shader#Scene/Water")) { Name = "water" };
        assets.AddRange([surface, earth, plants, paper, water]);
        AddDaylight();
        Enclose();
    }

    public string Name { get; }

    public Bounds Area => area;

    /// <summary>The root of all objects on the map. It has the name of the scene.</summary>
    public SceneObject Root { get; }

    /// <summary>
    /// Level areas above the rest of the ground: centre, size and height. The floor of <see cref="PutGround"/> must rise there
    /// too.
    /// </summary>
    public List<(Vector2 Middle, Vector2 Size, float Height)> Terraces { get; } = [];

    /// <summary>Puts an object on the ground. With a size of its `wall` it blocks entities.</summary>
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
        Cover(renderer, surface);
        foreach (var light in wicks[mesh.Name]) AddShine(o, light);
        o.Layer = GameLayer.GetLayer(GameLayer.Scene);
        if (wall != default) AddWall(o, wall);
        return o;
    }

    /// <summary>Puts a piece of land. It is drawn last, since stones, houses and water hide most of it.</summary>
    public SceneObject Spread(Mesh mesh, Vector3 at)
    {
        var o = Put(mesh, at);
        Cover(o.Get<MeshRenderer>()!, earth);
        return o;
    }

    /// <summary>Puts an object that sways in the wind.</summary>
    public SceneObject Plant(Mesh mesh, Vector3 at, float yaw = 0, float scale = 1, Vector3 wall = default)
    {
        var o = Put(mesh, at, yaw, scale, wall);
        Cover(o.Get<MeshRenderer>()!, plants);
        return o;
    }

    /// <summary>
    /// Puts the earth and the stones on it. Without a `floor`, entities walk on the shape of the earth, raised by the thickness
    /// of the stones. Where the ground ends inside the map's area, they need a <see cref="Bar"/>, or they fall for ever.
    /// </summary>
    public void PutGround(Mesh earth, Mesh stones, Mesh? floor = null)
    {
        // The main camera draws the scene's layer, while ray casts search the ground's layer.
        var walked = new SceneObject("floor", Spread(earth, new Vector3(0, -Paving.Thickness, 0)))
        {
            LocalPosition = new Vector3(0, Paving.Thickness, 0),
            Layer = GameLayer.GetLayer(GameLayer.Ground),
        };
        walked.Add<MeshCollider>().Mesh = Keep(floor ?? earth);
        Put(stones, new Vector3(0, -Paving.Thickness, 0));
    }

    /// <summary>An invisible wall.</summary>
    public void Bar(Vector3 at, Vector3 size, float yaw = 0) =>
        AddWall(new SceneObject("bar", Root) { LocalPosition = at, LocalAngles = new Vector3(0, yaw, 0) }, size);

    /// <summary>
    /// Blocks the place of an NPC or another entity from the tables, so that the hero stops in front of
    /// it and can't walk through it.
    /// </summary>
    public void Occupy(Vector3 at, float width = 1.2f, float? depth = null) => Bar(at, new Vector3(width, 2, depth ?? width));

    /// <summary>
    /// A wall that the course of a fight, or the table of scenes, shows and hides by its number. The game begins with all of them
    /// hidden.
    /// </summary>
    /// <param name="mesh">Null for an invisible wall.</param>
    public void PutSwitched(int number, Mesh? mesh, Vector3 at, Vector3 wall, float yaw = 0)
    {
        var walls = Root.Find("SceneWall") ?? new SceneObject("SceneWall", Root);
        var look = mesh is null ? null : Put(mesh, at, yaw);
        var door = walls.Children.Length;
        var o = new SceneObject(number.ToString(), walls) { LocalPosition = at, LocalAngles = new Vector3(0, yaw, 0) };
        AddWall(o, wall);
        o.Add<NavDoor>().Number = door;
        o.Active = false;
        if (look is null) return;
        o.Add<SwitchedWall>().Look = look;
        look.Active = false;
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

    /// <summary>Returns the scene first, then the assets that it uses.</summary>
    public IEnumerable<Asset> Finish()
    {
        var ground = new SceneObject("Navigation", Root).Add<NavGround>();
        ground.Mesh = MakeNavMesh();
        ground.Mesh.Name = "navigation";
        var content = new Template(Root.Parent!) { Name = "content" };
        return [new SceneAsset(Name, content), content, ground.Mesh, .. assets];
    }

    /// <summary>
    /// The ground that players can reach. With other ground in the mesh, a hero who squeezed in there by keys would find no path
    /// back.
    /// </summary>
    public NavMesh MakeNavMesh()
    {
        var copy = Root.Copy();
        var (ground, wall) = (1u << GameLayer.GetLayer(GameLayer.Ground), 1u << GameLayer.GetLayer(GameLayer.Wall));
        var mesh = NavMeshBuilder.Build(area, ground, wall, doors: copy.GetAllBelow<NavDoor>(hiddenToo: true));
        var birth = copy.Find("Birth")!.Position;
        copy.DestroyNow();
        return mesh.ReachableFrom(birth);
    }

    /// <summary>All walls from above, as the sample server reads them.</summary>
    public byte[] ListWalls() => JsonSerializer.SerializeToUtf8Bytes(
        from box in Root.GetAllBelow<BoxCollider>(hiddenToo: true)
        let middle = box.Object.Position
        let size = box.Size * box.Object.WorldScale
        select new { middle.X, middle.Z, Width = size.X, Depth = size.Z, Yaw = box.Object.Angles.Y });

    /// <summary>Invisible walls around the area: an entity that walks off the edge of the ground would fall for ever.</summary>
    private void Enclose()
    {
        const float thickness = 1;
        var (size, middle) = (area.Size, area.Centre with { Y = area.Min.Y });
        foreach (var side in new[] { -0.5f, 0.5f })
        {
            Bar(middle + new Vector3(side * (size.X + thickness), 0, 0), size with { X = thickness });
            Bar(middle + new Vector3(0, 0, side * (size.Z + thickness)), size with { Z = thickness });
        }
    }

    private static void AddWall(SceneObject o, Vector3 size)
    {
        size.Y = Math.Max(size.Y, LeastWall / o.LocalScale.Y);
        var box = new SceneObject("wall", o) { Layer = GameLayer.GetLayer(GameLayer.Wall) }.Add<BoxCollider>();
        (box.Size, box.Centre) = (size, new Vector3(0, size.Y / 2, 0));
    }

    /// <summary>All parts of the mesh get the material, except for the paper of lanterns.</summary>
    private void Cover(MeshRenderer renderer, Material material)
    {
        var materials = Enumerable.Repeat(material, renderer.Mesh!.PartCount).ToList<Material?>();
        if (wicks[renderer.Mesh.Name].Count > 0) materials[^1] = paper;
        renderer.SharedMaterials = materials;
    }

    private Mesh Keep(Mesh mesh)
    {
        if (meshes.TryGetValue(mesh.Name, out var known)) return known;
        wicks[mesh.Name] = Lanterns.Part(mesh);
        SharedCorners.Share(mesh);
        Pieces.Cut(mesh);
        assets.Add(mesh);
        return meshes[mesh.Name] = mesh;
    }
}
