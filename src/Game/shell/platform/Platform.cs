/// <summary>
/// The platform's services outside the engine. The program sets them before the start; without them all results are neutral
/// values.
/// </summary>
public static class Platform
{
    /// <summary>The object that receives the platform's answers. Its components have a method for each.</summary>
    public const string HostName = "Driver";

    public static PlatformActivity? Activity { get; set; }

    public static IChannelSdk? Channel { get; set; }
}
