using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using System.Text.Json;
using Client;

namespace SampleServer;

/// <summary>
/// One game server on loopback. It may be driven from any thread, and it can be told to misbehave, so that the client's
/// answers to a bad connection can be seen.
/// </summary>
public sealed partial class GameServer : IDisposable
{
    private const int LongestJournal = 10_000;

    private static readonly TimeSpan LongestAbsence = TimeSpan.FromMinutes(1);

    private readonly Lock gate = new();
    private readonly Mask mask;
    private readonly RuleBook rules;
    private readonly List<Connection> connections = [];
    private readonly Dictionary<string, Player> players = [];
    private readonly Queue<Heard> journal = [];
    private readonly List<string> faults = [];
    private readonly Timer clock;
    private double ahead;
    private string? characterFile;
    private string storedCharacters = "";
    private Timer? keeper;
    private TcpListener? listener;

    /// <param name="tables">The folder of the design tables; the ones beside the program if it is left out.</param>
    /// <param name="package">The folder of the packaged game, which lists the walls that stop fighters.</param>
    public GameServer(Mask mask, int port = 0, string? tables = null, string? package = null)
    {
        this.mask = mask;
        rules = new RuleBook(new DesignTables(tables ?? Path.Combine(AppContext.BaseDirectory, "tables"), package));
        Port = port;
        AcceptsConnections = true;
        clock = new Timer(_ => Locked(() => Guard("The clock", Tick)), null, RuleBook.TickLength, RuleBook.TickLength);
    }

    public int Port { get; private set; }

    /// <summary>Off, new connections are refused; open ones go on.</summary>
    public bool AcceptsConnections
    {
        get => listener is not null;
        set
        {
            if (value == AcceptsConnections) return;
            if (value)
            {
                var opened = new TcpListener(IPAddress.Loopback, Port);
                opened.Start();
                Port = ((IPEndPoint)opened.LocalEndpoint).Port;
                listener = opened;
                _ = Task.Run(() => Accept(opened));
            }
            else
            {
                listener!.Dispose();
                listener = null;
            }
        }
    }

    /// <summary>On, a new account gets a hero at once instead of picking one.</summary>
    public bool GivesHeroes
    {
        get => Locked(() => rules.Entrance.GivesHeroes);
        set => Locked(() => { rules.Entrance.GivesHeroes = value; });
    }

    /// <summary>What the clients have sent, the oldest first.</summary>
    public Heard[] Journal => Locked(journal.ToArray);

    /// <summary>What the clients did wrong, by a mistake or on purpose, and rules that failed.</summary>
    public string[] Faults => Locked(faults.ToArray);

    /// <summary>The names that <see cref="ShowInFight"/> knows.</summary>
    public static IEnumerable<string> FightShows => ServerFight.Names;

    public int ConnectionCount => Locked(() => connections.Count);

    /// <summary>
    /// Takes over the characters that an earlier server left in the file, and stores its own there every second and when it ends,
    /// so that a killed server loses next to nothing.
    /// </summary>
    public void KeepCharacters(string file) => Locked(() =>
    {
        try
        {
            if (File.Exists(file)) rules.Entrance.Load(File.ReadAllText(file));
        }
        catch (JsonException exception)
        {
            // Saving must not destroy what a person may still repair.
            File.Move(file, file + ".broken", overwrite: true);
            Console.Error.WriteLine($"{file} cannot be read and is now called {file}.broken: {exception.Message}");
        }
        // Only now, so that a file that cannot be read at present is not replaced.
        characterFile = file;
        keeper = new Timer(_ => SaveCharacters(), null, 1000, 1000);
    });

    /// <summary>Whether anything answers this message; all others are ignored.</summary>
    public bool HasRule(int id) => rules.HasRule(id);

    public void Dispose()
    {
        clock.Dispose();
        AcceptsConnections = false;
        CutConnections();
        keeper?.Dispose();
        SaveCharacters();
    }

    /// <summary>Replaces the file in one step, so that a crash leaves the old one.</summary>
    private void SaveCharacters() => Locked(() => Guard("Storing the characters", () =>
    {
        if (characterFile is not { } file) return;
        var text = rules.Entrance.Save();
        if (text == storedCharacters) return;
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        File.WriteAllText(file + ".new", text);
        File.Move(file + ".new", file, overwrite: true);
        storedCharacters = text;
    }));

