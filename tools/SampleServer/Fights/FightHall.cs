using Client;

namespace SampleServer;

/// <summary>From the town into a fight and back.</summary>
internal sealed class FightHall(DesignTables tables, Maps maps)
{
    /// <summary>Texts of the client that say why a player may not fight.</summary>
    private const int AlreadyFights = 1401, UnknownFight = 1402, RivalIsGone = 1404;

    /// <summary>
    /// After a lost connection a client sends the wish to leave and its victory at once. No story's fight ends so soon after
    /// another one.
    /// </summary>
    private static readonly TimeSpan ShortestStoryFight = TimeSpan.FromSeconds(1);

    private readonly List<Fight> fights = [];

    public FightConsole Console { get; } = new();

    public void AddRules(RuleBook book)
    {
        book.On<m_fight_enter_tos>(Enter);
        book.On<m_fight_guild_pvp_match_tos>(MatchGuilds);
        book.On<m_fight_exit_tos>((player, _) => Leave(player));
        book.On<m_fight_result_tos>(Judge);
        book.On<m_fight_load_finish_tos>(PassOn);
        book.On<m_fight_move_tos>(PassOn);
        book.On<m_fight_navmesh_path_tos>(PassOn);
        book.On<m_fight_skill_tos>(PassOn);
        book.On<m_fight_hit_tos>(PassOn);
        book.On<m_fight_combine_hit_tos>(PassOn);
        book.On<m_fight_change_pet_tos>(PassOn);
        book.On<m_fight_hang_up_tos>(static (player, wish) =>
            player.Send(new m_fight_hang_up_toc { if_open = wish.if_open, skills = wish.skills }));
    }

    public void Tick(float seconds)
    {
        fights.RemoveAll(static fight => fight.Player.Fight != fight);
        foreach (var fight in fights) fight.Tick(seconds);
    }

    /// <summary>
    /// Sends the message of that name in each fight that the server runs; false when no such fight or message is there.
    /// </summary>
    public bool Show(string name) => fights.OfType<ServerFight>().Count(fight => fight.Show(name)) > 0;

    /// <summary>The stage of that number; null when it does not exist or the player is not free to fight.</summary>
    public FightGround? FindGround(Player player, int stage) =>
        player is { Role: not null, Fight: null } ? FightGround.Find(tables, stage) : null;

    public void Begin(Player player, Fight fight)
    {
        if (player.Role is not null) maps.Vanish(player);
        player.Fight = fight;
        fights.Add(fight);
        fight.Begin();
    }

    private void Enter(Player player, m_fight_enter_tos wish)
    {
        if (player.Account.Length == 0) return;
        var (fight, problem) = player.Fight is not (null or TrialFight) ? (null, AlreadyFights)
            : player.Role is not null && wish.param != 0 && maps.Find(wish.param) is null ? (null, RivalIsGone)
            : (Arrange(player, wish), UnknownFight);
        player.Send(fight is null
            ? new m_fight_enter_toc { succ = false, reason = new p_msg { id = problem } }
            : new m_fight_enter_toc());
        if (fight is not null) Begin(player, fight);
    }

    /// <summary>A player who fights for the guild meets a hero of the other guild.</summary>
    private void MatchGuilds(Player player, m_fight_guild_pvp_match_tos wish)
    {
        const int stage = 2016;
        var ground = FindGround(player, stage);
        player.Send(new m_fight_guild_pvp_match_toc { succ = ground is not null });
        if (ground is not null) Begin(player, new ServerFight(ground, tables, Console, player, ServerFight.BetweenGuilds));
    }

    private Fight? Arrange(Player player, m_fight_enter_tos wish) =>
        FightGround.Find(tables, wish.copy_id) is not { } ground ? null : wish.type switch
        {
            TrialFight.Kind when player.Role is null && tables.Find("Hero", wish.param) is not null =>
                new TrialFight(ground, tables, player, wish.param),
            _ when player.Role is null => null,
            1 => new SoloFight(ground, tables, player, wish.type),
            2 or ServerFight.Ring => new ServerFight(ground, tables, Console, player, wish.type, maps.Find(wish.param)),
            _ => null,
        };

    private void Judge(Player player, m_fight_result_tos result)
    {
        if (player is { Fight: null, Role: not null } && DateTime.UtcNow - player.LeftFight > ShortestStoryFight
            && FightGround.Find(tables, StoryFight.Stage) is { } ground)
        {
            maps.Vanish(player);
            player.Fight = new StoryFight(ground, player);
        }
        PassOn(player, result);
    }

    private void Leave(Player player)
    {
        if (player.Fight is not { } fight) return;
        fight.Exit();
        (player.Fight, player.LeftFight) = (null, DateTime.UtcNow);
        if (player.Role is not null) maps.Return(player, fight.LeadsToArrival);
    }

    private static void PassOn<T>(Player player, T message) where T : BaseToSC => player.Fight?.Receive(message);
}
