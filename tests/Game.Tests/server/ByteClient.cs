using System.Buffers.Binary;
using System.Net.Sockets;
using SampleServer;

namespace Game.Tests.Server;

/// <summary>
/// A client that only frames, counts and decodes, with the game's own codec: what it understands, the game understands.
/// </summary>
internal sealed class ByteClient : IDisposable
{
    private const int LongestWait = 5000;

    private readonly CProto codec = new();
    private readonly Socket socket = new(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true, ReceiveTimeout = LongestWait };
    private readonly int seed;
    private int sent, received;

    public ByteClient(GameServer server)
    {
        socket.Connect("127.0.0.1", server.Port);
        Write([(byte)CProto.PType.connect]);
        seed = BinaryPrimitives.ReadInt32BigEndian(Read().AsSpan()[^4..]);
    }

    /// <summary>Logs in with an account of that name and waits until the role stands in the town.</summary>
    public static ByteClient InTown(GameServer server, string account = "阿青")
    {
        var client = new ByteClient(server);
        client.Send(new m_client_login_tos { account = account });
        client.Send(new m_client_select_tos());
        client.Await<m_map_enter_toc>();
        return client;
    }

    public void Send(BaseToSC message)
    {
        Write(codec.ProtoToBytes(message)!);
        if (!IsFleeting(CProto.IdOf(message))) sent++;
    }

    /// <summary>Sends the message without its last byte.</summary>
    public void SendDamaged(BaseToSC message)
    {
        Write(codec.ProtoToBytes(message)![..^1]);
        sent++;
    }

    /// <summary>The next message of a kind that fits; those before it are skipped.</summary>
    public T Await<T>(Func<T, bool>? fits = null) where T : BaseToSC
    {
        while (true)
            if (Hear() is T message && (fits is null || fits(message)))
                return message;
    }

    /// <summary>The next messages, whatever they are.</summary>
    public string[] Next(int count) => [.. Enumerable.Range(0, count).Select(_ => Hear().GetType().Name)];

    /// <summary>All messages up to one of that name.</summary>
    public List<string> Until(string last)
    {
        var heard = new List<string> { Hear().GetType().Name };
        while (heard[^1] != last) heard.Add(Hear().GetType().Name);
        return heard;
    }

    public void Dispose() => socket.Dispose();

    private BaseToSC Hear()
    {
        while (true)
        {
            var payload = Read();
            if (payload is not [(byte)CProto.PType.buff or (byte)CProto.PType.lua, ..]) continue;
            var message = codec.GetProtoObject(CProto.PType.buff, new ByteStream(payload[1..]), out var id)!;
            if (!IsFleeting(id)) received++;
            return message;
        }
    }

    private static bool IsFleeting(int id) => NetAppLayer.notSyncPackets.Contains(id);

    private void Write(byte[] payload) => socket.Send(CProto.WrapperBytes(payload, seed, sent));

    private byte[] Read()
    {
        var head = Read(2);
        var length = BinaryPrimitives.ReadUInt16BigEndian(head);
        byte[] frame = [.. head, .. Read(length)];
        var whole = frame.Length;
        return CProto.GetUnWrapperBytes(frame, ref whole, seed, received)!;
    }

    private byte[] Read(int count)
    {
        var bytes = new byte[count];
        for (var at = 0; at < count; at += socket.Receive(bytes.AsSpan(at)))
        {
        }
        return bytes;
    }
}
