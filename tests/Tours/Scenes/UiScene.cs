/*
 * Builds an interface by hand and leaves its button, field and list in static properties, which
 * are null until Build has run. Build sets up the scene camera, a second camera for layer 5 with
 * its canvas, then the panel and its parts; AddList and AddSparksAndNote finish it. AddImage and
 * AddText both go through AddRect, so a place is x, y, width and height from the parent's lower
 * left corner. MakeFrame paints the sprites that panel and button stretch.
 */
namespace Tours.Scenes;

/// <summary>
/// A panel with Chinese text in colours, a button, an input field, a list of a thousand rows and a round mask; sparks fly between
/// the panel's canvas and one that lies over it.
/// </summary>
internal static class UiScene
{
    private static readonly Color Ink = Color.Parse("#F4EEDD");

    public static UiButton Button { get; private set; } = null!;

    public static UiInputField Field { get; private set; } = null!;

    public static UiScrollView List { get; private set; } = null!;

    public static void Build()
    {
        TestScenes.AddCamera(Vector3.Zero, 14, 30);
        TestScenes.AddGround();
        // Its mask, 1 << 5, matches the layer of the canvas; clearing only depth keeps the scene's
        // picture behind the panel.
        var camera = new SceneObject("UiCamera") { LocalPosition = new Vector3(0, 0, -1000) }.Add<Camera>();
        (camera.IsOrthographic, camera.Near, camera.Far, camera.Clear, camera.Order, camera.LayerMask) = (true, 1, 3000, ClearMode.Depth, 10, 1 << 5);
        var canvas = new SceneObject("Canvas") { Layer = 5 }.Add<Canvas>();
        canvas.Camera = camera;
        canvas.Object.Add<UiRaycaster>();

        // The border of 12 takes in the whole rounded corner of 8, so slicing stretches only
        // straight edges and the flat middle.
        var frame = new Sprite(MakeFrame()) { Border = new Vector4(12) };
        var panel = AddImage("Panel", canvas.Object, new(180, 110, 640, 520), Color.White, frame);
        AddText("Title", panel, new(32, 440, 576, 56), "青石镇 <color=#D9B66A>灯会</color> Lantern Fair", 32);
        AddText("Words", panel, new(32, 340, 320, 96), "湖边的<color=#D9512C>红灯笼</color>亮了，<size=32>柳树</size>下有人等你。", 24);

        var button = AddImage("Button", panel, new(32, 32, 200, 64), Color.Parse("#3FA384"), new Sprite(MakeFrame(plain: true)) { Border = new Vector4(12) });
        Button = button.Add<UiButton>();
        var label = AddText("Label", button, new(0, 0, 200, 64), "出发", 32);
        label.Alignment = Alignment.Centre;
        label.Object.Add<UiOutline>().Color = Color.Parse("#1B2230");

        var field = AddImage("Field", panel, new(32, 128, 320, 48), Color.Parse("#0E131C"), null);
        Field = field.Add<UiInputField>();
        Field.Label = AddText("Text", field, new(8, 4, 304, 40), "", 24);
        Field.Placeholder = AddText("Hint", field, new(8, 4, 304, 40), "<color=#8A93A0>说点什么</color>", 24);

        AddList(panel);
        var round = AddImage("Portrait", panel, new(32, 208, 112, 112), Color.White, new Sprite(EffectScene.MakeDot(112)));
        // The dot only cuts the stripes to a circle and isn't drawn itself.
        round.Add<UiMask>().ShowsGraphic = false;
        for (var i = 0; i < 7; i++)
            AddImage("Stripe", round, new(i * 16, 0, 16, 112), i % 2 == 0 ? TestScenes.Water : TestScenes.Gold, null);

        AddSparksAndNote(canvas.Object);
    }

    public static SceneObject AddImage(string name, SceneObject parent, Vector4 place, Color color, Sprite? sprite)
    {
        var image = AddRect(name, parent, place).Add<UiImage>();
        (image.Color, image.Sprite, image.Mode) = (color, sprite, sprite is null ? ImageMode.Simple : ImageMode.Sliced);
        return image.Object;
    }

    /// <summary>
    /// Takes no touches, so that a label on a button or field doesn't catch what is meant for the
    /// graphic beneath it.
    /// </summary>
    private static UiText AddText(string name, SceneObject parent, Vector4 place, string text, int size)
    {
        var label = AddRect(name, parent, place).Add<UiText>();
        (label.Text, label.FontSize, label.Color, label.TakesTouches) = (text, size, Ink, false);
        return label;
    }

