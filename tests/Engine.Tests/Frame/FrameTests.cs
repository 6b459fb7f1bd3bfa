/*
 * Checks the order of work within a frame: component steps, timed calls, routines and the removal
 * of destroyed objects. Small components at the end of the class write their callbacks to the
 * static list Calls, and the tests compare that list after stepping the world by hand. Frame
 * lengths are passed in where a result depends on time, so the expected counts can be worked out.
 * Destroying marks an object at once, but it leaves the world only during a later frame, and many
 * tests probe the time between.
 */
namespace Engine.Tests.Frame;

public sealed class FrameTests : WorldTest
{
    /// <summary>
    /// Static because Add creates the components itself and they have no reference to the test.
    /// xUnit makes a new instance of the class for each test, so clearing the list in the
    /// constructor gives each one an empty start.
    /// </summary>
    private static readonly List<string> Calls = [];

    public FrameTests() => Calls.Clear();

    [Fact]
    public void Components_start_once_and_then_step_in_a_fixed_order()
    {
        new SceneObject("a").Add<Recorder>();
        Assert.Equal(["create", "enable"], Calls);
        Calls.Clear();
        // Each frame of 0.02 seconds brings one fixed step here. The start belongs to the first
        // frame only and comes before its fixed step.
        StepFrames(2, 0.02f);
        Assert.Equal(["start", "fixed", "step", "late", "fixed", "step", "late"], Calls);
    }

    [Fact]
    public void An_error_ends_only_its_own_step()
    {
        new SceneObject("bad").Add<Failing>();
        new SceneObject("good").Add<Recorder>();
        Calls.Clear();
        StepFrames(2, 0.001f);
        // Two errors in two frames show that a component that throws is stepped again in the next
        // frame, and the recorder beside it misses nothing.
        Assert.Equal(2, LoggedErrors.Count(text => text.Contains("broken")));
        Assert.Equal(2, Calls.Count(call => call == "step"));
    }

    [Fact]
    public void Components_may_add_and_destroy_each_other_while_they_step()
    {
        var objects = Enumerable.Range(0, 20).Select(i => new SceneObject($"{i}")).ToList();
        foreach (var o in objects) o.Add<Killer>().Victims = objects;
        // While anything is left, at least one victim goes in each frame, so 30 frames are enough
        // for 20 objects.
        StepFrames(30);
        Assert.Empty(LoggedErrors);
        Assert.All(objects, o => Assert.False(o.Exists()));
        Assert.DoesNotContain(World.Roots.ToArray(), o => o.IsDestroyed);
    }

    /// <summary>A held button must not call the panel that a message of the server has closed in the same frame.</summary>
    [Fact]
    public void A_destroyed_component_takes_no_more_steps()
    {
        var recorder = new SceneObject("a").Add<Recorder>();
        // The timed call runs between the step and the late step. If the destroyed recorder were
        // still served, "late" would be the last entry.
        recorder.CallAfter(0, recorder.Object.Destroy);
        StepFrames(1);
        Assert.Equal("step", Calls[^1]);
    }

    [Fact]
    public void A_destroyed_object_no_longer_exists_but_is_still_a_valid_dictionary_key()
    {
        var parent = new SceneObject("parent");
        var child = new SceneObject("child", parent);
        var map = new Dictionary<SceneObject, int> { [child] = 1 };
        // Destroying the parent ends the child at once too, but its hash code and equality must
        // stay as they were, or the lookup would fail. The root itself is removed by the next
        // frame.
        parent.Destroy();
        Assert.False(child.Exists());
        Assert.Equal(1, map[child]);
        StepFrames(1);
        Assert.True(World.Roots.IsEmpty);
    }

    [Fact]
    public void The_time_scale_changes_with_the_next_frame_and_has_a_minimum()
    {
        Clock.TimeScale = 0;
        // The new scale waits for the next frame, so a frame never mixes two scales. With a frame
        // of 1 second the scaled time then equals the lowest scale itself.
        Assert.Equal(1, Clock.CurrentScale);
        StepFrames(1, 1);
        Assert.Equal(Clock.LowestScale, Clock.FrameTime);
        Assert.Equal(1, Clock.UnscaledFrameTime);
    }

