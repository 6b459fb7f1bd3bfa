/*
 * Offers scenes for single widgets under names that begin with "widget-". Those listed in Shared
 * go through ShowPart, which opens a whole panel's scene and hides the other parts; the rest have
 * a Build method that Show hands a fresh window, save BuildFigure, which opens a town and makes
 * its own. The builders put their trees together from AddBox, AddPicture and AddText, the
 * scrolling ones from AddView, and cell handlers call AddCell for a new cell and Write to fill it.
 * Counts, sizes and handlers are set before reloadData, and the offset only after it.
 */
using CustomUI;
using Lui;

namespace Tours.Scenes;

/// <summary>Every widget alone: parts that are taken out of a panel, and widgets that are built here.</summary>
internal static class WidgetScenes
{
    private static readonly Color Words = Color.Parse("#F4EEDD"), Jade = Color.Parse("#3FA384"), Deep = Color.Parse("#0E131D");
    private static readonly string[] Names = ["青石镇", "渡口", "竹院", "茶摊", "码头", "石亭", "栈桥"];

    /// <summary>Widgets that panels have: the panel, its part that shows, and how much larger.</summary>
    private static readonly (string Panel, string Part, float Scale)[] Shared =
    [
        ("WidgetPanel", "Menu", 1.5f), ("WidgetPanel", "Words", 2), ("WidgetPanel", "Notice", 2), ("WidgetPanel", "Range", 2),
        ("WidgetPanel", "Number", 2), ("WidgetPanel", "Strip", 2), ("WidgetPanel", "Pages", 2), ("WidgetPanel", "Drop", 1.5f),
        ("RankPanel", "Table", 1), ("RolePanel", "Chart", 1.5f), ("RolePanel", "Traits", 1),
    ];

    /// <summary>
    /// The names come from the parts, so widget-pages and widget-pageview are different scenes;
    /// they must stay unique, or the table in TestScenes throws. The lambdas put all building off
    /// until a scene is opened.
    /// </summary>
    public static IEnumerable<KeyValuePair<string, Action>> Scenes =>
    [
        .. Shared.Select(static shared => KeyValuePair.Create("widget-" + shared.Part.ToLowerInvariant(),
            () => ShowPart(shared.Panel, shared.Part, shared.Scale))),
        new("widget-grid", static () => Show(BuildGrid)), new("widget-gridpages", static () => Show(BuildGridPages)),
        new("widget-pageview", static () => Show(BuildPages)), new("widget-list", static () => Show(BuildList)),
        new("widget-stick", static () => Show(BuildStick)), new("widget-letters", static () => Show(BuildLetters)),
        new("widget-guide", static () => Show(BuildGuide)), new("widget-window", static () => Show(BuildWindow)),
        new("widget-menuup", static () => Show(BuildMenuUp)), new("widget-codes", static () => Show(BuildCodes)),
        new("widget-polygon", static () => Show(BuildPolygon)), new("widget-figure", BuildFigure),
    ];

    /// <summary>
    /// The panel's name must be a key in TestScenes.All, and its scene must leave a Window under
    /// the panel with the named part in it.
    /// </summary>
    private static void ShowPart(string panel, string name, float scale)
    {
        TestScenes.All[panel]();
        var window = World.Find(panel + "/Window")!;
        // Range and Notice keep companions that stand beside them in the window, not beneath them.
        string[] parts = name switch { "Range" => [name, "TxtLow", "TxtHigh"], "Notice" => [name, "Paper"], _ => [name] };
        // With &= a kept child that the panel had hidden stays hidden.
        foreach (var child in window.Children) child.Active &= parts.Contains(child.Name);
        window.LocalScale = new Vector3(scale);
        var part = window.Find(name)!;
        part.Find("scroll")?.Active = true;
        // Measured after scaling, as that moves the part. If it lies at (500, 300) and the
        // screen's middle is (640, 360), the window shifts by (140, 60) and keeps its depth.
        var centre = part.PointToWorld(new Vector3(part.Rect!.Centre, 0));
        window.Position += new Vector3(Screen.Size / 2, centre.Z) - centre;
    }

