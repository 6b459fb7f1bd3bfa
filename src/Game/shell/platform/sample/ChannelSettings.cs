/// <summary>The sample channel's answers. If a problem is set, its request fails with that text.</summary>
/// <param name="StartsByItself">Whether the activity starts the channel; otherwise the game does.</param>
/// <param name="Values">Configuration values by name.</param>
/// <param name="Functions">The results of the channel's functions, by number.</param>
public sealed record ChannelSettings(
    string Uid,
    string UserName,
    string Token,
    string Name,
    string Version,
    string SdkVersion,
    string ParentType,
    Dictionary<string, string> Values,
    Dictionary<int, PhoneMessage> Functions,
    string? StartProblem = null,
    string? LoginProblem = null,
    string? PayProblem = null,
    bool StartsByItself = false,
    bool HasExitDialog = false);
