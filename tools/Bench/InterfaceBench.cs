using System.Numerics;
using Engine;

namespace Bench;

/// <summary>What plates over fighters cost: those that move, those parked far away, and numbers that come and go.</summary>
internal static class InterfaceBench
{
    private const int Plates = 60;
    private const int Parked = 5000;
    private static readonly Vector3 FarAway = new(0, 0, 100000);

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
        for (var i = 0; i < 1000; i++) Move();
        figures.Add($"{Plates} plates at rest", Bench.Figures.Compare(200, static () => World.StepUnseen())[0], "ms");
        figures.Add($"{Plates} plates that move", Bench.Figures.Compare(200, Move)[0], "ms");
        for (var i = 0; i < Parked; i++) AddImage(layers[i % 3]).LocalPosition = FarAway;
        World.StepUnseen();
        figures.Add($"the same among {Parked} parked elements", Bench.Figures.Compare(200, Move)[0], "ms");
        figures.Add("vertices drawn", canvas.Drawing.VertexCount, "");
        figures.Add("draw calls", canvas.Drawing.Batches.Count, "");
        figures.Add("the same with a new number on top in every frame", Bench.Figures.Compare(200, static () =>
        {
            Moving[frame % 60 * 5].SiblingIndex = int.MaxValue;
            Move();
        })[0], "ms");
        World.Reset();
    }

    private static void Move()
    {
        frame++;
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