    /// <summary>Opens the interface with a panel to fill.</summary>
    private static void Show(Action<SceneObject> build)
    {
        PanelScene.OpenRoot();
        build(AddPicture(ViewTree.FirstUICanvas, "Window", new(0, 0, 640, 480), "panel"));
    }

    private static void BuildGrid(SceneObject window)
    {
        var grid = AddView<LGridView>(window);
        (grid.cellsCount, grid.cols, grid.cellsSize) = (200, 4, new Vector2(140, 96));
        // A null cell asks for a new one; otherwise one is used again with other words.
        grid.onDataSourceAdapterHandler = (cell, index) => Write(cell ?? new LGridViewCell { node = AddCell(window) }, index);
        grid.reloadData();
        // 1040 is 10 rows of 96 and 80 units more, so the view cuts through a row.
        grid.setContentOffset(grid.getContentOffset() + new Vector2(0, 1040));
    }

    /// <summary>
    /// A page holds 4 * 3 = 12 cells, so 30 cells take three pages and the last has six empty
    /// places.
    /// </summary>
    private static void BuildGridPages(SceneObject window)
    {
        var pages = AddView<LGridPageView>(window);
        pages.direction = ScrollDirection.HORIZONTAL;
        (pages.cellsSize, pages.gridCellsSize) = (new Vector2(560, 400), new Vector2(140, 130));
        (pages.cols, pages.rows, pages.gridCellsCount) = (4, 3, 30);
        pages.onGridDataSourceAdapterHandler = (cell, index) =>
        {
            cell ??= new LGridPageViewCell { node = AddCell(window) };
            // Set both ways, since a cell hidden for an empty place, index below 0, may come back
            // for a filled one.
            cell.node!.Active = index >= 0;
            return Write(cell, index);
        };
        pages.reloadData();
        // 900 is one page of 560 and 340 more: the last 220 units of page two show beside the
        // first 340 of page three.
        pages.setContentOffset(new Vector2(-900, 0));
    }

    private static void BuildPages(SceneObject window)
    {
        var pages = AddView<LPageView>(window);
        (pages.cellsCount, pages.cellsSize) = (5, new Vector2(560, 400));
        pages.onDataSourceAdapterHandler = (cell, index) => Write(cell ?? new LTableViewCell { node = AddCell(window) }, index);
        pages.reloadData();
        pages.setContentOffset(new Vector2(-740, 0));
    }

    private static void BuildList(SceneObject window) => AddView<LListView>(window);

    private static void BuildStick(SceneObject window)
    {
        var stick = AddPicture(window, "Stick", new(0, 20, 256, 256), "stick_base").Add<LControlView>();
        stick.joyStick = AddPicture(stick.Object, "Knob", new(0, 0, 112, 112), "stick");
        var said = AddText(window, new(0, -190, 500, 40), "拉一拉");
        stick.onControlHandler = (x, y) => said.Text = $"{x:F1}  {y:F1}";
        var button = AddPicture(window, "Hold", new(220, 180, 120, 56), "button_jade").Add<LButton>();
        AddText(button.Object, new(0, 0, 120, 56), "按住");
        button.onLongClickHandler = () => said.Text = "按了半秒";
    }

    private static void BuildLetters(SceneObject window)
    {
        var letters = new SceneObject("Letters", window).Add<UiRect>().Object.Add<LLabelAtlas>();
        letters.Object.LocalPosition = new Vector3(-80, 0, 0);
        (letters.path, letters.text) = ("lantern", "12:341");
        var frames = AddPicture(window, "Frames", new(0, -140, 96, 96), "lantern").Add<LFrameAnimation>();
        (frames.path, frames.fps, frames.isPlayOnwake) = ("lantern", 8, true);
    }

