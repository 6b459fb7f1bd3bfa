/// <summary>A login through the channel's account service.</summary>
/// <param name="IsUsed">Whether players of this client log in through a channel.</param>
/// <param name="IsLoggedIn">Whether the player is logged in there.</param>
public sealed record ChannelAccount(
    bool IsUsed = false,
    bool IsLoggedIn = false,
    string Uid = "",
    string Channel = "",
    string ChannelUid = "",
    string AccessToken = "",
    string ProductId = "",
    int AgentId = 0)
{
    /// <summary>Leaves out the token, which is secret.</summary>
    public override string ToString() => $"{Channel} {Uid}";
}
