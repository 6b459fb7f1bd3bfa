/// <summary>
/// The channel's account service, for logins, payments and reports about roles. Its answers go to the listener, on the main
/// thread.
/// </summary>
public interface IChannelSdk
{
    /// <summary>Whether the platform's activity starts the service.</summary>
    bool IsAutoInitInOnCreateEnabled { get; }

    string SdkVersion { get; }

    string ChannelName { get; }

    string ChannelVersion { get; }

    string ParentChannelType { get; }

    /// <summary>Whether the channel itself asks the player before the game ends.</summary>
    bool HasExitDialog { get; }

    /// <summary>The channel's name for servers.</summary>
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

    /// <summary>Reports an event in the activity's life, such as "onPause".</summary>
    void PassLifecycle(string step, PlatformActivity activity);
}
