/// <summary>How the sample's channel answers. A problem that is given makes its request fail with these words.</summary>
/// <param name="StartsByItself">The activity starts the channel; else the game does.</param>
/// <param name="Values">Its configuration, by name.</param>
/// <param name="Functions">The functions that it has, by number: what each answers.</param>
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
