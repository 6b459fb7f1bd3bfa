/*
 * Checks when callbacks held by GlobalTimer, CTimerManager and TimerManager run if lists change
 * during a pass, if a callback throws, and while time is slowed or paused. The constructor puts
 * the first two on one scene object and steps a frame, so tests begin after that frame. Callbacks
 * append names to `called`, StepFrames drives the passes, and the order of the names is what the
 * list tests compare. xUnit builds a new instance for each test case, so `called` starts empty.
 */
using GameCore.TimeExt;

namespace Game.Tests.Foundation;

public sealed class FrameRegistryTests : GameTest
{
    /// <summary>
    /// An eighth has an exact binary form, so eight frames make exactly one second and the frame
    /// counts below suffer no rounding.
    /// </summary>
    private const float Frame = 0.125f;

    private readonly GlobalTimer callbacks;
    private readonly CTimerManager actions;
    private readonly List<string> called = [];

    public FrameRegistryTests()
    {
        var root = new SceneObject("root");
        callbacks = root.Add<GlobalTimer>();
        actions = root.Add<CTimerManager>();
        StepFrames(1, Frame);
    }

    [Fact]
    public void Callbacks_can_be_added_and_removed_during_a_pass()
    {
        GlobalTimer.UPDATE last = _ => called.Add("last");
        GlobalTimer.UPDATE added = _ => called.Add("added");
        GlobalTimer.UPDATE doomed = _ => called.Add("doomed");
        // The variable must exist before the lambda that names it, because the callback removes
        // itself; null is replaced before anything is registered.
        GlobalTimer.UPDATE first = null!;
        first = _ =>
        {
            called.Add("first");
            callbacks.RemoveUpdateAction(first);
            // `doomed` stands behind `first` and has not run yet. A removal takes effect within
            // the running pass, so its name never appears.
            callbacks.RemoveUpdateAction(doomed);
            callbacks.AddUpdateAction(added);
            throw new InvalidOperationException("logged");
        };
        callbacks.AddUpdateAction(first);
        callbacks.AddUpdateAction(doomed);
        callbacks.AddUpdateAction(last);
        // Registering the same delegate twice counts once: "last" appears a single time in each
        // pass.
        callbacks.AddUpdateAction(last);

        StepFrames(1);
        // A callback added during the pass still runs in it, after the older ones, and the
        // exception of `first` is logged without stopping the rest.
        Assert.Equal(["first", "last", "added"], called);
        Assert.Contains("logged", Assert.Single(LoggedErrors));

        called.Clear();
        StepFrames(1);
        Assert.Equal(["last", "added"], called);
    }

    [Fact]
    public void A_callback_that_adds_itself_again_waits_for_the_next_pass()
    {
        GlobalTimer.UPDATE again = null!;
        again = _ =>
        {
            called.Add("again");
            callbacks.RemoveLateUpdateAction(again);
            callbacks.AddLateUpdateAction(again);
        };
        callbacks.AddLateUpdateAction(again);
        callbacks.AddLateUpdateAction(_ => called.Add("other"));
        StepFrames(2);
        // Removing and adding again moves the callback to the end but does not run it twice in one
        // pass. The first pass gives "again", "other" and the second "other", "again".
        Assert.Equal(["again", "other", "other", "again"], called);
    }

    [Fact]
    public void Each_list_gets_its_own_frame_time()
    {
        Clock.TimeScale = 0.5f;
        callbacks.AddLateUpdateAction(dt => called.Add($"late {dt}"));
        callbacks.AddUnscaleUpdateAction(dt => called.Add($"unscaled {dt}"));
        callbacks.AddUpdateAction(dt => called.Add($"scaled {dt}"));
        StepFrames(1, Frame);
        // The order follows the kind of list, not the order of registration. At half speed a frame
        // of 0.125 arrives as 0.0625, except in the unscaled list.
        Assert.Equal(["scaled 0.0625", "unscaled 0.125", "late 0.0625"], called);
    }

    [Fact]
    public void Actions_change_only_between_passes()
    {
        var (a, b, c, d) = (new Owner(), new Owner(), new Owner(), new Owner());
        actions.AddUpdateAction(a, () =>
        {
            called.Add("a");
            // Unlike with GlobalTimer, the change waits for the end of the pass: `b` still runs
            // this time and `d` does not yet.
            actions.RemoveUpdateAction(b);
            actions.AddUpdateAction(d, () => called.Add("d"));
        });
        // An owner holds one action per list, so a second one added while the first stands is
        // ignored.
        actions.AddUpdateAction(a, () => called.Add("a twice"));
        actions.AddUpdateAction(b, () => called.Add("b"));
        actions.AddUpdateAction(c, () => called.Add("c"));
        StepFrames(1);
        Assert.Equal(["a", "b", "c"], called);

        called.Clear();
        StepFrames(1);
        // The action of `d` takes the place of the removed one.
        Assert.Equal(["a", "d", "c"], called);
        // In the second pass `a` removes `b` and adds `d` once more. Neither changes anything, so
        // the count stays at three.
        Assert.Equal(3, actions.countUpdate);
    }

