/// <summary>
/// What the connection layer needs from the rest of the client: dialogs, the way back to the login, the account and the device.
/// This class is for clients without windows and channel accounts; the shell replaces it by its own.
/// </summary>
public class ConnectionHost
{
    public static ConnectionHost Current { get; set; } = new();

    /// <summary>The player's login at the channel; empty without a channel.</summary>
    public virtual ChannelAccount Account { get; } = new();

    public virtual ServerListFlags ServerList { get; } = new();

    /// <summary>The address of the record of the newest version; null if versions aren't checked.</summary>
    public virtual string? VersionAddress => null;

    /// <summary>Whether a version record requires something that this client lacks.</summary>
    public virtual bool IsOutdated(string versionRecord) => false;

    public virtual p_machine_info DescribeDevice() => new();

    /// <summary>The mark of the scripts' message definitions, which is sent to the server.</summary>
    public virtual string ReadScriptProtocolMark() => "";

    /// <summary>
    /// Shows a message with one button, above everything else. The returned action closes it, and does nothing if it is closed
    /// already.
    /// </summary>
    public virtual Action ShowAlert(string message, Action<object?> onOk, string okText) => Log(message);

    /// <summary>Shows a message with two buttons. The returned action closes it, like that of <see cref="ShowAlert"/>.</summary>
    public virtual Action ShowChoice(
        string message, Action<object?> onOk, Action<object?> onCancel, string okText, string cancelText, bool aboveAll) =>
        Log(message);

    /// <summary>Clears the data of the last role.</summary>
    public virtual void ForgetRole() { }

    /// <summary>Enters the login scene, or opens the login panel if that scene is active.</summary>
    public virtual void ShowLogin() { }

    /// <summary>Asks the player before ending the client, or lets the channel decide.</summary>
    public virtual void ConfirmExit() { }

    /// <summary>Ends the client at once.</summary>
    public virtual void Quit() { }

    private static Action Log(string message)
    {
        GameLogManager.Instance.Log(GameLogDefine.Default, message);
        return static () => { };
    }
}
