/*
 * Answers as a channel with fixed values and keeps what the shell asks of it. Plain calls and
 * lifecycle steps are listed by name in the order of their arrival, while a sale or a report is
 * stored with its arguments, a later one replacing the earlier.
 */
namespace Game.Tests.Shell;

/// <summary>A channel that only records its calls. The tests send its answers.</summary>
internal sealed class RecordingChannel : IChannelSdk
{
    public List<string> Calls { get; } = [];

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

    public void SetListener(IChannelListener listener) => Calls.Add(nameof(SetListener));

    public void Initialize() => Calls.Add(nameof(Initialize));

    public void Login() => Calls.Add(nameof(Login));

    public void Logout() => Calls.Add(nameof(Logout));

    public void ShowExitDialog() => Calls.Add(nameof(ShowExitDialog));

    public void EndGame() => Calls.Add(nameof(EndGame));

    public void Pay(ChannelOrder order, ChannelRole role) => Sale = (order, role);

    public void Report(ChannelReport kind, ChannelRole role)
    {
        // Throws before anything is stored, so a refused report leaves LastReport as it was.
        if (RefusesReports) throw new InvalidOperationException("not now");
        LastReport = (kind, role);
    }

    /// <summary>
    /// Code 5 is the one supported code, so tests can get both answers; CallFunction records
    /// whichever code it is given.
    /// </summary>
    public bool IsFunctionSupported(int functionCode) => functionCode == 5;

    public void CallFunction(int functionCode) => Calls.Add($"{nameof(CallFunction)} {functionCode}");

    public void PassLifecycle(string step, PlatformActivity activity) => Calls.Add(step);
}
