using System.Numerics;
using Engine;
using MORV.EffectExt;
using Pack.Bundles;

namespace Pack.Art.Effects;

/// <summary>
/// Builds an effect from emitters, trails and lines on quality levels. Level 0 is visible at every
/// quality, higher levels add to it.
/// </summary>
internal sealed class EffectBuilder(string name, OtherBundles others)
{
    /// <summary>The animation state that the game plays on every animator of an effect.</summary>
    private const string StateName = "_fx";

    private readonly SceneObject root = SceneObject.CreateStored(name);
    private readonly Dictionary<string, Material> materials = [];
    private readonly Dictionary<string, Texture> textures = [];
    private readonly List<List<Component>> levels = [];
    private readonly List<Asset> motions = [];

    /// <summary>The height of the effect above the point to which the game attaches it.</summary>
    public float Height { get; set; }

    /// <summary>Particles that glow by themselves, such as sparks.</summary>
    public ParticleEmitter Shine(string picture, Color color, int level = 0) => Emit(picture, color, "Glow", level);

    /// <summary>Particles that are lit by the scene, such as dust.</summary>
    public ParticleEmitter Matter(string picture, Color color, int level = 0) => Emit(picture, color, "Unlit", level);

    /// <param name="isSolid">Whether the trail covers its background instead of brightening it.</param>
    public TrailRenderer Trail(Color color, float width, float seconds, int level = 0, bool isSolid = false)
    {
        var trail = Part("Trail", level).Add<TrailRenderer>();
        trail.SharedMaterial = MaterialOf(null, isSolid ? "Unlit" : "Glow");
        (trail.StartWidth, trail.EndWidth, trail.Life, trail.MarkDistance) = (width, 0, seconds, 0.08f);
        trail.Colors = new ColorRamp(color, color with { A = 0 });
        levels[level].Add(trail);
        return trail;
    }

    public LineRenderer Line(Color color, float width, int level = 0)
    {
        var line = Part("Line", level).Add<LineRenderer>();
        line.SharedMaterial = MaterialOf(null, "Glow");
        (line.StartWidth, line.EndWidth, line.Colors) = (width, width, new ColorRamp(color, color));
        line.Points = [Vector3.Zero, Vector3.UnitZ];
        levels[level].Add(line);
        return line;
    }

    /// <summary>A flat picture on the ground with a radius of one unit.</summary>
    public MeshRenderer Flat(string picture, Color color, float size, float ahead = 0)
    {
        var (near, far) = (ahead - 1, ahead + 1);
        return Lay(picture, size, new MeshBuilder { Color = color }
            .Quad(new(-1, 0, near), new(-1, 0, far), new(1, 0, far), new(1, 0, near)).Build("flat " + picture));
    }

    /// <summary>The rim of a flat picture. A large ring would otherwise cover the screen with invisible pixels.</summary>
    public void Rim(string picture, Color color, float inner, float outer)
    {
        const int sides = 32;
        var b = new MeshBuilder { Color = color };
        for (var i = 0; i < sides; i++)
        {
            var (from, to) = (MathF.SinCos(i * MathF.Tau / sides), MathF.SinCos((i + 1) * MathF.Tau / sides));
            Vector3 one = new(from.Sin, 0, from.Cos), next = new(to.Sin, 0, to.Cos);
            b.Quad(one * inner, one * outer, next * outer, next * inner);
        }
        var mesh = b.Build("rim of " + picture);
        mesh.Uvs = [.. mesh.Positions.Select(static p => new Vector2(p.X / 2 + 0.5f, p.Z / 2 + 0.5f))];
        Lay(picture, 1, mesh);
    }

    /// <summary>Lets a flat picture grow forwards from nothing.</summary>
    public void Fill(MeshRenderer flat, float seconds)
    {
        var size = flat.Object.LocalScale;
        var clip = new MotionClip { Name = "fill", Length = seconds };
        clip.Tracks.Add(new MotionTrack
        {
            Path = flat.Object.Name = "Filling",
            Channel = MotionChannel.Scale,
            Times = [0, seconds],
            Values = [new Vector4(size.X, size.Y, 0, 0), new Vector4(size, 0)],
        });
        levels[0].Add(Move(flat.Object.Parent!, clip, motions));
    }

    /// <summary>Lets an object and its children play a clip each time they appear.</summary>
    public static Animator Move(SceneObject o, MotionClip clip, List<Asset> made)
    {
        var graph = new AnimationGraph
        {
            Name = clip.Name + " graph",
            Layers = [new AnimationLayer { States = [new AnimationState { Name = StateName, Clip = clip }] }],
        };
        made.AddRange([graph, clip]);
        var animator = o.Add<Animator>();
        animator.Graph = graph;
        return animator;
    }

    /// <summary>Returns the template first, then the assets that it uses.</summary>
    public IEnumerable<Asset> Finish()
    {
        var objects = root.Children.ToArray();
        for (var i = 0; i < levels.Count; i++)
        {
            objects[i].LocalPosition = new Vector3(0, Height, 0);
            objects[i].Add<EffectLevelPropsProxy>().Components = [.. levels[i]];
        }
        root.Add<EffectPropsProxy>().Levels = objects;
        var meshes = root.GetAllBelow<MeshRenderer>().Select(static r => (Asset)r.Mesh!);
        return [new Template(root) { Name = root.Name }, .. materials.Values, .. textures.Values, .. meshes, .. motions];
    }

    private ParticleEmitter Emit(string picture, Color color, string shader, int level)
    {
        var emitter = Part(picture, level).Add<ParticleEmitter>();
        emitter.SharedMaterial = MaterialOf(picture, shader);
        (emitter.StartColor, emitter.Loops, emitter.Rate, emitter.Shape) = (color, false, 0, EmitterShape.Point);
        levels[level].Add(emitter);
        return emitter;
    }

    private MeshRenderer Lay(string picture, float size, Mesh mesh)
    {
        var flat = Part("Flat", 0);
        (flat.LocalPosition, flat.LocalScale) = (new Vector3(0, 0.03f, 0), new Vector3(size));
        var renderer = flat.Add<MeshRenderer>();
        (renderer.Mesh, renderer.SharedMaterial) = (mesh, MaterialOf(picture, "Unlit"));
        levels[0].Add(renderer);
        return renderer;
    }

    private SceneObject Part(string part, int level)
    {
        while (levels.Count <= level)
        {
            _ = new SceneObject("Level" + levels.Count, root);
            levels.Add([]);
        }
        return new SceneObject(part, root.Child(level));
    }

    private Material MaterialOf(string? picture, string shader)
    {
        var key = $"{shader} {picture}".TrimEnd();
        if (materials.TryGetValue(key, out var known)) return known;
        var material = new Material(others.At<Shader>("shader#" + shader)) { Name = key };
        if (picture is not null)
        {
            if (!textures.TryGetValue(picture, out var texture)) texture = textures[picture] = Light.Make(picture);
            material.MainTexture = texture;
        }
        return materials[key] = material;
    }
}
