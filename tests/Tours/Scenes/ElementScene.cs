/*
 * Builds five panels on one canvas, each showing something made from the engine's basic elements.
 * The Add methods each fill one panel: MakeNumbers paints a font from the Dots table, Chart draws
 * its own mesh, and two shader texts give the grey and the burning look. Linked goes furthermore
 * through the mesh of its own text to place pictures and to find where its link can be clicked.
 */
namespace Tours.Scenes;

/// <summary>
/// What a game can make of the engine's elements: numbers in its own picture letters, a chart, pictures and links in a text, a
/// grey look, a picture that burns away.
/// </summary>
internal static class ElementScene
{
    /// <summary>
    /// The three weights add up to 1, so white stays white and black stays black. Alpha passes
    /// through unchanged, which keeps soft edges soft.
    /// </summary>
    private const string GreyText = """
        queue 3000
        [pass]
        blend alpha
        write off
        depth always
        cull off
        [vertex]
        void main() { placeCanvas(); }
        [fragment]
        void main()
        {
            vec4 color = canvasColor();
            Pixel = vec4(vec3(dot(color.rgb, vec3(0.3, 0.59, 0.11))), color.a);
        }
        """;

    /// <summary>
    /// Each of 40 by 40 cells gets a fixed pseudo-random grain. Grain counts for 0.4 and canvasUv.y
    /// for 0.6 of the value from which _Cutout is taken; pixels below zero are dropped. Those less
    /// than 0.08 above it blend from orange into the picture's colour, which makes the burning
    /// edge.
    /// </summary>
    private const string BurningText = """
        queue 3000
        property _Cutout float 0
        [pass]
        blend alpha
        write off
        depth always
        cull off
        [vertex]
        void main() { placeCanvas(); }
        [fragment]
        void main()
        {
            vec4 color = canvasColor();
            float grain = fract(sin(dot(floor(canvasUv * 40.0), vec2(12.9898, 78.233))) * 43758.5453);
            float left = mix(grain, canvasUv.y, 0.6) - _Cutout;
            if (left < 0.0) discard;
            Pixel = vec4(mix(vec3(1.0, 0.6, 0.2), color.rgb, smoothstep(0.0, 0.08, left)), color.a);
        }
        """;

    /// <summary>Digits and a plus, five dots wide and seven high: a row is five bits.</summary>
    private static readonly (char Character, int[] Rows)[] Dots =
    [
        ('0', [14, 17, 17, 17, 17, 17, 14]), ('1', [4, 12, 4, 4, 4, 4, 14]), ('2', [14, 17, 1, 2, 4, 8, 31]),
        ('3', [31, 2, 4, 2, 1, 17, 14]), ('4', [2, 6, 10, 18, 31, 2, 2]), ('5', [31, 16, 30, 1, 1, 17, 14]),
        ('6', [6, 8, 16, 30, 17, 17, 14]), ('7', [31, 1, 2, 4, 8, 8, 8]), ('8', [14, 17, 17, 14, 17, 17, 14]),
        ('9', [14, 17, 17, 15, 1, 2, 12]), ('+', [0, 4, 4, 31, 4, 4, 0]),
    ];

    public static void Build()
    {
        TestScenes.AddCamera(Vector3.Zero);
        TestScenes.AddGround();
        var canvas = TestScenes.AddCanvas();
        // Linked takes clicks, so the canvas needs a raycaster.
        canvas.Object.Add<UiRaycaster>();

        AddNumbers(InterfaceScene.AddPanel(canvas.Object, "Numbers", 32, 406, 400, 312));
        AddChart(InterfaceScene.AddPanel(canvas.Object, "Chart", 464, 406, 400, 312));
        AddGrey(InterfaceScene.AddPanel(canvas.Object, "Grey", 896, 406, 400, 312));
        AddLinks(InterfaceScene.AddPanel(canvas.Object, "Links", 32, 32, 832, 342));
        AddBurning(InterfaceScene.AddPanel(canvas.Object, "Burning", 896, 32, 400, 342));
    }

    private static void AddNumbers(SceneObject panel)
    {
        var font = MakeNumbers();
        (string Text, int Size, Color Color)[] hits =
            [("1250", 96, Color.White), ("+86", 48, new Color(0.5f, 1, 0.6f)), ("34", 48, new Color(1, 1, 1, 0.4f))];
        for (var i = 0; i < hits.Length; i++)
        {
            var text = InterfaceScene.AddText(panel, hits[i].Text, hits[i].Text, 24, 168 - i * 72, 352, 112, hits[i].Size);
            (text.Font, text.Color, text.Alignment) = (font, hits[i].Color, Alignment.Centre);
        }
    }

    private static void AddChart(SceneObject panel)
    {
        Chart Add(string name, Color color, params float[] shares)
        {
            var chart = InterfaceScene.Place(panel, name, 80, 36, 240, 240).Add<Chart>();
            (chart.Color, chart.Shares) = (color, shares);
            return chart;
        }

        // A chart of full shares serves as the ground. It has the same place and size as Values
        // and is added first, so that Values lies over it.
        Add("Whole", Color.Parse("#0E131DFF"), 1, 1, 1, 1, 1, 1);
        Add("Values", Color.Parse("#D9B66AD0"), 0.9f, 0.5f, 0.7f, 0.35f, 0.8f, 0.6f);
    }

