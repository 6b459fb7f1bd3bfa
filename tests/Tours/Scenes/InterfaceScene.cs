/*
 * Lays out one test screen of interface elements on a single canvas. `Build` adds ground, camera
 * and canvas, then gives a panel each to texts, controls, a scrolled list and masks, and puts a
 * notice above them. The group methods make their parts through `AddBox` and `AddText`, which both
 * rest on `Place`, so the coordinates passed to them count from the parent's lower left corner.
 * Sprites are drawn in code by `Draw` on first use and then shared through static fields.
 */
namespace Tours.Scenes;

/// <summary>
/// A panel of every kind of interface element, a list of a thousand rows, and a canvas that lies over the others.
/// </summary>
internal static class InterfaceScene
{
    private static readonly Color Panel = Color.Parse("#1B2230E0");
    private static readonly Color Text = Color.Parse("#F4EEDD");
    private static readonly Color Jade = Color.Parse("#3FA384");
    private static readonly Color Warning = Color.Parse("#C8553D");

    private static Sprite? rounded;
    private static Sprite? disc;
    private static Sprite? frame;

    public static void Build()
    {
        TestScenes.AddGround();
        TestScenes.AddCamera(Vector3.Zero);
        var canvas = TestScenes.AddCanvas();
        canvas.Object.Add<UiRaycaster>();

        // The panels keep gaps of 32 units: "Texts" starts at 406 because "Controls" ends at 32 +
        // 342 = 374, and both columns on the right reach the same top, 32 + 686 = 718.
        BuildTexts(AddPanel(canvas.Object, "Texts", 32, 406, 600, 312));
        BuildControls(AddPanel(canvas.Object, "Controls", 32, 32, 600, 342));
        BuildList(AddPanel(canvas.Object, "List", 664, 32, 320, 686));
        BuildMasks(AddPanel(canvas.Object, "Masks", 1016, 32, 286, 686));
        BuildNotice(canvas.Object);
        // Would cover everything, but lies too far away to be drawn.
        var parked = AddBox(canvas.Object, "Parked", 0, 0, Screen.Width, Screen.Height, Warning);
        parked.Object.LocalPosition = parked.Object.LocalPosition with { Z = 100000 };
    }

    private static void BuildTexts(SceneObject panel)
    {
        AddText(panel, "Title", "青石镇 · 湖畔", 24, 252, 552, 48, 32).Color = TestScenes.Gold;
        AddText(panel, "Body", "灯笼沿着<color=#D9512C>石阶</color>一路亮到<color=#4D8FA6>水边</color>，柳枝垂进湖里。"
            + "The stone lion guards the <b>bamboo court</b>; <i>few come back</i> without a scratch.", 24, 132, 552, 112, 24);
        var outlined = AddText(panel, "Outlined", "描边 Outline 12345", 24, 80, 280, 48, 32);
        outlined.Object.Add<UiOutline>().Color = Warning;
        outlined.Color = TestScenes.Gold;
        var shaded = AddText(panel, "Shaded", "<size=48>大</size>小<size=20>字</size> 阴影", 320, 72, 256, 56, 32);
        shaded.Object.Add<UiShadow>().Offset = new Vector2(2, -2);
        shaded.Alignment = Alignment.Right;
        AddText(panel, "Small", "细小的字也要清楚：等级 68　战力 1,204,553　体力 96 / 120", 24, 24, 552, 32, 20);
    }

