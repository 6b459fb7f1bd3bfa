/*
 * Checks the tweens that scripts start through TweenTools: their course, their end, their easing
 * and how they are stopped. The constructor prepares a target at position zero and the globals
 * rect, image, text and done. Each test then starts tweens, moves time on with StepFrames, whose
 * second argument is the length of a frame in seconds, and compares values part of the way and at
 * the end. Calls of done are recorded and taken with TakeCalls. Some tweens run on real time and
 * others on the scaled game clock, so several tests set Clock.TimeScale to 0.001 to tell them
 * apart.
 */
using System.Globalization;
using System.Runtime.CompilerServices;
using com.game.TweenTool;

namespace Game.Tests.Ui;

public sealed class TweenToolsTests : PanelTest
{
    private readonly SceneObject target;
    private readonly UiImage image;

    public TweenToolsTests()
    {
        target = AddTarget("target");
        image = target.Get<UiImage>()!;
        SetGlobal("rect", target.Rect!);
        SetGlobal("image", image);
        SetGlobal("text", new SceneObject("text", target).Add<UiText>());
        // The moves are measured from zero, so 8 is both the distance and the end value.
        Run("done = writer('done') target.LocalPosition = Vector3(0, 0, 0)");
    }

    /// <summary>
    /// Each row gives a call, an expression to watch, and its value after 0.5 seconds and at the
    /// end. The plain rotation to 270 takes the short way, so it is at 315 halfway, while the
    /// Normal one passes 135. Looped calls have finished one round of 0.5 seconds by then and stand
    /// at their start again. The factors 1, 10 and 100 give each axis its own weight: (8, 2)
    /// becomes (8, 20, 0) with length 21.54, and a change of z would show at once. The jump is at
    /// 24, half of 8 plus its height of 20.
    /// </summary>
    [Theory]
    [InlineData("DoLocalRotate(rect, Vector3(0, 0, 270), 1, 1, done, 7)", "target.LocalAngles.z", 315, 270)]
    [InlineData("DoLocalRotateForLua(rect, Vector3(0, 0, 270), 1, 1, done, 7)", "target.LocalAngles.z", 315, 270)]
    [InlineData("DoLocalRotateNormalForLua(rect, Vector3(0, 0, 270), 1, 1, done, 7)", "target.LocalAngles.z", 135, 270)]
    [InlineData("DoLocalMoveY(rect, 8, 1, 1, done, 7)", "target.LocalPosition.y", 4, 8)]
    [InlineData("DoLocalMoveYForLua(rect, 8, 1, 1, done, 7)", "target.LocalPosition.y", 4, 8)]
    [InlineData("DoLocalMoveYForLua2(target, 8, 1, 1, done, 7)", "target.LocalPosition.y", 4, 8)]
    [InlineData("DoLoopsLocalMoveYForLua(rect, 8, 0.5, 2, 1, done, 7)", "target.LocalPosition.y", 0, 8)]
    [InlineData("DoLoopsLocalMoveXForLua(rect, 8, 0.5, 2, 1, done, 7)", "target.LocalPosition.x", 0, 8)]
    [InlineData("DoLocalMoveX(rect, 8, 1, 1, done, 7)", "target.LocalPosition.x", 4, 8)]
    [InlineData("DoLocalMoveXForLua(rect, 8, 1, 1, done, 7)", "target.LocalPosition.x", 4, 8)]
    [InlineData("DoLocalMoveForLua(rect, Vector2(8, 2), 1, 1, done, 7)", "(target.LocalPosition * Vector3(1, 10, 100)):Length()", 10.77, 21.54)]
    [InlineData("DoGlobalMoveForLua(rect, target.Position + Vector3(0, 0, 8), 1, 1, done, 7)", "target.LocalPosition.z", 4, 8)]
    [InlineData("DoFadeForLua(image, 0, 0.5, 2, 1, done, 7)", "image.Color.a", 1, 0)]
    [InlineData("DoScale(rect, 3, 1, 1, done, 7)", "target.LocalScale.z", 2, 3)]
    [InlineData("DoScaleY(rect, 3, 1, 1, done, 7)", "target.LocalScale.y - target.LocalScale.x", 1, 2)]
    [InlineData("DoScaleForLuaDelay(rect, 3, 0.5, 0.5, 1, done, 7)", "target.LocalScale.x", 1, 3)]
    [InlineData("DoScaleForLua(rect, 3, 1, 1, done, 7)", "target.LocalScale.y", 2, 3)]
    [InlineData("DOLoopsScaleForLua(rect, Vector3(1, 1, 3), 0.5, 2, 1, done, 7)", "target.LocalScale.z", 1, 3)]
    [InlineData("DoSizeDeltaForLua(rect, Vector2(200, 300), 1, 1, done, 7)", "rect.SizeOffset.y", 200, 300)]
    [InlineData("DoAnchorPosX(rect, rect.AnchoredPosition.x + 8, 1, 1, done, 7)", "target.LocalPosition.x", 4, 8)]
    [InlineData("DoAnchorPosXForLua(rect, rect.AnchoredPosition.x + 8, 1, 1, done, 7)", "target.LocalPosition.x", 4, 8)]
    [InlineData("DoAnchorPosYForLua(rect, rect.AnchoredPosition.y + 8, 1, 1, done, 7)", "target.LocalPosition.y", 4, 8)]
    [InlineData("DoAnchorPosForLua(rect, rect.AnchoredPosition + Vector2(3, 4), 1, 1, done, 7)", "target.LocalPosition:Length()", 2.5, 5)]
    [InlineData("DOPunchScale(rect, Vector3(1, 0, 0), 10 / 9, 1, done, 7)", "target.LocalScale.x", 1.55, 1)]
    [InlineData("DOPunchScaleForLua(rect, Vector3(1, 0, 0), 10 / 9, 1, done, 7)", "target.LocalScale.x", 1.55, 1)]
    [InlineData("DOLoopsPunchScaleForLua(rect, Vector3(1, 0, 0), 0.5, 2, 1, done, 7)", "target.LocalScale.x", 1, 1)]
    [InlineData("DOLocalJumpForLua(rect, 8, 1, 1, 20, 1, 1, false, done, 7)", "target.LocalPosition.y", 24, 8)]
    [InlineData("DoAlpha(image, 0, 1, 1, function() done(7) end)", "image.Color.a", 0.5, 0)]
    public void Tweens_of_panels_ignore_slow_motion_and_call_a_function_at_the_end(
        string call, string expression, double half, double end)
    {
        // At this scale the 1.3 seconds of the test are 0.0013 seconds of game time, so a tween on
        // the game clock would hardly move. One frame passes first so that the tween starts in
        // slow motion.
        Clock.TimeScale = 0.001f;
        StepFrames(1);
        Run("TweenTools." + call);
        StepFrames(5, 0.1f);
        Assert.Equal(half, Number(expression), 0.01);
        Assert.Equal("", TakeCalls());
        // Time reaches 1.3 seconds, past the end of the longest tween, and done must have been
        // called just once, with the extra argument 7.
        StepFrames(8, 0.1f);
        Assert.Equal(end, Number(expression), 0.01);
        Assert.Equal("done 7", TakeCalls());
    }