    private static void BuildGuide(SceneObject window)
    {
        var target = AddPicture(window, "BtnGo", new(120, -100, 208, 56), "button_jade");
        AddText(target, new(0, 0, 208, 56), "去见镇长");
        var layer = UtilsForUI.AddPanel(ViewTree.FirstUICanvas, new SceneObject("Guide").Add<UiRect>().Object)!;
        var guide = layer.Add<LGuideLayer>();
        // The order counts: band 0 becomes panel_guide_sub1 and band 3 panel_guide_sub4, so a
        // pivot moved in this list goes to another band. Only pivot and colour are set here.
        var bands = Array.ConvertAll<Vector2, SceneObject>([new(0, 1), new(1, 0.5f), Vector2.Zero, new(0, 0.5f)], pivot =>
        {
            var band = new SceneObject("Band", layer).Add<UiImage>();
            (band.Rect.Pivot, band.Color) = (pivot, Deep with { A = 0.7f });
            return band.Object;
        });
        (guide.panel_guide_sub1, guide.panel_guide_sub2) = (bands[0], bands[1]);
        (guide.panel_guide_sub3, guide.panel_guide_sub4) = (bands[2], bands[3]);
        guide.btn_target = target;
    }

    private static void BuildWindow(SceneObject window)
    {
        var canvas = new SceneObject("Canvas", window);
        canvas.Add<UiRect>().Size = new Vector2(640, 480);
        var manager = new SceneObject("Windows").Add<LWindowManager>();
        manager.runWindow("window", WindowHierarchy.Message, []);
    }

    private static void BuildMenuUp(SceneObject window)
    {
        var root = AddPicture(window, "Places", new(0, -160, 208, 56), "button_quiet");
        AddText(root, new(0, 0, 208, 56), "去哪儿");
        AddPicture(root, "Sign", new(80, 0, 24, 24), "arrow_up");
        // The button is 56 high, so 32 above its middle leaves a gap of 4. With its pivot at the
        // lower edge the mask reaches upwards; 272 is room for four items of 64 with a spacing of
        // 4.
        var mask = AddBox(root, "Mask", new(0, 32, 208, 272));
        mask.Rect!.Pivot = new Vector2(0.5f, 0);
        mask.Add<UiRectMask>();
        // Starts without height and grows with its items through the size fitter, upwards from its
        // fixed lower edge: three items need 3 * 64 + 2 * 4 = 200.
        var column = AddBox(mask, "SubMenus", new(0, 0, 208, 0));
        (column.Rect!.AnchorMin, column.Rect.AnchorMax, column.Rect.Pivot) = (new(0.5f, 0), new(0.5f, 0), new(0.5f, 0));
        column.Add<UiVerticalLayout>().Spacing = 4;
        column.Add<UiSizeFitter>().Height = SizeFit.Preferred;
        var item = AddPicture(column, "Pivot", new(0, 0, 208, 64), "tab");
        AddText(item, new(0, 0, 208, 64), "").Object.Name = "Text";
        var menu = root.Add<SmartMenuUp>();
        menu.SubMenuHeight = 64;
        foreach (var name in Names.Take(3)) menu.AddSubMenu(name);
        // Taps the button after a tenth of a second, when this method has returned and the entries
        // are in place.
        menu.CallAfter(0.1f, () => Input.Tap(new Vector2(root.Position.X, root.Position.Y)));
    }

    private static void BuildCodes(SceneObject window)
    {
        Arena.ImportTables();
        // Walks the enum by its numbers, so its values must run on without gaps; each step goes
        // 140 down, which leaves 20 between boxes of 120.
        for (var align = TextAlign.TEXT_TOP; align <= TextAlign.TEXT_BOTTOM; align++)
        {
            var text = AddBox(window, "Codes", new(0, 140 - 140 * (int)align, 560, 120)).Add<PicText>();
            (text.Text, text.FontSize, text.Color, text.textAlign) = ("莲花灯一盏f1;五十，写上心愿放进湖里，漂到石亭的人另有谢礼f1;f1;", 20, Words, align);
        }
    }

