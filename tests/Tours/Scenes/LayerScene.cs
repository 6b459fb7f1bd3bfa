/*
 * Checks what is drawn over what when canvases, particles and developer tools meet. `Build` adds a
 * scene camera, then a second camera for the canvas on layer 5. On that canvas lie a dark box, an
 * emitter with order 5 and a nested canvas with order 10. The `Tools` component draws its widgets
 * anew in each `OnToolGui` call and keeps their values in its own fields and properties between
 * calls.
 */
namespace Tours.Scenes;

/// <summary>
/// The order of drawing: sparks fly between two canvases by their `SortingOrder` alone; the developer tools lie over everything.
/// </summary>
internal static class LayerScene
{
    public static void Build()
    {
        TestScenes.AddCamera(Vector3.Zero, 14, 30);
        TestScenes.AddGround();
        // Clears depth alone and has the order 10, so its picture goes over that of the first
        // camera. The mask 1 << 5 matches the canvas's `Layer = 5`; change them together.
        var camera = new SceneObject("UiCamera") { LocalPosition = new Vector3(0, 0, -1000) }.Add<Camera>();
        (camera.IsOrthographic, camera.Near, camera.Far, camera.Clear, camera.Order, camera.LayerMask) =
            (true, 1, 3000, ClearMode.Depth, 10, 1 << 5);
        var canvas = new SceneObject("Canvas") { Layer = 5 }.Add<Canvas>();
        canvas.Camera = camera;
        AddBox(canvas.Object, new(180, 110, 640, 420), Color.Parse("#1B2230E0"));

        // Stays inactive until the emitter is fully set up, so that it does not start with default
        // values.
        var sparks = new SceneObject("Sparks", canvas.Object) { Active = false };
        (sparks.Angles, sparks.LocalScale) = (new Vector3(-90, 0, 0), new Vector3(60));
        // Sixty units below the red box, which spans 660 to 860 and 260 to 340, so sparks that
        // rise cross both boxes.
        sparks.Position = new Vector3(760, 200, 0);
        var emitter = sparks.Add<ParticleEmitter>();
        emitter.SharedMaterial = new Material(Shader.BuiltIn("Glow")) { MainTexture = EffectScene.MakeDot() };
        (emitter.SortingOrder, emitter.Rate, emitter.StartSize, emitter.StartSpeed, emitter.Life) =
            (5, 120, 0.4f, new Spread(2, 5), 1.4f);
        emitter.ColorOverLife = new ColorRamp(TestScenes.Gold, new Color(0.85f, 0.3f, 0.1f, 0));
        sparks.Active = true;

        var over = new SceneObject("Over", canvas.Object).Add<Canvas>();
        (over.HasOwnOrder, over.SortingOrder) = (true, 10);
        AddBox(over.Object, new(660, 260, 200, 80), Color.Parse("#C8553D"));
        new SceneObject("Tools").Add<Tools>();
    }

    /// <summary>
    /// `place` holds x, y, width and height in this order.
    /// </summary>
    private static void AddBox(SceneObject parent, Vector4 place, Color color)
    {
        var image = new SceneObject("Box", parent).Add<UiImage>();
        image.Color = color;
        (image.Rect.AnchorMin, image.Rect.AnchorMax, image.Rect.Pivot) = (Vector2.Zero, Vector2.Zero, Vector2.Zero);
        image.Object.Position = new Vector3(place.X, place.Y, 0);
        image.Rect.SizeOffset = new Vector2(place.Z, place.W);
    }

    /// <summary>Every widget of the developer tools, and a dark veil that a lower depth lays over them.</summary>
    public sealed class Tools : Component
    {
        private static readonly string Lines =
            string.Join('\n', Enumerable.Range(1, 500).Select(i => $"[{i:D3}] 日志 log line that goes on for a while and is cut"));

        /// <summary>
        /// `ToolGui.Window` returns the area to use next time, so it must be stored for the window
        /// to stay where it was moved.
        /// </summary>
        private ToolArea window = new(860, 40, 440, 330);
        private Action? content;
        private float scroll = 60;

        public int Clicks { get; private set; }

        public bool IsOn { get; private set; }

        public string Written { get; private set; } = "0.00";

        public float Volume { get; private set; } = 0.4f;

        protected override void OnToolGui()
        {
            ToolGui.Space(16);
            ToolGui.BeginRow();
            ToolGui.Space(16);
            // The button answers within the call, so the label after it already shows the new
            // count.
            if (ToolGui.Button("StartRecording")) Clicks++;
            ToolGui.Label($"点击 {Clicks}");
            IsOn = ToolGui.Toggle(IsOn, "Recycle");
            Written = ToolGui.TextField(Written);
            Volume = ToolGui.Slider(Volume, 0, 1);
            ToolGui.EndRow();
            // The delegate is made once and reused, instead of a new one for each call.
            window = ToolGui.Window(window, "Runtime Log", content ??= ShowLog);
            // Set after the other widgets, so it applies to the veil and not to them.
            ToolGui.Depth = -1000;
            ToolGui.Picture(new ToolArea(0, 640, Screen.Width, 110), null, new Color(0, 0, 0, 0.5f));
        }

        private void ShowLog()
        {
            // Measured from the window's own place, not from zero. At the start this gives 896,
            // 82, 396 by 280, which leaves 8 units free at the right and below.
            var room = new ToolArea(window.X + 36, window.Y + 42, window.Width - 44, window.Height - 50);
            ToolGui.Text(room, Lines, scroll);
            // Gets the visible height and that of the whole text at this width. The new value
            // takes effect with the next drawing, as the text above used the old one.
            scroll = ToolGui.ScrollBar(new ToolArea(window.X + 8, room.Y, 20, room.Height), scroll, room.Height,
                ToolGui.HeightOf(Lines, room.Width));
        }
    }
}
