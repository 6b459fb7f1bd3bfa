/// <summary>Events of the channel's service.</summary>
public interface IChannelListener
{
    void OnInitialized();

    void OnInitializeFailed(string message);

    void OnLoggedIn(ChannelUser user);

    /// <summary>The player switched to another account while logged in.</summary>
    void OnAccountSwitched(ChannelUser user);

    void OnLoginFailed(string message);

    void OnLoggedOut();

    void OnPaid(ChannelPayment payment);

    void OnPayFailed(ChannelPayment payment);

    void OnPayCancelled(ChannelPayment payment);

    void OnExitConfirmed();

    void OnPrivacyAccepted();

    /// <summary>All events that the game ignores, such as refused terms or the end of a called function.</summary>
    void OnOther(string call, string details);
}
