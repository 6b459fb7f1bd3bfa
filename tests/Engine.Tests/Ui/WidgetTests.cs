/*
 * Tests buttons, toggles, sliders, scroll views, input fields, drop-downs and recycling lists by
 * simulated touches, keys and typed text. Most tests build a widget, attach a listener that
 * collects its events, act through Input or the helpers of the base class, and compare the events
 * and the visible state. AddScrollView, AddList and AddInputField build the widgets that several
 * tests share. Lists call FillRow as soon as Count is set, so the template and FillRow must be
 * ready before.
 */
using System.Numerics;

namespace Engine.Tests.Ui;

public sealed class WidgetTests : UiTest
{
    [Fact]
    public void Buttons_show_their_state_and_obey_their_group()
    {
        var clicks = 0;
        var image = Add<UiImage>("button", 0, 0, 100, 50);
        var button = image.Object.Add<UiButton>();
        button.Clicked = () => clicks++;
        Touch(50, 25);
        // The tint changes gradually, so ten frames pass before it is compared.
        StepFrames(10);
        Assert.Equal(button.PressedTint, image.Tint);
        Lift();
        StepFrames(10);
        // The pointer is still over the button after the lift, so it shows the pointed tint and
        // not the normal one.
        Assert.Equal((1, button.PointedTint), (clicks, image.Tint));

        var group = Canvas.Object.Add<UiGroup>();
        // The group sits on the canvas above the button and switches it off from there: the tap
        // adds no click.
        group.IsInteractive = false;
        StepFrames(10);
        Tap(50, 25);
        Assert.Equal((1, button.OffTint), (clicks, image.Tint));
    }

    [Fact]
    public void A_button_shows_the_state_of_the_group_that_it_enters_or_leaves()
    {
        var group = Add<UiGroup>("group", 0, 0, 100, 50);
        group.IsInteractive = false;
        var button = Add<UiButton>("button", 0, 0, 100, 50, group.Object);
        // The button's first image is gone before the second one comes. The button must find the
        // new one and tint it at once, since no frame is stepped before the check.
        button.Object.Add<UiImage>().DestroyNow();
        var image = button.Object.Add<UiImage>();
        Assert.Equal(button.OffTint, image.Tint);
        // On the canvas no group holds the button back any more, so it must notice the change of
        // parent by itself.
        button.Object.SetParent(Canvas.Object);
        StepFrames(10);
        Assert.Equal(button.NormalTint, image.Tint);
    }

    [Fact]
    public void A_button_that_its_click_disables_does_not_stay_dark()
    {
        var image = Add<UiImage>("button", 0, 0, 100, 50);
        var button = image.Object.Add<UiButton>();
        // The click comes with the lift, while the button is still dark. Being disabled must not
        // leave it in that state.
        button.Clicked = () => button.Enabled = false;
        Touch(50, 25);
        StepFrames(10);
        Lift();
        StepFrames(10);
        Assert.Equal(Color.White, image.Tint);
    }

    [Fact]
    public void Only_one_toggle_of_a_group_is_on()
    {
        var events = new List<string>();
        var group = Canvas.Object.Add<UiToggleGroup>();
        var toggles = Enumerable.Range(0, 3).Select(i =>
        {
            var toggle = Add<UiImage>($"{i}", i * 100, 0, 50, 50).Object.Add<UiToggle>();
            toggle.Group = group;
            toggle.Changed = on => events.Add($"{i} {on}");
            return toggle;
        }).ToList();
        Tap(25, 25);
        Tap(225, 25);
        Tap(225, 25);
        // The old toggle reports that it is off before the new one reports that it is on. The
        // second tap on the chosen toggle changes nothing and reports nothing.
        Assert.Equal(["0 True", "0 False", "2 True"], events);
        Assert.Same(toggles[2], group.Chosen);
        // One that is chosen while all are hidden stays on when they are shown.
        Canvas.Object.Active = false;
        // The third toggle is still on at this moment. Showing the canvas must settle for the one
        // chosen last, without a frame in between.
        toggles[0].IsOn = true;
        Canvas.Object.Active = true;
        Assert.Equal([true, false, false], toggles.Select(static toggle => toggle.IsOn));
    }

    [Fact]
    public void Sliders_follow_the_finger_and_keep_to_whole_numbers()
    {
        var slider = Add<UiImage>("slider", 100, 100, 200, 20).Object.Add<UiSlider>();
        slider.Handle = Add<UiRect>("handle", 0, 0, 20, 20, slider.Object);
        slider.Handle.Pivot = new Vector2(0.5f);
        (slider.Least, slider.Most, slider.IsWhole) = (10, 20, true);
        var values = new List<float>();
        slider.Changed = values.Add;
        // The slider reaches from 100 to 300. 200 is its middle and gives 15, 233 gives 16.65,
        // which is rounded to 17, and 900 is held at the end and gives 20.
        Touch(200, 110);
        Touch(233, 110);
        Touch(900, 110);
        Lift();
        Assert.Equal([15, 17, 20], values);
        Assert.Equal(300, slider.Handle.Object.Position.X);
        // Not-a-number must leave the value as it was.
        slider.SetQuietly(float.NaN);
        Assert.Equal(20, slider.Value);
    }

