using Client;

namespace SampleServer;

/// <summary>The server's game: which rule answers which message.</summary>
internal sealed class RuleBook
{
    public static readonly TimeSpan TickLength = TimeSpan.FromMilliseconds(100);

    private const int TicksOfASecond = 10;

    /// <summary>The modules of messages for players who have no hero in the game yet: they log in, and try heroes out.</summary>
    private const int ClientModule = 2, FightModule = 5, IdsOfAModule = 100;

    private readonly Dictionary<int, (Type Message, Action<Player, BaseToSC> Rule)> rules = [];
    private readonly Maps maps;
    private readonly Teams teams;
    private readonly Patrols patrols;
    private readonly WorldBoss boss;
    private readonly DragonHunt dragon;
    private int ticks;

    public RuleBook(DesignTables tables)
    {
        maps = new Maps(tables);
        teams = new Teams(maps);
        patrols = new Patrols(tables, maps);
        Fights = new FightHall(tables, maps);
        maps.AddRules(this);
        teams.AddRules(this);
        patrols.AddRules(this);
        Fights.AddRules(this);
        Entrance = new Entrance(tables, maps);
        Entrance.AddRules(this);
        new Chat(tables, maps).AddRules(this);
        new Inventory(tables, maps).AddRules(this);
        new Tower(tables, Fights).AddRules(this);
        dragon = new DragonHunt(tables, maps, Fights);
        dragon.AddRules(this);
        boss = new WorldBoss(tables, maps, Fights);
        boss.AddRules(this);
    }

    public Entrance Entrance { get; }

    public FightHall Fights { get; }

    public bool HasRule(int id) => rules.ContainsKey(id);

    public void On<T>(Action<Player, T> rule) where T : BaseToSC, IWireObject, new()
    {
        if (!rules.TryAdd(new T().Class.Id, (typeof(T), (player, message) => rule(player, (T)message))))
            throw new InvalidOperationException($"There is already a rule for {typeof(T).Name}.");
    }

    /// <summary>Messages without a rule are ignored: the sample game has no use for them.</summary>
    public void Answer(Player player, Heard heard)
    {
        if (player.Role is null && heard.Id / IdsOfAModule is not (ClientModule or FightModule)) return;
        if (rules.TryGetValue(heard.Id, out var entry))
            entry.Rule(player, (BaseToSC)MessageCodec.Decode(entry.Message, heard.Body));
    }

    public void Give(int[] goods) => maps.GiveToAll(goods);

    /// <summary>Tells a player who was away what is not repeated.</summary>
    public void Resume(Player player)
    {
        maps.ShowPlaces(player);
        player.Fight?.ShowState();
    }

    public void Leave(Player player)
    {
        player.Fight = null;
        maps.Leave(player);
    }

    public void Tick()
    {
        Fights.Tick((float)TickLength.TotalSeconds);
        if (++ticks % TicksOfASecond != 0) return;
        // Before the maps, from which a traveller who was invited could go otherwise.
        teams.Tick();
        maps.Tick();
        patrols.Tick(1);
        boss.Tick();
        dragon.Tick();
    }
}
