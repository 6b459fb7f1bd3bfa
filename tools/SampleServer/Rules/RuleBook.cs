using Client;

namespace SampleServer;

/// <summary>What the server's game consists of: which rule answers which message, and who is there.</summary>
internal sealed class RuleBook
{
    public static readonly TimeSpan TickLength = TimeSpan.FromMilliseconds(100);

    private const int TicksOfASecond = 10;

    private readonly Dictionary<int, (Type Message, Action<Player, BaseToSC> Rule)> rules = [];
    private readonly Town town = new();
    private int ticks;

    public RuleBook(DesignTables tables)
    {
        Fights = new FightHall(tables, town);
        new Entrance(town).AddRules(this);
        town.AddRules(this);
        Fights.AddRules(this);
    }

    public FightHall Fights { get; }

    public void On<T>(Action<Player, T> rule) where T : BaseToSC, IWireObject, new() =>
        rules.Add(new T().Class.Id, (typeof(T), (player, message) => rule(player, (T)message)));

    /// <summary>Messages without a rule are no mistake: this world is small.</summary>
    public void Answer(Player player, Heard heard)
    {
        if (rules.TryGetValue(heard.Id, out var entry))
            entry.Rule(player, (BaseToSC)MessageCodec.Decode(entry.Message, heard.Body));
    }

    public void Leave(Player player)
    {
        player.Fight = null;
        town.Leave(player);
    }

    public void Tick()
    {
        Fights.Tick((float)TickLength.TotalSeconds);
        if (++ticks % TicksOfASecond == 0) town.Tick();
    }
}