    [Fact]
    public void Scripts_choose_easings_by_number()
    {
        // Values after a quarter of the time on a way of length 1: number 1 is a straight line and
        // gives 0.25, number 5 is the square and gives 0.0625, and number 6 is the square from the
        // other end, 1 - 0.75 * 0.75 = 0.4375.
        float[] expected = [0.4375f, 0.25f, 0.0761f, 0.3827f, 0.1464f, 0.0625f, 0.4375f, 0.125f, 0.0156f, 0.5781f, 0.0625f];
        for (var ease = 0; ease < expected.Length; ease++)
        {
            target.LocalPosition = Vector3.Zero;
            TweenTools.DoLocalMoveX(target.Rect!, 1, 1, ease);
            StepFrames(1, 0.25f);
            Assert.Equal(expected[ease], target.LocalPosition.X, 0.001f);
            // Lets the tween finish, as it would otherwise go on moving the target during the next
            // round.
            StepFrames(1, 1);
        }
        // The other easings and unknown numbers reach the end value, too.
        for (var ease = 11; ease < 40; ease++) TweenTools.DoLocalMoveX(target.Rect!, ease, 0.1f, ease);
        // The 29 tweens run at once on the same target, and the last one started, with end value
        // 39, has the last word.
        StepFrames(2, 0.1f);
        Assert.Equal(39, target.LocalPosition.X);
    }

