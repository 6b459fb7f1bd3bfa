using Client;

namespace SampleServer;

/// <summary>A fight of one player, from the request to the return to the map. Server or client runs it, by its class.</summary>
internal abstract class Fight(FightGround ground, Player player, int type)
{
    /// <summary>The numbers by which records and results name the two sides.</summary>
    protected const int OwnCamp = 1, OtherCamp = 2;

    protected static readonly (int, int) RewardOfVictory = (Player.Experience, 100);

    protected static readonly Random Dice = new();

    private static long latest = DateTimeOffset.UtcNow.ToUnixTimeSeconds() * 1000;

    public long Id { get; } = ++latest;

    public Player Player { get; } = player;

    public int Type { get; } = type;

    /// <summary>True to bring the player back to the map's arrival place, not to where the fight began.</summary>
    public bool LeadsToArrival { get; init; }

    protected FightGround Ground { get; } = ground;

    protected int Seed { get; } = Dice.Next();

    /// <summary>Once the outcome is sent, later results are ignored.</summary>
    protected bool IsOver { get; private set; }

    public abstract void Begin();

    public virtual void Receive(BaseToSC message)
    {
    }

    public virtual void Tick(float seconds)
    {
    }

    /// <summary>Tells the player, who was away, the fighters' present values.</summary>
    public virtual void ShowState()
    {
    }

    public void Exit()
    {
        IsOver = true;
        Player.Send(new m_fight_exit_toc { id = Id });
    }

    protected void Announce(bool isSynchronised, params p_player[] fighters) =>
        Player.Send(new m_fight_start_toc
        {
            fight_type = Type,
            stage_id = Ground.Stage,
            random_seed = Seed,
            roles = fighters,
            is_sync = isSynchronised,
            ext_data = [],
            ext_data_str = [],
            id = Id,
        });

    protected void Finish(int winner)
    {
        IsOver = true;
        Player.Send(new m_fight_result_toc { type = Type, self_camp = OwnCamp, victory_camp = winner, id = Id });
    }
}
