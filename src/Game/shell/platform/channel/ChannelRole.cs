/// <summary>The data of the player's role for the channel.</summary>
public sealed record ChannelRole(
    string ServerId,
    string ServerName,
    string RoleId,
    string RoleName,
    string RoleLevel,
    string VipLevel,
    string PartyName,
    string Balance,
    string CreateTime,
    string Profession = "",
    string Gender = "",
    string FightPower = "0");
