using System.Buffers.Binary;
using System.Security.Cryptography;

namespace SampleServer;

/// <summary>
/// A client's stay on the server, which outlives its connections: both sides count the messages, and after a new connection
/// each side repeats what the other has missed.
/// </summary>
internal sealed class Session(Mask mask, Connection connection)
{
    public const int IdSize = 16;

    private const int MostHeldFrames = 1000;
    private const int MapMove = 403, FightMove = 507, FightNavmeshPath = 508, FightPath = 509, FightHit = 511,
        FightRareNotify = 529, FightCombineHit = 532;

    /// <summary>Messages that come so often that a lost one does not matter: neither side counts or repeats them.</summary>
    private static readonly HashSet<int> Fleeting =
        [MapMove, FightMove, FightNavmeshPath, FightPath, FightHit, FightRareNotify, FightCombineHit];

    private readonly Queue<byte[]> held = [];

    public byte[] Id { get; } = RandomNumberGenerator.GetBytes(IdSize);

    public int Seed { get; } = BitConverter.ToInt32(RandomNumberGenerator.GetBytes(4));

    /// <summary>Null while the client is away.</summary>
    public Connection? Connection { get; private set; } = connection;

    public DateTime AwaySince { get; private set; }

    /// <summary>Set when the client has to log in anew. Nothing that it still sends counts.</summary>
    public bool HasEnded { get; set; }

    /// <summary>Counted messages from the client.</summary>
    public int Received { get; private set; }

    /// <summary>Counted messages to the client.</summary>
    public int Sent { get; private set; }

    /// <summary>The reply to a first request: the session's id and seed.</summary>
    public void Welcome()
    {
        var reply = new byte[1 + IdSize + 4];
        reply[0] = (byte)PacketType.Connect;
        Id.CopyTo(reply, 1);
        BinaryPrimitives.WriteInt32BigEndian(reply.AsSpan(1 + IdSize), Seed);
        Connection!.Send(Frame(reply, 0, 0));
    }

    /// <summary>Whether both sides still hold every message that the other one missed.</summary>
    public bool CanResume(int firstHeldByClient, int receivedByClient) =>
        !HasEnded && firstHeldByClient <= Received && receivedByClient <= Sent && receivedByClient >= Sent - held.Count;

    public void Resume(Connection next, int receivedByClient)
    {
        Connection?.Dispose();
        Connection = next;
        var reply = new byte[5];
        reply[0] = (byte)PacketType.Connect;
        BinaryPrimitives.WriteInt32BigEndian(reply.AsSpan(1), Received);
        next.Send(Frame(reply, Seed, 0));
        foreach (var frame in held.Skip(held.Count - (Sent - receivedByClient))) next.Send(frame);
    }

    public void Leave(Connection left)
    {
        if (Connection != left) return;
        Connection = null;
        AwaySince = DateTime.UtcNow;
    }

    /// <summary>The plain payload of a client's frame, or null when its checksum is wrong.</summary>
    public byte[]? Open(byte[] frame) => Open(mask, frame, Seed, Received);

    public static byte[]? Open(Mask mask, byte[] frame, int seed, int counter)
    {
        if (frame.Length == 0) return null;
        var payload = frame[..^1];
        mask.Reveal(payload, seed, counter);
        return payload.Aggregate((byte)0, (sum, b) => (byte)(sum + b)) == frame[^1] ? payload : null;
    }

    public void CountReceived(PacketType type, int id)
    {
        if (type == PacketType.Script || !Fleeting.Contains(id)) Received++;
    }

    public void SendMessage(PacketType type, int id, ReadOnlySpan<byte> body)
    {
        var payload = new byte[3 + body.Length];
        payload[0] = (byte)type;
        BinaryPrimitives.WriteInt16BigEndian(payload.AsSpan(1), (short)id);
        body.CopyTo(payload.AsSpan(3));
        var frame = Frame(payload, Seed, Sent);
        Connection?.Send(frame);
        if (Fleeting.Contains(id) || type is not (PacketType.Core or PacketType.Script or PacketType.Sparse)) return;
        Sent++;
        held.Enqueue(frame);
        if (held.Count > MostHeldFrames) held.Dequeue();
    }

    /// <summary>Sends a payload that is no message, such as the answer to a ping.</summary>
    public void SendUncounted(params byte[] payload) => Connection?.Send(Frame(payload, Seed, Sent));

    private byte[] Frame(byte[] payload, int seed, int counter) => Frame(mask, payload, seed, counter);

    public static byte[] Frame(Mask mask, byte[] payload, int seed, int counter)
    {
        var frame = new byte[2 + payload.Length];
        BinaryPrimitives.WriteUInt16BigEndian(frame, checked((ushort)payload.Length));
        payload.CopyTo(frame, 2);
        mask.Hide(frame.AsSpan(2), seed, counter);
        return frame;
    }
}
