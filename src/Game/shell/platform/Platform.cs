/// <summary>
/// What the game runs on beside the engine. The program names it before the start; without it all answers are neutral.
/// </summary>
public static class Platform
{
    /// <summary>The object that hears the platform's answers: it carries the components that have operations for them.</summary>
    public const string HostName = "Driver";

    public static PlatformActivity? Activity { get; set; }

    public static IChannelSdk? Channel { get; set; }
}