    private static void AddList(SceneObject panel)
    {
        var window = AddImage("List", panel, new(384, 32, 224, 400), Color.Parse("#0E131C"), null);
        window.Add<UiRectMask>();
        List = window.Add<UiScrollView>();
        List.ScrollsAcross = false;
        const int rows = 1000;
        var content = AddRect("Content", window, new(0, 0, 224, rows * 32));
        // Anchors and pivot at the upper left make the list begin at its first row.
        var rect = content.Rect!;
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot, rect.AnchoredPosition) = (Vector2.UnitY, Vector2.UnitY, Vector2.UnitY, Vector2.Zero);
        // Rows are placed from the lower edge, so the index runs backwards: row 0 lies at 999 * 32
        // = 31968, the top, and row 999 at 0.
        for (var i = 0; i < rows; i++) AddText("Row", content, new(12, (rows - 1 - i) * 32, 200, 32), $"第{i + 1}行", 20);
        List.Content = rect;
    }

    /// <summary>Sorted between the two canvases by their orders alone.</summary>
    private static void AddSparksAndNote(SceneObject canvas)
    {
        // Starts inactive so that material, rate and order are set before the first spark.
        var sparks = new SceneObject("Sparks", canvas) { Active = false, Angles = new Vector3(-90, 0, 0), LocalScale = new Vector3(60) }.Add<ParticleEmitter>();
        // 860 is the middle of the note, 760 + 200 / 2; the turn by -90 sends the sparks up behind
        // it.
        sparks.Object.Position = new Vector3(860, 200, 0);
        sparks.SharedMaterial = new Material(Shader.BuiltIn("Glow")) { MainTexture = EffectScene.MakeDot() };
        (sparks.SortingOrder, sparks.Rate, sparks.StartSize, sparks.StartSpeed, sparks.Life) = (5, 120, 0.4f, new Spread(2, 5), 1.4f);
        sparks.ColorOverLife = new ColorRamp(TestScenes.Gold, new Color(0.85f, 0.3f, 0.1f, 0));
        sparks.Object.Active = true;

        var over = new SceneObject("Over", canvas) { Layer = 5 };
        over.Add<UiRect>().Fill();
        var second = over.Add<Canvas>();
        (second.HasOwnOrder, second.SortingOrder) = (true, 10);
        AddImage("Note", over, new(760, 260, 200, 80), Color.Parse("#C8553D"), null);
        AddText("NoteText", over, new(776, 272, 180, 56), "在火花之上", 32);
    }

    private static SceneObject AddRect(string name, SceneObject parent, Vector4 place)
    {
        var rect = new SceneObject(name, parent).Add<UiRect>();
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (Vector2.Zero, Vector2.Zero, Vector2.Zero);
        (rect.AnchoredPosition, rect.SizeOffset) = (new Vector2(place.X, place.Y), new Vector2(place.Z, place.W));
        return rect.Object;
    }

    /// <summary>Corners of 8 units; a thin gold line round dark blue, or plain white to be tinted.</summary>
    private static Texture MakeFrame(bool plain = false)
    {
        const int size = 32;
        var pixels = new byte[size * size * 4];
        for (var i = 0; i < size * size; i++)
        {
            // How far the pixel's centre lies beyond an inner square of half size 8; negative
            // parts are inside it.
            var place = Vector2.Abs(new Vector2(i % size + 0.5f, i / size + 0.5f) - new Vector2(size / 2f)) - new Vector2(size / 2f - 8);
            // Depth inside the rounded edge: the first pixel halfway along a side gets 8 - 7.5 =
            // 0.5 and thus half its alpha, a corner pixel 8 - 10.6 = -2.6 and none.
            var depth = 8 - Vector2.Max(place, Vector2.Zero).Length();
            var color = plain ? Color.White : depth < 2 ? TestScenes.Gold : Color.Parse("#1B2230") with { A = 0.88f };
            BitConverter.TryWriteBytes(pixels.AsSpan(i * 4), (color with { A = color.A * Math.Clamp(depth, 0, 1) }).ToBytes());
        }
        return new Texture(size, size, pixels);
    }
}