    [Fact]
    public void Stopping_a_target_stops_the_tween_that_was_registered_last()
    {
        Run("""
            TweenTools.DoLocalMoveYForLua(rect, 8, 1, 1, done, 'first')
            TweenTools.DoLocalMoveXForLua(rect, 8, 1, 1, done, 'second')
            TweenTools.DoFadeForLua(image, 0, 1, -1, 1, done)
            """);
        StepFrames(1, 0.5f);
        // The second call for rect returns true again but leaves the first tween alone. The scene
        // object is not the key of a tween on its rect, so it gives false, as nil does.
        Assert.Equal([true, true, false, false], Run("""
            return TweenTools.StopTweenForLua(rect), TweenTools.StopTweenForLua(rect), TweenTools.StopTweenForLua(target),
              TweenTools.StopTweenForLua(nil)
            """));
        StepFrames(20, 0.1f);
        // The move along x was stopped halfway at 4, and the one along y ran on to 8 and called
        // done. The fade stands at half both after 0.5 seconds and after 2.5 rounds.
        Assert.Equal((4, 8, 0.5f), (target.LocalPosition.X, target.LocalPosition.Y, image.Color.A));
        Assert.Equal("done first", TakeCalls());
    }

    [Fact]
    public void A_value_tween_ignores_slow_motion_and_any_kind_of_key_can_stop_it()
    {
        Clock.TimeScale = 0.001f;
        StepFrames(1);
        Run("""
            key = {}
            TweenTools.DoChangeVector4ForLua(Vector4(0, 0, 0, 0), Vector4(1, 2, 3, 4), 1, function(v) value = v.w end, done, nil, key)
            """);
        StepFrames(1, 0.5f);
        // Tables count as keys by identity, so another empty table finds nothing.
        Assert.Equal([false, true], Run("return TweenTools.StopTweenForLua({}), TweenTools.StopTweenForLua(key)"));
        StepFrames(20, 0.1f);
        // Without an easing number the tween slows down towards its end: halfway it has covered 1
        // - 0.5 * 0.5 = 0.75 of the way, and 0.75 * 4 is 3. Stopping keeps that value and doesn't
        // call done.
        Assert.Equal(3, Number("value"));
        Assert.Equal("", TakeCalls());
    }

    [Fact]
    public void The_registry_of_tweens_does_not_keep_destroyed_targets()
    {
        var gone = AnimateAndDestroy();
        StepFrames(2);
        // The count itself isn't needed. The weak reference can only become empty once a garbage
        // collection has run.
        CountHeldByCore();
        Assert.False(gone.TryGetTarget(out _));

        // Inlined into the test, the local panel could stay referenced from the test's own frame
        // and never be collected.
        [MethodImpl(MethodImplOptions.NoInlining)]
        static WeakReference<SceneObject> AnimateAndDestroy()
        {
            var panel = new SceneObject("panel");
            TweenTools.DoLocalMoveYForLua(panel.Add<UiRect>(), 8, 0.1f, 1);
            StepFrames(2, 0.1f);
            panel.Destroy();
            return new WeakReference<SceneObject>(panel);
        }
    }

