using System.Numerics;

namespace Engine.Tests.Ui;

public sealed class EventTests : UiTest
{
    private static readonly List<string> Heard = [];

    public EventTests() => Heard.Clear();

    [Fact]
    public void A_click_goes_to_the_nearest_ancestor_that_takes_it_unless_the_finger_left()
    {
        var panel = Add<Listener>("panel", 0, 0, 200, 200);
        panel.Object.Add<UiImage>();
        var label = Add<UiImage>("label", 0, 0, 100, 100, panel.Object);
        label.Color = Color.Clear;
        Tap(50, 50);
        Assert.Equal(["panel enter", "panel down", "panel up", "panel click"], Heard);

        Heard.Clear();
        Touch(50, 50);
        Touch(300, 50);
        Lift();
        Assert.Equal(["panel down", "panel exit", "panel up"], Heard);
    }

    [Fact]
    public void Transparent_images_block_and_switched_off_canvases_or_raycasters_let_through()
    {
        Add<UiImage>("below", 0, 0, 100, 100).Object.Add<Listener>();
        var mask = Add<Canvas>("mask", 0, 0, 100, 100);
        mask.HasOwnOrder = true;
        var raycaster = mask.Object.Add<UiRaycaster>();
        Add<UiImage>("clear", 0, 0, 100, 100, mask.Object).Color = Color.Clear;
        Tap(50, 50);
        Assert.Empty(Heard);
        Assert.Equal("clear", UiEvents.FindAt(new Vector2(50, 50))?.Name);

        raycaster.Enabled = false;
        Assert.Equal("below", UiEvents.FindAt(new Vector2(50, 50))?.Name);
        raycaster.Enabled = true;
        mask.SortingOrder = -1;
        Assert.Equal("below", UiEvents.FindAt(new Vector2(50, 50))?.Name);
        Canvas.ViewCamera!.Enabled = false;
        Assert.Null(UiEvents.FindAt(new Vector2(50, 50)));
    }

    [Fact]
    public void What_lies_outside_mask_camera_or_group_takes_no_touch()
    {
        var window = Add<UiRectMask>("window", 0, 0, 50, 50);
        var image = Add<UiImage>("image", 0, 0, 100, 100, window.Object);
        Assert.Equal("image", UiEvents.FindAt(new Vector2(40, 40))?.Name);
        Assert.Null(UiEvents.FindAt(new Vector2(60, 60)));

        image.Object.LocalPosition = image.Object.LocalPosition with { Z = 100000 };
        Assert.Null(UiEvents.FindAt(new Vector2(40, 40)));
        image.Object.LocalPosition = image.Object.LocalPosition with { Z = 0 };
        window.Object.Add<UiGroup>().TakesTouches = false;
        Assert.Null(UiEvents.FindAt(new Vector2(40, 40)));

        // A mask without a rectangle blocks nothing.
        var plain = new SceneObject("plain", Canvas.Object);
        plain.Add<UiMask>();
        Add<UiImage>("free", 0, 0, 10, 10, plain);
        Assert.Equal("free", UiEvents.FindAt(Screen.Size / 2 + new Vector2(5))?.Name);
    }

    [Fact]
    public void A_drag_begins_behind_the_threshold_takes_the_click_away_and_ends_in_a_drop()
    {
        var view = Add<Dragged>("view", 0, 0, 200, 200);
        view.Object.Add<UiImage>();
        Add<UiImage>("button", 0, 0, 100, 100, view.Object).Object.Add<Listener>();
        Add<UiImage>("target", 300, 0, 100, 100).Object.Add<Dropped>();
        Touch(50, 50);
        Touch(55, 50);
        Assert.DoesNotContain("begin", Heard);
        Touch(65, 50);
        Touch(350, 50);
        Lift();
        Assert.Equal(
            ["button enter", "button down", "begin", "button up", "drag 10", "button exit", "drag 285", "drop", "end"],
            Heard);
    }

    [Fact]
    public void An_error_in_one_handler_leaves_the_others_their_event()
    {
        var button = Add<UiImage>("button", 0, 0, 100, 100).Object.Add<UiButton>();
        button.Clicked += static () => throw new InvalidOperationException("broken");
        button.Clicked += static () => Heard.Add("clicked");
        button.Object.Add<Throwing>();
        button.Object.Add<Listener>();
        Tap(50, 50);
        Assert.Contains("clicked", Heard);
        Assert.Contains("button click", Heard);
        Assert.Equal(2, LoggedErrors.Count(e => e.Contains("broken")));
    }

    [Fact]
    public void A_panel_hears_that_the_mouse_left_though_the_button_under_it_is_gone()
    {
        var panel = Add<UiImage>("panel", 0, 0, 100, 100).Object.Add<Listener>();
        var button = Add<UiImage>("button", 0, 0, 50, 50, panel.Object);
        Input.MoveMouse(new Vector2(20, 20));
        StepFrames(1);
        button.Object.Destroy();
        Input.MoveMouse(new Vector2(500, 20));
        StepFrames(2);
        Assert.Equal(["panel enter", "panel exit"], Heard);
    }

    [Fact]
    public void The_mouse_hovers_and_scrolls_without_a_press()
    {
        var panel = Add<UiImage>("panel", 0, 0, 100, 100).Object.Add<Listener>();
        Input.MoveMouse(new Vector2(50, 50));
        StepFrames(1);
        Assert.True(UiEvents.IsPointerOverUi());
        Input.TurnWheel(new Vector2(0, 1));
        StepFrames(2);
        Input.MoveMouse(new Vector2(500, 50));
        StepFrames(1);
        Assert.False(UiEvents.IsPointerOverUi());
        Assert.Equal(["panel enter", "panel scroll 1", "panel exit"], Heard);
        panel.Object.Destroy();
    }

    private sealed class Listener : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp, IPointerClick, IScroll
    {
        public void OnPointerEnter(PointerEvent e) => Heard.Add($"{Object.Name} enter");

        public void OnPointerExit(PointerEvent e) => Heard.Add($"{Object.Name} exit");

        public void OnPointerDown(PointerEvent e) => Heard.Add($"{Object.Name} down");

        public void OnPointerUp(PointerEvent e) => Heard.Add($"{Object.Name} up");

        public void OnPointerClick(PointerEvent e) => Heard.Add($"{Object.Name} click");

        public void OnScroll(PointerEvent e) => Heard.Add($"{Object.Name} scroll {e.Scroll.Y}");
    }

    private sealed class Dragged : Component, IBeginDrag, IDrag, IEndDrag
    {
        public void OnBeginDrag(PointerEvent e) => Heard.Add("begin");

        public void OnDrag(PointerEvent e) => Heard.Add($"drag {e.Delta.X}");

        public void OnEndDrag(PointerEvent e) => Heard.Add("end");
    }

    private sealed class Dropped : Component, IDrop
    {
        public void OnDrop(PointerEvent e) => Heard.Add("drop");
    }

    private sealed class Throwing : Component, IPointerClick
    {
        public void OnPointerClick(PointerEvent e) => throw new InvalidOperationException("broken");
    }
}
