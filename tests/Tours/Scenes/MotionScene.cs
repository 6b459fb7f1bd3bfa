/*
 * Draws a grid of cells, one for each easing number from 1 to 35. `Build` slows the game's clock
 * after `AddCell` has put a label, a `Curve` and a lantern into each cell and started two tweens
 * on the lantern. Meanwhile the `Curve` notes the lantern's place at every late step and draws all
 * places so far as dots.
 */
using com.game.TweenTool;

namespace Tours.Scenes;

/// <summary>
/// Every easing that scripts can name, by its number: a lantern goes to the right evenly and upwards by the easing, and leaves
/// its curve behind. The game's own time nearly stands still meanwhile.
/// </summary>
internal static class MotionScene
{
    private const int Easings = 35;
    private const float Seconds = 0.8f;
    private const int Columns = 7;
    private static readonly Vector2 Cell = new(176, 128);
    /// <summary>
    /// Smaller than a cell: at its offset of (20, 32) it leaves 32 units above and below for
    /// easings that overshoot.
    /// </summary>
    private static readonly Vector2 Way = new(128, 64);

    public static void Build()
    {
        TestScenes.AddGround();
        TestScenes.AddCamera(Vector3.Zero);
        var canvas = TestScenes.AddCanvas();
        for (var ease = 1; ease <= Easings; ease++) AddCell(canvas.Object, ease);
        // At this scale 0.8 seconds of game time would last 800 real ones, so a lantern that
        // followed it would hardly leave its corner.
        Clock.TimeScale = 0.001f;
    }

    private static void AddCell(SceneObject canvas, int ease)
    {
        // Easings count from 1, cells from 0: easing 8 opens the second row at (51, 431), and 35
        // ends the grid at (1107, 23).
        var (column, row) = ((ease - 1) % Columns, (ease - 1) / Columns);
        var corner = new Vector2(51 + column * Cell.X, 567 - row * (Cell.Y + 8));
        var cell = AddBox(canvas, $"Easing {ease}", corner, Cell - new Vector2(8, 0), Color.Parse("#1B2230E0"));
        var label = new SceneObject("Number", cell.Object).Add<UiText>();
        (label.Text, label.FontSize, label.Color, label.Alignment) = (ease.ToString(), 20, TestScenes.Gold, Alignment.UpperLeft);
        Place(label.Rect, new Vector2(8, 0), new Vector2(60, Cell.Y - 4));

        var curve = new SceneObject("Curve", cell.Object).Add<Curve>();
        Place(curve.Rect, new Vector2(20, 32), Way);
        var lantern = AddBox(cell.Object, "Lantern", Vector2.Zero, new Vector2(10), TestScenes.Lantern).Rect;
        lantern.Pivot = new Vector2(0.5f);
        // Under the curve, the lantern's local position is in the same coordinates as the curve's
        // mesh, so the dots need no conversion.
        lantern.Object.SetParent(curve.Object);
        lantern.Object.LocalPosition = Vector3.Zero;
        curve.Lantern = lantern.Object;
        // Both tweens last equally long, so x stands for time and the trail is the graph of the
        // easing.
        TweenTools.DoLocalMoveX(lantern, Way.X, Seconds, 1);
        TweenTools.DoLocalMoveY(lantern, Way.Y, Seconds, ease);
    }

    private static UiImage AddBox(SceneObject parent, string name, Vector2 corner, Vector2 size, Color color)
    {
        var box = new SceneObject(name, parent).Add<UiImage>();
        box.Color = color;
        Place(box.Rect, corner, size);
        return box;
    }

    private static void Place(UiRect rect, Vector2 corner, Vector2 size)
    {
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (Vector2.Zero, Vector2.Zero, Vector2.Zero);
        (rect.SizeOffset, rect.AnchoredPosition) = (size, corner);
    }

    /// <summary>A point for every frame.</summary>
    private sealed class Curve : UiGraphic
    {
        /// <summary>
        /// Grows by one with each step and is not emptied, even after the lantern has stopped.
        /// </summary>
        private readonly List<Vector2> points = [];

        public SceneObject? Lantern { get; set; }

        protected override void OnLateStep()
        {
            var at = Lantern!.LocalPosition;
            points.Add(new Vector2(at.X, at.Y));
            Redraw();
        }

        protected override void FillMesh(UiMesh mesh)
        {
            // The mesh is filled from the whole list each time; a dot is 2 by 2 units around its
            // point.
            foreach (var point in points) mesh.AddQuad(point - Vector2.One, point + Vector2.One, Color);
        }
    }
}
