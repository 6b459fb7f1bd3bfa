using Client;

namespace SampleServer;

/// <summary>Lets fights go wrong on purpose, so that the client's answers can be seen.</summary>
internal sealed class FightConsole
{
    private readonly Queue<(Player Player, m_fight_skill_toc Cast)> held = [];
    private (Player Player, m_fight_skill_toc Cast)? latest;
    private byte? refusal;

    /// <summary>On, nobody hears that a cast was accepted or refused; off, all that was held goes out.</summary>
    public bool HoldsEchoes
    {
        get;
        set
        {
            field = value;
            while (!value && held.TryDequeue(out var echo)) echo.Player.Send(echo.Cast);
        }
    }

    /// <param name="reason">A number of the client's answers to casts.</param>
    public void RefuseNextCast(byte reason) => refusal = reason;

    /// <summary>The reason for which the next cast is refused, once.</summary>
    public byte? TakeRefusal()
    {
        var taken = refusal;
        refusal = null;
        return taken;
    }

    public void Echo(Player player, m_fight_skill_toc cast)
    {
        if (cast.reason == 0) latest = (player, cast);
        if (HoldsEchoes) held.Enqueue((player, cast));
        else player.Send(cast);
    }

    /// <summary>Sends the last accepted cast once more.</summary>
    public void RepeatCast() => latest?.Player.Send(latest.Value.Cast);
}
