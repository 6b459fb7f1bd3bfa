/// <summary>Start-up flags for the source of the server list.</summary>
/// <param name="Addresses">The list's addresses, separated by ";".</param>
/// <param name="Channel">Replaces the channel's name in signed requests.</param>
/// <param name="Identification">Precedes the channel's name in signed requests.</param>
/// <param name="ChoiceAddress">The address that is told which server a player chose.</param>
public sealed record ServerListFlags(
    string Addresses = "", string Channel = "", string Identification = "", string ChoiceAddress = "");
