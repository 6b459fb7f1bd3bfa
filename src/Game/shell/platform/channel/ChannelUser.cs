/// <summary>Who has logged in with the channel.</summary>
public sealed record ChannelUser(string Uid, string UserName, string Token)
{
    /// <summary>The token is a secret, so the text of the record leaves it out.</summary>
    public override string ToString() => $"{UserName} {Uid}";
}