    [Fact]
    public void Scroll_views_have_inertia_spring_back_and_report_every_move()
    {
        var (view, content) = AddScrollView("view", Canvas.Object, 400);
        var positions = new List<float>();
        view.Moved = p => positions.Add(p.Y);
        StepFrames(2);
        // 1 is the upper end of the content and 0 the lower one.
        Assert.Equal(1, view.Position.Y);

        // Pulled down beyond its upper end, the content moves less than the finger and then springs back.
        Touch(50, 90);
        Touch(50, 70);
        Touch(50, 30);
        // The finger moved down by 60. The content follows by less, because it resists beyond its
        // end.
        Assert.InRange(content.AnchoredPosition.Y, -39, -10);
        // The finger rests before it is lifted, so the content gets no push and the spring alone
        // brings it back.
        StepFrames(30);
        Lift();
        StepFrames(60);
        Assert.Equal(1, view.Position.Y, 0.001f);

        Touch(50, 20);
        // A steady drag upwards up to the moment of the lift gives the content a speed that
        // carries it on.
        for (var y = 30; y <= 90; y += 10) Touch(50, y);
        Lift();
        var released = content.AnchoredPosition.Y;
        StepFrames(10);
        Assert.True(content.AnchoredPosition.Y > released + 20);
        StepFrames(600);
        Assert.InRange(view.Position.Y, 0, 0.7f);
        // Once the content rests, no more moves may be reported.
        var count = positions.Count;
        StepFrames(5);
        Assert.Equal(count, positions.Count);

        // A position set in code is reported, too, and so is a content that is moved directly.
        view.Position = new Vector2(0, 0.5f);
        StepFrames(1);
        Assert.Equal(0.5f, positions[^1], 0.001f);
        content.AnchoredPosition = Vector2.Zero;
        StepFrames(1);
        Assert.Equal(1, positions[^1]);
    }

    [Fact]
    public void In_long_frames_a_drag_gives_the_content_the_speed_of_the_finger()
    {
        const float speed = 200, frame = 0.3f;
        var (view, _) = AddScrollView("view", Canvas.Object, 400);
        var now = 0f;
        // Measures speed by a clock that the test moves itself, as a frame of 0.3 seconds would
        // otherwise pass in no real time. The finger moves 60 units per frame.
        Clock.RealTimeSource = () => now;
        for (; now < 1.2f; now += frame)
        {
            Input.TouchAt(new Vector2(50, speed * now));
            World.StepInParts(frame);
        }
        // The clock is static and would stay replaced for later tests. It is reset before the
        // assertion, so that a failure does not skip it.
        Clock.RealTimeSource = null;
        Assert.Equal(speed, view.Velocity.Y, 1f);
    }

    [Fact]
    public void An_inner_scroll_view_leaves_drags_in_other_directions_to_the_outer_one()
    {
        var (outer, outerContent) = AddScrollView("outer", Canvas.Object, 400);
        outer.Limit = ScrollLimit.Clamped;
        var (inner, innerContent) = AddScrollView("inner", outerContent.Object, 100);
        (inner.ScrollsUp, inner.ScrollsAcross) = (false, true);
        // The outer content is 400 high and shows its uppermost 100, so the inner view must lie at
        // 300 to be seen.
        inner.Object.Rect!.AnchoredPosition = new Vector2(0, 300);
        innerContent.Width = 500;
        StepFrames(1);
        // The movement is mostly upwards, which the inner view does not scroll, so the outer one
        // takes it. The step that starts the drag does not move the content yet; the 40 come from
        // the last one, from 40 to 80.
        Touch(50, 20);
        Touch(52, 40);
        Touch(52, 80);
        Assert.Equal((0f, 40f), (innerContent.AnchoredPosition.X, outerContent.AnchoredPosition.Y));
        // Without this the outer content would run on after the lift, under the next touch.
        outer.HasInertia = false;
        Lift();
        // Sideways the inner view takes the drag itself. Again the first step only starts it, and
        // the second one from 35 to 5 gives -30.
        Touch(50, 60);
        Touch(35, 60);
        Touch(5, 60);
        Assert.Equal(-30f, innerContent.AnchoredPosition.X, 0.01f);
    }

    [Fact]
    public void A_content_follows_one_finger_until_it_is_lifted()
    {
        var (_, content) = AddScrollView("view", Canvas.Object, 400);
        var places = new List<float>();
        // Finger 1 starts the drag by its step to 30 and moves the content from then on. Finger 2
        // comes down meanwhile and has no effect.
        foreach (var (finger, y) in new[] { (1, 10), (1, 30), (1, 40), (2, 20), (2, 90), (1, 45), (2, 80), (1, 50) }) Move(finger, y);
        Input.Lift(1);
        // After finger 1 is lifted, finger 2 takes over. Its first step to 85 just starts its
        // drag, so the content does not jump; the next one adds 5.
        Move(2, 85);
        Move(2, 90);
        Assert.Equal([0, 0, 10, 10, 10, 15, 15, 20, 20, 25], places);

        // Moves one finger, steps a frame and notes where the content is. The fingers are at 30
        // and 60, both inside the view.
        void Move(int finger, float y)
        {
            Input.TouchAt(new Vector2(finger * 30, y), finger);
            StepFrames(1);
            places.Add(MathF.Round(content.AnchoredPosition.Y));
        }
    }

    [Fact]
    public void The_wheel_scrolls_a_view_smoothly_and_not_beyond_its_end()
    {
        var (view, content) = AddScrollView("view", Canvas.Object, 150);
        Input.MoveMouse(new Vector2(50, 50));
        Input.TurnWheel(-Vector2.UnitY);
        StepFrames(2);
        // Two frames after the turn the content is on its way but has not arrived.
        Assert.InRange(content.AnchoredPosition.Y, 5, 30);
        StepFrames(60);
        Assert.Equal(view.WheelStep, content.AnchoredPosition.Y, 0.01f);
        // The content is 50 higher than the view, so three more steps of the wheel end there.
        Input.TurnWheel(-3 * Vector2.UnitY);
        StepFrames(60);
        Assert.Equal(50, content.AnchoredPosition.Y, 0.01f);
    }

