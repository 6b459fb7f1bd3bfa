/*
 * Pins down three ways into the engine log: GameLogManager, Log and UDebug. Each has its own
 * switch or channel that decides what passes, and the tests read the outcome from `Logged`.
 * GameLogManager is a shared instance and the clock source is static, so changes to them reach
 * beyond one test object.
 */
using System.Runtime.CompilerServices;
using GameBase.DebugExt;
using GameBase.LogExt;

namespace Game.Tests.Foundation;

public sealed class LoggingTests : GameTest
{
    private const string Channel = "Scene";

    private readonly GameLogManager logger = GameLogManager.Instance;

    public override void Dispose()
    {
        // Takes away the fixed time one test sets, so that later tests do not run at that moment.
        Clock.UtcSource = null;
        base.Dispose();
    }

    [Fact]
    public void Errors_are_logged_even_while_the_log_is_switched_off()
    {
        logger.Log(Channel, "plain");
        logger.LogFormat(Channel, "{0}", 1);
        logger.LogWarning(Channel, "warning");
        logger.LogErrorFormat(Channel, "{0} of {1}", 1, 2);
        // Of the four calls above just the error gets through, since the switch is off at this
        // point.
        var line = Assert.Single(Logged);
        Assert.Equal(LogKind.Error, line.Kind);
        Assert.EndsWith("][LogError][Scene]：1 of 2", line.Text);
    }

    [Fact]
    public void A_line_begins_with_time_tag_and_channel()
    {
        logger.IsEnableLog = true;
        // The time is built as local time, so the conversion from UTC gives 7:08:09 in whatever
        // zone the test runs.
        Clock.UtcSource = () => new DateTimeOffset(new DateTime(2024, 3, 5, 7, 8, 9, DateTimeKind.Local));
        logger.Log(Channel, "braces {0} stay");
        logger.LogWarningFormat(Channel, "进入{0}", "青石镇");
        // Colour parts are cut, not rounded: 0.5 * 255 = 127.5 becomes 127, which is 7F.
        logger.Log(Channel, "red", new Color(1, 0.5f, 0));
        Assert.Equal(
            [
                "[2024/3/5 7:08:09][Log][Scene]：braces {0} stay",
                "[2024/3/5 7:08:09][LogWarning][Scene]：进入青石镇",
                "<color=#FF7F00FF>[2024/3/5 7:08:09][Log][Scene]：red</color>",
            ], Logged.Select(line => line.Text));
    }

    /// <summary>Optimized code once left out the caller, so this test matters most in a release build.</summary>
    [Fact]
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void The_trace_of_an_error_begins_with_its_caller()
    {
        EngineLog.Error("wrong");
        Assert.Contains(nameof(The_trace_of_an_error_begins_with_its_caller), Logged[0].StackTrace.Split('\n')[0]);
    }

    [Fact]
    public void The_open_channel_changes_with_the_next_start()
    {
        var open = Log.openChannel;
        Log.openChannel = open + 1;
        Log.LogOnce("kept", open, 9);
        // The new channel is stored in the preferences but does not count yet, so the old one
        // still passes and this one is dropped.
        Log.LogOnce("dropped", open + 1, 0);
        Assert.Equal("kept", Assert.Single(Logged).Text);
        Assert.Equal(open + 1, Preferences.GetInt("openChannel"));
    }

    [Fact]
    public void The_debug_log_can_be_silenced_but_not_its_prints()
    {
        UDebug.enabled = false;
        UDebug.Log("silent");
        UDebug.LogException(new InvalidOperationException());
        UDebug.Print("{0}!", "heard");
        // Without arguments the text is not formatted, so the braces stay.
        UDebug.Print("{0} stays");
        UDebug.Assert(true, "holds");
        Assert.Equal(["heard!", "{0} stays"], Logged.Select(line => line.Text));

        UDebug.enabled = true;
        UDebug.Assert(false, "fails");
        // A failed assertion logs a text that includes the name of the calling method, not just
        // the message.
        Assert.Contains(nameof(The_debug_log_can_be_silenced_but_not_its_prints), Logged[^1].Text);
        Assert.Contains("LoggingTests.cs: ", UDebug.GetCallStack().Split('\n')[0]);
    }
}
