/// <summary>What the channel's service calls when something has happened.</summary>
public interface IChannelListener
{
    void OnInitialized();

    void OnInitializeFailed(string message);

    void OnLoggedIn(ChannelUser user);

    /// <summary>The player chose another account while logged in.</summary>
    void OnAccountSwitched(ChannelUser user);

    void OnLoginFailed(string message);

    void OnLoggedOut();

    void OnPaid(ChannelPayment payment);

    void OnPayFailed(ChannelPayment payment);

    void OnPayCancelled(ChannelPayment payment);

    void OnExitConfirmed();

    void OnPrivacyAccepted();

    /// <summary>Everything that the game need not act on, such as refused terms or the end of a called function.</summary>
    void OnOther(string call, string details);
}