    private static void BuildControls(SceneObject panel)
    {
        var field = AddBox(panel, "Field", 24, 262, 360, 48, Color.Parse("#0E131DFF")).Object.Add<UiInputField>();
        field.Label = AddText(field.Object, "Text", "", 16, 0, 328, 48, 24);
        field.Placeholder = AddText(field.Object, "Hint", "说点什么……", 16, 0, 328, 48, 24);
        field.Placeholder.Color = Text with { A = 0.4f };
        // The cast is needed because `Placeholder` is declared as a type without `Alignment`. Hint
        // and typed text share one rectangle and one alignment, so they start at the same place.
        field.Label.Alignment = ((UiText)field.Placeholder).Alignment = Alignment.Left;

        AddButton(panel, "Send", "发送", 400, 262, Jade);
        AddButton(panel, "Leave", "离开", 400, 198, Warning);
        AddButton(panel, "Off", "不可用", 400, 134, Jade).IsInteractive = false;

        var slider = AddBox(panel, "Slider", 24, 214, 360, 16, Color.Parse("#0E131DFF")).Object.Add<UiSlider>();
        // The zero size is a placeholder that `Stretch` replaces with the size of the slider.
        slider.Fill = Stretch(AddBox(slider.Object, "Fill", 0, 0, 0, 0, TestScenes.Gold));
        slider.Handle = AddBox(slider.Object, "Handle", 0, 0, 28, 28, Text, Disc()).Rect;
        slider.Handle.Pivot = new Vector2(0.5f);
        // Both anchors meet at the middle of the left end, so the handle keeps its 28 by 28 units
        // and stands centred on the 16 units high track.
        slider.Handle.AnchorMin = slider.Handle.AnchorMax = new Vector2(0, 0.5f);
        slider.Value = 0.6f;

        for (var i = 0; i < 2; i++)
        {
            // Toggles stand at x = 24 and 204, their labels 12 units behind the box at 68 and 248.
            // The first is on and the second off, so both states are seen.
            var toggle = AddBox(panel, $"Toggle {i}", 24 + i * 180, 150, 32, 32, Color.Parse("#0E131DFF")).Object.Add<UiToggle>();
            toggle.Mark = AddBox(toggle.Object, "Mark", 8, 8, 16, 16, TestScenes.Gold);
            toggle.IsOn = i == 0;
            AddText(panel, $"Label {i}", i == 0 ? "音乐" : "音效", 68 + i * 180, 150, 100, 32, 24).Alignment = Alignment.Left;
        }

        var drop = AddBox(panel, "Choice", 24, 80, 360, 48, Color.Parse("#0E131DFF")).Object.Add<UiDropDown>();
        drop.Caption = AddText(drop.Object, "Caption", "", 16, 0, 300, 48, 24);
        drop.Caption.Alignment = Alignment.Left;
        AddText(drop.Object, "Arrow", "▼", 316, 0, 32, 48, 20).Alignment = Alignment.Centre;
        drop.Options = [new("青石镇"), new("竹林"), new("石狮庭院")];
        // Opens upwards, 4 units above the box of 48. Its height of 144 has room for the three
        // options at 48 each, and the item at y = 96 fills the topmost place.
        drop.Template = AddBox(drop.Object, "Template", 0, 52, 360, 144, Color.Parse("#263044FF")).Rect;
        var item = AddBox(drop.Template.Object, "Item", 0, 96, 360, 48, Color.Parse("#263044FF")).Object.Add<UiToggle>();
        item.Mark = AddBox(item.Object, "Mark", 6, 16, 4, 16, TestScenes.Gold);
        AddText(item.Object, "Label", "", 16, 0, 300, 48, 24).Alignment = Alignment.Left;
        // The component was added before it had a caption, options or a template. Switching it off
        // and on enables it once more now that they are assigned, so this must stay after them.
        drop.Enabled = false;
        drop.Enabled = true;

        for (var i = 0; i < 3; i++)
        {
            var color = i == 1 ? TestScenes.Lantern : TestScenes.Water;
            // The three discs stand 64 units apart and are filled to 0.35, 0.65 and 0.95.
            var cooldown = AddBox(panel, $"Skill {i}", 24 + i * 64, 16, 48, 48, color, Disc());
            (cooldown.Mode, cooldown.Fill, cooldown.FillAmount) = (ImageMode.Filled, FillKind.Radial, 0.35f + i * 0.3f);
        }
        // `AddBox` takes a missing sprite to mean the rounded one, so a bar without a sprite has
        // to clear it afterwards.
        var bar = AddBox(panel, "Bar", 232, 32, 344, 16, Jade);
        (bar.Sprite, bar.Mode, bar.Fill, bar.FillAmount) = (null, ImageMode.Filled, FillKind.Horizontal, 0.7f);
    }