    /// <summary>Bars and pings would stutter otherwise.</summary>
    [Fact]
    public void Real_time_tells_frames_apart_in_a_client_that_is_open_for_a_week()
    {
        // A week is 604800 seconds, where neighbouring float values are 0.0625 apart. A step of
        // 0.016 would vanish in a float, so the time has to be a double.
        var now = 7 * 24 * 3600.0;
        try
        {
            Clock.RealTimeSource = () => now;
            var before = Clock.RealTime;
            now += 0.016;
            Assert.Equal(0.016, Clock.RealTime - before, 1e-6);
        }
        finally
        {
            // The source is static and would otherwise leak into other tests.
            Clock.RealTimeSource = null;
        }
    }

    [Fact]
    public void Routines_wait_for_frames_seconds_requests_and_the_frames_end()
    {
        var request = new Request();
        var owner = new SceneObject("owner").Add<Idle>();
        // StartRoutine runs the body up to its first wait before it returns, which is why "begun"
        // is there without a frame.
        var routine = owner.StartRoutine(Steps());
        Assert.Equal(["begun"], Calls);
        World.Step(0.1f);
        Assert.Equal("frame", Calls[^1]);
        World.EndFrame();
        Assert.Equal("end", Calls[^1]);
        // Four frames make 0.4 seconds and six make 0.6. The wait of 0.55 lies between two frames,
        // so rounding cannot move the result.
        StepFrames(4, 0.1f);
        Assert.Equal("end", Calls[^1]);
        StepFrames(2, 0.1f);
        Assert.Equal("seconds", Calls[^1]);
        StepFrames(3);
        request.IsDone = true;
        StepFrames(1);
        Assert.Equal("request", Calls[^1]);
        Assert.True(routine.IsDone);

        IEnumerator<Wait> Steps()
        {
            Calls.Add("begun");
            yield return Wait.NextFrame;
            Calls.Add("frame");
            yield return Wait.FrameEnd;
            Calls.Add("end");
            yield return Wait.Seconds(0.55f);
            Calls.Add("seconds");
            yield return Wait.Until(request);
            Calls.Add("request");
        }
    }

    [Fact]
    public void A_routine_started_in_a_step_continues_in_the_next_frame_and_cleans_up_when_stopped()
    {
        var owner = new SceneObject("owner").Add<Idle>();
        Routine routine = null!;
        // Started from inside a frame, the routine must not take its next part in that same frame,
        // although it waits only for NextFrame.
        owner.CallAfter(0, () => routine = owner.StartRoutine(Steps(stopsItself: false)));
        StepFrames(1);
        Assert.Equal(["begun"], Calls);
        StepFrames(1);
        Assert.Equal(["begun", "frame"], Calls);
        // DestroyNow disposes the routine at once, so its finally block runs without another
        // frame.
        owner.Object.DestroyNow();
        Assert.Equal(["begun", "frame", "cleaned"], Calls);
        Assert.True(routine.IsDone);

        Calls.Clear();
        routine = new SceneObject("other").Add<Idle>().StartRoutine(Steps(stopsItself: true));
        StepFrames(3);
        Assert.Equal(["begun", "frame", "cleaned"], Calls);
        // The owner is destroyed by now; a routine started on it comes back as already done.
        Assert.True(owner.StartRoutine(Steps(stopsItself: false)).IsDone);

        IEnumerator<Wait> Steps(bool stopsItself)
        {
            try
            {
                Calls.Add("begun");
                yield return Wait.NextFrame;
                Calls.Add("frame");
                // The variable is assigned only after StartRoutine has returned, so it may be read
                // after the first wait but not before. Stopping from within must still run the
                // finally block exactly once.
                if (stopsItself) routine.Stop();
                yield return Wait.Seconds(100);
                Calls.Add("never");
            }
            finally
            {
                Calls.Add("cleaned");
            }
        }
    }

