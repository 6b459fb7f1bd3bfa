/*
 * Checks that input reported between two frames is queued and handed out frame by frame, so that
 * quick changes are not lost. Each test reports keys, touches or text, steps the world and reads
 * the state that Input shows for that frame. Input is static, so the order of the reports and of
 * the steps is what decides the result.
 */
using System.Numerics;
using Input = Engine.Input;

namespace Engine.Tests.Inputs;

public class InputTests : WorldTest
{
    [Fact]
    public void A_key_pressed_and_released_within_a_frame_is_seen_down_and_then_up()
    {
        Input.Press(Key.W);
        Input.Release(Key.W);
        Input.Press(Key.W);
        Input.Release(Key.W);
        var seen = new List<string>();
        // Four reports for one key take four frames, one change in each; the fifth frame shows the
        // key at rest.
        for (var i = 0; i < 5; i++)
        {
            StepFrames(1);
            seen.Add($"{(Input.IsDown(Key.W) ? "down" : "up")}{(Input.WasPressed(Key.W) ? " pressed" : "")}"
                + (Input.WasReleased(Key.W) ? " released" : ""));
        }
        Assert.Equal(["down pressed", "up released", "down pressed", "up released", "up"], seen);
    }

    [Fact]
    public void A_tap_lasts_two_frames_and_each_finger_keeps_its_own_number()
    {
        Input.TouchAt(new Vector2(10, 20), 3);
        StepFrames(1);
        Input.Tap(new Vector2(100, 50));
        Input.TouchAt(new Vector2(14, 20), 3);
        StepFrames(1);
        // Changes of different fingers share a frame. Finger 3 moved from 10 to 14, hence the
        // delta of 4, and the tap took the free number 0.
        Assert.Equal([new Touch(3, new(14, 20), new(4, 0), TouchPhase.Moved),
            new Touch(0, new(100, 50), default, TouchPhase.Began)],
            Input.Touches.ToArray());
        StepFrames(1);
        Assert.Equal([TouchPhase.Resting, TouchPhase.Ended], Input.Touches.ToArray().Select(t => t.Phase));
        StepFrames(1);
        Assert.Equal([3], Input.Touches.ToArray().Select(t => t.Id));
    }

    [Fact]
    public void Text_wheel_and_typed_keys_last_one_frame()
    {
        Input.Type("你好");
        Input.Press(Key.Backspace);
        Input.Repeat(Key.Backspace);
        Input.TurnWheel(Vector2.UnitY);
        StepFrames(1);
        Assert.Equal("你好", Input.Text);
        // A repeat counts as typed again but does not press the key a second time; without a
        // release the key stays down.
        Assert.Equal([Key.Backspace, Key.Backspace], Input.TypedKeys);
        Assert.Equal(Vector2.UnitY, Input.Wheel);
        StepFrames(1);
        Assert.Equal(("", 0, Vector2.Zero), (Input.Text, Input.TypedKeys.Count, Input.Wheel));
        Assert.True(Input.IsDown(Key.Backspace));
    }

    [Fact]
    public void Several_changes_of_a_touch_within_one_frame_are_spread_over_the_next_frames()
    {
        Input.TouchAt(new Vector2(10, 10));
        Input.TouchAt(new Vector2(50, 10));
        Input.Lift();
        Input.Tap(new Vector2(50, 10));
        Input.MoveMouse(new Vector2(90, 10));
        var seen = new List<string>();
        for (var i = 0; i < 6; i++)
        {
            StepFrames(1);
            // Each entry holds phase and X of the touch, then X of the mouse, which follows the
            // touch. The mouse move was reported last and therefore waits until the tap has ended.
            var touches = Input.Touches.ToArray().Select(static t => $"{t.Phase} {t.Position.X} ");
            seen.Add(string.Concat(touches) + Input.MousePosition.X);
        }
        Assert.Equal(["Began 10 10", "Moved 50 50", "Ended 50 50", "Began 50 50", "Ended 50 50", "90"], seen);
    }
}
