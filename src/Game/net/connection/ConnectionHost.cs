/// <summary>
/// What the connection layer asks of the rest of the client: dialogs, the way back to the login, the account and the device.
/// This one serves a client without windows and without a channel account; the shell puts its own in its place.
/// </summary>
public class ConnectionHost
{
    public static ConnectionHost Current { get; set; } = new();

    /// <summary>The player's login with the channel, empty without one.</summary>
    public virtual ChannelAccount Account { get; } = new();

    public virtual ServerListFlags ServerList { get; } = new();

    /// <summary>The address of the newest version's record; null when versions are not checked.</summary>
    public virtual string? VersionAddress => null;

    /// <summary>Whether the client lacks something that a version record asks for.</summary>
    public virtual bool IsOutdated(string versionRecord) => false;

    public virtual p_machine_info DescribeDevice() => new();

    /// <summary>Tells the server which message definitions the scripts hold.</summary>
    public virtual string ReadScriptProtocolMark() => "";

    /// <summary>A message with one button, above everything else.</summary>
    public virtual void ShowAlert(string message, Action<object?> onOk, string okText) => Log(message);

    /// <summary>A message with two buttons.</summary>
    public virtual void ShowChoice(
        string message, Action<object?> onOk, Action<object?> onCancel, string okText, string cancelText, bool aboveAll) => Log(message);

    /// <summary>Clears what is known of the role that was played.</summary>
    public virtual void ForgetRole() { }

    /// <summary>Goes to the login scene, or opens the login panel if that is the scene already.</summary>
    public virtual void ShowLogin() { }

    /// <summary>Ends the client after asking the player, or as the channel wants it.</summary>
    public virtual void AskToExit() { }

    /// <summary>Ends the client at once.</summary>
    public virtual void Quit() { }

    private static void Log(string message) => GameLogManager.Instance.Log(GameLogDefine.Default, message);
}
