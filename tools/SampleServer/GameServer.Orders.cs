using Client;

namespace SampleServer;

/// <summary>
/// Orders of tests and of the terminal: gifts, messages of all kinds, and the misbehaviour of a bad connection or server.
/// </summary>
public sealed partial class GameServer
{
    /// <summary>The id of no message.</summary>
    private const int UnknownMessage = 9999;

    public bool AnswersPings { get; set; } = true;

    /// <summary>Off, a client that comes back must log in anew.</summary>
    public bool AllowsResuming { get; set; } = true;

    /// <summary>On, the answers to casts are held back; off, all that were held go out.</summary>
    public bool HoldsCasts
    {
        get => Locked(() => rules.Fights.Console.Echoes.IsClosed);
        set => Locked(() => { rules.Fights.Console.Echoes.IsClosed = value; });
    }

    /// <summary>On, the results of hits are held back; off, all that were held go out.</summary>
    public bool HoldsHits
    {
        get => Locked(() => rules.Fights.Console.Hits.IsClosed);
        set => Locked(() => { rules.Fights.Console.Hits.IsClosed = value; });
    }

    /// <summary>On, fighters that the server moves stand still and do nothing.</summary>
    public bool RivalsRest
    {
        get => Locked(() => rules.Fights.Console.RivalsRest);
        set => Locked(() => { rules.Fights.Console.RivalsRest = value; });
    }

    public void CutConnections() => Locked(() => connections.ForEach(connection => connection.Dispose()));

    /// <summary>Sends every client a message with that body, whether it can be read or not.</summary>
    public void SendToAll(PacketType type, int id, params byte[] body) =>
        Locked(() =>
        {
            foreach (var player in players.Values) player.Session.SendMessage(type, id, body);
        });

    /// <summary>Puts one of each of these goods into the bag of every player.</summary>
    public void Give(params int[] goods) => Locked(() => rules.Give(goods));

    /// <summary>Sends a message that the client handles, with a body of random bytes.</summary>
    public void SendDamagedMessage()
    {
        var body = new byte[200];
        Random.Shared.NextBytes(body);
        SendToAll(PacketType.Core, MessageCatalogue.Rows.First(row => row.IsHandledByCore).id, body);
    }

    /// <summary>Sends a message with an id that no client knows.</summary>
    public void SendUnknownMessage() => SendToAll(PacketType.Core, UnknownMessage, 1, 2, 3);

    /// <param name="reason">A number of the client's answers to casts; 4 is a skill that still cools down.</param>
    public void RefuseNextCast(byte reason = 4) => Locked(() => rules.Fights.Console.RefuseNextCast(reason));

    /// <summary>Sends the heroes' last accepted cast once more.</summary>
    public void RepeatCast() => Locked(rules.Fights.Console.RepeatCast);

    /// <summary>
    /// Lets each fight that the server runs send the message of that name, such as "relive_char"; false when no fight or no such
    /// message is there.
    /// </summary>
    public bool ShowInFight(string name) => Locked(() => rules.Fights.Show(name));

    /// <summary>Moves the server's time on. From the first call on, time passes only by such calls.</summary>
    public void Pass(double seconds)
    {
        clock.Dispose();
        Locked(() =>
        {
            for (ahead += seconds; ahead >= RuleBook.TickLength.TotalSeconds; ahead -= RuleBook.TickLength.TotalSeconds) Tick();
        });
    }
}
