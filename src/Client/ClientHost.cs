/*
 * Turns the connection's requests into questions on the panel and calls to the window. Alerts and
 * choices go through the panel's one Ask method, a login request runs the delegate given at
 * construction, and both ways of ending ask the window to close.
 */
using Engine;

namespace Client;

/// <summary>What the connection asks of the program while no scripts run.</summary>
internal sealed class ClientHost(VisitPanel panel, Action logIn) : ConnectionHost
{
    public override ServerListFlags ServerList { get; } = new(
        GameDefine.ServerListUrl, GameDefine.ServerListParam, GameDefine.Identification, GameDefine.PostManualSelectServerUrl);

    /// <summary>
    /// The callback gets null, since an answer on the panel carries no value.
    /// </summary>
    public override void ShowAlert(string message, Action<object?> onOk, string okText) => panel.Ask(message, okText, () => onOk(null));

    public override void ShowChoice(
        string message, Action<object?> onOk, Action<object?> onCancel, string okText, string cancelText, bool aboveAll) =>
        panel.Ask(message, okText, () => onOk(null), cancelText, () => onCancel(null));

    public override void ShowLogin() => logIn();

    public override void AskToExit() => GameWindow.AskToClose();

    public override void Quit() => GameWindow.AskToClose();
}
