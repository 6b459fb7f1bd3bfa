using System.Numerics;

namespace Engine.Tests.Ui;

public sealed class EventTests : UiTest
{
    private static readonly List<string> Events = [];

    public EventTests() => Events.Clear();

    [Fact]
    public void A_click_goes_to_the_nearest_ancestor_that_takes_it_unless_the_finger_left_it()
    {
        var panel = Add<Listener>("panel", 0, 0, 200, 200);
        panel.Object.Add<UiImage>();
        var label = Add<UiImage>("label", 0, 0, 100, 100, panel.Object);
        label.Color = Color.Clear;
        Tap(50, 50);
        Assert.Equal(["panel enter", "panel down", "panel up", "panel click"], Events);

        Events.Clear();
        Touch(50, 50);
        Touch(300, 50);
        Lift();
        Assert.Equal(["panel down", "panel exit", "panel up"], Events);
    }

    [Fact]
    public void Transparent_images_block_touches_but_not_if_their_raycaster_or_camera_is_disabled()
    {
        Add<UiImage>("below", 0, 0, 100, 100).Object.Add<Listener>();
        var mask = Add<Canvas>("mask", 0, 0, 100, 100);
        mask.HasOwnOrder = true;
        var raycaster = mask.Object.Add<UiRaycaster>();
        Add<UiImage>("clear", 0, 0, 100, 100, mask.Object).Color = Color.Clear;
        Tap(50, 50);
        Assert.Empty(Events);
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
    public void Elements_outside_their_mask_or_the_camera_range_or_in_a_disabled_group_take_no_touch()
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
    public void A_drag_begins_beyond_a_threshold_cancels_the_click_and_ends_in_a_drop()
    {
        var view = Add<Dragged>("view", 0, 0, 200, 200);
        view.Object.Add<UiImage>();
        Add<UiImage>("button", 0, 0, 100, 100, view.Object).Object.Add<Listener>();
        Add<UiImage>("target", 300, 0, 100, 100).Object.Add<Dropped>();
        Touch(50, 50);
        Touch(55, 50);
        Assert.DoesNotContain("begin", Events);
        Touch(65, 50);
        Touch(350, 50);
        Lift();
        Assert.Equal(
            ["button enter", "button down", "begin", "button up", "drag 10", "button exit", "drag 285", "drop", "end"],
            Events);
    }

    [Fact]
    public void A_row_that_is_hidden_for_a_moment_hears_of_one_beginning_and_one_end_of_a_drag()
    {
        var row = Add<UiImage>("row", 0, 0, 200, 200).Object;
        row.Add<Dragged>();
        Touch(50, 50);
        row.Active = false;
        Touch(80, 50);
        row.Active = true;
        Touch(90, 50);
        row.Active = false;
        row.Active = true;
        Touch(100, 50);
        row.Active = false;
        Lift();
        Assert.Equal(["begin", "drag 10", "drag 10", "end"], Events);
    }

    [Fact]
    public void A_link_by_which_its_list_is_dragged_is_not_clicked()
    {
        var list = Add<Dragged>("list", 0, 0, 200, 200);
        list.Object.Add<Listener>();
        Add<UiImage>("link", 0, 0, 100, 100, list.Object).Object.Add<Throwing>();
        Touch(50, 50);
        Touch(80, 50);
        Lift();
        Assert.Equal(["list enter", "list down", "begin", "drag 30", "list up", "end"], Events);
        Assert.Empty(LoggedErrors);
    }

    [Fact]
    public void An_error_in_one_handler_does_not_keep_the_event_from_the_others()
    {
        var button = Add<UiImage>("button", 0, 0, 100, 100).Object.Add<UiButton>();
        button.Clicked += static () => throw new InvalidOperationException("broken");
        button.Clicked += static () => Events.Add("clicked");
        button.Object.Add<Throwing>();
        button.Object.Add<Listener>();
        Tap(50, 50);
        Assert.Contains("clicked", Events);
        Assert.Contains("button click", Events);
        Assert.Equal(2, LoggedErrors.Count(e => e.Contains("broken")));
    }

    [Fact]
    public void A_panel_gets_the_exit_event_even_if_its_button_under_the_mouse_was_destroyed()
    {
        var panel = Add<UiImage>("panel", 0, 0, 100, 100).Object.Add<Listener>();
        var button = Add<UiImage>("button", 0, 0, 50, 50, panel.Object);
        Input.MoveMouse(new Vector2(20, 20));
        StepFrames(1);
        button.Object.Destroy();
        Input.MoveMouse(new Vector2(500, 20));
        StepFrames(2);
        Assert.Equal(["panel enter", "panel exit"], Events);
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
        Assert.Equal(["panel enter", "panel scroll 1", "panel exit"], Events);
        panel.Object.Destroy();
    }

    private sealed class Listener : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp, IPointerClick, IScroll
    {
        public void OnPointerEnter(PointerEvent e) => Events.Add($"{Object.Name} enter");

        public void OnPointerExit(PointerEvent e) => Events.Add($"{Object.Name} exit");

        public void OnPointerDown(PointerEvent e) => Events.Add($"{Object.Name} down");

        public void OnPointerUp(PointerEvent e) => Events.Add($"{Object.Name} up");

        public void OnPointerClick(PointerEvent e) => Events.Add($"{Object.Name} click");

        public void OnScroll(PointerEvent e) => Events.Add($"{Object.Name} scroll {e.Scroll.Y}");
    }

    private sealed class Dragged : Component, IBeginDrag, IDrag, IEndDrag
    {
        public void OnBeginDrag(PointerEvent e) => Events.Add("begin");

        public void OnDrag(PointerEvent e) => Events.Add($"drag {e.Delta.X}");

        public void OnEndDrag(PointerEvent e) => Events.Add("end");
    }

    private sealed class Dropped : Component, IDrop
    {
        public void OnDrop(PointerEvent e)
        {
            Events.Add("drop");
            // Like a list that is filled anew without the thing that was dropped.
            e.Dragged!.Destroy();
        }
    }

    private sealed class Throwing : Component, IPointerClick
    {
        public void OnPointerClick(PointerEvent e) => throw new InvalidOperationException("broken");
    }
}
