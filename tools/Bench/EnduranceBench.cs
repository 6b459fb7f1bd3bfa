using System.Buffers.Binary;
using System.Diagnostics;
using Client;
using Engine;
using GameBase.SingletonExt;
using GameEvent;
using MORV.SceneExt;
using SampleServer;

namespace Bench;

/// <summary>
/// An hour of fighting, a thousand trips into a fight and back, and a thousand cut connections. Memory must not grow, no message
/// may be lost, and no error may be logged. Takes about half an hour, and runs only when it is named.
/// </summary>
internal static class EnduranceBench
{
    private const int Fighters = 60, BattleFrames = 216_000, FramesOfSecond = 60;
    private const int Trips = 1000, Cuts = 1000;
    private const int FirstFight = 2001;

    private static int errors;

    /// <summary>A share of the full length, for a quick run.</summary>
    private static readonly float Share =
        float.Parse(Environment.GetEnvironmentVariable("ENDURANCE") ?? "1", System.Globalization.CultureInfo.InvariantCulture);

    public static void Run(Figures figures)
    {
        EngineLog.Written += static line =>
        {
            if (line.Kind < LogKind.Error) return;
            errors++;
            Console.Error.WriteLine(line.Text);
        };
        var folder = Directory.CreateTempSubdirectory("endurance").FullName;
        try
        {
            using var server = new SampleHost(Path.Combine(AppContext.BaseDirectory, "settings"), folder);
            StartBench.Pack(folder, server.Web.Port, withFilm: true);
            Fight(figures, folder);
            using var game = new PlayedGame(folder);
            Travel(figures, game);
            ExchangeMessages(figures, game, server.Game);
            figures.Add("Faults that the server found", server.Game.Faults.Length, "", 0);
            figures.Add("Logged errors", errors, "", 0);
        }
        finally
        {
            GameReset.All();
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>Every second a fighter is killed, and the one killed before is replaced.</summary>
    private static void Fight(Figures figures, string folder)
    {
        var battle = new Battle(folder, Fighters);
        Endure(figures, $"{Fighters} fighters", (int)(BattleFrames * Share), i =>
        {
            if (i % FramesOfSecond == 0) battle.Replace(1 + i / FramesOfSecond % (Fighters - 1));
            battle.Step();
        });
        Clock.RealTimeSource = null;
    }

    private static void Travel(Figures figures, PlayedGame game)
    {
        Endure(figures, "Trips into the first fight and back", (int)(Trips * Share), _ =>
        {
            NetAppLayer.Instance.SendTos(new m_fight_enter_tos { type = (int)FightType.SINGLE_NORMAL, copy_id = FirstFight });
            game.Await(static () => ScenesManager.Instance is { IsLoading: false, currentScene: SceneFight }, "the fight");
            for (var i = 0; i < FramesOfSecond; i++) World.StepUnseen();
            NetAppLayer.Instance.SendTos(new m_fight_exit_tos());
            game.AwaitTown();
        });
    }

    /// <summary>Client and server number their messages, while the connection is cut again and again.</summary>
    private static void ExchangeMessages(Figures figures, PlayedGame game, GameServer server)
    {
        // The content of the messages doesn't matter: they are only counted.
        const int command = 206, news = 9000, messages = 5;
        int sentByClient = 0, sentByServer = 0, received = 0, wrong = 0;
        CoreDispatcher.AddEventListener<string, object?, object?, object?>(CoreDispatcher.DispatchToLuaEvent, CheckPacket);
        Endure(figures, "Cut connections", (int)(Cuts * Share), i =>
        {
            for (var count = 0; count < messages; count++)
            {
                NetAppLayer.Instance.SendTos(new m_client_exe_cmd_tos { cmd = $"{++sentByClient}" });
                var body = new byte[sizeof(int)];
                BinaryPrimitives.WriteInt32BigEndian(body, ++sentByServer);
                server.SendToAll(PacketType.Script, news, body);
                if (count == i % messages) server.CutConnections();
                World.StepUnseen();
            }
            game.Await(() => received == sentByServer && ReceivedByServer().LastOrDefault() == sentByClient, "the messages");
            // The server remembers only the latest messages.
            int[] latest = [.. ReceivedByServer().TakeLast(messages)];
            for (var count = 0; count < messages; count++)
                if (latest[count] != sentByClient - messages + 1 + count) wrong++;
        });
        CoreDispatcher.RemoveEventListener<string, object?, object?, object?>(CoreDispatcher.DispatchToLuaEvent, CheckPacket);
        figures.Add("  messages lost, doubled or out of order", wrong, "", 0);

        void CheckPacket(string name, object? first, object? second, object? third)
        {
            if (name == CoreEvent.C2L_PROTO_TO_LUA && first is byte[] { Length: 6 } packet
                && BinaryPrimitives.ReadInt16BigEndian(packet) == news
                && BinaryPrimitives.ReadInt32BigEndian(packet.AsSpan(2)) != ++received) wrong++;
        }

        IEnumerable<int> ReceivedByServer() => server.Journal.Where(static message => message.Id == command)
            .Select(static message => (m_client_exe_cmd_tos)MessageCodec.Decode(typeof(m_client_exe_cmd_tos), message.Body))
            .Select(static order => int.Parse(order.cmd));
    }

    /// <summary>Repeats an action. After the first tenth the heap and the process must not grow any more.</summary>
    private static void Endure(Figures figures, string what, int times, Action<int> act)
    {
        const double growth = 5;
        var (heap, resident) = (0L, 0L);
        var clock = Stopwatch.StartNew();
        for (var i = 0; i < times; i++)
        {
            act(i);
            if (i + 1 == times / 10) (heap, resident) = MeasureMemory();
        }
        var (heapAtEnd, residentAtEnd) = MeasureMemory();
        figures.Add($"{what}: {times} in", clock.Elapsed.TotalSeconds, "s");
        figures.Add("  growth of the heap", (heapAtEnd * 100d / heap) - 100, "%", growth);
        figures.Add("  growth of the process", (residentAtEnd * 100d / resident) - 100, "%", growth);
    }

    private static (long Heap, long Resident) MeasureMemory()
    {
        for (var i = 0; i < 3; i++)
        {
            // An aggressive collection also returns unused memory to the system.
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive);
            GC.WaitForPendingFinalizers();
            World.StepUnseen();
        }
        return (GC.GetTotalMemory(forceFullCollection: true), Environment.WorkingSet);
    }
}