    [Fact]
    public void An_owner_can_change_its_action_before_the_next_pass()
    {
        var owner = new Owner();
        actions.AddLateUpdateAction(owner, () => called.Add("never"));
        // Adding and removing before a pass cancel out, so this action never runs.
        actions.RemoveLateUpdateAction(owner);
        StepFrames(1);
        actions.AddLateUpdateAction(owner, () => called.Add("old"));
        StepFrames(1);
        actions.RemoveLateUpdateAction(owner);
        // Once the old action is removed, the owner may register another at once, and the next
        // pass runs the new one.
        actions.AddLateUpdateAction(owner, () => called.Add("new"));
        StepFrames(1);
        Assert.Equal(["old", "new"], called);
    }

    [Fact]
    public void An_error_ends_the_pass_of_a_TimerManager_but_not_of_a_CTimerManager()
    {
        var unguarded = new SceneObject("other").Add<TimerManager>();
        StepFrames(1);
        // The failing action is registered first, so that the second shows whether the pass went
        // on after the error.
        foreach (var fail in new[] { true, false })
        {
            Action action = fail ? () => throw new InvalidOperationException("broken") : () => called.Add("called");
            actions.AddUpdateAction(new Owner(), action);
            unguarded.AddUpdateAction(new Owner(), action);
        }
        StepFrames(2);
        Assert.Equal(["called", "called"], called);
        // Two managers log the error in each of two passes, which makes four. The two "called"
        // entries come from CTimerManager alone.
        Assert.Equal(4, LoggedErrors.Count(text => text.Contains("broken")));
    }

    /// <summary>
    /// The duration is one second. Scaled time advances by 0.125 * 0.5 = 0.0625 a frame and needs
    /// 16 frames; real time needs 8.
    /// </summary>
    [Theory]
    [InlineData(true, 16)]
    [InlineData(false, 8)]
    public void Slow_motion_lasts_for_scaled_or_real_time(bool scaledTick, int frames)
    {
        actions.SetTimeScale(0.5f, 1, scaledTick, false);
        StepFrames(frames - 1, Frame);
        Assert.True(actions.isTimeScale);
        Assert.Equal(0.5f, Clock.CurrentScale);
        StepFrames(2, Frame);
        Assert.False(actions.isTimeScale);
        Assert.Equal(1, Clock.CurrentScale);
    }

    [Fact]
    public void Only_a_forced_setting_replaces_a_forced_one()
    {
        // A scale of zero, above one or NaN, or a duration of zero, is refused even when forced.
        foreach (var (scale, duration) in new[] { (0f, 1f), (1.5f, 1f), (float.NaN, 1f), (0.5f, 0f) })
            actions.SetTimeScale(scale, duration, false, true);
        Assert.False(actions.isTimeScale);

        actions.SetTimeScale(0.5f, 1, false, true);
        actions.SetPause(2, false);
        Assert.False(actions.isPause);
        actions.SetPause(2, true);
        Assert.True(actions.isPause);
        // The forced pause replaces the slow motion instead of joining it, so the scale is back at
        // one.
        Assert.Equal(1, actions.timeScale);

        // Sixteen frames of 0.125 are the two seconds of the pause; its end also clears the forced
        // mark.
        StepFrames(16, Frame);
        Assert.False(actions.isPause);
        Assert.False(actions.timeScaleForced);
    }

    [Fact]
    public void A_steady_frame_makes_no_garbage()
    {
        for (var i = 0; i < 20; i++)
        {
            var count = 0;
            callbacks.AddLateUpdateAction(_ => count++);
            actions.AddUpdateAction(new Owner(), () => count++);
        }
        // Owners and closures are created before the measurement, so the zero covers just the step
        // that calls them.
        Assert.Equal(0, GarbageOf(() => World.StepUnseen()));
    }

    /// <summary>
    /// Holds no data and serves as the key of a registration, so each new instance counts as
    /// another owner.
    /// </summary>
    private sealed class Owner : ITimer;
}
