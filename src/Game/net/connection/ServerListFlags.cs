/// <summary>The start-up flags that say where the server list comes from.</summary>
/// <param name="Addresses">The list's addresses, separated by ";".</param>
/// <param name="Channel">Replaces the channel in signed requests.</param>
/// <param name="Identification">Stands before the channel in signed requests.</param>
/// <param name="ChoiceAddress">Where the player's own choice of a server is reported.</param>
public sealed record ServerListFlags(
    string Addresses = "", string Channel = "", string Identification = "", string ChoiceAddress = "");
