/*
 * Builds a low-poly walking figure in code: a tree of bones, one skinned mesh merged from three
 * parts, and an animator with two looping motions. OnCreate does this in a fixed order, since the
 * parts compute their bind poses from bones that must already stand at rest. The order of the
 * bones list ties it together: it gives the bone numbers in the body's vertices, the first slots
 * of the renderer's bones, and the hand that others attach things to. Afterwards the animator's
 * "Speed" decides between Idle and Walk.
 */
namespace Tours.Scenes;

/// <summary>A small hero of three merged parts on seven bones, who walks when the animator's "Speed" is above 0.1.</summary>
internal sealed partial class Figure : Component
{
    /// <summary>
    /// A parent must stand before its children, because OnCreate finds it by path among the bones
    /// made so far. An entry's index is also its bone number: MakeBody uses 3 to 6 for the limbs
    /// and Hand uses 4. Offsets add up along the path, so ArmRight rests at 0.72 + 0.26 + 0.22 =
    /// 1.2 above the feet.
    /// </summary>
    private static readonly (string Name, string? Parent, Vector3 Position)[] Skeleton =
    [
        ("Hips", null, new(0, 0.72f, 0)),
        ("Chest", "Hips", new(0, 0.26f, 0)),
        ("Head", "Hips/Chest", new(0, 0.3f, 0)),
        ("ArmLeft", "Hips/Chest", new(-0.27f, 0.22f, 0)),
        ("ArmRight", "Hips/Chest", new(0.27f, 0.22f, 0)),
        ("LegLeft", "Hips", new(-0.12f, -0.02f, 0)),
        ("LegRight", "Hips", new(0.12f, -0.02f, 0)),
    ];

    private readonly List<SceneObject> bones = [];

    public SkinnedRenderer Renderer { get; private set; } = null!;

    /// <summary>
    /// This is ArmRight, whose pivot is the shoulder, so a thing attached here needs an offset down
    /// to the hand. It can be read only after OnCreate has filled the list.
    /// </summary>
    public SceneObject Hand => bones[4];

    public Animator Animator { get; private set; } = null!;

    protected override void OnCreate()
    {
        foreach (var (name, parent, position) in Skeleton)
            bones.Add(new SceneObject(name, parent is null ? Object : Object.Find(parent)) { LocalPosition = position });
        // The layer is copied once, so the figure's object must have its layer before this
        // component is added.
        var look = new SceneObject("Look", Object) { Layer = Object.Layer };
        Renderer = look.Add<SkinnedRenderer>();
        var (body, head, scarf) = (MakeBody(), MakeHead(), MakeScarf());
        // The order body, head, scarf must match the bone list below. Slots 0 to 6 are the body's,
        // 7 is the head's, 8 and 9 are the scarf's. No vertex uses the empty slot 9, since
        // MakeScarf leaves Bone at 0.
        Renderer.Mesh = MeshMerger.Merge("hero", [body, head, scarf]);
        // Each part brings a bone list of its own, in its own order; one bone of the scarf's is missing.
        Renderer.Bones = [.. bones, bones[2], bones[1], null];
        Renderer.SharedMaterials = [new Material(), new Material(), new Material()];
        Animator = Object.Add<Animator>();
        Animator.Graph = MakeMotions();
    }

    private static AnimationGraph MakeMotions() => new()
    {
        Parameters = [new AnimationParameter { Name = "Speed", Kind = ParameterKind.Float }],
        Layers =
        [
            new AnimationLayer
            {
                States =
                [
                    new AnimationState { Name = "Idle", Clip = MakeClip(2, arms: 4, legs: 0) },
                    new AnimationState { Name = "Walk", Clip = MakeClip(0.9f, arms: 30, legs: 38) },
                ],
                Transitions = [Change("Idle", "Walk", Comparison.Greater), Change("Walk", "Idle", Comparison.Less)],
            },
        ],
    };

    /// <summary>
    /// Greater and Less share the limit 0.1, so at exactly 0.1 neither condition holds and the
    /// current state stays.
    /// </summary>
    private static AnimationTransition Change(string from, string to, Comparison comparison) => new()
    {
        From = from,
        To = to,
        Seconds = 0.2f,
        Conditions = [new AnimationCondition { Parameter = "Speed", Comparison = comparison, Value = 0.1f }],
    };

    /// <summary>Arms and legs swing against each other, by these degrees.</summary>
    private static MotionClip MakeClip(float length, float arms, float legs) => new()
    {
        Length = length,
        Loops = true,
        Tracks =
        [
            Swing("Hips/LegLeft", length, legs, 0),
            Swing("Hips/LegRight", length, -legs, 0),
            Swing("Hips/Chest/ArmLeft", length, -arms, -8),
            Swing("Hips/Chest/ArmRight", length, arms, 8),
        ],
    };

