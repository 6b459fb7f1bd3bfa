/*
 * Puts a disturbed TCP connection between a client and a local server. Accept pairs each client
 * with a new connection to the server and starts two Forward loops, one for each direction. Cut
 * closes the registered sockets, which ends their loops through exceptions, while the listener
 * stays open so that a client can reconnect.
 */
using System.Net;
using System.Net.Sockets;

namespace Game.Tests.Net;

/// <summary>Forwards bytes between clients and a server in random pieces and with delays, and can cut the connections.</summary>
internal sealed class UnreliableProxy : IDisposable
{
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    /// <summary>
    /// Guards both the socket list and random, because the forwarding loops run concurrently and
    /// Random is not thread-safe.
    /// </summary>
    private readonly Lock gate = new();
    private readonly List<Socket> sockets = [];
    private readonly Random random;
    private readonly int serverPort;

    public UnreliableProxy(int serverPort, int seed)
    {
        this.serverPort = serverPort;
        random = new Random(seed);
        listener.Start();
        _ = Accept();
    }

    public int Port => ((IPEndPoint)listener.LocalEndpoint).Port;

    /// <summary>Ends all connections, even in the middle of a message.</summary>
    public void Cut()
    {
        lock (gate)
        {
            foreach (var socket in sockets)
            {
                // A linger time of zero makes closing reset the connection and drop unsent data.
                // About half of the sockets end this way, the others with a normal close.
                if (random.Next(2) == 0) socket.LingerState = new LingerOption(true, 0);
                socket.Dispose();
            }
            sockets.Clear();
        }
    }

    public void Dispose()
    {
        // The listener closes before the cut; in the other order a client could reconnect in
        // between.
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
                _ = Forward(client, server);
                _ = Forward(server, client);
            }
        }
        catch (Exception exception) when (exception is SocketException or ObjectDisposedException)
        {
            // The proxy was disposed.
        }
    }

    private async Task Forward(Socket from, Socket to)
    {
        var bytes = new byte[2000];
        try
        {
            int count;
            // The upper bound is exclusive, so a piece has 1 to 1999 bytes and may split or join
            // messages. Zero bytes mean that the sender has finished.
            while ((count = await from.ReceiveAsync(bytes.AsMemory(0, Next(1, bytes.Length)))) > 0)
            {
                // One piece in four waits 1 to 4 milliseconds. The loop sends a piece before it
                // reads the next, so the order is kept.
                if (Next(0, 4) == 0) await Task.Delay(Next(1, 5));
                await to.SendAsync(bytes.AsMemory(0, count));
            }
            // Passes on the end of this direction only; the opposite loop can still deliver its
            // bytes.
            to.Shutdown(SocketShutdown.Send);
        }
        catch (Exception exception) when (exception is SocketException or ObjectDisposedException)
        {
            // The connection was cut.
        }
    }

    private int Next(int from, int to)
    {
        lock (gate) return random.Next(from, to);
    }
}