    [Theory]
    [InlineData("DoPingPongForLua(rect, target.Position, target.Position + Vector3(8, 0, 0), 1)", "rect", "target.LocalPosition.x", 8)]
    [InlineData("DoLocalPingPongForLua(rect, Vector3(0, 0, 0), Vector3(8, 0, 0), 1)", "rect", "target.LocalPosition.x", 8)]
    [InlineData("DoPingPongScaleForLua(rect, Vector3(1, 1, 1), Vector3(2, 2, 2), 1)", "rect", "target.LocalScale.x - 1", 1)]
    [InlineData("DoTextFadeForLua(text, 1, 0, 1)", "text", "1 - text.Color.a", 1)]
    [InlineData("DoFadePingPongForLua(image, 0, 1)", "image", "1 - image.Color.a", 1)]
    public void A_tween_that_goes_back_and_forth_stays_where_it_is_stopped(string call, string key, string expression, double far)
    {
        Run("TweenTools." + call);
        // One way takes a second and each frame half of one, so the values go out to the far end,
        // back to the start and out again. The expressions for alpha are turned round so that they
        // start at 0 as well.
        foreach (var share in (ReadOnlySpan<double>)[0.5, 1, 0.5, 0, 0.5])
        {
            StepFrames(1, 0.5f);
            Assert.Equal(share * far, Number(expression), 0.001);
        }
        Assert.Equal(true, Run($"return TweenTools.StopTweenForLua({key})")[0]);
        StepFrames(4, 0.5f);
        Assert.Equal(far / 2, Number(expression), 0.001);
    }

    [Fact]
    public void Tweens_of_bars_numbers_and_texts_follow_slow_motion()
    {
        var (filled, label) = (0, target.Find("text")!.Get<UiText>()!);
        StepFrames(1, 0.02f);
        TweenTools.DOTextForLua(label, "一二三四五六七八九十");
        TweenTools.ImageFillChange(image, 0.8f, 0.2f, 2, onComplete: () => filled++);
        Run("TweenTools.DoChangeFloatForLua(0, 10, 1, function(v) value = v end, done)");
        // The ten characters are not complete after 0.58 seconds but are after 0.62.
        StepFrames(29, 0.02f);
        Assert.NotEqual(10, label.Text.Length);
        StepFrames(2, 0.02f);
        Assert.Equal(10, label.Text.Length);

        Clock.TimeScale = 0.001f;
        StepFrames(1, 0.02f);
        // Ten real seconds add just 0.01 seconds of game time, so neither the bar nor the number
        // may finish here.
        StepFrames(10, 1);
        Assert.Equal((0, ""), (filled, TakeCalls()));
        Clock.TimeScale = 1;
        StepFrames(28, 0.02f);
        Assert.Equal(("done", 10), (TakeCalls(), Number("value")));
        StepFrames(3, 0.02f);
        // By now about 1.25 seconds of game time have passed. The bar is full way down to 0.2
        // already, so the 2 in its call is not its duration in seconds.
        Assert.Equal((1, 0.2f), (filled, image.FillAmount));
    }

    [Fact]
    public void Scripts_join_tweens_and_calls_in_a_sequence()
    {
        // A nil tween or a nil sequence is passed over without an error. The variable killed is
        // global because the next script has to reach it.
        Run("""
            local sequence = TweenTools.CreateSequence()
            TweenTools.AppendTweenerToSequenceForLua(sequence, TweenTools.DoScaleForLua(rect, 3, 0.5, 1, done, 'scale'))
            TweenTools.AppendCallbackToSequenceForLua(sequence, done, 'call')
            TweenTools.AppendTweenerToSequenceForLua(sequence, TweenTools.DoLocalMoveXForLua(rect, 8, 0.5, 1, done, 'move'))
            TweenTools.AppendTweenerToSequenceForLua(sequence, nil)
            TweenTools.AppendCallbackToSequenceForLua(nil, done)
            killed = TweenTools.DoLocalMoveYForLua(rect, 8, 0.5, 1, done, 'killed')
            """);
        Run("TweenTools.Kill(killed) TweenTools.Kill(nil)");
        // After 0.6 seconds just the scaling and the call have come: the appended move waits for
        // its turn although it was created at once.
        StepFrames(6, 0.1f);
        Assert.Equal("done scale, done call", TakeCalls());
        StepFrames(6, 0.1f);
        Assert.Equal("done move", TakeCalls());
        // The y of 0 shows that the killed tween never moved the target.
        Assert.Equal(new Vector3(8, 0, 0), target.LocalPosition);
    }

    /// <summary>
    /// Convert takes whichever number type the script returns, so whole and fractional results
    /// compare alike.
    /// </summary>
    private double Number(string expression) => Convert.ToDouble(Run("return " + expression)[0], CultureInfo.InvariantCulture);
}