    private static void BuildPolygon(SceneObject window)
    {
        var said = AddText(window, new(0, -190, 500, 40), "只有菱形里能点");
        // Only the picture: a square of 240 on its corner, scaled by 0.7, is 240 * 1.414 * 0.7 =
        // 238 across, close to the 240 of the polygon laid over it.
        var lozenge = AddBox(window, "Lozenge", new(0, 20, 240, 240));
        (lozenge.Angles, lozenge.LocalScale) = (new Vector3(0, 0, 45), new Vector3(0.7f));
        lozenge.Add<UiImage>().Color = Jade;
        var area = AddBox(window, "Area", new(0, 20, 240, 240));
        // Corners count from the middle of the box. A tap at (100, 100) is in the box but outside
        // the lozenge, where |x| + |y| is at most 120.
        area.Add<PolygonArea>().Corners = [new(0, 120), new(120, 0), new(0, -120), new(-120, 0)];
        area.Add<PolygonImage>().Color = Deep with { A = 0.3f };
        area.Add<UiButton>().Clicked = () => said.Text = "点到了";
    }

    /// <summary>
    /// A figure that a finger turns and sparks between two layers of the panel; the scroll view's mask cuts both.
    /// </summary>
    private static void BuildFigure()
    {
        Arena.OpenTown(new Vector3(0, 0, 6));
        var window = AddPicture(ViewTree.FirstUICanvas, "Window", new(0, 0, 640, 480), "panel");
        var view = AddBox(window, "View", new(0, 0, 400, 320));
        view.Add<UiImage>().Color = Deep;
        view.Add<UiRectMask>();
        var content = AddBox(view, "Content", new(0, 0, 400, 320));
        view.Add<UiScrollView>().Content = content.Rect;

        var figure = PanelScene.Copy("ModulePanel/RolePanel").Find("Window/Hero")!.Copy(content);
        (figure.Name, figure.LocalPosition) = ("Figure", new Vector3(-80, -190, 0));
        var (stage, stand) = (figure.Find("Stage")!, figure.Find("Stage/Stand")!);
        var picture = figure.Find("Picture")!.Get<UiRawImage>()!;
        var middle = new Vector3(Screen.Size / 2, 0);
        // The figure's own camera draws into this texture, as large as the screen, and the picture
        // shows it over the whole screen; so the view's mask can cut the figure like any other
        // picture.
        var target = TextureManager.Instance.CreateRenderTexture(Screen.PixelWidth, Screen.PixelHeight);
        (picture.Picture, picture.Rect.Size, picture.Enabled) = (target, Screen.Size, true);
        picture.Object.Position = middle;
        (stage.Position, stage.Angles) = (new Vector3(0, 5000, 0), new Vector3(8, 0, 0));
        // HalfHeight is Screen.Height / 400, so 200 screen units make one unit of the stage. The
        // stand's offset is divided by 200 for that reason: a figure 100 to the right of the
        // middle stands 0.5 to the right.
        var camera = stage.Get<Camera>()!;
        const int Figures = 19;
        (camera.LayerMask, camera.HalfHeight) = (1 << Figures | 1 << 4, Screen.Height / 400);
        (camera.Target, camera.Enabled) = (target, true);
        (stand.Layer, stand.LocalPosition) = (Figures, (figure.Position - middle) / 200 + new Vector3(0, 0, 10));
        UIModelManager.Instance.ShowModel(new UIModelData
        {
            key = "figure",
            parent = stand,
            lookDataForLua = new LookDataForLua
            {
                modelId = 1001,
                bodySkinId = 1001,
                bodyMatId = 1001,
                weaponSkinId = 1103,
                weaponMatId = 1001,
            },
        });

        var over = AddPicture(content, "Over", new(110, -60, 140, 56), "button_jade");
        var canvas = over.Add<Canvas>();
        // The sparks take order + 1 and this button order + 2, so they pass behind it.
        var order = (int)ViewLayers.FirstBaseLayer;
        (canvas.HasOwnOrder, canvas.SortingOrder) = (true, order + 2);
        AddText(over, new(0, 0, 140, 56), "在光前面");
        // Stays inactive until order and adapter are in place, so that the emitter starts fully
        // set up.
        var sparks = new SceneObject("Sparks", content) { Active = false, Layer = content.Layer };
        (sparks.Angles, sparks.LocalScale) = (new Vector3(-90, 0, 0), new Vector3(60));
        sparks.LocalPosition = new Vector3(110, -150, 0);
        var emitter = sparks.Add<ParticleEmitter>();
        emitter.SharedMaterial = new Material(Shader.BuiltIn("Glow")) { MainTexture = EffectScene.MakeDot() };
        (emitter.Rate, emitter.StartSize, emitter.StartSpeed, emitter.Life) = (120, 0.4f, new Spread(2, 5), 1.6f);
        emitter.ColorOverLife = new ColorRamp(TestScenes.Gold, new Color(0.85f, 0.3f, 0.1f, 0));
        sparks.Add<UIDepth>().order = order + 1;
        sparks.Add<UIEffectAddapter>();
        sparks.Active = true;
    }