    private static void AddGrey(SceneObject panel)
    {
        var grey = new Shader("Grey", GreyText);
        // The first picture keeps its colours for comparison; the second gets the grey look.
        for (var i = 0; i < 2; i++)
        {
            var image = InterfaceScene.AddBox(panel, $"Image {i}", 56 + i * 160, 128, 128, 128, TestScenes.Lantern,
                InterfaceScene.Disc());
            var text = InterfaceScene.AddText(image.Object, "Text", "<color=#D9B66A>狮</color>", 0, 0, 128, 128, 48);
            text.Alignment = Alignment.Centre;
            text.Object.Add<UiOutline>().Color = TestScenes.Water;
            // Image and text are separate graphics, so both need the grey material. The shader
            // works on the colour that canvasColor() returns, so it needs no change to the colours
            // set above.
            if (i == 1) (image.Material, text.Material) = (new Material(grey), new Material(grey));
        }
        InterfaceScene.AddText(panel, "Label", "灰色的样子", 24, 40, 352, 48, 24).Alignment = Alignment.Centre;
    }

    private static void AddLinks(SceneObject panel)
    {
        var text = InterfaceScene.Place(panel, "Story", 24, 24, 784, 294).Add<Linked>();
        (text.FontSize, text.LineSpacing, text.Color) = (48, 1.1f, Color.Parse("#F4EEDD"));
        // Linked does not read the names in the quad tags: every quad gets the same gold disc,
        // sized by the quad's corners.
        text.Text = "石狮<quad name=lion size=64 width=1 height=1 />守着庭院，<a>点这里去看一看那一片已经荒了很久、只有风还会路过的竹林</a>，"
            + "带上灯笼<quad name=lantern size=48 width=2 height=1 />再走。";
    }

    private static void AddBurning(SceneObject panel)
    {
        var picture = InterfaceScene.Place(panel, "Picture", 50, 46, 300, 250).Add<UiRawImage>();
        picture.Color = TestScenes.Moss;
        picture.Material = new Material(new Shader("Burning", BurningText));
        // With 0.45, everything is gone where canvasUv.y is below about 0.08, as 0.4 + 0.6 * 0.08
        // is still too little, and everything stays from 0.75 upwards, as 0.6 * 0.75 = 0.45.
        // Between them the grain decides.
        picture.Material.Set("_Cutout", 0.45f);
    }

    /// <summary>Gold letters that glow at the foot, with a dark rim.</summary>
    private static Font MakeNumbers()
    {
        // A letter has 7 by 9 dots: the 5 by 7 of the table and a margin of one dot on each side,
        // which leaves room for the rim. At 6 pixels a dot that makes 42 by 54 pixels.
        const int dot = 6, width = 7 * dot, height = 9 * dot;
        // The letters stand side by side in one texture, 462 by 54 pixels for eleven of them.
        // Pixels that the loops skip keep their zero bytes and so stay clear.
        var texture = new Texture(width * Dots.Length, height, new byte[width * Dots.Length * height * 4]);
        var letters = new List<PictureLetter>();
        for (var i = 0; i < Dots.Length; i++)
        {
            var rows = Dots[i].Rows;
            // The highest of the five bits is the left column: 14 is 01110 and fills x 1 to 3.
            // Places outside the table count as empty, so the margin and the rim test may ask for
            // them.
            bool Is(int x, int y) => x is >= 0 and < 5 && y is >= 0 and < 7 && (rows[y] >> (4 - x) & 1) != 0;
            for (var y = 0; y < height; y++)
            {
                for (var x = 0; x < width; x++)
                {
                    // Taking 1 away skips the margin: x 0 to 5 gives column -1, x 6 to 11 gives
                    // column 0.
                    var (column, row) = (x / dot - 1, y / dot - 1);
                    var isFull = Is(column, row);
                    // A pixel belongs to the rim if a full dot lies within 3 pixels to its left,
                    // right, top or bottom. Diagonals are not tested.
                    var isRim = Is((x - 3) / dot - 1, row) || Is((x + 3) / dot - 1, row) || Is(column, (y - 3) / dot - 1)
                        || Is(column, (y + 3) / dot - 1);
                    if (!isFull && !isRim) continue;
                    // Row 0 is the top of a digit, so the colour runs from pale gold there to
                    // Lantern at the foot.
                    var color = isFull ? Color.Lerp(new Color(1, 0.95f, 0.7f), TestScenes.Lantern, y / (float)height)
                        : new Color(0.2f, 0.08f, 0.05f);
                    var bytes = color.ToBytes();
                    // Four bytes a pixel: the first pixel of the second letter starts at byte 42 *
                    // 4 = 168. The sprite below must use the same offset of i * width.
                    BitConverter.TryWriteBytes(texture.Pixels.AsSpan((y * texture.Width + i * width + x) * 4), bytes);
                }
            }
            letters.Add(new(Dots[i].Character, new Sprite(texture, new Vector2(i * width, 0), new Vector2(width, height))));
        }
        return new Font(letters);
    }

