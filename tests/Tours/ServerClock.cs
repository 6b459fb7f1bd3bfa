using SampleServer;

namespace Tours;

/// <summary>
/// Lets the server's time pass with the client's frames, however fast they are. While a heartbeat is unanswered the frames are
/// slow: on a busy machine the game's seconds would be over before the server's threads got a turn.
/// </summary>
internal sealed class ServerClock : Component
{
    public GameServer? Server { get; set; }

    protected override void OnStep()
    {
        Server?.Pass(Clock.UnscaledFrameTime);
        if (NetAppLayer.Instance?.proto is { IsAwaitingPong: true }) Thread.Sleep(20);
    }
}