    /// <summary>A view over most of the panel, and what moves in it.</summary>
    private static T AddView<T>(SceneObject window) where T : LScrollView, new()
    {
        var view = AddBox(window, "View", new(0, 0, 560, 400));
        view.Add<UiImage>().Color = Deep with { A = 0.5f };
        view.Add<UiRectMask>();
        var list = view.Add<T>();
        list.container = AddBox(view, "Container", new(0, 0, 560, 400));
        // The list has moved the pivots of view and container to their lower left corners.
        view.LocalPosition = new Vector3(-280, -200, 0);
        return list;
    }

    private static SceneObject AddCell(SceneObject window)
    {
        var cell = new SceneObject("Cell", window) { Layer = window.Layer };
        cell.Add<UiImage>().Color = default;
        // Back is stretched to the cell and 8 smaller, 4 on each side, so it follows whatever size
        // the cell gets.
        var back = AddPicture(cell, "Back", default, "cell");
        (back.Rect!.AnchorMin, back.Rect.AnchorMax, back.Rect.SizeOffset) = (Vector2.Zero, Vector2.One, new Vector2(-8));
        AddText(back, new(0, 0, 120, 40), "").Object.Name = "Text";
        return cell;
    }

    /// <summary>
    /// Expects the tree that AddCell makes. Names repeat after seven: index 7 gives the number 8
    /// and the first name again, and an index below 0 gives no words. Returns the cell so that a
    /// handler can pass it straight on.
    /// </summary>
    private static T Write<T>(T cell, int index) where T : LTableViewCell
    {
        cell.node!.Find("Back/Text")!.Get<UiText>()!.Text = index < 0 ? "" : $"{index + 1} {Names[index % Names.Length]}";
        return cell;
    }

    /// <summary>
    /// Anchors and pivot stay as UiRect sets them. The layer is taken from the parent, since a
    /// camera's mask could leave out a box on another layer.
    /// </summary>
    private static SceneObject AddBox(SceneObject parent, string name, Vector4 place)
    {
        var box = new SceneObject(name, parent) { Layer = parent.Layer };
        var rect = box.Add<UiRect>();
        (rect.AnchoredPosition, rect.SizeOffset) = (new Vector2(place.X, place.Y), new Vector2(place.Z, place.W));
        return box;
    }

    private static SceneObject AddPicture(SceneObject parent, string name, Vector4 place, string sprite)
    {
        var box = AddBox(parent, name, place);
        var image = box.Add<UiImage>();
        var atlas = ResourceManager.Instance.GetAssetName(AssetType.UISprite, sprite == "lantern" ? "emoji" : "common");
        // The sprite is set by a callback, so callers must not count on it being there when this
        // method returns.
        ResourceManager.Instance.LoadSprite<Sprite>(atlas, sprite, loaded => image.Sprite = loaded);
        if (!sprite.StartsWith("stick")) image.Mode = ImageMode.Sliced;
        return box;
    }

    private static UiText AddText(SceneObject parent, Vector4 place, string words)
    {
        var text = AddBox(parent, "Text", place).Add<UiText>();
        (text.Text, text.FontSize, text.Alignment, text.Color, text.TakesTouches) = (words, 20, Alignment.Centre, Words, false);
        return text;
    }
}
