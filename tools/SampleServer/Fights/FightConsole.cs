using Client;

namespace SampleServer;

/// <summary>Lets fights go wrong on purpose, so that the client's answers can be seen.</summary>
internal sealed class FightConsole
{
    private (Player Player, m_fight_skill_toc Cast)? latest;
    private byte? refusal;

    /// <summary>Closed, the answers to casts are held back.</summary>
    public Gate Echoes { get; } = new();

    /// <summary>Closed, the results of hits are held back.</summary>
    public Gate Hits { get; } = new();

    /// <summary>On, fighters that the server moves stand still and do nothing.</summary>
    public bool RivalsRest { get; set; }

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
        if (cast.reason == 0 && cast.gid == player.Character?.Id) latest = (player, cast);
        Echoes.Send(player, cast);
    }

    /// <summary>Sends the hero's last accepted cast once more.</summary>
    public void RepeatCast() => latest?.Player.Send(latest.Value.Cast);
}
