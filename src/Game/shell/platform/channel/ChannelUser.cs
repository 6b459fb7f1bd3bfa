/// <summary>The account that has logged in with the channel.</summary>
public sealed record ChannelUser(string Uid, string UserName, string Token)
{
    /// <summary>Leaves out the token, which is secret.</summary>
    public override string ToString() => $"{UserName} {Uid}";
}