    [Fact]
    public void Scroll_bars_and_their_view_follow_each_other()
    {
        var (view, _) = AddScrollView("view", Canvas.Object, 400);
        var bar = Add<UiImage>("bar", 100, 0, 10, 100).Object.Add<UiScrollBar>();
        bar.IsVertical = true;
        bar.Handle = Add<UiRect>("handle", 0, 0, 10, 0, bar.Object);
        view.VerticalBar = bar;
        StepFrames(1);
        // The view shows 100 of 400, a quarter, and stands at its upper end.
        Assert.Equal((0.25f, 1f), (bar.Seen, bar.Value));
        // The handle takes the upper quarter of the bar, from 75 to 100. Dragging it by 75 leads
        // to the lower end.
        Touch(105, 90);
        Touch(105, 15);
        Lift();
        Assert.Equal(0, view.Position.Y, 0.01f);
        view.Position = new Vector2(0, 0.5f);
        StepFrames(1);
        Assert.Equal(0.5f, bar.Value, 0.001f);
    }

    [Fact]
    public void An_input_field_edits_Chinese_text_and_reports_each_change()
    {
        var events = new List<string>();
        var field = AddInputField();
        field.Changed = events.Add;
        field.Ended = t => events.Add($"ended {t}");
        field.Submitted = t => events.Add($"submitted {t}");
        Tap(50, 15);
        Input.Type("你");
        StepFrames(1);
        Input.Type("好");
        StepFrames(1);
        Assert.Equal("你好", field.Label!.Text);
        Assert.False(field.Placeholder!.Enabled);
        // The first character is 24 wide, so a tap at 10 puts the caret before it.
        Tap(10, 15);
        Input.Type("𠀀");
        // The character just typed consists of two chars. Left and Delete must treat it as one, or
        // half of it would remain.
        PressKey(Key.Left);
        PressKey(Key.Delete);
        Input.Press(Key.LeftShift);
        // With Shift held, End selects from the caret to the end, here the whole text, which is
        // then cut and pasted twice.
        PressKey(Key.End);
        Input.Release(Key.LeftShift);
        Input.Press(Key.LeftControl);
        PressKey(Key.X);
        PressKey(Key.V);
        PressKey(Key.V);
        Input.Release(Key.LeftControl);
        PressKey(Key.Enter);
        Assert.Equal(["你", "你好", "𠀀你好", "你好", "", "你好", "你好你好", "ended 你好你好", "submitted 你好你好"], events);
        // Enter has ended the editing, so this letter must not arrive.
        Input.Type("x");
        StepFrames(1);
        Assert.Equal("你好你好", field.Text);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_listener_of_an_ended_input_may_begin_the_next_one(bool hearsEnter)
    {
        var texts = new List<string>();
        var field = AddInputField();
        // Clears the field and starts editing again from within the event that ended it. The Enter
        // that is being handled must not end the new input as well, or the second text would be
        // lost.
        Action<string> beginNext = text =>
        {
            texts.Add(text);
            field.Text = "";
            field.BeginEditing();
        };
        // Both events that Enter causes are tried, one per case.
        if (hearsEnter) field.Submitted = beginNext;
        else field.Ended = beginNext;
        field.BeginEditing();
        foreach (var text in (string[])["a", "b"])
        {
            Input.Type(text);
            PressKey(Key.Enter);
        }
        Assert.Equal(["a", "b"], texts);
        Assert.True(field.IsEditing);
    }

    [Fact]
    public void An_input_field_that_was_touched_while_disabled_can_be_used_afterwards()
    {
        var field = AddInputField();
        field.IsInteractive = false;
        // This tap must not leave the field selected in a way that makes the second tap pass
        // unnoticed.
        Tap(50, 15);
        field.IsInteractive = true;
        Tap(50, 15);
        Input.Type("a");
        StepFrames(1);
        Assert.Equal("a", field.Text);
    }

    [Fact]
    public void When_a_listener_changes_a_value_the_next_ones_hear_of_the_new_one()
    {
        var heard = 0f;
        var slider = Add<UiImage>("slider", 0, 0, 200, 20).Object.Add<UiSlider>();
        // Sets the value again while the first change is still being reported. The second listener
        // must finally hold 0.5; if it were told the outdated 1 afterwards, it would show a wrong
        // value.
        slider.Changed += value => slider.Value = Math.Min(value, 0.5f);
        slider.Changed += value => heard = value;
        slider.Value = 1;
        Assert.Equal(0.5f, heard);
    }

    [Fact]
    public void Keys_texts_and_taps_of_one_slow_frame_take_effect_in_their_order()
    {
        var first = AddInputField();
        var second = AddInputField();
        second.Object.Rect!.AnchoredPosition = new Vector2(0, 100);
        StepFrames(1);
        // The key of a walking hero, before a field is selected.
        Input.Type("w");
        Input.Tap(new Vector2(50, 15));
        Input.Type("abc");
        // Two characters go, so "a" remains and "d" makes it "ad".
        Strike(Key.Backspace);
        Strike(Key.Backspace);
        Input.Type("d");
        Input.Press(Key.LeftShift);
        // Home with Shift selects the text, and End without it drops the selection. If the release
        // of Shift were handled too early or too late, "e" would replace something or be put in
        // the wrong place.
        Strike(Key.Home);
        Input.Release(Key.LeftShift);
        Strike(Key.End);
        Input.Type("e");
        Input.Tap(new Vector2(50, 115));
        Input.Type("f");
        // Several frames are given for the waiting input to be worked off.
        StepFrames(6);
        Assert.Equal(("ade", "f"), (first.Text, second.Text));

        // Unlike PressKey, this steps no frame between press and release.
        static void Strike(Key key)
        {
            Input.Press(key);
            Input.Release(key);
        }
    }

    [Fact]
    public void A_draft_of_an_input_method_shows_at_the_caret_but_is_not_part_of_the_text()
    {
        var events = new List<string>();
        var field = AddInputField();
        field.Text = "青石";
        field.Changed = events.Add;
        field.BeginEditing();
        PressKey(Key.Left);
        // The caret stands behind the first character and 2 places into the draft, so it is shown
        // at 1 + 2 = 3. The field's own text must not change.
        Input.Compose("ni hao", 2);
        StepFrames(1);
        Assert.Equal(("青ni hao石", "青石", 3), (field.Label!.Text, field.Text, field.ShownCaret));
        // The draft is emptied before the finished text is typed. The listener hears of one change
        // and of no intermediate spelling.
        Input.Compose("", 0);
        Input.Type("你好");
        StepFrames(1);
        Assert.Equal(("青你好石", "青你好石", 3), (field.Label.Text, field.Text, field.Caret));
        Assert.Equal(["青你好石"], events);
        // A draft that is still open when the editing ends is dropped from both the label and the
        // input.
        Input.Compose("shi", 3);
        StepFrames(1);
        field.EndEditing();
        Assert.Equal(("青你好石", ""), (field.Label.Text, Input.Draft));
    }

    [Fact]
    public void A_touch_moves_the_caret_while_an_input_method_composes_a_text()
    {
        var field = AddInputField();
        field.Text = "青石";
        field.BeginEditing();
        Input.Compose("ni hao", 6);
        StepFrames(1);
        // The label shows more characters than the text has, because of the draft. A tap near its
        // right end must not lead to a caret beyond the two real ones.
        Tap(149, 15);
        Tap(1, 15);
        Assert.Empty(LoggedErrors);
        Assert.Equal(0, field.Caret);
    }

    [Fact]
    public void Shift_that_is_released_while_an_input_method_composes_selects_nothing_afterwards()
    {
        var field = AddInputField();
        field.BeginEditing();
        // Release is never called for Shift: an input method may keep that event to itself. The
        // composing must therefore end the hold, or Left would extend a selection.
        Input.Press(Key.LeftShift);
        Input.Compose("N", 1);
        Input.Compose("", 0);
        Input.Type("你好");
        PressKey(Key.Left);
        Assert.Equal((1, (1, 1)), (field.Caret, field.Selection));
    }

    [Fact]
    public void A_letter_that_is_released_while_an_input_method_composes_is_not_held_afterwards()
    {
        AddInputField().BeginEditing();
        Input.Press(Key.A);
        StepFrames(1);
        Input.Compose("啊", 1);
        Input.Compose("", 0);
        Input.Press(Key.Escape);
        // Escape ends the editing, after which held keys count for the game again. The letter,
        // whose release was never reported, must not be among them.
        StepFrames(2);
        Assert.Equal((false, false), (Input.WritesText, Input.IsDown(Key.A)));
    }

    [Fact]
    public void A_selected_text_stays_if_what_is_typed_or_pasted_cannot_replace_it()
    {
        var field = AddInputField();
        (field.Accepts, field.Text) = (InputKind.WholeNumber, "12");
        field.BeginEditing();
        field.Select(0, 2);
        // A letter is no part of a whole number, and the clipboard is empty. In both cases there
        // is nothing to insert, so the selected digits must not be deleted.
        Input.Type("a");
        Input.Clipboard = "";
        Input.Press(Key.LeftControl);
        PressKey(Key.V);
        Assert.Equal(("12", (0, 2)), (field.Text, field.Selection));
    }

    [Fact]
    public void An_input_field_that_is_disabled_takes_no_more_text()
    {
        var field = AddInputField();
        field.BeginEditing();
        // Disabling ends the editing itself; the letter typed afterwards goes nowhere.
        field.IsInteractive = false;
        Input.Type("a");
        StepFrames(1);
        Assert.Equal((false, ""), (field.IsEditing, field.Text));
    }

    [Fact]
    public void A_group_keeps_the_toggle_that_a_listener_switches_on_instead()
    {
        var group = Add<UiToggleGroup>("group", 0, 0, 100, 100);
        var (locked, last, first) = (AddToggle(), AddToggle(), AddToggle());
        first.IsOn = true;
        // Switching on the last toggle switches off the first, whose listener switches on a third
        // one in the middle of that. The group must keep this latest choice and not return to the
        // one that started it.
        first.Changed = _ => locked.IsOn = true;
        last.IsOn = true;
        Assert.Equal(locked, group.Chosen);

        UiToggle AddToggle()
        {
            var toggle = Add<UiToggle>("toggle", 0, 0, 10, 10);
            toggle.Group = group;
            return toggle;
        }
    }

    [Fact]
    public void Keys_that_are_pressed_in_an_input_field_do_not_reach_the_game()
    {
        var field = AddInputField();
        field.BeginEditing();
        Input.Press(Key.W);
        StepFrames(1);
        Assert.Equal((true, false, false), (Input.WritesText, Input.IsDown(Key.W), Input.WasPressed(Key.W)));
        // The key that ends the editing must not close the game, too.
        Input.Press(Key.Escape);
        StepFrames(1);
        Assert.Equal((false, false), (field.IsEditing, Input.WasPressed(Key.Escape)));
        // The key has been held down all along, and one frame after the editing it counts for the
        // game.
        StepFrames(1);
        Assert.True(Input.IsDown(Key.W));
    }

    [Fact]
    public void Letters_that_arrive_together_in_a_slow_frame_are_over_with_their_text()
    {
        AddInputField().BeginEditing();
        StepFrames(1);
        // The presses arrive in one frame and may take several to be worked off, while Enter ends
        // the editing. None of them may turn into a key of the game then, so twelve frames are
        // watched.
        for (var i = 0; i < 5; i++)
        {
            Input.Press(Key.A);
            Input.Release(Key.A);
        }
        Input.Press(Key.Enter);
        for (var i = 0; i < 12; i++)
        {
            StepFrames(1);
            Assert.False(Input.IsDown(Key.A) || Input.WasPressed(Key.A));
        }
    }

    /// <summary>
    /// A minus is taken at the start only, and a second point or @ is dropped. Names get capital
    /// initials and single spaces. With a limit of 3, "ab" leaves one place, but the next character
    /// needs two chars; it is not split, and "c" does not slip in after it. A field of one line
    /// drops the newline.
    /// </summary>
    [Theory]
    [InlineData(InputKind.WholeNumber, 0, "-1a2-3.4", "-1234")]
    [InlineData(InputKind.Number, 0, "1.2.3", "1.23")]
    [InlineData(InputKind.Name, 0, "li  MING", "Li Ming")]
    [InlineData(InputKind.EmailAddress, 0, "a b@c@d.e", "ab@cd.e")]
    [InlineData(InputKind.Anything, 3, "ab𠀀c", "ab")]
    [InlineData(InputKind.Anything, 0, "a\nb", "ab")]
    [InlineData(InputKind.Password, 0, "secret", "secret")]
    public void Characters_that_a_field_does_not_accept_are_left_out(InputKind kind, int limit, string typed, string expected)
    {
        var field = AddInputField();
        (field.Accepts, field.LengthLimit) = (kind, limit);
        field.BeginEditing();
        Input.Type(typed);
        StepFrames(1);
        Assert.Equal(expected, field.Text);
        // A password is stored as typed and shown as one star per character.
        Assert.Equal(kind == InputKind.Password ? "******" : expected, field.Label!.Text);
        // For fields that take anything, a text set in code must obey the limit and the single
        // line as well.
        if (kind != InputKind.Anything) return;
        field.Text = typed;
        Assert.Equal(expected, field.Text);
    }

    [Theory]
    [InlineData(InputKind.WholeNumber, "3")]
    [InlineData(InputKind.Number, ".")]
    public void Nothing_can_be_typed_before_a_minus_sign(InputKind kind, string typed)
    {
        var field = AddInputField();
        (field.Accepts, field.Text) = (kind, "-5");
        field.BeginEditing();
        // Before the minus sign, a digit would give "3-5" and a point ".-5", neither of which is a
        // number.
        field.Caret = 0;
        Input.Type(typed);
        StepFrames(1);
        Assert.Equal("-5", field.Text);
    }

    [Fact]
    public void A_long_line_keeps_its_caret_in_view_and_the_validator_may_change_characters()
    {
        var field = AddInputField();
        // Returning the zero character leaves the typed one out; another result takes its place.
        field.Validate = static (text, place, c) => c == 'x' ? '\0' : char.ToUpperInvariant(c);
        field.BeginEditing();
        Input.Type("abxcdefghijklmnopqrstuvw");
        StepFrames(1);
        Assert.Equal("ABCDEFGHIJKLMNOPQRSTUVW", field.Text);
        // The text is wider than the field, so the label moves to the left until the caret at its
        // end is visible.
        Assert.True(field.Label!.Rect.AnchoredPosition.X < -100);
        // The drawn letters must be cut at the field's edges, 0 and 150.
        var (left, _, right, _) = BoundsOf(Canvas.Drawing, Canvas.Drawing.Batches[1]);
        Assert.True(left >= 0 && right <= 150, $"{left} {right}");
        PressKey(Key.Home);
        Assert.Equal(0, field.Label.Rect.AnchoredPosition.X);
    }

    [Fact]
    public void A_text_of_many_lines_scrolls_with_its_caret()
    {
        var field = AddInputField();
        (field.Lines, field.Object.Rect!.Height, field.Label!.Rect.Height) = (InputLines.Many, 60, 60);
        field.BeginEditing();
        Input.Type("一\n二\n三\n四");
        StepFrames(1);
        // Four lines of 28 are 112 high, 52 more than the field. The label moves up by that much
        // to show the last line.
        Assert.Equal(4 * 28 - 60, field.Label.Rect.AnchoredPosition.Y);
        // Three steps up lead from the fourth line to the first, so the label returns to its
        // start.
        PressKey(Key.Up);
        PressKey(Key.Up);
        PressKey(Key.Up);
        Assert.Equal(0, field.Label.Rect.AnchoredPosition.Y);
    }

    [Fact]
    public void A_drop_down_opens_over_masks_and_closes_with_a_choice_or_a_tap_outside()
    {
        // The mask is just as high as the drop-down, and the list opens below it. If the mask
        // applied to the list, its items could be neither seen nor tapped.
        var window = Add<UiRectMask>("window", 0, 300, 200, 40);
        var drop = Add<UiImage>("drop", 0, 0, 200, 40, window.Object).Object.Add<UiDropDown>();
        drop.Caption = Add<UiText>("caption", 0, 0, 200, 40, drop.Object);
        drop.Options = [new DropDownOption("一"), new DropDownOption("二"), new DropDownOption("三")];
        drop.Template = Add<UiImage>("template", 0, -200, 200, 200, drop.Object).Rect;
        var item = Add<UiImage>("item", 0, 0, 200, 30, drop.Template.Object).Object.Add<UiToggle>();
        Add<UiText>("label", 0, 0, 200, 30, item.Object);
        // Switching it off and on lets it be enabled once with its caption, options and template
        // in place.
        drop.Enabled = false;
        drop.Enabled = true;
        var chosen = new List<int>();
        drop.Changed = chosen.Add;
        StepFrames(1);
        Assert.Equal("一", drop.Caption.Text);

        Tap(100, 320);
        Assert.True(drop.IsOpen);
        // Items are numbered from 0, so this is the second option. Its position is its lower left
        // corner, and 10 further in is safely inside a row of 30.
        var second = World.Find("Item 1")!.Position;
        Tap(second.X + 10, second.Y + 10);
        Assert.Equal([1], chosen);
        Assert.Equal((false, "二"), (drop.IsOpen, drop.Caption.Text));
        Tap(100, 320);
        // A tap outside closes the list without a choice.
        Tap(900, 700);
        Assert.False(drop.IsOpen);
        Tap(100, 320);
        // A drag over the options selects one of them, but chooses none.
        Touch(second.X + 10, second.Y + 10);
        Touch(second.X + 10, second.Y - 20);
        Lift();
        Assert.True(drop.IsOpen);
        Input.Press(Key.Escape);
        StepFrames(1);
        // The key that closes the list must not close the game, too.
        Assert.Equal((false, false), (drop.IsOpen, Input.WasPressed(Key.Escape)));
        // A listener may copy the drop-down, without its list.
        SceneObject? copy = null;
        drop.Changed = _ => copy = drop.Object.Copy(Canvas.Object);
        Tap(100, 320);
        // 40 above the second item's lower edge is 10 inside the first item. This choice differs
        // from the current one, so the listener is called and makes the copy while the list is
        // still closing.
        Tap(second.X + 10, second.Y + 40);
        Assert.Null(copy!.Find("List"));
        Assert.Empty(LoggedErrors);
    }

    [Fact]
    public void A_recycling_list_has_only_the_visible_rows()
    {
        var filled = new List<int>();
        var view = Add<UiImage>("view", 0, 0, 100, 100).Object.Add<UiRecyclingScrollView>();
        var content = Add<UiRect>("content", 0, 0, 100, 0, view.Object);
        (content.AnchorMin, content.AnchorMax, content.Pivot) = (Vector2.UnitY, Vector2.UnitY, Vector2.UnitY);
        (view.Content, view.RowTemplate) = (content, Add<UiRect>("row", 0, 0, 100, 30, content.Object));
        var line = view.RowTemplate.Object.Add<UiHorizontalLayout>();
        (line.SetsWidths, line.StretchesWidths) = (true, true);
        Add<UiRect>("part", 0, 0, 1, 30, view.RowTemplate.Object);
        // Notes which rows are filled. The width given to the part is wrong on purpose: the row's
        // layout has to replace it by the full width.
        view.FillRow = (row, i) =>
        {
            filled.Add(i);
            row.Children[0].Rect!.Width = i;
        };
        view.Count = 1000;
        // Rows are filled as soon as Count is set. 100 / 30 gives three whole rows and a part of a
        // fourth.
        Assert.Equal([0, 1, 2, 3], filled);
        StepFrames(1);
        // A taller view shows more rows at once, even without scrolling.
        view.Object.Rect!.Height = 130;
        StepFrames(1);
        // At a height of 130 a fifth row becomes visible, and the four others are not filled
        // again.
        Assert.Equal([4], filled[4..]);
        view.Object.Rect.Height = 100;
        view.ScrollTo(500);
        StepFrames(1);
        Assert.Equal([500, 501, 502, 503], filled[5..]);
        // Rows with a layout of their own are arranged in the frame in which they appear.
        var row = content.Object.Children[^1].Rect!;
        // If the layout ran a frame late, the part would still have the index of its row as its
        // width.
        Assert.Equal(row.Width, row.Object.Children[0].Rect!.Width);
        // The template and five rows, which were reused.
        Assert.Equal(1 + 5, content.Object.ChildCount);
        var copy = view.Object.Copy(Canvas.Object).Get<UiRecyclingScrollView>()!;
        copy.Count = 1000;
        StepFrames(1);
        // The copy is 100 high and needs four rows beside its template. Rows that were copied
        // along must be used or removed, not added to.
        Assert.Equal(1 + 4, copy.Content!.Object.ChildCount);
        // Rows that were destroyed are replaced.
        foreach (var old in copy.Content.Object.Children)
            if (old != copy.RowTemplate!.Object) old.Destroy();
        // The count goes down and up again, so the list has to look for rows that no longer exist.
        copy.Count = 2;
        copy.Count = 1000;
        StepFrames(1);
        Assert.Equal(1 + 4, copy.Content.Object.ChildCount);
    }

    [Fact]
    public void The_row_that_is_chosen_stays_the_only_one_while_a_list_reuses_its_rows()
    {
        var (view, content, template) = AddList();
        template.Object.Add<UiToggle>().Group = content.Object.Add<UiToggleGroup>();
        // A reused row keeps the state of its former index, so the toggle must be set in both
        // directions.
        view.FillRow = static (row, i) => row.Get<UiToggle>()!.IsOn = i == 0;
        view.Count = 100;
        Assert.True(IsAnyOn());
        // The row object that showed index 0 now shows another one. It must be switched off, and
        // the group must forget it.
        view.ScrollTo(50);
        StepFrames(1);
        Assert.False(IsAnyOn());
        view.ScrollTo(0);
        StepFrames(1);
        Assert.True(IsAnyOn());

        bool IsAnyOn() => content.Object.Get<UiToggleGroup>()!.Chosen is not null;
    }

    [Fact]
    public void A_slider_in_a_row_changes_only_its_own_value_although_each_change_fills_the_list_anew()
    {
        var (view, _, template) = AddList();
        template.Object.Add<UiImage>();
        template.Object.Add<UiSlider>().Handle = Add<UiRect>("handle", 0, 0, 10, 30, template.Object);
        var values = new float[100];
        view.FillRow = (row, i) =>
        {
            var slider = row.Get<UiSlider>()!;
            // A reused slider still has the listener of its former row. It is taken off before the
            // value is set, or it would write this row's value into another row's entry.
            slider.Changed = null;
            slider.Value = values[i];
            slider.Changed = value =>
            {
                values[i] = value;
                // Fills all visible rows while the finger is still dragging one of the sliders.
                // The drag must stay with its row.
                view.Refill();
            };
        };
        view.Count = 100;
        StepFrames(1);
        // Rows are counted from the top at 100, so 55 lies in the second one, from 40 to 70. The
        // last touch at 60 of 100 gives 0.6.
        for (var x = 20; x <= 60; x += 20) Touch(x, 55);
        Lift();
        Assert.Equal([0, 0.6f, 0, 0], values[..4]);
    }

    [Fact]
    public void An_input_in_a_row_continues_although_each_change_fills_the_list_anew()
    {
        var (view, content, template) = AddList();
        template.Object.Add<UiInputField>();
        var texts = Enumerable.Repeat("", 100).ToArray();
        view.FillRow = (row, i) =>
        {
            var field = row.Get<UiInputField>()!;
            // Setting the text quietly keeps a refill from reporting a change, which would cause
            // the next refill.
            field.SetQuietly(texts[i]);
            field.Changed = text =>
            {
                texts[i] = text;
                view.Refill();
            };
        };
        view.Count = 100;
        // Child 0 is the template, so child 2 is the row with index 1.
        content.Object.Children[2].Get<UiInputField>()!.BeginEditing();
        foreach (var digit in new[] { "1", "2" })
        {
            // The first digit causes a refill. If that ended the editing or moved the caret to the
            // start, the result would not be "12".
            Input.Type(digit);
            StepFrames(1);
        }
        Assert.Equal(["", "12", ""], texts[..3]);
    }

    [Fact]
    public void A_touch_on_a_row_is_no_click_on_the_row_that_is_then_shown_there()
    {
        var (view, _, template) = AddList();
        template.Object.Add<UiImage>();
        template.Object.Add<UiButton>();
        var clicked = new List<int>();
        view.FillRow = (row, i) => row.Get<UiButton>()!.Clicked = () => clicked.Add(i);
        view.Count = 100;
        StepFrames(1);
        for (var row = 0; row < 3; row++)
        {
            // The heights 85, 55 and 25 are the middles of the three whole rows.
            Touch(50, 85 - row * 30);
            // Alternates between the start and row 50, so that the touched row object shows
            // another index when the finger is lifted.
            view.ScrollTo(view.Position.Y > 0.9f ? 50 : 0);
            StepFrames(1);
            Lift();
        }
        Touch(50, 85);
        // A changed count must break off a click in the same way as scrolling does.
        view.Count--;
        Lift();
        Assert.Empty(clicked);
    }

    [Fact]
    public void A_list_can_be_scrolled_while_its_panel_still_has_a_scale_of_0()
    {
        var panel = Add<UiRect>("panel", 0, 0, 200, 200);
        // At this scale the panel has no extent in the world, so what is visible must be computed
        // from local sizes.
        panel.Object.LocalScale = Vector3.Zero;
        var view = Add<UiRecyclingScrollView>("view", 0, 0, 100, 100, panel.Object);
        var mask = Add<UiRect>("mask", 0, 0, 100, 100, view.Object);
        var content = Add<UiRect>("content", 0, 0, 100, 0, mask.Object);
        (content.AnchorMin, content.AnchorMax, content.Pivot) = (Vector2.UnitY, Vector2.UnitY, Vector2.UnitY);
        (view.Content, view.RowTemplate) = (content, Add<UiRect>("row", 0, 0, 100, 30, content.Object));
        var filled = new List<int>();
        view.FillRow = (_, i) => filled.Add(i);
        view.Count = 100;
        view.ScrollTo(50);
        StepFrames(1);
        panel.Object.LocalScale = Vector3.One;
        StepFrames(1);
        // The rows are filled once at the start and once after the jump, and not again when the
        // panel gets its real scale.
        Assert.Equal([0, 1, 2, 3, 50, 51, 52, 53], filled);
        Assert.Equal(1500, content.AnchoredPosition.Y, 0.01f);
        // These frames must fill nothing: together with the four rows after the return to the top,
        // the count is 8 + 4 = 12.
        StepFrames(2);
        content.AnchoredPosition = Vector2.Zero;
        StepFrames(1);
        Assert.Equal(12, filled.Count);
    }

    [Fact]
    public void A_list_that_is_shortened_while_it_fills_a_row_asks_for_none_beyond_its_end()
    {
        var (view, content, _) = AddList();
        var filled = new List<int>();
        view.FillRow = (_, i) =>
        {
            filled.Add(i);
            // Shortens the list from within the filling. The inner change fills rows 0 and 1 anew,
            // and the outer one, which stopped at row 0, must not go on to 1, 2 and 3.
            if (view.Count > 2) view.Count = 2;
        };
        view.Count = 100;
        Assert.Equal([0, 0, 1], filled);
        // The row that was being filled meanwhile is filled again.
        view.FillRow = (row, i) =>
        {
            // The condition on Count makes this happen once; otherwise the refill would shorten
            // the list again and again.
            if (i == 2 && view.Count == 100) view.Count = 50;
            row.Name = $"{i}";
        };
        view.Count = 100;
        Assert.Equal(["0", "1", "2", "3"],
            content.Object.Children.ToArray().Where(static row => row.Active).Select(static row => row.Name).Order());
    }

    [Fact]
    public void A_list_may_be_filled_anew_when_hiding_a_row_ends_an_input_in_it()
    {
        var (view, content, template) = AddList();
        var field = template.Object.Add<UiInputField>();
        field.Label = Add<UiText>("label", 0, 0, 100, 30, field.Object);
        // Ending the input sets the count to 3, even while the list is busy hiding that very row.
        view.FillRow = (row, i) => (row.Name, row.Get<UiInputField>()!.Ended) = ($"{i}", _ => view.Count = 3);
        // Both ways to hide the row with index 1 are tried: a shorter list and a jump. In both
        // cases the listener has the last word, and three rows remain.
        foreach (var change in new Action[] { () => view.Count = 1, () => view.ScrollTo(50) })
        {
            view.Count = 100;
            World.Find("1")!.Get<UiInputField>()!.BeginEditing();
            change();
            // After the jump the list is shorter than its position, and it takes some frames to
            // come back to its start.
            StepFrames(100);
            Assert.Equal(["0", "1", "2"],
                content.Object.Children.ToArray().Where(static row => row.Active).Select(static row => row.Name).Order());
        }
    }

    [Fact]
    public void A_value_set_on_a_hidden_panel_is_reported_at_once_and_shown_later()
    {
        var events = new List<string>();
        var panel = Add<UiRect>("panel", 0, 0, 400, 400);
        var slider = Add<UiImage>("slider", 0, 0, 200, 20, panel.Object).Object.Add<UiSlider>();
        slider.Fill = Add<UiRect>("fill", 0, 0, 0, 20, slider.Object);
        slider.Changed = v => events.Add($"slider {v}");
        var drop = Add<UiImage>("drop", 0, 200, 200, 20, panel.Object).Object.Add<UiDropDown>();
        drop.Caption = Add<UiText>("caption", 0, 0, 200, 20, drop.Object);
        drop.Options = [new DropDownOption("一"), new DropDownOption("二")];
        drop.Changed = v => events.Add($"drop {v}");
        panel.Object.Active = false;
        (slider.Value, drop.Value) = (0.5f, 7);
        // With two options, 7 is reduced to the last index, 1. The listeners hear of it although
        // nothing is visible.
        Assert.Equal(["slider 0.5", "drop 1"], events);
        panel.Object.Active = true;
        // Half of the slider's 200 is filled, and the caption is right before a frame is stepped.
        Assert.Equal((100f, "二"), (slider.Fill.Width, drop.Caption.Text));
    }

    [Fact]
    public void A_copied_panel_works_like_the_original()
    {
        var panel = Add<UiRect>("panel", 0, 0, 400, 400);
        var toggle = Add<UiImage>("toggle", 0, 0, 50, 50, panel.Object).Object.Add<UiToggle>();
        (toggle.Mark, toggle.IsOn) = (Add<UiImage>("mark", 0, 0, 20, 20, toggle.Object), true);
        var slider = Add<UiImage>("slider", 0, 100, 200, 20, panel.Object).Object.Add<UiSlider>();
        slider.Handle = Add<UiRect>("handle", 0, 0, 20, 20, slider.Object);
        (slider.Least, slider.Most, slider.Value) = (50, 100, 75);
        var drop = Add<UiImage>("drop", 0, 200, 200, 20, panel.Object).Object.Add<UiDropDown>();
        drop.Caption = Add<UiText>("caption", 0, 0, 200, 20, drop.Object);
        drop.Options = [new DropDownOption("一"), new DropDownOption("二")];
        drop.Value = 1;
        // Copies twice, first into a stored object and then from it onto the canvas. The widgets'
        // references to mark, handle and caption must lead to the copied parts each time.
        var copy = panel.Object.CopyStored().Copy(Canvas.Object);
        // The original is removed, so the tap reaches the copy, and a reference back to the old
        // panel would show.
        panel.Object.Destroy();
        StepFrames(1);
        Tap(25, 25);
        // The tap switches the copy's toggle off and leaves the original's value alone.
        Assert.Equal((false, true), (copy.GetBelow<UiToggle>()!.IsOn, toggle.IsOn));
        Assert.False(copy.Find("toggle/mark")!.Get<UiImage>()!.Enabled);
        // 75 is halfway between 50 and 100, which puts the handle at 100 of 200.
        Assert.Equal((75f, 100f), (copy.GetBelow<UiSlider>()!.Value, copy.Find("slider/handle")!.Position.X));
        Assert.Equal("二", copy.GetBelow<UiDropDown>()!.Caption!.Text);
    }

    /// <summary>
    /// Builds a view of 100 x 100 that scrolls up and down. Its content hangs from the upper left
    /// corner, so an AnchoredPosition.Y of 0 shows the top, and larger values move the content up.
    /// </summary>
    private (UiScrollView View, UiRect Content) AddScrollView(string name, SceneObject parent, float height)
    {
        var view = Add<UiImage>(name, 0, 0, 100, 100, parent).Object.Add<UiScrollView>();
        view.ScrollsAcross = false;
        var content = Add<UiRect>("content", 0, 0, 100, height, view.Object);
        (content.AnchorMin, content.AnchorMax, content.Pivot) = (Vector2.UnitY, Vector2.UnitY, Vector2.UnitY);
        view.Content = content;
        return (view, content);
    }

    /// <summary>A list that shows three rows and a part of the fourth.</summary>
    private (UiRecyclingScrollView View, UiRect Content, UiRect Template) AddList()
    {
        // 100 / 30 is a little more than three rows. Callers still have to add components to the
        // template and set FillRow, both before Count, which makes the rows.
        var view = Add<UiRecyclingScrollView>("view", 0, 0, 100, 100);
        var content = Add<UiRect>("content", 0, 0, 100, 0, view.Object);
        (content.AnchorMin, content.AnchorMax, content.Pivot) = (Vector2.UnitY, Vector2.UnitY, Vector2.UnitY);
        var template = Add<UiRect>("row", 0, 0, 100, 30, content.Object);
        (view.Content, view.RowTemplate) = (content, template);
        return (view, content, template);
    }

    /// <summary>
    /// The field and its label start at x = 0 and have the same size, so a touch's x is also a
    /// distance in the text. Two fields lie on top of each other until one is moved.
    /// </summary>
    private UiInputField AddInputField()
    {
        var field = Add<UiImage>("field", 0, 0, 150, 30).Object.Add<UiInputField>();
        field.Label = Add<UiText>("label", 0, 0, 150, 30, field.Object);
        field.Placeholder = Add<UiText>("hint", 0, 0, 150, 30, field.Object);
        return field;
    }
}