    private static void BuildList(SceneObject panel)
    {
        var view = AddBox(panel, "Rows", 16, 16, 272, 654, Color.Clear).Object.Add<UiScrollView>();
        view.Object.Add<UiRectMask>();
        view.ScrollsAcross = false;
        // Hangs from the view's top edge, as wide as the view, and grows downwards. The offset of
        // 100 starts the list already scrolled: rows are 64 units apart, so row 1 is out of sight
        // and row 2, from 64 to 120, is cut.
        var content = new SceneObject("Content", view.Object).Add<UiRect>();
        (content.AnchorMin, content.AnchorMax, content.Pivot) = (Vector2.UnitY, Vector2.One, Vector2.UnitY);
        (content.AnchoredPosition, content.SizeOffset) = (new Vector2(0, 100), new Vector2(0, 0));
        var rows = content.Object.Add<UiVerticalLayout>();
        (rows.Spacing, rows.SetsWidths, rows.StretchesWidths) = (8, true, true);
        // The height set above is zero; the fitter takes it from the layout. A thousand rows of 56
        // with 999 gaps of 8 make 63,992 units.
        content.Object.Add<UiSizeFitter>().Height = SizeFit.Preferred;
        for (var i = 1; i <= 1000; i++)
        {
            // Position and width are left to the layout. Every row is a real object with a text of
            // its own, none is reused while scrolling.
            var row = AddBox(content.Object, $"{i}", 0, 0, 272, 56, Color.Parse(i % 2 == 0 ? "#263044FF" : "#2E3A52FF"));
            var name = $"第 {i} 名　<color=#D9B66A>{1_000_000 / i}</color>";
            AddText(row.Object, "Name", name, 16, 0, 240, 56, 24).Alignment = Alignment.Left;
        }
        view.Content = content;
        var bar = AddBox(panel, "Bar", 296, 16, 8, 654, Color.Parse("#0E131DFF")).Object.Add<UiScrollBar>();
        bar.IsVertical = true;
        bar.Handle = Stretch(AddBox(bar.Object, "Handle", 0, 0, 0, 0, TestScenes.Gold));
        view.VerticalBar = bar;
    }

    private static void BuildMasks(SceneObject panel)
    {
        AddText(panel, "Title", "遮罩", 24, 638, 238, 32, 24).Color = TestScenes.Gold;
        var window = AddBox(panel, "Window", 43, 440, 200, 180, Color.Parse("#0E131DFF"));
        window.Object.Add<UiRectMask>();
        // Reaches to 220 and 210 in a window of 200 by 180, so it would be cut even unturned. It
        // turns about its lower left corner, the pivot that `Place` sets.
        var turned = AddBox(window.Object, "Turned", 60, 50, 160, 160, Jade);
        turned.Object.LocalAngles = new Vector3(0, 0, 30);
        AddText(turned.Object, "Text", "斜着的字被裁掉", 0, 40, 160, 80, 24);

        var round = AddBox(panel, "Round", 43, 200, 200, 200, TestScenes.Water, Disc());
        round.Object.Add<UiMask>();
        // The stripes are as wide as the disc's square, so their ends show whether the round mask
        // cuts them. The last one ends at 4 * 44 + 20 = 196.
        for (var i = 0; i < 5; i++) AddBox(round.Object, $"Stripe {i}", 0, i * 44, 200, 20, TestScenes.Gold);
        // A mask inside a mask: the text below must stay within both discs.
        var inner = AddBox(round.Object, "Inner", 50, 50, 100, 100, TestScenes.Lantern, Disc());
        inner.Object.Add<UiMask>();
        AddText(inner.Object, "Text", "石狮镇守庭院", 0, 0, 100, 100, 32);

        var faded = AddBox(panel, "Faded", 43, 80, 200, 80, Jade);
        AddText(faded.Object, "Text", "半透明", 0, 0, 200, 80, 32).Alignment = Alignment.Centre;
        faded.Object.Add<UiGroup>().Alpha = 0.4f;
    }

    /// <summary>Stands first in the hierarchy and is drawn last all the same.</summary>
    private static void BuildNotice(SceneObject root)
    {
        // Overlaps the panels "Texts", "Controls" and "List" at their edges, so a wrong order of
        // drawing is visible. Its own canvas with its own order has to outweigh the first place
        // among the siblings.
        var notice = AddBox(root, "Notice", 540, 340, 200, 72, Warning);
        notice.Object.SiblingIndex = 0;
        var canvas = notice.Object.Add<Canvas>();
        (canvas.HasOwnOrder, canvas.SortingOrder) = (true, 50);
        AddText(notice.Object, "Text", "最上一层", 0, 0, 200, 72, 32).Alignment = Alignment.Centre;
    }

