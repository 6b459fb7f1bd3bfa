/*
 * Drives small interface scenes with simulated input and checks the widgets' values or the colors
 * of single points in a picture. Input supplies taps, typed text and the wheel, while SystemEvents
 * supplies key, draft and focus events. Each test acts within SceneHost.Visit and returns plain
 * values for the assertions. Click and CentreOf turn an object into a pointer position, for which
 * the world's X and Y serve directly; Click also shows some frames, so that the tap has taken
 * effect when the caller looks.
 */
using SDL;
using Tours.Desktop;
using Tours.Scenes;

namespace Tours;

/// <summary>Uses the interface scene as a player would and looks at what it shows.</summary>
public class InterfaceTours
{
    [Fact]
    public void Widgets_show_what_was_typed_chosen_and_scrolled()
    {
        var (written, chosen, row, masked, beside) = SceneHost.Visit("interface", static () =>
        {
            var field = World.FindAll<UiInputField>()[0];
            Click(field.Object);
            Input.Type("你好，石狮");
            SceneHost.Picture("interface-writing", 3);
            Input.Press(Key.Enter);
            Input.Release(Key.Enter);

            var drop = World.FindAll<UiDropDown>()[0];
            Click(drop.Object);
            // Letters that no text showed before this frame must be seen like all others.
            Assert.True(HasBright(SceneHost.Picture("interface-choice", 10), World.Find("Item 1/Label")!));
            Click(World.Find("Item 2")!);

            var view = World.FindAll<UiScrollView>()[0];
            Input.MoveMouse(CentreOf(view.Object));
            // Shows a frame after each notch, so that the list takes thirty single turns rather
            // than one big one.
            for (var i = 0; i < 30; i++)
            {
                Input.TurnWheel(-Vector2.UnitY);
                GameWindow.ShowFrame(1 / 60f);
            }
            var picture = SceneHost.Picture("interface-used", 30);
            // The first point lies 60 to the right of the centre, the second about 127 away
            // towards the upper left corner, where no bright red may show.
            var round = CentreOf(World.Find("Round")!);
            return (field.Text, drop.Caption!.Text, UiEvents.FindAt(CentreOf(view.Object))?.Name,
                picture.At(new Vector3(round.X + 60, round.Y, 0)), picture.At(new Vector3(round.X - 90, round.Y + 90, 0)));
        });
        Assert.Equal(("你好，石狮", "石狮庭院"), (written, chosen));
        // The object under the list's centre bears a number as its name; a value above 15 shows
        // that the wheel moved the list.
        Assert.True(int.Parse(row!) > 15, row);
        Assert.True(masked.R > 0.7f && masked.B < 0.5f, masked.ToString());
        Assert.True(beside.R < 0.4f, beside.ToString());
    }

    [Fact]
    public void An_input_method_shows_its_draft_and_keeps_the_Enter_that_chooses()
    {
        var (submitted, written) = SceneHost.Visit("interface", static () =>
        {
            var field = World.FindAll<UiInputField>()[0];
            var submitted = 0;
            field.Submitted = _ => submitted++;
            Click(field.Object);
            SystemEvents.Compose("qing shi zhen", 4);
            SceneHost.Picture("interface-draft");
            // The draft is visible in the label but not yet part of the text.
            Assert.Equal(("qing shi zhen", ""), (field.Label!.Text, field.Text));
            SystemEvents.PressEnter();
            SystemEvents.Compose("", 0);
            SystemEvents.Type("青石镇");
            SceneHost.Picture("interface-composed");
            // The Enter pressed during the draft chose the words, so nothing may have been
            // submitted; the next Enter, without a draft, counts.
            Assert.Equal(("青石镇", "青石镇", 0), (field.Label.Text, field.Text, submitted));
            SystemEvents.PressEnter();
            GameWindow.ShowFrame(1 / 60f);
            return (submitted, field.Text);
        });
        Assert.Equal((1, "青石镇"), (submitted, written));
    }

    /// <summary>The upper left letters are A and Z on a French keyboard.</summary>
    [Fact]
    public void Keys_that_move_the_hero_keep_their_place_in_other_layouts_and_shortcuts_their_letter()
    {
        var (isForward, isStill, typed) = SceneHost.Visit("interface", static () =>
        {
            // The scancode names the place of a key and the keycode its letter: the key at W's
            // place writes Z here, and still has to count as W.
            SystemEvents.Press(SDL_Scancode.SDL_SCANCODE_W, SDL_Keycode.SDLK_Z);
            var isForward = Input.IsDown(Key.W);
            SystemEvents.Press(SDL_Scancode.SDL_SCANCODE_Q, SDL_Keycode.SDLK_A);
            // The second key sits at Q's place and writes A, so it shows up as A among the typed
            // keys without counting as the walking key A.
            return (isForward, !Input.IsDown(Key.W) && !Input.IsDown(Key.A), Input.TypedKeys.ToArray());
        });
        Assert.True(isForward && isStill);
        Assert.Equal([Key.A], typed);
    }

