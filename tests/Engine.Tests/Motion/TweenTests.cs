/*
 * Checks tweens, which move a value over time, and sequences, which play tweens, pauses and calls
 * one after another. Each test starts them on scene objects and steps frames of chosen lengths,
 * then compares positions, scales or the record of callbacks. Linear easing is set where a value
 * midway is compared, so that it follows from the time alone. Callbacks given to Then run at the
 * natural end and not after a stop or the loss of the target.
 */
using System.Numerics;

namespace Engine.Tests.Motion;

public sealed class TweenTests : WorldTest
{
    private readonly SceneObject target;

    public TweenTests() => target = new SceneObject("target");

    [Fact]
    public void A_tween_starts_from_the_position_after_its_delay_and_reports_its_end()
    {
        var ended = 0;
        var tween = target.TweenLocalX(10, 1).With(Ease.Linear).After(0.5f).Then(() => ended++);
        StepFrames(2, 0.2f);
        // Moved during the delay, after 0.4 of 0.5 seconds. The tween reads its start only when
        // the delay is over, so 0.5 seconds later it is halfway from 5 to 10. It writes X alone,
        // which leaves Y at 1.
        target.LocalPosition = new Vector3(5, 1, 0);
        StepFrames(3, 0.2f);
        Assert.Equal(7.5f, target.LocalPosition.X, 0.01f);
        StepFrames(3, 0.2f);
        Assert.Equal(new Vector3(10, 1, 0), target.LocalPosition);
        Assert.Equal(1, ended);
        Assert.True(tween.IsDone);
    }

    /// <summary>
    /// A swinging round runs backwards: at 1.25 the second round has gone 0.25 back from 10, which
    /// gives 7.5, and two rounds end at 0. A count of -1 repeats without end.
    /// </summary>
    [Theory]
    [InlineData(3, false, 2.5f, 5)]
    [InlineData(3, false, 3.1f, 10)]
    [InlineData(2, true, 1.25f, 7.5f)]
    [InlineData(2, true, 2.1f, 0)]
    [InlineData(-1, false, 100.5f, 5)]
    public void Loops_start_again_or_swing(int loops, bool swing, float time, float expected)
    {
        target.TweenLocalX(10, 1).With(Ease.Linear).Repeat(loops, swing);
        // The small limit keeps the rounding error of the repeated subtraction from adding one
        // more frame.
        for (var left = time; left > 0.0001f; left -= 0.05f) StepFrames(1, 0.05f);
        Assert.Equal(expected, target.LocalPosition.X, 0.1f);
    }

    [Fact]
    public void A_tween_that_is_stopped_or_loses_its_target_does_not_report_its_end()
    {
        var ended = 0;
        target.TweenScale(Vector3.Zero, 0.1f).Then(() => ended++);
        var other = new SceneObject("other");
        other.TweenLocalY(5, 0.1f).Then(() => ended++).Stop();
        target.Destroy();
        var owner = new SceneObject("owner");
        // The tween's own setter destroys its owner, so the loss happens in the middle of an
        // update and must neither report an end nor log an error.
        owner.TweenValue(0, 1, 0.1f, _ => owner.Destroy()).Then(() => ended++);
        StepFrames(10, 0.1f);
        Assert.Equal((0, 0f), (ended, other.LocalPosition.Y));
        Assert.Empty(LoggedErrors);
    }

    [Fact]
    public void Unscaled_tweens_ignore_the_time_scale()
    {
        Clock.TimeScale = 0;
        target.TweenLocalX(10, 1).Unscaled();
        target.TweenLocalY(10, 1);
        StepFrames(3, 0.5f);
        Assert.Equal(10, target.LocalPosition.X);
        // The scale has a minimum above 0, so Y may creep a little and is not compared with 0
        // exactly.
        Assert.True(target.LocalPosition.Y < 0.1f);
    }

    [Fact]
    public void A_sequence_plays_its_steps_in_order_and_can_repeat()
    {
        var calls = 0;
        // One round lasts 3 seconds: X to 1, the call at 1, a pause until 2, then Y to 1 while the
        // joined tween takes X back to 0.
        new TweenSequence().Append(target.TweenLocalX(1, 1).With(Ease.Linear)).AppendCall(() => calls++).AppendPause(1)
            .Append(target.TweenLocalY(1, 1).With(Ease.Linear)).Join(target.TweenLocalX(0, 1).With(Ease.Linear)).Repeat(2)
            .With(Ease.Linear);
        StepFrames(1, 0.5f);
        Assert.Equal(new Vector3(0.5f, 0, 0), target.LocalPosition);
        StepFrames(2, 0.5f);
        Assert.Equal((1, new Vector3(1, 0, 0)), (calls, target.LocalPosition));
        StepFrames(2, 0.5f);
        Assert.Equal(new Vector3(0.5f, 0.5f, 0), target.LocalPosition);
        // Brings the time to 6.5 seconds, past the end of the second round at 6.
        StepFrames(8, 0.5f);
        Assert.Equal((2, new Vector3(0, 1, 0)), (calls, target.LocalPosition));
    }

