/*
 * Pins down when script timers call their functions, for the timer that follows the game's time
 * scale and for the one that does not. The constructor creates both timers and the two counters as
 * script globals, then adds the `GlobalTimer` component. Tests start a timer from a piece of
 * script, step frames of a fixed length and read `ticks` and `ends`. The later tests cover
 * callbacks that fail, or that stop or restart their own timer.
 */
namespace Game.Tests;

public sealed class ScriptTimerTests : ScriptHostTest
{
    public ScriptTimerTests()
    {
        Start("""
            ticks, ends = 0, 0
            function tick() ticks = ticks + 1 end
            function stopped() ends = ends + 1 end
            timer, unscaled = TimerForLua(), UnscaleTimerForLua()
            """);
        new SceneObject("Timers").Add<GlobalTimer>();
    }

    /// <summary>`expected` lists the number of calls after each frame of half a second.</summary>
    [Theory]
    [InlineData("timer:BeginTimer(0, 0, tick, stopped)", "1 2 3 4 5 6 7 8")]
    [InlineData("timer:BeginTimer(0.5, 2, tick, stopped)", "0 0 0 1 1 1 1 2")]
    [InlineData("timer:BeginTimer(3, 1, tick, stopped)", "0 0 0 0 0 1 2 3")]
    [InlineData("timer:BeginTimerBeat(1, tick)", "0 1 1 2 2 3 3 4")]
    [InlineData("timer:BeginTimerDelay(1, tick)", "0 1 1 1 1 1 1 1")]
    [InlineData("unscaled:BeginTimer(0.5, 2, tick, stopped)", "0 0 0 1 1 1 1 2")]
    public void Timers_call_their_functions_at_the_given_times(string start, string expected)
    {
        // With a delay of 0.5 and an interval of 2, calls come at 2 and 4 seconds, in frames 4 and
        // 8, so the delay does not shift the interval. With a delay of 3 and an interval of 1,
        // frames 6, 7 and 8 bring one call each, as if the calls due at 1, 2 and 3 seconds were
        // made up one per frame.
        Value($"(function() {start} end)()");
        Assert.Equal(expected, string.Join(' ', Enumerable.Range(0, 8).Select(static _ =>
        {
            StepFrames(1, 0.5f);
            return Value("ticks");
        })));
    }

    [Fact]
    public void Only_the_scaled_timer_slows_down_with_the_game()
    {
        Clock.TimeScale = 0.5f;
        Value("(function() timer:BeginTimer(0, 1, tick) unscaled:BeginTimer(0, 1, stopped) end)()");
        // Nine frames of half a second make 4.5 seconds, or 2.25 at half speed. With an interval
        // of one second that gives 2 and 4 calls; `stopped` serves here as the second counter.
        StepFrames(9, 0.5f);
        Assert.Equal([2, 4], [Value("ticks"), Value("ends")]);
    }

    [Theory]
    [InlineData("timer:BeginTimer(0, 1, fail)", 2)]
    [InlineData("timer:BeginTimerBeat(1, fail)", 2)]
    [InlineData("timer:BeginTimerDelay(1, fail)", 1)]
    [InlineData("unscaled:BeginTimer(0, 1, fail)", 2)]
    public void An_error_in_a_call_does_not_stop_the_timer(string start, int errors)
    {
        Value($"(function() function fail() error 'broken' end {start} end)()");
        // After 2.5 seconds a repeating timer has failed at 1 and at 2 seconds, whereas a delayed
        // call fails once.
        StepFrames(5, 0.5f);
        Assert.Equal(errors, LoggedErrors.Count());
    }

    [Theory]
    [InlineData("timer")]
    [InlineData("unscaled")]
    public void Stopping_inside_the_end_callback_ends_once(string timer)
    {
        // `StopTimer` runs the end callback, which calls `StopTimer` again. The inner call must
        // not start the callback anew, or it would recurse without end.
        Value($"(function() {timer}:BeginTimer(0, 1, tick, function() stopped() {timer}:StopTimer() end) "
            + $"{timer}:StopTimer() end)()");
        StepFrames(3, 1);
        Assert.Equal([0, 1], [Value("ticks"), Value("ends")]);
    }

    [Theory]
    [InlineData("timer:BeginTimer(0, 1, nil, function() timer:BeginTimer(0, 1, tick) end) timer:StopTimer()")]
    [InlineData("timer:BeginTimerDelay(0, function() timer:BeginTimerBeat(1, tick) end)")]
    [InlineData("unscaled:BeginTimer(0, 1, nil, function() unscaled:BeginTimer(0, 1, tick, nil) end) unscaled:StopTimer()")]
    public void A_timer_that_is_restarted_in_its_own_callback_runs_on(string start)
    {
        Value($"(function() {start} end)()");
        StepFrames(4, 1);
        // The restart costs the `BeginTimerDelay` case a frame, so three calls in four seconds are
        // as good as four.
        Assert.InRange((int)Value("ticks")!, 3, 4);
    }

    /// <summary>After one second, the timer restarts itself with a delay of three seconds. A frame takes half a second.</summary>
    [Theory]
    [InlineData("timer")]
    [InlineData("unscaled")]
    public void A_timer_that_is_restarted_in_its_own_callback_keeps_the_new_delay(string timer)
    {
        Value($"(function() {timer}:BeginTimer(0, 1, function() {timer}:BeginTimer(3, 1, tick) end) end)()");
        // The restart happens in frame 2, at one second, so the new delay ends at four seconds, in
        // frame 8. Any time carried over from the first run would make the call come early.
        StepFrames(7, 0.5f);
        Assert.Equal(0, Value("ticks"));
        StepFrames(1, 0.5f);
        Assert.Equal(1, Value("ticks"));
    }

    [Theory]
    [InlineData("TimerForLua():BeginTimerDelay(0.1, call)")]
    [InlineData("TimerForLua():BeginTimer(0, 0, call, nil)")]
    [InlineData("UnscaleTimerForLua():BeginTimer(0, 0, call, nil)")]
    public void A_timer_that_another_one_starts_waits_for_the_next_frame(string start)
    {
        // Each call starts a further timer that is due at once. The limit of 1000 ends the chain
        // if they should run within the same frame, so the test fails instead of hanging.
        Value($"(function() local function call() tick() if ticks < 1000 then {start} end end {start} end)()");
        StepFrames(1, 0.5f);
        Assert.Equal(1, Value("ticks"));
    }
}
