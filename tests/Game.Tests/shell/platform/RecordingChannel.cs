namespace Game.Tests.Shell;

/// <summary>A channel that only notes what it is asked; the test plays its answers.</summary>
internal sealed class NotingChannel : IChannelSdk
{
    public List<string> Asked { get; } = [];

    public (ChannelOrder Order, ChannelRole Role)? Sale { get; private set; }

    public (ChannelReport Kind, ChannelRole Role)? LastReport { get; private set; }

    public bool RefusesReports { get; init; }

    public bool HasExitDialog { get; init; }

    public bool IsAutoInitInOnCreateEnabled { get; init; }

    public string SdkVersion => "2.1";

    public string ChannelName => "渠道";

    public string ChannelVersion => "7";

    public string ParentChannelType => "parent";

    public string? GetConfigValue(string name) => null;

    public void SetListener(IChannelListener listener) => Asked.Add(nameof(SetListener));

    public void Initialize() => Asked.Add(nameof(Initialize));

    public void Login() => Asked.Add(nameof(Login));

    public void Logout() => Asked.Add(nameof(Logout));

    public void ShowExitDialog() => Asked.Add(nameof(ShowExitDialog));

    public void EndGame() => Asked.Add(nameof(EndGame));

    public void Pay(ChannelOrder order, ChannelRole role) => Sale = (order, role);

    public void Report(ChannelReport kind, ChannelRole role)
    {
        if (RefusesReports) throw new InvalidOperationException("not now");
        LastReport = (kind, role);
    }

    public bool IsFunctionSupported(int functionCode) => functionCode == 5;

    public void CallFunction(int functionCode) => Asked.Add($"{nameof(CallFunction)} {functionCode}");

    public void PassLifecycle(string step, PlatformActivity activity) => Asked.Add(step);
}