    /// <summary>
    /// Samples one sine wave as rotations about X, with a constant tilt of spread about Z. The
    /// first and last keys fall on the same angle, so the loop closes without a jump.
    /// </summary>
    private static MotionTrack Swing(string path, float length, float degrees, float spread)
    {
        const int keys = 9;
        var track = new MotionTrack { Path = path, Channel = MotionChannel.Rotation };
        (track.Times, track.Values) = (new float[keys], new Vector4[keys]);
        for (var i = 0; i < keys; i++)
        {
            // Dividing by keys - 1 puts the last key at the clip's very end. For a walking left
            // leg (0.9 long, 38 degrees), key 2 has share 0.25, time 0.225 and the full 38
            // degrees; key 6 has -38.
            var share = i / (keys - 1f);
            var rotation = Space.FromAngles(MathF.Sin(share * MathF.Tau) * degrees, 0, spread);
            (track.Times[i], track.Values[i]) = (share * length, new Vector4(rotation.X, rotation.Y, rotation.Z, rotation.W));
        }
        return track;
    }

    private Mesh MakeBody()
    {
        var robe = Color.Parse("#3E6E78");
        var dark = Color.Parse("#2C3A4A");
        var builder = new MeshBuilder { Bone = 0, Color = robe };
        // Each pair is a height above the base and a radius there. The pieces stack: 0.5 + 0.26 =
        // 0.76 starts the belt, 0.76 + 0.06 = 0.82 starts the chest, and that ends at 1.2, where
        // the head begins.
        builder.Lathe(new Vector3(0, 0.5f, 0), 7, (0, 0.27f), (0.26f, 0.17f));
        builder.Color = TestScenes.Gold;
        builder.Lathe(new Vector3(0, 0.76f, 0), 7, (0, 0.18f), (0.06f, 0.18f));
        (builder.Bone, builder.Color) = (1, robe);
        builder.Lathe(new Vector3(0, 0.82f, 0), 7, (0, 0.17f), (0.26f, 0.25f), (0.38f, 0.1f));
        // Bones 3 and 4 are the arms, and side mirrors x to match. The sleeve's top, 0.74 + 0.46 =
        // 1.2, lies at the height of the shoulder pivot, so it swings from there.
        foreach (var (bone, side) in new[] { (3, -1), (4, 1) })
        {
            (builder.Bone, builder.Color) = (bone, robe);
            builder.Lathe(new Vector3(0.3f * side, 0.74f, 0), 5, (0, 0.1f), (0.46f, 0.06f));
            builder.Color = TestScenes.Skin;
            builder.Lathe(new Vector3(0.3f * side, 0.58f, 0), 5, (0, 0.05f), (0.09f, 0.1f), (0.18f, 0.06f));
        }
        foreach (var (bone, side) in new[] { (5, -1), (6, 1) })
        {
            (builder.Bone, builder.Color) = (bone, dark);
            builder.Lathe(new Vector3(0.12f * side, 0.1f, 0), 5, (0, 0.07f), (0.42f, 0.08f));
            builder.Box(new Vector3(0.12f * side, 0.06f, 0.05f), new Vector3(0.16f, 0.12f, 0.3f));
        }
        return WithPoses(builder.Build("body"), bones);
    }

    private Mesh MakeHead()
    {
        var hair = Color.Parse("#26222B");
        // Bone 0 counts within this part's own list, which holds just the figure's bone 2, the
        // head.
        var builder = new MeshBuilder { Bone = 0, Color = TestScenes.Skin };
        builder.Lathe(new Vector3(0, 1.2f, 0), 8, (0, 0.1f), (0.1f, 0.24f), (0.32f, 0.26f), (0.46f, 0.16f));
        builder.Color = hair;
        builder.Lathe(new Vector3(0, 1.47f, -0.02f), 8, (0, 0.3f), (0.13f, 0.28f), (0.27f, 0.1f));
        builder.Lathe(new Vector3(0, 1.72f, -0.06f), 6, (0, 0.05f), (0.06f, 0.1f), (0.16f, 0));
        builder.Box(new Vector3(-0.09f, 1.36f, 0.215f), new Vector3(0.05f, 0.07f, 0.02f));
        builder.Box(new Vector3(0.09f, 1.36f, 0.215f), new Vector3(0.05f, 0.07f, 0.02f));
        return WithPoses(builder.Build("head"), [bones[2]]);
    }

    private Mesh MakeScarf()
    {
        var builder = new MeshBuilder { Bone = 0, Color = TestScenes.Lantern };
        builder.Lathe(new Vector3(0, 1.1f, 0), 7, (0, 0.2f), (0.12f, 0.17f));
        // Rotates first and then moves, so the strip tilts about its own middle and its lower end
        // hangs further back. Place is set after the collar is built, which therefore stays
        // upright.
        builder.Place = Matrix4x4.CreateRotationX(0.5f) * Matrix4x4.CreateTranslation(0.08f, 0.92f, -0.34f);
        builder.Box(Vector3.Zero, new Vector3(0.14f, 0.6f, 0.03f));
        return WithPoses(builder.Build("scarf"), [bones[1], bones[0]]);
    }

    /// <summary>Adds the bones' resting poses to a part that was modelled from the figure's feet up.</summary>
    private Mesh WithPoses(Mesh mesh, IReadOnlyList<SceneObject> followed)
    {
        mesh.BindPoses = [.. followed.Select(bone =>
        {
            // With row vectors the product reads left to right: figure space to world, then world
            // to bone. The figure's own place cancels out, but the bones must still be at rest.
            Matrix4x4.Invert(bone.ToWorld, out var toBone);
            return Object.ToWorld * toBone;
        })];
        return mesh;
    }
}
