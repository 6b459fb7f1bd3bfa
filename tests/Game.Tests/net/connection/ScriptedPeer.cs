using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using SampleServer;

namespace Game.Tests.Net;

/// <summary>A server that sends exactly the bytes that a test gives it.</summary>
internal sealed class ScriptedPeer : IDisposable
{
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    private readonly Mask mask;
    private Socket? socket;

    public ScriptedPeer(Mask mask)
    {
        this.mask = mask;
        listener.Start();
    }

    public int Port => ((IPEndPoint)listener.LocalEndpoint).Port;

    /// <summary>Whether the client has connected and sent bytes that were not read yet.</summary>
    public bool HasReceived()
    {
        if (listener.Pending())
        {
            socket?.Dispose();
            socket = listener.AcceptSocket();
            socket.NoDelay = true;
        }
        return socket?.Available > 0;
    }

    /// <summary>Reads the client's next frame and returns its decoded payload.</summary>
    public byte[] Receive(int seed = 0, int counter = 0)
    {
        var head = new byte[2];
        Assert.Equal(2, socket!.Receive(head));
        var frame = new byte[BinaryPrimitives.ReadUInt16BigEndian(head)];
        Assert.Equal(frame.Length, socket.Receive(frame));
        return Session.Open(mask, frame, seed, counter) ?? throw new InvalidDataException("The checksum is wrong.");
    }

    public void Send(byte[] payload, int seed = 0, int counter = 0) => SendRaw(Session.Frame(mask, payload, seed, counter));

    public void SendRaw(ReadOnlySpan<byte> bytes) => socket!.Send(bytes);

    public void Disconnect()
    {
        socket!.Dispose();
        socket = null;
    }

    public void Dispose()
    {
        socket?.Dispose();
        listener.Dispose();
    }
}