    private async Task Accept(TcpListener from)
    {
        try
        {
            while (true) _ = Serve(new Connection(await from.AcceptSocketAsync()));
        }
        catch (Exception exception) when (exception is SocketException or ObjectDisposedException or InvalidOperationException)
        {
            // The listener was closed.
        }
    }

    private async Task Serve(Connection connection)
    {
        Player? player = null;
        Locked(() => connections.Add(connection));
        try
        {
            while (await connection.ReadFrame() is { } frame)
            {
                var known = Locked(() => player is null ? Greet(connection, frame) : Listen(player, connection, frame));
                if (known is null) break;
                player = known;
            }
            await connection.Finish();
        }
        catch (Exception exception) when (exception is IOException or ObjectDisposedException)
        {
            // The connection was cut.
        }
        finally
        {
            connection.Dispose();
            Locked(() =>
            {
                connections.Remove(connection);
                player?.Session.Leave(connection);
            });
        }
    }

    /// <summary>The first frame of a connection opens a session or goes on with one; null refuses.</summary>
    private Player? Greet(Connection connection, byte[] frame)
    {
        const int firstHeldAt = 1, receivedAt = 9, idAt = 13;
        var request = Session.Open(mask, frame, 0, 0);
        if (request is [(byte)PacketType.Connect])
        {
            var session = new Session(mask, connection);
            session.Welcome();
            return players[Convert.ToHexString(session.Id)] = new Player(session);
        }
        if (request is not [(byte)PacketType.Connect, ..] || request.Length != idAt + Session.IdSize)
            return AddFault("The first frame does not request a session.");

        var firstHeld = BinaryPrimitives.ReadInt32BigEndian(request.AsSpan(firstHeldAt));
        var received = BinaryPrimitives.ReadInt32BigEndian(request.AsSpan(receivedAt));
        if (AllowsResuming && players.TryGetValue(Convert.ToHexString(request.AsSpan(idAt)), out var player)
            && player.Session.CanResume(firstHeld, received))
        {
            player.Session.Resume(connection, received);
            rules.Resume(player);
            return player;
        }
        connection.Send(Session.Frame(mask, [(byte)PacketType.Connect, 0, 0, 0, 0, 0], 0, 0));
        return null;
    }

    private Player? Listen(Player player, Connection connection, byte[] frame)
    {
        if (player.Session.HasEnded) return player;
        // The client has a new connection already, and repeats there the messages that were not counted.
        if (player.Session.Connection != connection) return null;
        var payload = player.Session.Open(frame);
        switch (payload)
        {
            case null:
                return AddFault("A checksum is wrong.");
            case [(byte)PacketType.Ping, ..]:
                if (AnswersPings) player.Session.SendUncounted((byte)PacketType.Pong);
                return player;
            case [(byte)PacketType.Core or (byte)PacketType.Script, _, _, ..]:
                var id = BinaryPrimitives.ReadInt16BigEndian(payload.AsSpan(1));
                var message = new Heard((PacketType)payload[0], id, payload[3..]);
                player.Session.CountReceived(message.Type, message.Id);
                journal.Enqueue(message);
                if (journal.Count > LongestJournal) journal.Dequeue();
                var name = MessageCatalogue.Find(message.Id)?.tos?.Name ?? $"Message {message.Id}";
                Guard(name, () => rules.Answer(player, message));
                return player;
            default:
                return AddFault($"A payload of {payload.Length} bytes has an unknown type.");
        }
    }

    /// <summary>A rule that fails is reported, and the game goes on.</summary>
    private void Guard(string name, Action rule)
    {
        try
        {
            rule();
        }
        catch (Exception exception)
        {
            var fault = $"{name}: {exception.Message}";
            // A failing clock would report the same fault ten times a second.
            if (faults is [.., var last] && last == fault) return;
            faults.Add(fault);
            Console.Error.WriteLine($"{name}: {exception}");
        }
    }

    private void Tick()
    {
        foreach (var (id, player) in players)
        {
            if (player.Session.Connection is not null || DateTime.UtcNow - player.Session.AwaySince < LongestAbsence) continue;
            players.Remove(id);
            rules.Leave(player);
        }
        rules.Tick();
    }

    private Player? AddFault(string fault)
    {
        faults.Add(fault);
        return null;
    }

    private void Locked(Action action)
    {
        lock (gate) action();
    }

    private T Locked<T>(Func<T> function)
    {
        lock (gate) return function();
    }
}