    public static SceneObject AddPanel(SceneObject root, string name, float x, float y, float width, float height)
    {
        var panel = AddBox(root, name, x, y, width, height, Panel);
        // The border of 9 holds the corner radius of 8 and one pixel more, so corners keep their
        // shape and the middle 6 pixels stretch.
        frame ??= new Sprite(Draw(24, 8, 1)) { Border = new Vector4(9) };
        // Passing a sprite makes `AddBox` choose `Simple`, hence the mode is set again below. The
        // line covers the whole panel and must let touches through.
        var line = AddBox(panel.Object, "Line", 0, 0, width, height, TestScenes.Gold, frame);
        (line.Mode, line.FillsMiddle, line.TakesTouches) = (ImageMode.Sliced, false, false);
        return panel.Object;
    }

    private static UiButton AddButton(SceneObject parent, string name, string caption, float x, float y, Color color)
    {
        var button = AddBox(parent, name, x, y, 176, 48, color).Object.Add<UiButton>();
        AddText(button.Object, "Text", caption, 0, 0, 176, 48, 24).Alignment = Alignment.Centre;
        return button;
    }

    /// <summary>
    /// Without a sprite the box is rounded and sliced, so it suits any size; a given sprite is
    /// stretched as a whole. Callers that want another mode set it on the result.
    /// </summary>
    public static UiImage AddBox(
        SceneObject parent, string name, float x, float y, float width, float height, Color color, Sprite? sprite = null)
    {
        var image = Place(parent, name, x, y, width, height).Add<UiImage>();
        (image.Color, image.Sprite) = (color, sprite ?? Rounded());
        image.Mode = sprite is null ? ImageMode.Sliced : ImageMode.Simple;
        return image;
    }

    /// <summary>
    /// Texts take no touches, so a caption does not catch those meant for its button.
    /// </summary>
    public static UiText AddText(
        SceneObject parent, string name, string content, float x, float y, float width, float height, int size)
    {
        var text = Place(parent, name, x, y, width, height).Add<UiText>();
        (text.Text, text.FontSize, text.Color, text.TakesTouches) = (content, size, Text, false);
        return text;
    }

    /// <summary>
    /// With both anchors in one point, `SizeOffset` is the full size and `AnchoredPosition` the
    /// distance from the parent's lower left corner.
    /// </summary>
    public static SceneObject Place(SceneObject parent, string name, float x, float y, float width, float height)
    {
        var rect = new SceneObject(name, parent).Add<UiRect>();
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (Vector2.Zero, Vector2.Zero, Vector2.Zero);
        (rect.SizeOffset, rect.AnchoredPosition) = (new Vector2(width, height), new Vector2(x, y));
        return rect.Object;
    }

    private static UiRect Stretch(UiImage image)
    {
        image.Rect.Fill();
        return image.Rect;
    }

    /// <summary>A white square with corners of 8 units, to be sliced.</summary>
    private static Sprite Rounded() => rounded ??= new Sprite(Draw(24, 8)) { Border = new Vector4(9) };

    public static Sprite Disc() => disc ??= new Sprite(Draw(128, 64));

    /// <summary>
    /// A white square with round corners, or a disc if `radius` is half the size; `edge` leaves only an outline.
    /// </summary>
    private static Texture Draw(int size, float radius, float edge = float.PositiveInfinity)
    {
        var pixels = new byte[size * size * 4];
        for (var y = 0; y < size; y++)
        {
            for (var x = 0; x < size; x++)
            {
                // Distance of the pixel's centre from the middle. `Math.Abs` folds the four
                // quarters into one, so one corner is computed for all.
                var from = new Vector2(Math.Abs(x + 0.5f - size / 2f), Math.Abs(y + 0.5f - size / 2f));
                var corner = from - new Vector2(size / 2f - radius);
                // How far the pixel lies inside the edge, negative outside. The round distance
                // counts where both parts are positive, within the corner's square. For size 24
                // and radius 8, pixel (0, 0) gives 8 - 10.6 = -2.6, and (0, 12) gives 8 - 7.5 =
                // 0.5.
                var depth = radius - (corner.X > 0 && corner.Y > 0 ? corner.Length() : Math.Max(corner.X, corner.Y));
                // White even where transparent, so smooth filtering brings no dark fringe to the
                // edges.
                pixels.AsSpan((y * size + x) * 4, 3).Fill(255);
                // Half a pixel is added on either side to soften the edge. With an edge of 1, a
                // depth of 0.5 gives full alpha and 1.5 gives none: a line one pixel wide.
                pixels[(y * size + x) * 4 + 3] = (byte)(255 * Math.Clamp(Math.Min(depth + 0.5f, edge - depth + 0.5f), 0, 1));
            }
        }
        return new Texture(size, size, pixels) { Filter = TextureFilter.Smooth };
    }
}
