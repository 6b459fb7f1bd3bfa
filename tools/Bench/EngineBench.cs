/*
 * Compares the frame time of the engine's renderer with bare calls that draw the same scene, then
 * measures the renderer's own processor time and the garbage of a steady frame. MeasureDrawing
 * needs the open window and builds one scene of skinned figures and interface quads, which its
 * later stages change for good, so their order matters. The static lists Joints and Images hand
 * that scene to BareDrawing, and Move animates it through Joints. After the window is closed,
 * MeasureWorld measures scenes without drawing.
 */
using System.Diagnostics;
using System.Numerics;
using Engine;

namespace Bench;

/// <summary>
/// What the engine layer costs, compared with a plain drawing library that draws the same triangles, and without any drawing.
/// </summary>
internal static unsafe partial class EngineBench
{
    /// <summary>
    /// Within this class the constant hides the type Figures in expressions, hence the calls
    /// through Bench.Figures. As the type of a parameter the short name still means the class.
    /// </summary>
    private const int Figures = 60;
    private const int Bones = 40;
    private const int Quads = 5000;

    /// <summary>
    /// The bones figure by figure, 40 for each, parents first. Move and AddEffects find the first
    /// bone of a figure by this order.
    /// </summary>
    private static readonly List<SceneObject> Joints = [];
    private static readonly List<UiImage> Images = [];

    public static void Run(Figures figures)
    {
        GameWindow.Open("Bench", smoothEdges: false);
        try
        {
            MeasureDrawing(figures);
            World.Reset();
        }
        finally
        {
            GameWindow.Close();
        }
        MeasureWorld(figures);
    }

