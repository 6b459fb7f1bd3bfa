/*
 * Messages go straight to the player while the gate is open, and otherwise into a queue that
 * opening empties in order of arrival.
 */
using Client;

namespace SampleServer;

/// <summary>Lets messages through, or keeps them until it opens again.</summary>
internal sealed class Gate
{
    private readonly Queue<(Player Player, BaseToSC Message)> held = [];

    public bool IsClosed
    {
        get;
        set
        {
            // Closing sends nothing, as the loop needs false.
            field = value;
            while (!value && held.TryDequeue(out var kept)) kept.Player.Send(kept.Message);
        }
    }

    public void Send(Player player, BaseToSC message)
    {
        if (IsClosed) held.Enqueue((player, message));
        else player.Send(message);
    }
}
