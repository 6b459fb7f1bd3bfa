namespace Client;

/// <summary>
/// Turns messages into payloads and back, and payloads into frames and back. Every connection owns one; all are used on
/// the main thread only.
/// </summary>
public sealed partial class CProto
{
    /// <summary>The first byte of every payload.</summary>
    public enum PType
    {
        none = -1,

        /// <summary>Opens or resumes a connection.</summary>
        connect = 2,

        /// <summary>A message of the classes here.</summary>
        buff = 3,

        /// <summary>A message that only the scripts understand.</summary>
        lua = 4,
        ping = 5,
        pong = 6,

        /// <summary>A message with only some of its fields.</summary>
        specpt = 7,
    }

    private readonly ByteStream _payload = new();

    /// <summary>
    /// The whole payload of a message to the server, or null when part of it is too long for the wire.
    /// </summary>
    public byte[]? ProtoToBytes(BaseToSC message)
    {
        var id = IdOf(message);
        _payload.Clear();
        SerializeHelper.WriteInt8(_payload, (byte)PType.buff);
        EncodeInt16(_payload, id);
        var fits = EncodeProto(_payload, (IWireObject)message) && _payload.Position <= LongestPayload;
        return fits ? _payload.Written.ToArray() : null;
    }

    /// <summary>The id under which a message travels to the server. A class that never does so is an error.</summary>
    public static int IdOf(BaseToSC message)
    {
        var type = ((IWireObject)message).Class;
        return MessageCatalogue.Find(type.Id)?.tos == type
            ? type.Id
            : throw new ArgumentException($"{type} is no message to the server.", nameof(message));
    }

    /// <summary>The answer's class, if the registry has one for a class of messages to the server.</summary>
    public static MessageClass? GetTocType(MessageClass? tos) =>
        tos != null && MessageCatalogue.Find(tos.Id) is { } row && row.tos == tos ? row.toc : null;

    /// <summary>
    /// The message in a payload whose type byte has been read. Null for the types that hold none; an id without a class is
    /// an error.
    /// </summary>
    public BaseToSC? GetProtoObject(PType type, ByteStream stream, out int proto_id)
    {
        proto_id = 0;
        if (type is not (PType.buff or PType.specpt)) return null;
        int id = SerializeHelper.ReadInt16(stream);
        if (type == PType.specpt) GameLogManager.Instance.Log(GameLogDefine.Default, (object)id);
        var toc = MessageCatalogue.Find(id)?.toc ?? throw new InvalidDataException($"No class for the server's message {id}.");
        var message = type == PType.buff ? DecodeProto(stream, toc) : DecodeProtoSP(stream, toc);
        proto_id = id;
        return (BaseToSC)message;
    }
}
