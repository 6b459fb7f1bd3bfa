using System.Net;
using System.Net.Sockets;

namespace Game.Tests.Net;

/// <summary>A way to a server that brings the bytes in odd pieces, late, and now and then not at all.</summary>
internal sealed class UnreliableRoad : IDisposable
{
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    private readonly Lock gate = new();
    private readonly List<Socket> sockets = [];
    private readonly Random random;
    private readonly int serverPort;

    public UnreliableRoad(int serverPort, int seed)
    {
        this.serverPort = serverPort;
        random = new Random(seed);
        listener.Start();
        _ = Accept();
    }

    public int Port => ((IPEndPoint)listener.LocalEndpoint).Port;

    /// <summary>Ends all connections in the middle of whatever is on its way.</summary>
    public void Cut()
    {
        lock (gate)
        {
            foreach (var socket in sockets)
            {
                if (random.Next(2) == 0) socket.LingerState = new LingerOption(true, 0);
                socket.Dispose();
            }
            sockets.Clear();
        }
    }

    public void Dispose()
    {
        listener.Dispose();
        Cut();
    }

    private async Task Accept()
    {
        try
        {
            while (true)
            {
                var client = await listener.AcceptSocketAsync();
                var server = new Socket(SocketType.Stream, ProtocolType.Tcp);
                await server.ConnectAsync(IPAddress.Loopback, serverPort);
                lock (gate) sockets.AddRange([client, server]);
                _ = Carry(client, server);
                _ = Carry(server, client);
            }
        }
        catch (Exception exception) when (exception is SocketException or ObjectDisposedException)
        {
            // The road is closed.
        }
    }

    private async Task Carry(Socket from, Socket to)
    {
        var bytes = new byte[2000];
        try
        {
            int count;
            while ((count = await from.ReceiveAsync(bytes.AsMemory(0, Next(1, bytes.Length)))) > 0)
            {
                if (Next(0, 4) == 0) await Task.Delay(Next(1, 5));
                await to.SendAsync(bytes.AsMemory(0, count));
            }
            to.Shutdown(SocketShutdown.Send);
        }
        catch (Exception exception) when (exception is SocketException or ObjectDisposedException)
        {
            // It was cut.
        }
    }

    private int Next(int from, int to)
    {
        lock (gate) return random.Next(from, to);
    }
}