    private static void MeasureDrawing(Figures figures)
    {
        var camera = new SceneObject("Camera") { Position = new Vector3(0, 9, -12) }.Add<Camera>();
        camera.Object.Angles = new Vector3(35, 0, 0);
        var mesh = MakeFigure();
        var material = new Material();
        for (var i = 0; i < Figures; i++) AddFigure(mesh, material, i);
        AddInterface();
        World.StepUnseen();

        using var bare = new BareDrawing(mesh, camera, Joints, Images);
        // The two take turns in the same scene: times[0] is the layer, times[1] the bare calls.
        var times = Bench.Figures.Compare(40, DrawThroughLayer, bare.Draw);
        figures.Add($"{Figures} skinned figures and {Quads} quads, through the layer", times[0], "ms");
        figures.Add("the same triangles by bare library calls", times[1], "ms");
        figures.Add("the layer's time by the bare calls' time", times[0] / times[1], "times", 1.15);

        // Without triangles the graphics card has nothing to do: what remains is the layer's own work.
        mesh.SubMeshes = [new SubMesh(0, 0)];
        // The figures share one mesh, so the line above emptied them together. Each batch stays in
        // its list with no indices, so the layer still handles it. The comparison has to be
        // finished by now.
        foreach (var drawing in World.FindAll<Canvas>().Select(static c => c.Drawing))
            for (var i = 0; i < drawing.Batches.Count; i++) drawing.Batches[i] = drawing.Batches[i] with { IndexCount = 0 };
        figures.Add("of it the layer's own processor time", MeasureOwnTime(), "ms", 2);

        AddEffects();
        camera.Object.Add<Tint>();
        // This second camera looks straight down. It is disabled, and ShowFrame draws it by an
        // explicit call.
        var sun = new SceneObject("Sun") { Position = new Vector3(0, 10, 0), Angles = new Vector3(90, 0, 0) }.Add<Camera>();
        (sun.Enabled, sun.Target) = (false, new RenderTexture(64, 64));
        // Two seconds of frames let particles, trail and buffers grow before the allocations are
        // counted.
        for (var i = 0; i < 120; i++) ShowFrame(sun);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 60; i++) ShowFrame(sun);
        figures.Add("bytes allocated in a steady frame", (GC.GetAllocatedBytesForCurrentThread() - before) / 60d, "bytes", 0);
    }

    private static void ShowFrame(Camera sun)
    {
        Move();
        sun.DrawNow(Shader.BuiltIn("Lit"), "RenderType");
        GameWindow.ShowFrame(1 / 60f);
    }

    /// <summary>Adds effects on top of the last figure, with which they move.</summary>
    private static void AddEffects()
    {
        // With 60 figures this is joint 2400 - 40 = 2360, the first bone of the last figure, which
        // Move turns.
        var emitter = new SceneObject("Sparks", Joints[^Bones]).Add<ParticleEmitter>();
        (emitter.Rate, emitter.InWorldSpace, emitter.SharedMaterial) = (100, true, new Material(Shader.BuiltIn("Glow")));
        // One unit beside the turning bone the trail moves about 0.01 in a frame, as far as its
        // MarkDistance.
        var trail = new SceneObject("Trail", Joints[^Bones]) { LocalPosition = Vector3.UnitX }.Add<TrailRenderer>();
        (trail.SharedMaterial, trail.MarkDistance) = (emitter.SharedMaterial, 0.01f);
    }

    /// <summary>All figures move, so that every pose is computed again.</summary>
    private static void DrawThroughLayer()
    {
        Move();
        Renderer.Start();
        Renderer.DrawFrame();
        // Waits for the graphics card, so that the time includes its work, as a fair comparison
        // needs.
        Gl.Finish();
    }

    /// <summary>
    /// Waits for the graphics card before each measurement, since its work, which may be done by the processor, doesn't count.
    /// </summary>
    private static double MeasureOwnTime()
    {
        Bench.Figures.WarmUp(DrawThroughLayer);
        var times = new double[100];
        for (var i = 0; i < times.Length; i++)
        {
            Gl.Finish();
            var start = Stopwatch.GetTimestamp();
            Move();
            Renderer.DrawFrame();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        // The median keeps a few interrupted frames from distorting the result.
        return Bench.Figures.Median(times);
    }

    private static void Move()
    {
        // Turning the first bone is enough, since the other 39 hang below it.
        for (var i = 0; i < Joints.Count; i += Bones)
            Joints[i].LocalRotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitY, 0.01f);
    }

    /// <summary>About 500 triangles on a chain of bones.</summary>
    private static Mesh MakeFigure()
    {
        var builder = new MeshBuilder { Color = Color.Parse("#E8B894") };
        for (var i = 0; i < Bones; i++)
        {
            (builder.Bone, builder.Place) = (i, Matrix4x4.CreateTranslation(0, i * 0.045f, 0));
            // A box has 12 triangles, so 40 of them make 480. Each belongs to a single bone.
            builder.Box(Vector3.Zero, new Vector3(0.5f, 0.04f, 0.4f));
        }
        var mesh = builder.Build("figure");
        mesh.BindPoses = new Matrix4x4[Bones];
        // Undoes the bone's place in the mesh: box 10 is built at height 0.45 and moved back by
        // 0.45. The spacing of 0.045 must be the same here, in the boxes above and in AddFigure.
        for (var i = 0; i < Bones; i++) mesh.BindPoses[i] = Matrix4x4.CreateTranslation(0, -i * 0.045f, 0);
        return mesh;
    }

    private static void AddFigure(Mesh mesh, Material material, int index)
    {
        var at = new SceneObject("Figure") { Position = new Vector3(index % 10 * 1.4f - 6.3f, 0, index / 10 * 1.4f - 3) };
        var renderer = at.Add<SkinnedRenderer>();
        (renderer.Mesh, renderer.SharedMaterial) = (mesh, material);
        for (var i = 0; i < Bones; i++)
        {
            at = new SceneObject("Bone", at) { LocalPosition = i == 0 ? Vector3.Zero : new Vector3(0, 0.045f, 0) };
            Joints.Add(at);
            // The order must match the bone numbers in the mesh and its bind poses.
            renderer.Bones.Add(at);
        }
    }

    private static void AddInterface()
    {
        // Drawn after the figures and clearing only the depth, so the quads lie over the picture.
        var camera = new SceneObject("UICamera") { Position = new Vector3(0, 0, -100) }.Add<Camera>();
        (camera.IsOrthographic, camera.Clear, camera.Order) = (true, ClearMode.Depth, 1);
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        canvas.Camera = camera;
        for (var i = 0; i < Quads; i++)
        {
            var image = new SceneObject("Image", canvas.Object).Add<UiImage>();
            image.Color = new Color(0.2f, 0.6f, 0.5f, 0.5f);
            // A hundred quads in a row, 13 by 7 apart and 10 by 5 large, so they don't overlap.
            // Quad 250 is at x = 50 * 13 + 10 = 660, y = 2 * 7 + 10 = 24.
            image.Object.Position = new Vector3(i % 100 * 13 + 10, i / 100 * 7 + 10, 0);
            image.Rect.Size = new Vector2(10, 5);
            Images.Add(image);
        }
    }

    private sealed class Tint : Component, IImageEffect
    {
        /// <summary>
        /// Only passes the picture on, which is enough to bring image effects into the steady
        /// frame.
        /// </summary>
        public void Apply(RenderTexture source, RenderTexture target) => target.Fill(source);
    }
}
