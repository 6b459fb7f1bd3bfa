using System.Buffers.Binary;
using System.Net.Sockets;
using SampleServer;

namespace Game.Tests.Server;

/// <summary>
/// A client without a game. It encodes and decodes messages with the game's own codec.
/// </summary>
internal sealed class ByteClient : IDisposable
{
    private const int LongestWait = 30_000;

    private readonly CProto codec = new();
    private readonly byte[] session;
    private readonly int seed;
    private Socket socket;
    private int sent, received;

    public ByteClient(GameServer server)
    {
        socket = Connect(server);
        Write([(byte)CProto.PType.connect]);
        var reply = Read();
        (session, seed) = (reply[1..^4], BinaryPrimitives.ReadInt32BigEndian(reply.AsSpan()[^4..]));
    }

    /// <summary>Logs in with this account and waits until its role is in the town.</summary>
    public static ByteClient InTown(GameServer server, string account = "阿青")
    {
        var client = new ByteClient(server);
        client.Send(new m_client_login_tos { account = account });
        client.Send(new m_client_select_tos());
        client.Await<m_map_enter_toc>();
        return client;
    }

    /// <summary>Loses the connection, and goes on with the session after what happens meanwhile.</summary>
    public void Reconnect(GameServer server, Action meanwhile)
    {
        socket.Dispose();
        meanwhile();
        socket = Connect(server);
        var request = new ByteStream();
        SerializeHelper.WriteInt8(request, (byte)CProto.PType.connect);
        foreach (var count in (int[])[sent, sent, received]) SerializeHelper.WriteInt32(request, count);
        socket.Send(CProto.WrapperBytes([.. request.Written, .. session], 0, 0));
        Read(counter: 0);
    }

    public void Send(BaseToSC message)
    {
        Write(codec.ProtoToBytes(message)!);
        if (!IsUncounted(CProto.IdOf(message))) sent++;
    }

    /// <summary>Sends the message without its last byte.</summary>
    public void SendDamaged(BaseToSC message)
    {
        Write(codec.ProtoToBytes(message)![..^1]);
        sent++;
    }

    /// <summary>Waits for the next message of this type that fits, and skips all others.</summary>
    public T Await<T>(Func<T, bool>? fits = null) where T : BaseToSC
    {
        while (true)
            if (Receive() is T message && (fits is null || fits(message)))
                return message;
    }

    /// <summary>The types of the next messages.</summary>
    public string[] Next(int count) => [.. Enumerable.Range(0, count).Select(_ => Receive().GetType().Name)];

    /// <summary>The types of all messages up to and including this one.</summary>
    public List<string> Until(string last)
    {
        var types = new List<string> { Receive().GetType().Name };
        while (types[^1] != last) types.Add(Receive().GetType().Name);
        return types;
    }

    public void Dispose() => socket.Dispose();

    private BaseToSC Receive()
    {
        while (true)
        {
            var payload = Read();
            if (payload is not [(byte)CProto.PType.buff or (byte)CProto.PType.lua, ..]) continue;
            var message = codec.GetProtoObject(CProto.PType.buff, new ByteStream(payload[1..]), out var id)!;
            if (!IsUncounted(id)) received++;
            return message;
        }
    }

    private static Socket Connect(GameServer server)
    {
        var socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true, ReceiveTimeout = LongestWait };
        socket.Connect("127.0.0.1", server.Port);
        return socket;
    }

    private static bool IsUncounted(int id) => NetAppLayer.notSyncPackets.Contains(id);

    private void Write(byte[] payload) => socket.Send(CProto.WrapperBytes(payload, seed, sent));

    private byte[] Read() => Read(received);

    private byte[] Read(int counter)
    {
        var head = ReadBytes(2);
        var length = BinaryPrimitives.ReadUInt16BigEndian(head);
        byte[] frame = [.. head, .. ReadBytes(length)];
        var whole = frame.Length;
        return CProto.GetUnWrapperBytes(frame, ref whole, seed, counter)!;
    }

    private byte[] ReadBytes(int count)
    {
        var bytes = new byte[count];
        for (var at = 0; at < count; at += socket.Receive(bytes.AsSpan(at)))
        {
        }
        return bytes;
    }
}
