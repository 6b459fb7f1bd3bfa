/*
 * Builds a canvas with nested layers, fills them with moving and parked elements, and times whole
 * frames in which every moving element gets a new position. Move does the work of one frame and is
 * shared by warm-up, timing and the count of bytes; it reads the static list and frame counter
 * that Run fills and advances through it. The world is reset at the end.
 */
using System.Numerics;
using Engine;

namespace Bench;

/// <summary>The cost of the plates over fighters: those that move, and those parked far away.</summary>
internal static class InterfaceBench
{
    private const int Plates = 60;
    private const int Parked = 5000;
    /// <summary>
    /// Far beyond the camera's far plane at 3000.
    /// </summary>
    private static readonly Vector3 FarAway = new(0, 0, 100000);

    /// <summary>
    /// Five entries for each plate, three images and then two texts, so entry n belongs to plate n
    /// / 5. Move and the change of order rely on this layout.
    /// </summary>
    private static readonly List<SceneObject> Moving = [];
    private static int frame;

    public static void Run(Figures figures)
    {
        var camera = new SceneObject("UICamera") { Position = new Vector3(0, 0, -1000) }.Add<Camera>();
        (camera.IsOrthographic, camera.Near, camera.Far) = (true, 1, 3000);
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        canvas.Camera = camera;
        var layers = Enumerable.Range(0, 6).Select(i => AddLayer(canvas.Object, i)).ToList();
        for (var i = 0; i < Plates; i++)
        {
            Moving.Add(AddImage(layers[0]));
            Moving.Add(AddImage(layers[1]));
            Moving.Add(AddImage(layers[2]));
            Moving.Add(AddText(layers[3], $"第 {i} 名"));
            Moving.Add(AddText(layers[4], $"青石镇 {i}"));
        }
        // The parked ones share the three layers of the moving images, so each of these layers
        // holds both kinds.
        for (var i = 0; i < Parked; i++) AddImage(layers[i % 3]).LocalPosition = FarAway;
        // Warms up, so that one-time work and growing buffers don't count in the figures.
        for (var i = 0; i < 1000; i++) Move();
        figures.Add($"{Plates} plates that move among {Parked} parked elements", Bench.Figures.Compare(200, Move)[0], "ms", 0.5);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 60; i++) Move();
        figures.Add("of it bytes allocated", (GC.GetAllocatedBytesForCurrentThread() - before) / 60d, "bytes", 0);
        var withNewOrder = Bench.Figures.Compare(200, static () =>
        {
            // Picks the first image of a plate: at frame 61 that is plate 1, entry 5. Move
            // advances the frame, so the next round takes the next plate.
            Moving[frame % Plates * 5].SiblingIndex = int.MaxValue;
            Move();
        });
        figures.Add("the same while another one comes to the top in every frame", withNewOrder[0], "ms", 3);
        World.Reset();
    }

    private static void Move()
    {
        frame++;
        // Entry 57 is the third element of plate 11: x = 1 * 120 - 600 = -480 and y = 100 - 300 +
        // 2 * 20 = -160. The frame shifts x by 0 to 49 and then starts over, so positions change
        // in every frame.
        for (var i = 0; i < Moving.Count; i++)
            Moving[i].LocalPosition = new Vector3(i / 5 % 10 * 120 - 600 + frame % 50, i / 50 * 100 - 300 + i % 5 * 20, 0);
        World.StepUnseen();
    }

    private static SceneObject AddLayer(SceneObject root, int number)
    {
        var layer = new SceneObject($"{number}", root).Add<Canvas>();
        layer.Object.Rect!.Fill();
        return layer.Object;
    }

    private static SceneObject AddImage(SceneObject layer)
    {
        var image = new SceneObject("Image", layer).Add<UiImage>();
        image.Rect.Size = new Vector2(80, 10);
        return image.Object;
    }

    private static SceneObject AddText(SceneObject layer, string content)
    {
        var text = new SceneObject("Text", layer).Add<UiText>();
        text.Text = content;
        return text.Object;
    }
}
