/*
 * Replaces the dialogs and settings of a ConnectionHost with values that a test sets and reads.
 * Showing a dialog records its text and keeps the button actions, which the test then invokes as
 * if the player had pressed them. The returned action closes the dialog, which here only raises a
 * counter.
 */
namespace Game.Tests.Net;

/// <summary>Stands in for the shell: records the dialogs, whose buttons a test can press.</summary>
public sealed class TestHost : ConnectionHost
{
    public List<string> Alerts { get; } = [];

    public int ClosedQuestions { get; private set; }

    public Action<object?>? PressFirst { get; private set; }

    public Action<object?>? PressSecond { get; private set; }

    public ChannelAccount Login { get; set; } = new();

    public ServerListFlags Flags { get; set; } = new();

    public p_machine_info Device { get; } = new();

    public string? Version { get; set; }

    public bool HasQuit { get; private set; }

    public override string? VersionAddress => Version;

    public override ChannelAccount Account => Login;

    public override ServerListFlags ServerList => Flags;

    /// <summary>
    /// A test makes the client outdated by serving exactly the record "newer".
    /// </summary>
    public override bool IsOutdated(string versionRecord) => versionRecord == "newer";

    public override void Quit() => HasQuit = true;

    public override p_machine_info DescribeDevice() => Device;

    public override Action ShowAlert(string message, Action<object?> onOk, string okText)
    {
        Alerts.Add($"{message} {okText}");
        // Only the latest dialog can be answered. PressSecond keeps its value from the last
        // choice, as an alert has one button.
        PressFirst = onOk;
        return () => ClosedQuestions++;
    }

    public override Action ShowChoice(
        string message, Action<object?> onOk, Action<object?> onCancel, string okText, string cancelText, bool aboveAll)
    {
        // The texts are joined with spaces, so one comparison covers the message and both buttons.
        Alerts.Add($"{message} {okText} {cancelText}");
        (PressFirst, PressSecond) = (onOk, onCancel);
        return () => ClosedQuestions++;
    }
}
