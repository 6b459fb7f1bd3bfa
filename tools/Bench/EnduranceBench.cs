using System.Buffers.Binary;
using System.Diagnostics;
using Client;
using Engine;
using GameBase.SingletonExt;
using GameEvent;
using MORV.EntityExt;
using MORV.SceneExt;
using SampleServer;

namespace Bench;

/// <summary>
/// An hour of battle, a thousand ways into a fight and back, and a thousand cut connections: nothing grows, nothing is lost, and
/// no line
/// tells of an error. It takes half an hour or so, and runs only when it is named.
/// </summary>
internal static class EnduranceBench
{
    private const int Fighters = 60, BattleFrames = 216_000, FramesOfSecond = 60;
    private const int Ways = 1000, Cuts = 1000;
    private const int FirstFight = 2001;

    private static int errors;

    /// <summary>A share of the whole, for a quick look.</summary>
    private static readonly float Share = float.Parse(Environment.GetEnvironmentVariable("ENDURANCE") ?? "1", System.Globalization.CultureInfo.InvariantCulture);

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
            Talk(figures, game, server.Game);
            figures.Add("Mistakes that the server saw", server.Game.Faults.Length, "", 0);
            figures.Add("Error lines", errors, "", 0);
        }
        finally
        {
            GameReset.All();
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>Every second one fighter falls, and another one comes.</summary>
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
        Endure(figures, "Ways into the first fight and back", (int)(Ways * Share), _ =>
        {
            NetAppLayer.Instance.SendTos(new m_fight_enter_tos { type = (int)FightType.SINGLE_NORMAL, copy_id = FirstFight });
            game.Await(static () => ScenesManager.Instance is { IsLoading: false, currentScene: SceneFight }, "the fight");
            for (var i = 0; i < FramesOfSecond; i++) World.StepUnseen();
            NetAppLayer.Instance.SendTos(new m_fight_exit_tos());
            game.AwaitTown();
        });
    }

    /// <summary>Both sides number what they say, while the connection is cut again and again.</summary>
    private static void Talk(Figures figures, PlayedGame game, GameServer server)
    {
        // The content of the messages doesn't matter: they are only counted.
        const int command = 206, news = 9000, messages = 5;
        int asked = 0, told = 0, heard = 0, wrong = 0;
        CoreDispatcher.AddEventListener<string, object?, object?, object?>(CoreDispatcher.DispatchToLuaEvent, Hear);
        Endure(figures, "Cut connections", (int)(Cuts * Share), i =>
        {
            for (var count = 0; count < messages; count++)
            {
                NetAppLayer.Instance.SendTos(new m_client_exe_cmd_tos { cmd = $"{++asked}" });
                var body = new byte[sizeof(int)];
                BinaryPrimitives.WriteInt32BigEndian(body, ++told);
                server.SendToAll(PacketType.Script, news, body);
                if (count == i % messages) server.CutConnections();
                World.StepUnseen();
            }
            game.Await(() => heard == told && Asked().LastOrDefault() == asked, "the messages");
            // The server remembers the latest ones.
            int[] latest = [.. Asked().TakeLast(messages)];
            for (var count = 0; count < messages; count++)
                if (latest[count] != asked - messages + 1 + count) wrong++;
        });
        CoreDispatcher.RemoveEventListener<string, object?, object?, object?>(CoreDispatcher.DispatchToLuaEvent, Hear);
        figures.Add("  messages lost, doubled or out of order", wrong, "", 0);

        void Hear(string name, object? first, object? second, object? third)
        {
            if (name == CoreEvent.C2L_PROTO_TO_LUA && first is byte[] { Length: 6 } packet && BinaryPrimitives.ReadInt16BigEndian(packet) == news
                && BinaryPrimitives.ReadInt32BigEndian(packet.AsSpan(2)) != ++heard) wrong++;
        }

        IEnumerable<int> Asked() => server.Journal.Where(static message => message.Id == command)
            .Select(static message => int.Parse(((m_client_exe_cmd_tos)MessageCodec.Decode(typeof(m_client_exe_cmd_tos), message.Body)).cmd));
    }

    /// <summary>Does something many times. After the first tenth the heap and the process must not grow any more.</summary>
    private static void Endure(Figures figures, string what, int times, Action<int> act)
    {
        const double growth = 5;
        var (heap, resident) = (0L, 0L);
        var clock = Stopwatch.StartNew();
        for (var i = 0; i < times; i++)
        {
            act(i);
            if (i + 1 == times / 10) (heap, resident) = Weigh();
        }
        var (heapAtEnd, residentAtEnd) = Weigh();
        figures.Add($"{what}: {times} in", clock.Elapsed.TotalSeconds, "s");
        figures.Add("  growth of the heap", (heapAtEnd * 100d / heap) - 100, "%", growth);
        figures.Add("  growth of the process", (residentAtEnd * 100d / resident) - 100, "%", growth);
    }

    private static (long Heap, long Resident) Weigh()
    {
        for (var i = 0; i < 3; i++)
        {
            // The process gives back what it no longer needs.
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive);
            GC.WaitForPendingFinalizers();
            World.StepUnseen();
        }
        return (GC.GetTotalMemory(forceFullCollection: true), Environment.WorkingSet);
    }
}
