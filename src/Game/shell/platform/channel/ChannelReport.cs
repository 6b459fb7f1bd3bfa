/// <summary>The occasion for which the channel is told about a role.</summary>
public enum ChannelReport
{
    EnterGame,
    CreateRole,
    UpdateRole,
}