    [Fact]
    public void A_routine_does_not_continue_in_the_frame_that_destroys_its_object()
    {
        var owner = new SceneObject("owner").Add<Idle>();
        owner.StartRoutine(Steps());
        // Timed calls run before waiting routines continue, so the owner is already destroyed when
        // the routine's turn would come.
        owner.CallAfter(0, owner.Object.Destroy);
        StepFrames(1);
        Assert.Equal(["begun"], Calls);

        IEnumerator<Wait> Steps()
        {
            Calls.Add("begun");
            yield return Wait.NextFrame;
            Calls.Add("after the end");
        }
    }

    [Fact]
    public void A_routine_that_ends_with_its_object_may_stop_the_other_routines()
    {
        var owner = new SceneObject("owner").Add<Idle>();
        var others = Enumerable.Range(0, 2).Select(_ => owner.StartRoutine(Steps(static () => { }))).ToList();
        // The finally block of this routine calls StopRoutines while the owner is already ending
        // its routines, so that work must bear being entered again.
        owner.StartRoutine(Steps(owner.StopRoutines));
        owner.Object.Destroy();
        StepFrames(1);
        Assert.True(World.Roots.IsEmpty);
        Assert.All(others, static r => Assert.True(r.IsDone));

        static IEnumerator<Wait> Steps(Action atEnd)
        {
            try
            {
                while (true) yield return Wait.NextFrame;
            }
            finally
            {
                atEnd();
            }
        }
    }

    [Fact]
    public void Timed_calls_continue_while_the_object_is_hidden_and_end_with_the_component()
    {
        var owner = new SceneObject("owner").Add<Idle>();
        var count = 0;
        owner.CallEvery(0.1f, 0.1f, () => count++);
        owner.Object.Active = false;
        // Frames slightly longer than the interval make sure that rounding does not push a call
        // into the next frame. The owner is inactive all the while.
        StepFrames(5, 0.1001f);
        Assert.Equal(5, count);
        // An interval of 0 means one call in each frame: 5 + 2 × 100 = 205. The 0.002 seconds that
        // pass are too short for the first timer to fire again.
        owner.CallEvery(0, 0, () => count += 100);
        StepFrames(2, 0.001f);
        Assert.Equal(205, count);
        owner.CancelCalls();
        owner.CallEvery(0.1f, 0.1f, () => count++);
        owner.Object.Destroy();
        StepFrames(5, 0.1f);
        Assert.Equal(205, count);
    }

    /// <summary>
    /// In these cases adding the interval does not bring the due time past the present: negative
    /// infinity stays as it is, 1e-30 is lost in rounding, and NaN fails every comparison. A loop
    /// that caught up on missed calls would not end.
    /// </summary>
    [Theory]
    [InlineData(float.NegativeInfinity, 1)]
    [InlineData(-1, 1e-30f)]
    [InlineData(0, float.NaN)]
    public void Overdue_calls_run_only_once_a_frame(float delay, float interval)
    {
        var count = 0;
        new SceneObject("owner").Add<Idle>().CallEvery(delay, interval, () => count++);
        StepFrames(2, 0.6f);
        Assert.Equal(2, count);
    }

    private sealed class Request : IRequest
    {
        public bool IsDone { get; set; }
    }

    private sealed class Recorder : Component
    {
        protected override void OnCreate() => Calls.Add("create");

        protected override void OnEnable() => Calls.Add("enable");

        protected override void OnStart() => Calls.Add("start");

        protected override void OnFixedStep() => Calls.Add("fixed");

        protected override void OnStep() => Calls.Add("step");

        protected override void OnLateStep() => Calls.Add("late");
    }

    private sealed class Idle : Component;

    private sealed class Failing : Component
    {
        protected override void OnStep() => throw new InvalidOperationException("broken");
    }

    private sealed class Killer : Component
    {
        public List<SceneObject> Victims { get; set; } = [];

        protected override void OnStep()
        {
            // Takes the first victim left, which may be the component's own object, and does
            // nothing once all are gone.
            if (Victims.Find(v => v.Exists()) is not { } victim) return;
            // Adds a child to an object that is about to go, so the world gains and loses
            // components during the same step.
            new SceneObject("late comer", victim).Add<Recorder>();
            if (victim.Id % 2 == 0) victim.Destroy();
            else victim.DestroyNow();
        }
    }
}