    /// <summary>An input method would make words of the repetitions.</summary>
    [Fact]
    public void A_key_that_is_still_held_to_walk_writes_nothing_into_a_field()
    {
        Assert.Equal((false, "", true), SceneHost.Visit("interface", static () =>
        {
            var field = World.FindAll<UiInputField>()[0];
            SystemEvents.MoveW(isDown: true);
            Click(field.Object);
            // The parts are evaluated from left to right: the repetition, the text, then the
            // release, and only with the release may the result turn true.
            return (SystemEvents.MoveW(isDown: true, repeats: true), field.Text, SystemEvents.MoveW(isDown: false));
        }));
    }

    /// <summary>Without the release, input methods ignore the first key of the next text.</summary>
    [Fact]
    public void An_input_method_gets_the_release_of_the_key_that_ends_the_text()
    {
        Assert.Equal((true, false), SceneHost.Visit("interface", static () =>
        {
            Click(World.FindAll<UiInputField>()[0].Object);
            // The result must still be true for the press and turn false only with the release.
            return (SystemEvents.MoveEnter(isDown: true), SystemEvents.MoveEnter(isDown: false));
        }));
    }

    [Fact]
    public void A_draft_ends_when_the_player_changes_to_another_window()
    {
        var (shown, submitted) = SceneHost.Visit("interface", static () =>
        {
            var field = World.FindAll<UiInputField>()[0];
            var submitted = 0;
            field.Submitted = _ => submitted++;
            Click(field.Object);
            SystemEvents.Compose("qing", 4);
            SystemEvents.LoseFocus();
            var shown = field.Label!.Text;
            // Enter submits again, since no draft is left that could claim it.
            SystemEvents.PressEnter();
            return (shown, submitted);
        });
        Assert.Equal(("", 1), (shown, submitted));
    }

    [Fact]
    public void A_touch_of_the_mouse_ends_when_the_player_changes_to_another_window()
    {
        // Evaluated from left to right, the results go from 1 to 0 with the loss of focus, and the
        // later drag must not bring the touch back.
        Assert.Equal((1, 0, 0), SceneHost.Visit("interface", static () =>
            (SystemEvents.HoldMouse(), SystemEvents.LoseFocus(), SystemEvents.DragMouse())));
    }

    [Fact]
    public void Elements_made_outside_the_engine_draw_and_answer_like_its_own()
    {
        var (clicks, grey, colored, letter) = SceneHost.Visit("elements", static () =>
        {
            var picture = SceneHost.Picture("elements");
            var story = World.FindAll<ElementScene.Linked>()[0];
            // The link runs from the first line into the third; above it stands plain text.
            var corner = story.Object.PointToWorld(new Vector3(story.Rect.Min.X, story.Rect.Max.Y, 0));
            // 30 below the upper edge is the plain text, 100 below it the link, so just one of the
            // two taps may count.
            Input.Tap(new Vector2(corner.X + 30, corner.Y - 30));
            for (var i = 0; i < 3; i++) GameWindow.ShowFrame(1 / 60f);
            Input.Tap(new Vector2(corner.X + 30, corner.Y - 100));
            for (var i = 0; i < 3; i++) GameWindow.ShowFrame(1 / 60f);
            var side = new Vector3(-50, 0, 0);
            // Reads the picture from before the taps, at an offset from the object's centre.
            Color Look(string name, Vector3 from) => picture.At(new Vector3(CentreOf(World.Find(name)!), 0) + from);
            return (story.Clicks, Look("Image 1", side), Look("Image 0", side), Look("1250", new Vector3(-110, 15, 0)));
        });
        Assert.Equal(1, clicks);
        Assert.True(MathF.Abs(grey.R - grey.B) < 0.02f && colored.R > colored.B * 2, $"{grey} {colored}");
        Assert.True(letter.R > 0.8f, letter.ToString());
    }

    [Fact]
    public void Panels_keep_moving_while_the_game_is_paused()
    {
        var (start, end) = SceneHost.Visit("motion", static () =>
        {
            // One fixed point, 64 right of and 32 above the curve's centre: dark at first, red
            // once the curve has got there.
            var corner = CentreOf(World.Find("Easing 9/Curve")!) + new Vector2(64, 32);
            var start = SceneHost.Picture("motion-start").At(new Vector3(corner, 0));
            return (start, SceneHost.Picture("motion", 60).At(new Vector3(corner, 0)));
        });
        Assert.True(start.R < 0.3f && end.R > 0.7f && end.B < 0.3f, $"{start} {end}");
    }

    private static bool HasBright(Texture picture, SceneObject label)
    {
        // Looks along one line at half the label's height, 48 points from its left edge; one
        // bright point is enough.
        var left = label.PointToWorld(new Vector3(label.Rect!.Min.X, label.Rect.Centre.Y, 0));
        return Enumerable.Range(0, 48).Any(x => picture.At(left + new Vector3(x, 0, 0)).R > 0.7f);
    }

    private static void Click(SceneObject target)
    {
        Input.Tap(CentreOf(target));
        for (var i = 0; i < 3; i++) GameWindow.ShowFrame(1 / 60f);
    }

    private static Vector2 CentreOf(SceneObject target)
    {
        var centre = target.PointToWorld(new Vector3(target.Rect!.Centre, 0));
        return new Vector2(centre.X, centre.Y);
    }
}