    [Fact]
    public void A_sequence_skips_no_step_in_long_frames_or_after_errors()
    {
        var calls = "";
        // Created before the other tweens but played last, so the order of creation must not
        // decide the order of the steps.
        var early = target.TweenLocalY(1, 0.7f);
        new TweenSequence()
            .Append(target.TweenLocalX(1, 0.1f).Then(() => calls += "a"))
            .Append(target.TweenLocalX(2, 0.2f).Then(() => calls += "b"))
            .AppendCall(() => throw new InvalidOperationException("broken"))
            .Append(early.Then(() => calls += "c"))
            .Repeat(4).Then(() => calls += ".");
        // A round lasts 0.1 + 0.2 + 0.7 = 1 second. After 1.8 seconds the first round is complete
        // and the second has passed a and b. At 4 seconds all four rounds are done, with one
        // logged error from each.
        StepFrames(2, 0.9f);
        Assert.Equal("abcab", calls);
        StepFrames(1, 2.2f);
        Assert.Equal("abcabcabcabc.", calls);
        Assert.Equal(4, LoggedErrors.Count());
    }

    [Fact]
    public void A_long_frame_plays_all_rounds_of_a_sequence_within_another()
    {
        var calls = "";
        var inner = new TweenSequence().AppendPause(0.1f).AppendCall(() => calls += "a").Repeat(3);
        new TweenSequence().Append(inner).AppendCall(() => calls += ".");
        StepFrames(1, 0.15f);
        Assert.Equal("a", calls);
        // One long frame must play the two rounds left of the inner sequence before the outer one
        // goes on to its call.
        StepFrames(1, 5);
        Assert.Equal("aaa.", calls);
    }

    [Fact]
    public void A_sequence_cannot_contain_itself()
    {
        var (outer, inner) = (new TweenSequence(), new TweenSequence());
        outer.Append(inner);
        // Appending the inner sequence elsewhere must not make the outer one forget it: the circle
        // is still found, and finishing the outer one still ends it.
        new TweenSequence().Append(inner);
        Assert.Throws<InvalidOperationException>(() => inner.Append(outer));
        Assert.Throws<InvalidOperationException>(() => outer.Join(outer));
        outer.Finish();
        Assert.True(inner.IsDone);
    }

    [Fact]
    public void Every_ease_ends_at_its_end_value()
    {
        foreach (var ease in Enum.GetValues<Ease>())
        {
            target.LocalPosition = Vector3.Zero;
            target.TweenLocalX(3, 1).With(ease);
            for (var i = 0; i < 12; i++)
            {
                StepFrames(1, 0.1f);
                // Some eases overshoot, so the range leaves 3.5 on either side of the way from 0
                // to 3. Only the end value has to be exact; Punch ends where it began.
                Assert.InRange(target.LocalPosition.X, -3.5f, 6.5f);
            }
            Assert.Equal(ease == Ease.Punch ? 0 : 3, target.LocalPosition.X);
        }
    }

    [Fact]
    public void A_punch_and_a_jump_end_exactly_at_their_end_values()
    {
        target.LocalScale = new Vector3(2);
        target.PunchScale(new Vector3(0.3f), 1);
        target.TweenLocalJump(new Vector3(4, 0, 0), 3, 2, 1);
        var (largest, highest) = (0f, 0f);
        for (var i = 0; i < 70; i++)
        {
            StepFrames(1);
            largest = Math.Max(largest, target.LocalScale.X);
            highest = Math.Max(highest, target.LocalPosition.Y);
        }
        // Frames may miss the exact peak, so the limits lie a little below the full 2.3 for the
        // scale and 3 for the height.
        Assert.InRange(largest, 2.15f, 2.3f);
        Assert.InRange(highest, 2.9f, 3);
        Assert.Equal((new Vector3(2), new Vector3(4, 0, 0)), (target.LocalScale, target.LocalPosition));
    }

    [Fact]
    public void Punches_that_overlap_return_to_the_original_scale()
    {
        for (var i = 0; i < 3; i++)
        {
            // Each punch begins while the one before still has the scale changed. Taking that
            // scale as the base would leave the target too large at the end.
            target.PunchScale(new Vector3(0.3f), 0.3f);
            StepFrames(5);
        }
        StepFrames(30);
        Assert.Equal(Vector3.One, target.LocalScale);
        // One that was stopped no longer counts.
        var sequence = new TweenSequence().Append(target.PunchScale(new Vector3(0.3f), 0.3f));
        StepFrames(5);
        sequence.Stop();
        target.LocalScale = new Vector3(2);
        // The stopped punch left its base of 1 behind; the new one must start from the scale of 2
        // that was set since.
        target.PunchScale(new Vector3(0.3f), 0.3f);
        StepFrames(30);
        Assert.Equal(new Vector3(2), target.LocalScale);
    }
}
