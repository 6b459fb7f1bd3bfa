/*
 * Tests the tools that help to find errors: the log of living agents, the timing of code sections
 * and the console shown inside the game. Logging is switched on for each test, and most checks
 * compare exact lines or positions. The console is tested in three layers: the text it stores, the
 * window that scrolls and moves, and the scene object that owns them. The window needs `FitTo`
 * before its position means anything.
 */
using System.Runtime.CompilerServices;

namespace Game.Tests.Foundation;

public sealed class DiagnosticsTests : GameTest
{
    public DiagnosticsTests() => GameLogManager.Instance.IsEnableLog = true;

    /// <summary>
    /// Cuts off all up to the first wide colon. In a line without one `IndexOf` gives -1, so the
    /// cut starts at 0 and the line stays whole.
    /// </summary>
    private IEnumerable<string> Messages => Logged.Select(line => line.Text[(line.Text.IndexOf('：') + 1)..]);

    public override void Dispose()
    {
        // The switch is static, so profiling would otherwise stay on for later tests.
        CustomProfile.disableCustomProfile = true;
        base.Dispose();
    }

    [Fact]
    public void Agents_log_their_creation_and_their_end()
    {
        var kept = new[] { new TrackingAgent("kept"), new TrackingAgent("kept too") };
        Forget();
        GC.Collect();
        // The line about the end is written by the finalizer, on another thread, so the dump has
        // to wait for it.
        GC.WaitForPendingFinalizers();
        TrackingAgent.DumpAll();
        // Without this the collector could take the two agents before the dump, as nothing uses
        // the array afterwards.
        GC.KeepAlive(kept);
        Assert.Equal(
            [
                "TrackingAgent constructor kept 1,left count 1",
                "TrackingAgent constructor kept too 2,left count 2",
                "TrackingAgent constructor dropped 3,left count 3",
                "TrackingAgent deconstructor dropped 3,left count 2",
                "----------------------Agent Dump Begin------------",
                "Alive  TrackingAgent  kept 1,",
                "Alive  TrackingAgent  kept too 2,",
                "----------------------Agent Dump end count 2------------",
            ], Messages);

        // Inlined, the call could leave a reference in the test's own frame and keep the agent
        // alive.
        [MethodImpl(MethodImplOptions.NoInlining)]
        static void Forget() => _ = new TrackingAgent("dropped");
    }

    [Fact]
    public void Profiled_sections_are_timed_for_each_frame()
    {
        CustomProfile.BeginProfile("ignored");
        Assert.Equal("", CustomProfile.GetProfileResult());

        CustomProfile.disableCustomProfile = false;
        CustomProfile.BeginProfile("outer");
        CustomProfile.BeginProfile("inner");
        // Both sections are open during this pause, so each must show at least one whole
        // millisecond.
        Thread.Sleep(3);
        CustomProfile.EndProfile();
        CustomProfile.EndProfile();
        CustomProfile.EndFrame();
        Assert.Matches(@"^\n\[outer\]:[1-9]\d*\.\d{3}ms\n\[inner\]:[1-9]\d*\.\d{3}ms\n$", CustomProfile.GetProfileResult());
        Assert.Empty(Logged);

        // No section is open here, which gives the first error. `EndFrame` with "outer" still open
        // gives the second.
        CustomProfile.EndProfile();
        CustomProfile.BeginProfile("outer");
        CustomProfile.EndFrame();
        Assert.Equal(["Stack error in profile!", "Stack error in profile!"], Messages);
        // A section that was not used in this frame stays in the list with a time of 0.
        Assert.EndsWith("\n[inner]:0.000ms\n", CustomProfile.GetProfileResult());
    }

