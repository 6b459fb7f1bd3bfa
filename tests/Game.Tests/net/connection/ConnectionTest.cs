using System.Runtime.CompilerServices;
using SampleServer;

namespace Game.Tests.Net;

/// <summary>Connects the client to the sample server over real TCP. Time passes only in the frames that a test steps.</summary>
public abstract class ConnectionTest : GameTest
{
    private const int LongestWaitFrames = 5000;

    private protected static readonly Mask Mask = Mask.Read(Path.Combine(AppContext.BaseDirectory, "settings", "mask.txt"));

    protected readonly GameServer Server = new(Mask);
    protected readonly TestHost Host = new();

    /// <summary>Events for the scripts: name and first argument.</summary>
    protected readonly List<(string Name, object? Value)> ScriptEvents = [];

    private double now = 1000;

    protected ConnectionTest()
    {
        Clock.RealTimeSource = () => now;
        ConnectionHost.Current = Host;
        CoreDispatcher.AddEventListener<string, object?, object?, object?>(CoreDispatcher.DispatchToLuaEvent, RecordScriptEvent);
        var sockets = new SceneObject("ClientSocket");
        Net = sockets.Add<NetAppLayer>();
        Cross = sockets.Add<CrossServerManager>();
        Login = new SceneObject("Root").Add<LoginControl>();
        ChooseServer(Server.Port);
    }

    protected NetAppLayer Net { get; }

    protected CrossServerManager Cross { get; }

    protected LoginControl Login { get; }

    protected bool IsOnline => Login.curConnectState == LoginControl.ConnectState.Listening;

    /// <summary>Called with every event for the scripts, as a script would be.</summary>
    protected Action<string, object?>? Script { get; set; }

    public override void Dispose()
    {
        base.Dispose();
        CoreDispatcher.RemoveEventListener<string, object?, object?, object?>(
            CoreDispatcher.DispatchToLuaEvent, RecordScriptEvent);
        Server.Dispose();
        ConnectionHost.Current = new ConnectionHost();
        Clock.RealTimeSource = null;
    }

    protected static void ChooseServer(int port)
    {
        ServerListManager.Instance.selectIp = "127.0.0.1";
        ServerListManager.Instance.selectPort = port;
    }

    protected void GoOnline()
    {
        Login.EnterGame();
        Until(() => IsOnline);
    }

    /// <summary>
    /// Steps frames until the condition holds. A frame takes a millisecond, so that the client reaches no time limit.
    /// </summary>
    protected void Until(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string text = "")
    {
        for (var i = 0; !condition(); i++)
        {
            Assert.True(i < LongestWaitFrames, $"Waited in vain for {text}");
            Thread.Sleep(1);
            Pass(0.001);
        }
    }

    /// <summary>Steps one frame of this length.</summary>
    protected void Pass(double seconds)
    {
        now += seconds;
        World.StepUnseen((float)seconds);
    }

    /// <summary>Steps frames of 0.1 s, in each of which the server has time to answer. Returns the seconds that passed.</summary>
    protected double PassUntil(Func<bool> condition, double most)
    {
        var start = now;
        while (!condition() && now - start < most)
        {
            Thread.Sleep(2);
            Pass(0.1);
        }
        return now - start;
    }

    /// <summary>The message ids that the scripts have received, in order.</summary>
    protected int[] ScriptMessages() =>
        [.. ScriptEvents.Where(e => e.Name == CoreEvent.C2L_PROTO_TO_LUA).Select(e => SerializeId((byte[])e.Value!))];

    private static int SerializeId(byte[] message) => message[0] << 8 | message[1];

    private void RecordScriptEvent(string name, object? value, object? second, object? third)
    {
        ScriptEvents.Add((name, value));
        Script?.Invoke(name, value);
    }
}
