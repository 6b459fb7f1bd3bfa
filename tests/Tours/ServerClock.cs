using SampleServer;

namespace Tours;

/// <summary>Lets the server's time pass with the client's frames, however fast they are.</summary>
internal sealed class ServerClock : Component
{
    public GameServer? Server { get; set; }

    protected override void OnStep() => Server?.Pass(Clock.UnscaledFrameTime);
}