    [Fact]
    public void The_console_keeps_the_newest_lines_of_all_threads()
    {
        var text = new LogConsoleText();
        Assert.False(text.Flush());
        text.Add(new LogEntry(LogKind.Info, "first", "stack"));
        // Together with the first and the last line this makes exactly `MaxLogCount`, so nothing
        // is dropped yet.
        Parallel.For(0, LogConsoleText.MaxLogCount - 2, _ => text.Add(new LogEntry(LogKind.Info, "middle", "")));
        text.Add(new LogEntry(LogKind.Warning, "last", "stack"));
        Assert.True(text.Flush());
        // An `Info` entry is shown as "Log" and without its stack, while the warning below keeps
        // its stack.
        Assert.Matches(@"^\[\d\d:\d\d:\d\d\]\[Log\] first$", text.Lines[0].Text);
        Assert.EndsWith("][Warning] last\nstack", text.Lines[^1].Text);

        text.Add(new LogEntry(LogKind.Error, "one more", ""));
        text.Flush();
        Assert.Equal(LogConsoleText.MaxLogCount, text.Lines.Length);
        // The line above the limit has pushed out "first", the oldest one.
        Assert.EndsWith("middle", text.Lines[0].Text);
    }

    [Fact]
    public void The_console_follows_new_lines_unless_it_is_scrolled_up()
    {
        var window = new LogConsoleWindow();
        window.FitTo(new Vector2(1334, 750));
        // The width is 1334 less a margin of 16 on both sides.
        Assert.Equal(new ToolArea(16, 16, 1302, 315), window.Rect);
        ShowText(1000);
        var bottom = 1000 - window.View.Height;
        Assert.Equal(bottom, window.ScrollPosition);

        var finger = new Vector2(200, 100);
        window.DragText(0, finger, began: true);
        window.DragText(0, finger + new Vector2(0, 15), began: false);
        Assert.Equal(bottom - 15, window.ScrollPosition);
        // At 15 above the end the window still counts as being at the bottom, so it follows the
        // 100 of new text.
        ShowText(1100);
        Assert.Equal(bottom + 100, window.ScrollPosition);

        // The finger moves from 15 to 40, which scrolls up by 25: from `bottom + 100` to `bottom +
        // 75`. That is far enough for new text not to move the view any more.
        window.DragText(0, finger + new Vector2(0, 40), began: false);
        ShowText(1200);
        Assert.Equal(bottom + 75, window.ScrollPosition);

        window.EndDrag();
        // After the end of a drag, a movement that doesn't begin a new one is ignored.
        window.DragText(0, finger, began: false);
        Assert.Equal(bottom + 75, window.ScrollPosition);

        void ShowText(float height)
        {
            // Whether to follow is settled before the new height is known; measured first, the old
            // end would already look scrolled up.
            window.FollowNewLines();
            window.Measure(height);
            window.EndDrawing();
        }
    }

    [Fact]
    public void The_console_stays_on_the_screen()
    {
        var window = new LogConsoleWindow();
        window.FitTo(new Vector2(1334, 750));
        window.MoveTo(window.Rect with { X = -5, Y = 9000 });
        // X is raised to 0, and Y is lowered to 750 - 315 = 435, so that the whole window stays
        // visible.
        Assert.Equal(new ToolArea(0, 435, 1302, 315), window.Rect);
        window.FitTo(new Vector2(1600, 750));
        // A wider screen changes the width to 1600 - 32 = 1568 but keeps the place to which the
        // window was moved.
        Assert.Equal(new ToolArea(0, 435, 1568, 315), window.Rect);
    }

    [Fact]
    public void There_is_one_console_that_outlives_the_scene()
    {
        InGameLogConsole.TraceError("trouble");
        var console = InGameLogConsole.EnsureExists();
        Assert.Matches(@"^\[WSDBG\]\[ERR\] \d\d:\d\d:\d\d\.\d{3} trouble$", Assert.Single(LoggedErrors));

        var second = new SceneObject("second").Add<InGameLogConsole>();
        StepFrames(2);
        // A second console removes itself, so the first one remains in charge.
        Assert.True(second.Object.IsDestroyed);
        World.ClearScene();
        // The same object must come back after the scene is cleared, not a new one made in its
        // place.
        Assert.Same(console, InGameLogConsole.EnsureExists());
    }
}