    /// <summary>Six values round a middle.</summary>
    public sealed class Chart : UiGraphic
    {
        /// <summary>
        /// A share of 1 reaches the ellipse that fills the rectangle, 0 the middle. An empty array
        /// leaves the mesh without triangles.
        /// </summary>
        public float[] Shares { get; set; } = [];

        protected override void FillMesh(UiMesh mesh)
        {
            // The middle must be corner 0, because the triangles below all start from it. Its
            // position is set after the loop.
            mesh.AddCorner(Vector2.Zero, new Vector2(0.5f), Color);
            for (var i = 0; i < Shares.Length; i++)
            {
                // Sine goes to x and cosine to y, so the first value lies along positive y and the
                // next ones turn towards positive x.
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / Shares.Length);
                mesh.AddCorner(Rect.Centre + new Vector2(sin, cos) * Rect.Size / 2 * Shares[i], Vector2.Zero, Color);
            }
            mesh[0].Position = new Vector3(Rect.Centre, 0);
            // The remainder closes the fan: with six values, i = 5 gives the triangle 0, 6, 1.
            for (var i = 0; i < Shares.Length; i++) mesh.AddTriangle(0, i + 1, (i + 1) % Shares.Length + 1);
        }
    }

    /// <summary>A text that places its pictures, and finds its link, by the quads of its letters.</summary>
    public sealed class Linked : UiText, IPointerClick
    {
        /// <summary>
        /// Boxes of the link in the text's local space. FillMesh renews them and OnPointerClick
        /// reads them, so a click counts only after the mesh has been filled.
        /// </summary>
        private readonly List<(Vector2 Min, Vector2 Max)> boxes = [];
        private readonly List<UiImage> pictures = [];

        public int Clicks { get; private set; }

        /// <summary>
        /// FillMesh searches the result for this very colour tag, so the colour must be the same in
        /// both places.
        /// </summary>
        protected override string DrawnText => Text.Replace("<a>", "<color=#4D8FA6>").Replace("</a>", "</color>");

        public void OnPointerClick(PointerEvent e)
        {
            // Without a local point there is nothing to compare, and the click is dropped.
            if (Rect.LocalPoint(e.Position, e.PressCamera) is not { } at) return;
            if (boxes.Exists(b => at.X >= b.Min.X && at.Y >= b.Min.Y && at.X <= b.Max.X && at.Y <= b.Max.Y)) Clicks++;
        }

        protected override void FillMesh(UiMesh mesh)
        {
            base.FillMesh(mesh);
            var drawn = DrawnText;
            var number = 0;
            // The mesh holds four corners for each character of DrawnText, tags included, so the
            // character at index n starts at corner 4n. The base method must have filled the mesh
            // before.
            for (var at = drawn.IndexOf("<quad"); at >= 0; at = drawn.IndexOf("<quad", at + 1)) Show(mesh, at * 4, number++);
            var start = drawn.IndexOf("<color=") + "<color=#4D8FA6>".Length;
            // Covers the first link. Without one, the end index is -1 * 4, so the loop in
            // FindBoxes does not run and the boxes are just cleared.
            FindBoxes(mesh, start * 4, drawn.IndexOf("</color>") * 4);
        }

        private void Show(UiMesh mesh, int corner, int number)
        {
            // Numbers rise from 0 on each fill, so a picture is made the first time its number
            // comes up and only moved and resized later.
            if (number == pictures.Count)
            {
                var picture = InterfaceScene.AddBox(
                    Object, $"Picture {number}", 0, 0, 0, 0, TestScenes.Gold, InterfaceScene.Disc());
                picture.KeepsAspect = true;
                pictures.Add(picture);
            }
            // Corners 3 and 1 lie opposite each other and serve as the quad's lowest and highest
            // point.
            var (min, max) = (mesh[corner + 3].Position, mesh[corner + 1].Position);
            pictures[number].Object.LocalPosition = min;
            pictures[number].Rect.Size = new Vector2(max.X - min.X, max.Y - min.Y);
        }

        /// <summary>One box for each line.</summary>
        private void FindBoxes(UiMesh mesh, int from, int to)
        {
            boxes.Clear();
            for (var i = from; i < to; i++)
            {
                var place = new Vector2(mesh[i].Position.X, mesh[i].Position.Y);
                // A step of more than 1 to the left of the current box means that the link has
                // wrapped: a box begun at x 300 is followed by a new one when a corner lies at 0.
                if (boxes.Count == 0 || place.X < boxes[^1].Min.X - 1) boxes.Add((place, place));
                boxes[^1] = (Vector2.Min(boxes[^1].Min, place), Vector2.Max(boxes[^1].Max, place));
            }
        }
    }
}
