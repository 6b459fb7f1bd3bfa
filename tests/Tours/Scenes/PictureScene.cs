/*
 * Builds one world that is seen by three cameras. The main camera looks at posts and a sheet of
 * water, whose shader reads a copy of the picture taken before the transparent stage. A second
 * camera draws the same layer from above into a corner. A third sees only the panel's layer and
 * draws a figure into a texture, which the canvas then shows as an image.
 */
namespace Tours.Scenes;

/// <summary>
/// Pictures of pictures: water that bends what lies behind it, a hero drawn into a panel by another camera,
/// and a small map from above in a corner.
/// </summary>
internal static class PictureScene
{
    private const int PanelLayer = 9;

    /// <summary>
    /// The sine shifts the place that is read by at most 0.012 of the picture's size, about 12
    /// pixels in 1000. Blending stays off because the shader mixes the background in itself: 65% of
    /// the copy and 35% of the water's colour.
    /// </summary>
    private const string WaterText = """
        queue 3000
        tag RenderType Transparent
        property _Color color 1 1 1 1
        [common]
        varying vec3 place;
        uniform sampler2D Behind;
        [pass]
        blend off
        write off
        cull off
        [vertex]
        void main()
        {
            place = worldPosition();
            gl_Position = toScreen(place);
        }
        [fragment]
        void main()
        {
            vec2 at = gl_FragCoord.xy * TargetSize.zw + sin(place.xy * 12.0) * 0.012;
            Pixel = vec4(mix(texture(Behind, at).rgb, _Color.rgb, 0.35), 1.0);
        }
        """;

    public static void Build()
    {
        var camera = TestScenes.AddCamera(new Vector3(0, 0.8f, 0), 9, 25);
        TestScenes.AddGround();
        var post = new MeshBuilder { Color = TestScenes.Lantern }.Lathe(Vector3.Zero, 6, (0, 0.15f), (2.6f, 0.12f)).Build();
        // The posts stand at x from -1.4 to 1.4, within the sheet's width of -1.6 to 1.6.
        for (var i = 0; i < 5; i++) TestScenes.AddMesh("Post", post, new Vector3(i * 0.7f - 1.4f, 0, 1.5f));

        var sheet = new MeshBuilder().Quad(new(-1.6f, 0.2f, 0), new(-1.6f, 2, 0), new(1.6f, 2, 0), new(1.6f, 0.2f, 0)).Build();
        var water = TestScenes.AddMesh("Water", sheet, Vector3.Zero,
            new Material(new Shader("Water", WaterText)) { Color = TestScenes.Water });
        // The name kept here must match the shader's sampler "Behind". The same commands serve
        // every camera that draws the water, and the handler removes before it adds, so that they
        // don't pile up with each drawing.
        var grab = new DrawCommands();
        grab.KeepPicture("Behind");
        // Only a camera that really sees the water pays for the copy.
        water.BeforeDrawing += by =>
        {
            by.RemoveCommands(DrawStage.BeforeTransparent);
            by.Add(DrawStage.BeforeTransparent, grab);
        };

        // Looks straight down from a height of 20 and shows 10 units from top to bottom. The
        // viewport ends at 0.98 of the width and 0.96 of the height, which leaves a small margin
        // in the corner.
        var map = new SceneObject("Map") { Position = new Vector3(0, 20, 0), Angles = new Vector3(90, 0, 0) }.Add<Camera>();
        (map.IsOrthographic, map.HalfHeight, map.Order, map.Viewport, map.LayerMask) =
            (true, 5, 1, new Vector4(0.78f, 0.66f, 0.2f, 0.3f), 1);
        camera.LayerMask = 1;

        AddPanel();
    }

    private static void AddPanel()
    {
        // Layer 9 is outside the mask 1 of the other two cameras, and the height of 1000 keeps the
        // figure far from the ground and the posts.
        var shown = new SceneObject("Shown") { Layer = PanelLayer, Position = new Vector3(0, 1000, 0) };
        shown.Angles = new Vector3(0, 200, 0);
        var hero = shown.Add<Figure>();
        var view = new SceneObject("ShownCamera").Add<Camera>();
        view.Object.Position = hero.Object.Position + new Vector3(0, 1, -4);
        (view.FieldOfView, view.LayerMask, view.ClearColor, view.Order) = (32, 1 << PanelLayer, Color.Clear, -5);
        // Has the same 300 by 400 as the image that shows it, so the figure isn't stretched.
        // Change both sizes together.
        view.Target = new RenderTexture(300, 400) { HasSmoothEdges = true, Name = "Shown hero" };

        var canvas = TestScenes.AddCanvas();
        var back = new SceneObject("Back", canvas.Object).Add<UiImage>();
        back.Color = Color.Parse("#1B2230E0");
        var image = new SceneObject("Picture", back.Object).Add<UiRawImage>();
        image.Picture = view.Target;
        back.Rect.Size = image.Rect.Size = new Vector2(300, 400);
        back.Object.Position = new Vector3(190, 260, 0);
    }
}
