/*
 * Checks ViewTree, which keeps the canvases of the interface in layers, and the numbers by which
 * panels are known. A layer or mask is fetched through a property that creates it when it is
 * missing, so the order of first use is free. The touch tests put named images on layers and ask
 * TouchedName which one lies on top. Other tests compare ModulePanelID with the scripts' own list,
 * follow the events that ask the scripts for a panel, and make sure that an idle frame costs no
 * layout, drawing or memory.
 */
using System.Text.RegularExpressions;

namespace Game.Tests;

public sealed class ViewTreeTests : InterfaceTest
{
    /// <summary>
    /// Holds name, getter, sorting order and depth of each layer. The getter is a function, so a
    /// layer is fetched while a test runs and not when the rows are collected.
    /// </summary>
    public static TheoryData<string, Func<SceneObject>, int, float> Layers => new()
    {
        { "MainUICanvas", () => ViewTree.MainUICanvas, 0, 0 },
        { "FirstUICanvas", () => ViewTree.FirstUICanvas, 10, 0 },
        { "SecondUICanvas", () => ViewTree.SecondUICanvas, 20, -500 },
        { "ThirdUICanvas", () => ViewTree.ThirdUICanvas, 30, -500 },
        { "AlertUICanvas", () => ViewTree.AlertUICanvas, 40, -500 },
        { "QuickTipsCanvas", () => ViewTree.QuickTipsCanvas!, 50, -500 },
        { "LoadingUICanvas", () => ViewTree.LoadingMaskCanvas, 60, -500 },
        { "SysAlertCanvas", () => ViewTree.SysAlertCanvas, 70, -500 },
        { "GuideUICanvas", () => ViewTree.GuideUICanvas, 30010, -500 },
        { "ImportantEntityUICanvas", () => ViewTree.ImportantEntityUICanvas, 30011, -500 },
    };

    [Theory]
    [MemberData(nameof(Layers))]
    public void A_layer_covers_the_screen_at_its_own_order(string name, Func<SceneObject> layer, int order, float depth)
    {
        var canvas = layer().Get<Canvas>()!;
        Assert.Same(layer(), canvas.Object);
        Assert.Equal((name, true, order), (canvas.Object.Name, canvas.HasOwnOrder, canvas.SortingOrder));
        Assert.Equal((Screen.Size, new Vector3(Middle, depth)), (canvas.Object.Rect!.Size, canvas.Object.Position));
    }

    /// <summary>The order in which the layers were created doesn't matter.</summary>
    [Fact]
    public void The_highest_layer_takes_the_touch()
    {
        // Reversed, the rows run from the highest order to the lowest, so hiding a layer must
        // bring the next one to light.
        var layers = Layers.Select(static row => ((string)row[0], ((Func<SceneObject>)row[1])())).Reverse().ToArray();
        foreach (var (name, layer) in layers) AddImage(layer, name + " panel");
        foreach (var (name, layer) in layers)
        {
            Assert.Equal(name + " panel", TouchedName());
            layer.Active = false;
        }
        Assert.Null(TouchedName());
    }

    [Fact]
    public void A_mask_blocks_touches_on_lower_layers_but_not_on_panels_of_its_own_layer()
    {
        AddImage(ViewTree.FirstUICanvas, "Panel");
        // The question starts hidden so that the mask can be tested on its own first.
        AddImage(ViewTree.AlertUICanvas, "Question").Object.Active = false;
        ViewTree.ShowAlertUIMask(false);
        Assert.Equal("Panel", TouchedName());
        Assert.Equal(new Color(0, 0, 0, 0.5f), ViewTree.AlertUIMask.Get<UiImage>()!.Color);
        ViewTree.ShowAlertUIMask(true);
        Assert.Equal("AlertUIMask", TouchedName());
        ViewTree.AlertUICanvas.Find("Question")!.Active = true;
        Assert.Equal("Question", TouchedName());

        ViewTree.AlertUICanvas.Find("Question")!.Active = false;
        ViewTree.SetClickMask(true);
        // A lower sibling index lies further back, so the click mask goes behind the alert mask
        // and gets the touch once that one is hidden. It takes touches although it is fully
        // transparent.
        Assert.Equal((0, 1), (ViewTree.ClickUIMask.SiblingIndex, ViewTree.AlertUIMask.SiblingIndex));
        ViewTree.ShowAlertUIMask(false);
        Assert.Equal(("ClickMask", 0f), (TouchedName(), ViewTree.ClickUIMask.Get<UiImage>()!.Color.A));
        // The quick tips have order 50 and the alerts 40, so this mask covers the click mask.
        ViewTree.ShowQuickTipsMask(true);
        Assert.Equal("Mask", TouchedName());
        ViewTree.Show(false);
        Assert.Null(TouchedName());
    }

