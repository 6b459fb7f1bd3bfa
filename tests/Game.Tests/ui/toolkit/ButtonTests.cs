/*
 * Runs touches, drags and Lua scripts against small widgets and checks what they report and how
 * they look afterwards. Each test starts with a square box named target, which scripts reach as a
 * global of that name, and with a clock under the test's control. Hold puts a finger on the middle
 * of target and runs frames, Input.Lift takes it away, and further frames let the widgets react
 * before the assertions. Step moves the clock along with the frames while StepFrames alone leaves
 * it standing, so timed presses need Step. Script listeners made with writer record their calls as
 * text, which TakeCalls returns.
 */
using Lui;
using UIExtend;

namespace Game.Tests.Ui;

/// <summary>Buttons, a joystick and other small widgets.</summary>
public sealed class ButtonTests : ToolkitTest
{
    /// <summary>
    /// The middle of target, whose sides run from 100 to 200 on both axes.
    /// </summary>
    private static readonly Vector2 Place = new(150, 150);

    private readonly SceneObject target;
    /// <summary>
    /// Seconds that Clock.RealTimeSource returns. Step adds a sixtieth after a frame, and a test
    /// may add more to imitate a slow frame.
    /// </summary>
    private double now = 100;

    /// <summary>
    /// The source is a closure over now, so later changes of the field reach the clock without
    /// setting it again.
    /// </summary>
    public ButtonTests()
    {
        Clock.RealTimeSource = () => now;
        target = AddBox("target", 100, 100, 100, 100);
        SetGlobal("target", target);
    }

