/// <summary>A login through the channel's account service.</summary>
/// <param name="IsUsed">Players log in through the channel at all.</param>
/// <param name="IsLoggedIn">This player has done so.</param>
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
    /// <summary>The token is a secret, so the text of the record leaves it out.</summary>
    public override string ToString() => $"{Channel} {Uid}";
}