    [Fact]
    public void Destroyed_layers_and_masks_are_created_again()
    {
        // Clears whatever may exist already, so that the canvas and the mask fetched next are new.
        ViewTree.ClearImportantEntityUI();
        var (canvas, mask) = (ViewTree.ImportantEntityUICanvas, ViewTree.ImportantEntityUIMask);
        ViewTree.ClearImportantEntityUI();
        Assert.Equal((true, true), (canvas.IsDestroyed, mask.IsDestroyed));
        Assert.Same(ViewTree.ImportantEntityUICanvas, ViewTree.ImportantEntityUIMask.Parent);
        // Destroys the whole canvas by way of its mask; both must come back, and the mask must
        // belong to the new canvas.
        ViewTree.FirstUIMask.Parent!.DestroyNow();
        Assert.Same(ViewTree.FirstUICanvas, ViewTree.FirstUIMask.Parent);
    }

    [Fact]
    public void Panels_are_requested_from_the_scripts_by_number()
    {
        var sent = new List<object?[]>();
        void Keep(string name, object? a, object? b, object? c) => sent.Add([name, a, b, c]);
        CoreDispatcher.AddEventListener<string, object?, object?, object?>(CoreDispatcher.DispatchToLuaEvent, Keep);
        ViewTree.ShowView(ModulePanelID.FIGHT_PAUSE_PANEL);
        ViewTree.CloseView(7);
        // The dispatcher is static and would keep the listener after the test. Removing works
        // because two delegates made from the same local function are equal.
        CoreDispatcher.RemoveEventListener<string, object?, object?, object?>(CoreDispatcher.DispatchToLuaEvent, Keep);
        // Just the event name and the panel's number are filled in; the two other arguments are
        // null.
        Assert.Equal([["WINDOW_EVENT_SHOW_WINDOW", 10022, null, null], ["WINDOW_EVENT_CLOSE_WINDOW", 7, null, null]], sent);
    }

    [Fact]
    public void No_two_panels_share_a_number()
    {
        var numbers = typeof(ModulePanelID).GetFields().Select(static field => (int)field.GetRawConstantValue()!).ToArray();
        int[] unused = [10007, 10061, 10062, 10063, 10064, 10084];
        // Distinct keeps the first of equal numbers, so the two sequences match only without
        // repeats.
        Assert.Equal(numbers.Distinct(), numbers);
        // Each number from 10000 to 10256 must belong to a panel, apart from the unused ones.
        // Numbers outside this range are allowed.
        Assert.Subset(numbers.ToHashSet(), Enumerable.Range(10000, 257).Except(unused).ToHashSet());
    }

    [Fact]
    public void Scripts_and_core_number_the_panels_alike()
    {
        var at = new DirectoryInfo(AppContext.BaseDirectory);
        while (!Directory.Exists(Path.Combine(at!.FullName, "content", "scripts"))) at = at.Parent;
        var named = Regex.Matches(
            File.ReadAllText(Path.Combine(at.FullName, "content/scripts/base/PanelIds.lua")), @"(\w+) = (\d+)");
        // Assert.All passes on an empty list, so a pattern that finds nothing would go unnoticed
        // without this line.
        Assert.NotEmpty(named);
        // Only the scripts' names are looked up: one that the core lacks gives null and fails,
        // while a panel known to the core alone passes.
        Assert.All(named, static id =>
            Assert.Equal(int.Parse(id.Groups[2].Value),
                typeof(ModulePanelID).GetField(id.Groups[1].Value)?.GetRawConstantValue()));
    }

    /// <summary>Counts how often its panel is laid out.</summary>
    public sealed class Counter : UiArranger
    {
        public int Layouts { get; private set; }

        public override bool PlacesChildren => true;

        /// <summary>
        /// Adds one for each call, and a call covers a single axis, so the number is good for
        /// comparing but is not a count of whole layouts.
        /// </summary>
        public override void Arrange(int axis) => Layouts++;
    }

    [Fact]
    public void An_unchanged_panel_is_neither_laid_out_nor_drawn_again()
    {
        ViewTree.ShowFirstUIMask(true);
        var panel = AddImage(ViewTree.FirstUICanvas, "Panel").Object;
        var counter = panel.Add<Counter>();
        for (var i = 0; i < 20; i++)
        {
            var button = AddImage(panel, "Button").Object.Add<UiButton>();
            new SceneObject("Text", button.Object).Add<UiText>().Text = $"按钮 {i}";
        }
        // The new panel needs some frames to settle before the counts are taken.
        StepFrames(5);
        var canvas = ViewTree.FirstUICanvas.Get<Canvas>()!;
        var (layouts, pictures) = (counter.Layouts, canvas.Drawing.Version);
        // Without this check, counts that never leave zero would pass the comparison below.
        Assert.True(layouts > 0 && pictures > 0);
        Assert.Equal(0, GarbageOf(static () => StepFrames(1)));
        Assert.Equal((layouts, pictures), (counter.Layouts, canvas.Drawing.Version));
    }
}
