/// <summary>
/// The channel's account service: it logs players in, takes their payments and hears about their roles. Its answers come to the
/// listener, on the main thread.
/// </summary>
public interface IChannelSdk
{
    /// <summary>Whether the platform's activity starts the service by itself.</summary>
    bool IsAutoInitInOnCreateEnabled { get; }

    string SdkVersion { get; }

    string ChannelName { get; }

    string ChannelVersion { get; }

    string ParentChannelType { get; }

    /// <summary>Whether the channel asks by itself if the player wants to leave.</summary>
    bool HasExitDialog { get; }

    /// <summary>The name of the channel that servers know.</summary>
    string ChannelCode => GetConfigValue("channel") is { Length: > 0 } code ? code : ParentChannelType;

    string? GetConfigValue(string name);

    void SetListener(IChannelListener listener);

    void Initialize();

    void Login();

    void Logout();

    void ShowExitDialog();

    void EndGame();

    void Pay(ChannelOrder order, ChannelRole role);

    void Report(ChannelReport kind, ChannelRole role);

    bool IsFunctionSupported(int functionCode);

    void CallFunction(int functionCode);

    /// <summary>Tells the service of a step in the activity's life, such as "onPause".</summary>
    void PassLifecycle(string step, PlatformActivity activity);
}
