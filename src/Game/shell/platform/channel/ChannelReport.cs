/// <summary>On which occasion the channel hears about a role.</summary>
public enum ChannelReport
{
    EnterGame,
    CreateRole,
    UpdateRole,
}