    /// <summary>
    /// The clock source is static and would outlive this test, so it is cleared before the base
    /// class tears down the rest.
    /// </summary>
    public override void Dispose()
    {
        Clock.RealTimeSource = null;
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>
    /// The delay is 0.5 and the interval 0.1 seconds. A hold of 0.85 allows calls at 0.5, 0.6, 0.7
    /// and 0.8, which makes four. At 0.55 just the first is due and the lift must not add another,
    /// while at 0.2 the lift itself supplies the one call.
    /// </summary>
    [Theory]
    [InlineData(0.2f, 1)]
    [InlineData(0.55f, 1)]
    [InlineData(0.85f, 4)]
    public void A_held_button_repeats_and_a_tap_counts_once(float seconds, int expected)
    {
        var count = 0;
        UIEventHandler.AddLongPressButtonListenerCs(target, () => count++, 0.5f, 0.1f);
        Hold(seconds);
        Input.Lift();
        Step(3);
        Assert.Equal(expected, count);
    }

    [Fact]
    public void A_tap_counts_however_slow_the_frames_are()
    {
        var count = 0;
        UIEventHandler.AddLongPressButtonListenerCs(target, () => count++, 0.5f, 0.1f);
        Input.TouchAt(Place);
        StepFrames(1);
        // The clock jumps past the 0.5 second delay without a frame in between, and the finger is
        // lifted before the next one. The press must count once, neither being lost nor being made
        // up for with several repeats.
        now += 0.8;
        Input.Lift();
        Step(3);
        Assert.Equal(1, count);
    }

    [Fact]
    public void A_list_that_is_dragged_by_a_button_does_not_tap_it()
    {
        var count = 0;
        var list = AddBox("list", 0, 0, 300, 300).Add<UiScrollView>();
        list.Content = AddBox(list.Object, "content", 0, 0, 300, 900).Rect;
        target.SetParent(list.Content!.Object);
        UIEventHandler.AddLongPressButtonListenerCs(target, () => count++, 0.5f, 0.1f);
        // Runs a frame with the button inside the list's content before the first touch.
        StepFrames(1);
        Drag(Place, Place - new Vector2(0, 40));
        Step(3);
        // Slowly by its edge, the touch leaves the button before it drags the list.
        Step(60);
        // The position is read anew because the first drag may have moved the button with the
        // content. The touch starts 2 units above the button's position, so a small downward
        // movement already leaves it.
        var edge = new Vector2(150, target.Position.Y + 2);
        Drag(edge, edge - new Vector2(0, 40), 20);
        Step(3);
        Assert.Equal(0, count);
    }

    /// <summary>
    /// The icon covers 110 to 190 and so lies on top at the drop point of 150. It listens to clicks
    /// alone, so the drop has to go on to target, its parent. The box named other gets an empty
    /// drag listener to be something that can be dragged. The exact text also proves that no click
    /// was reported.
    /// </summary>
    [Fact]
    public void What_is_dropped_on_an_icon_that_only_listens_to_clicks_reaches_its_slot()
    {
        SetGlobal("icon", AddBox(target, "icon", 10, 10, 80, 80));
        SetGlobal("other", AddBox("other", 300, 100, 100, 100));
        Run("""
            UIEventHandler.AddListener(icon, UIEventType.ON_POINTER_CLICK, writer('click'))
            UIEventHandler.AddListener(other, UIEventType.ON_DRAG, function() end)
            UIEventHandlerBase.GetReceiver(target).onDrop = writer('drop')
            """);
        StepFrames(1);
        Drag(new Vector2(350, 150), Place);
        Assert.Equal("drop SceneObject PointerEvent", TakeCalls());
    }

    /// <summary>
    /// The finger is not lifted at all here: hiding the button has to end the press. Both the long
    /// press listener and LButton share count, so a repeat from either would show up.
    /// </summary>
    [Fact]
    public void A_button_hidden_while_it_is_held_counts_as_released()
    {
        var count = 0;
        UIEventHandler.AddLongPressButtonListenerCs(target, () => count++, 0.5f, 0.1f);
        target.Add<ButtonScale>();
        var button = target.Add<LButton>();
        button.onLongClickUpdate = () => count++;
        Run("UIEventHandler.AddButtonPressListener(target, writer('press'))");
        Hold(0.1f);
        Assert.Equal(0.8f, target.LocalScale.X);
        target.Active = false;
        Step(3);
        target.Active = true;
        // Starts counting after the button is shown again. The 40 frames that follow last about
        // 0.67 seconds, longer than the 0.5 second delay, so a press that had survived the hiding
        // would count.
        count = 0;
        Step(40);
        Assert.Equal((0, 1), (count, target.LocalScale.X));
        Assert.Equal("press SceneObject true, press SceneObject false", TakeCalls());
    }

    [Fact]
    public void A_tap_at_the_edge_of_a_button_that_shrinks_still_clicks_it()
    {
        var count = 0;
        // With its pivot in the middle the box shrinks evenly towards Place. At the pressed scale
        // of 0.8 it covers 110 to 190, so the touch at (102, 198) lies inside the full size but
        // outside the shrunken one.
        target.Rect!.Pivot = new Vector2(0.5f);
        target.Rect.AnchoredPosition = Place;
        target.Add<UiButton>().Clicked = () => count++;
        target.Add<ButtonScale>();
        Input.TouchAt(new Vector2(102, 198));
        Step(6);
        Input.Lift();
        Step(3);
        Assert.Equal(1, count);
        // The point lies 2 units left of the full box, so keeping the edge clickable must not make
        // the button larger than it was.
        Assert.Null(UiEvents.FindAt(new Vector2(98, 198)));
    }

    /// <summary>
    /// The click is handled at the lift, when ButtonScale has the button shrunken. A copy made at
    /// that moment must still end up at scale 1 and not keep the pressed size.
    /// </summary>
    [Fact]
    public void A_row_that_is_copied_by_a_click_on_its_button_gets_one_of_full_size()
    {
        SceneObject? copy = null;
        target.Add<UiButton>().Clicked = () => copy = target.Copy(target.Parent);
        target.Add<ButtonScale>();
        Hold(0.1f);
        Input.Lift();
        Step(3);
        Assert.Equal(1, copy!.LocalScale.X);
    }

    [Fact]
    public void A_button_that_was_pressed_once_has_the_size_that_a_script_gives_it()
    {
        target.Add<ButtonScale>();
        Hold(0.1f);
        Input.Lift();
        Step(3);
        // The scale is changed while the object is hidden, after a complete press. Showing it
        // again must not bring back the size from before the press. At half size the box covers
        // 100 to 150, which is why 140 hits it and 160 misses.
        target.Active = false;
        target.LocalScale = new Vector3(0.5f);
        target.Active = true;
        Assert.Equal(0.5f, target.LocalScale.X);
        Assert.Equal(target, UiEvents.FindAt(new Vector2(140, 140)));
        Assert.Null(UiEvents.FindAt(new Vector2(160, 160)));
    }

    /// <summary>
    /// The first hold of 0.1 seconds ends before the delay of 0.3, and the 60 frames afterwards
    /// show that the report was dropped and not just late. The second hold of 0.4 passes the delay,
    /// so both the press and the release are reported.
    /// </summary>
    [Fact]
    public void A_press_that_is_released_before_its_delay_is_over_is_not_reported()
    {
        Run("UIEventHandler.AddDelayPressListener(target, 0.3, writer('press'))");
        Hold(0.1f);
        Input.Lift();
        Step(60);
        Assert.Equal("", TakeCalls());
        Hold(0.4f);
        Input.Lift();
        Step(1);
        Assert.Equal("press SceneObject true, press SceneObject false", TakeCalls());
    }

    [Fact]
    public void A_joystick_stays_in_its_circle_and_returns_to_the_middle()
    {
        var moves = new List<Vector2>();
        var knob = AddBox(target, "knob", 0, 0, 40, 40);
        // The knob's middle now lies on the lower left corner of target, at (100, 100), which is
        // the point that the stick's movement is measured from.
        knob.Rect!.Pivot = new Vector2(0.5f);
        var stick = target.Add<LControlView>();
        (stick.joyStick, stick.onControlHandler) = (knob, (x, y) => moves.Add(new Vector2(x, y)));
        Drag(new Vector2(105, 105), new Vector2(400, 500));
        // From the middle at (100, 100) to the end of the drag is (300, 400), a length of 500. Cut
        // to a length of 10 in the same direction, this gives (6, 8).
        Assert.Contains(new Vector2(6, 8), moves);
        StepFrames(40);
        Assert.Equal(Vector2.Zero, moves[^1]);
        // Hidden while it is held, it counts as released.
        Hold(0);
        Input.TouchAt(Place + new Vector2(30));
        StepFrames(1);
        target.Active = false;
        StepFrames(40);
        Assert.Equal(Vector2.Zero, moves[^1]);
        // A touch beside the knob stops its return, but not for ever.
        target.Active = true;
        Drag(new Vector2(105, 105), new Vector2(200, 200));
        Input.TouchAt(new Vector2(105, 105));
        StepFrames(1);
        target.Active = false;
        StepFrames(40);
        Assert.Equal(Vector2.Zero, moves[^1]);
    }

    /// <summary>
    /// The script restarts the effect from within its own finish callback. Fifteen frames are 0.25
    /// seconds and so pass the duration of 0.2 once. The end of the first run must not switch off
    /// the object that the second run needs.
    /// </summary>
    [Fact]
    public void The_end_of_an_effect_may_play_it_again()
    {
        SetGlobal("effect", target.Add<UIEffect>());
        Run("effect.duration = 0.2 effect:AddOnFinish(function() effect:Play() end) effect:Play()");
        Step(15);
        Assert.True(target.Active);
    }

    /// <summary>
    /// Init gets no arguments, so the drop-down has to work from the object tree that is built
    /// here. Of the assigned values 1, -1 and 7 the last two match no entry and leave the choice at
    /// the second one. A red mark for index -1 must do no harm either.
    /// </summary>
    [Fact]
    public void A_drop_down_opens_and_reports_the_choice()
    {
        var part = AddBox(target, "btn_drop", 0, 0, 100, 50);
        part.Add<UiButton>();
        new SceneObject("red", part);
        var main = new SceneObject("Text", part).Add<UiText>();
        var pattern = AddBox(target, "templet", 0, 0, 100, 50);
        new SceneObject("red", pattern);
        new SceneObject("Text", pattern).Add<UiText>();
        var scroll = AddBox(target, "scroll", 0, 0, 100, 50);
        AddBox(scroll, "mask", 0, 0, 50, 50);
        var content = new SceneObject("Content", new SceneObject("Viewport", scroll));
        var down = target.Add<DropDown2>();
        SetGlobal("down", down);
        Run("""
            down:Init() down:AddButton('天') down:AddButton('地')
            down:AddOnLvChange(writer('chose'))
            down.value = 1 down.value = -1 down.value = 7
            down:SetIndexRed(-1, true)
            """);
        Assert.Equal(("地", false), (main.Text, scroll.Active));
        part.Get<UiButton>()!.Click();
        Assert.True(scroll.Active);
        content.Child(1).Get<UiButton>()!.Click();
        // One report in total is expected from the assignments above and the click on the second
        // entry, and the choice closes the list again.
        Assert.Equal(("chose 1", false), (TakeCalls(), scroll.Active));
        // A copy has no items yet.
        var copy = target.Copy();
        copy.Get<DropDown2>()!.Init();
        StepFrames(1);
        Assert.Equal(0, copy.Find("scroll/Viewport/Content")!.ChildCount);
    }

    /// <summary>
    /// Five characters at font size 20 just fill the width of 100, so the first name stays whole
    /// and longer ones are cut. The third name contains a character made of two UTF-16 units, which
    /// must not be cut in half.
    /// </summary>
    [Theory]
    [InlineData("天地玄黄天", "天地玄黄天")]
    [InlineData("天地玄黄天地", "天地玄黄...")]
    [InlineData("天地玄黄天𠀀地", "天地玄黄天...")]
    [InlineData("", "")]
    public void A_name_without_room_ends_in_dots(string name, string shown)
    {
        var text = new SceneObject("Name", ViewTree.FirstUICanvas).Add<ReplaceOverlengthWithText>();
        (text.textCom!.Rect.Size, text.textCom.FontSize) = (new Vector2(0, 20), 20);
        // The width is still 0 at this point. The name has to be remembered and shortened in a
        // later frame, when the row has its real width.
        text.SetText(name);
        // A list sizes its rows when they have been filled.
        text.textCom.Rect.Width = 100;
        StepFrames(1);
        Assert.Equal(shown, text.textCom.Text);
        // Another text in its place stays.
        (text.textCom.Text, text.textCom.Rect.Width) = ("空位", 300);
        // The text was written directly to the text component, past SetText. A component that went
        // on fitting its remembered name would overwrite it when the width changes.
        StepFrames(1);
        Assert.Equal("空位", text.textCom.Text);
    }

    /// <summary>
    /// A shortened text needs less room, so the layout may give it less, which could shorten it
    /// again in the next frame. Five frames give such a loop time to show.
    /// </summary>
    [Fact]
    public void A_shortened_name_stays_when_a_layout_leaves_it_only_the_room_that_it_needs()
    {
        var row = AddBox("row", 0, 0, 100, 20).Add<UiHorizontalLayout>();
        row.SetsWidths = true;
        var text = new SceneObject("Name", row.Object).Add<ReplaceOverlengthWithText>();
        (text.textCom!.Rect.Size, text.textCom.FontSize, text.replaceStr) = (new Vector2(100, 20), 20, ".");
        text.SetText("天地玄黄天地");
        StepFrames(5);
        Assert.Equal("天地玄黄.", text.textCom.Text);
    }

    [Fact]
    public void Touches_count_only_inside_a_polygon()
    {
        var image = AddBox("polygon", 300, 100, 100, 100);
        // The box's own image would catch touches on its whole rectangle, so it goes before the
        // polygon takes over.
        image.Get<UiImage>()!.DestroyNow();
        image.Add<PolygonArea>().Corners = [new(0, 0), new(100, 0), new(0, 100)];
        image.Add<PolygonImage>();
        AddBox("blind", 500, 100, 100, 100).Get<UiImage>()!.DestroyNow();
        World.Find("UIRootCanvas/FirstUICanvas/blind")!.Add<SimpleRaycast>();
        StepFrames(1);
        // In the box at (300, 100) the triangle holds points whose coordinates add up to at most
        // 100. (320, 120) is (20, 20) inside it, and (390, 190) is (90, 90) beyond its slanted
        // side. The last point is found although its box has no image, thanks to SimpleRaycast.
        Assert.Equal(("polygon", null, "blind"), (At(320, 120), At(390, 190), At(550, 150)));

        static string? At(float x, float y) => UiEvents.FindAt(new Vector2(x, y))?.Name;
    }

    [Fact]
    public void A_drag_that_begins_on_a_model_turns_it()
    {
        var model = new SceneObject("Model") { Position = new Vector3(0, 0, 10) };
        model.Add<BoxCollider>().Size = new Vector3(4);
        var camera = new SceneObject("Camera").Add<Camera>();
        ViewTree.UICamera!.LayerMask = 0;
        model.Add<SpinWithMouse>();
        StepFrames(2);
        Drag(new Vector2(10), new Vector2(100, 10));
        Assert.Equal(0, model.LocalAngles.Y);
        Drag(Middle, Middle + new Vector2(40, 0));
        // An angle may come back as 320 where -40 is meant, so values above 180 are brought down
        // by a full turn. Dragging 40 units to the right turns the model by -40 degrees, whereas
        // the drag before it began beside the model and turned nothing.
        Assert.Equal(-40, Space.ToAngles(model.LocalRotation).Y is var y && y > 180 ? y - 360 : y, 0.01f);
        Assert.True(camera.Exists());
    }

    /// <summary>
    /// The sprites are packed as 10, 2, 1 and must play as 1, 2, 10, by number and not by text. The
    /// sprite in waves must not slip into the path wave, although its name starts with the same
    /// letters.
    /// </summary>
    [Fact]
    public void Built_in_sprites_play_in_the_order_of_their_numbers()
    {
        using var package = new PackageFolder();
        package.AddBuiltIn([Paper, .. new[] { 10, 2, 1 }.Select(static i => SpriteOf($"wave/{i}", i)), SpriteOf("waves/1")]);
        var clip = target.Add<LMovieClip>();
        (clip.path, clip.fps) = ("wave", 10);
        clip.loadTexture();
        clip.play();
        var shown = new List<string>();
        for (var i = 0; i < 4; i++)
        {
            shown.Add(target.Get<UiImage>()!.Sprite!.Name);
            StepFrames(2, 0.1f);
        }
        // Three sprites at 10 a second are sampled after every two frames of 0.1 seconds. The clip
        // moves on by one, then two, then two, so its positions are 0, 1, 3 and 5, which modulo 3
        // are 0, 1, 0 and 2.
        Assert.Equal(["wave/1", "wave/2", "wave/1", "wave/10"], shown);
        clip.path = "waves";
        clip.loadTexture();
        clip.play();
        Assert.Equal("waves/1", target.Get<UiImage>()!.Sprite!.Name);
        var label = AddBox("label", 0, 0, 1, 1).Add<LLabelAtlas>();
        (label.path, label.text, label.Object.Rect!.Pivot) = ("wave", "1:2", Vector2.One);
        label.reload();
        // The width is 1 + 2 for the two digits, so the colon, which has no sprite in this folder,
        // takes no room. The second child starts at 1, right behind the first digit, although the
        // pivot is at the upper right.
        Assert.Equal((new Vector2(3, 40), Vector3.UnitX), (label.Object.Rect.Size, label.Object.Children[1].LocalPosition));
        var copy = label.Object.Copy().Get<LLabelAtlas>()!;
        copy.text = "1";
        copy.reload();
        // The copy brings along the digits of its original, and reload has to replace them instead
        // of adding to them. The label's own image from AddBox is left out of the count.
        Assert.Single(copy.Object.GetAllBelow<UiImage>(), image => image.Object != copy.Object);
    }

    /// <summary>
    /// The extra frame makes the last one see the full time, as the first runs before the clock has
    /// moved. For 0.2 seconds that is 12 + 1 frames, the last at 12/60. The finger stays down, so
    /// the caller lifts it or moves it on.
    /// </summary>
    private void Hold(float seconds)
    {
        Input.TouchAt(Place);
        Step((int)MathF.Round(seconds * 60) + 1);
    }

    /// <summary>
    /// The clock moves after the frame, so a touch placed just before the call is first seen at the
    /// current time.
    /// </summary>
    private void Step(int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            StepFrames(1);
            now += 1 / 60.0;
        }
    }
}
