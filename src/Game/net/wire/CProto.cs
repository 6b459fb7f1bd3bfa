namespace Client;

/// <summary>
/// Converts messages to payloads and payloads to frames, and back. Every connection has its own instance; all are used only on
/// the main thread.
/// </summary>
public sealed partial class CProto
{
    /// <summary>The first byte of every payload.</summary>
    public enum PType
    {
        none = -1,

        /// <summary>Starts or continues a session.</summary>
        connect = 2,

        /// <summary>A message with a class in the core.</summary>
        buff = 3,

        /// <summary>A message that only the scripts can read.</summary>
        lua = 4,
        ping = 5,
        pong = 6,

        /// <summary>A message with only some of its fields.</summary>
        specpt = 7,
    }

    private readonly ByteStream _payload = new();

    /// <summary>The whole payload of a message to the server; null if a part of it is too long.</summary>
    public byte[]? ProtoToBytes(BaseToSC message)
    {
        var id = IdOf(message);
        _payload.Clear();
        SerializeHelper.WriteInt8(_payload, (byte)PType.buff);
        EncodeInt16(_payload, id);
        var fits = EncodeProto(_payload, (IWireObject)message) && _payload.Position <= LongestPayload;
        return fits ? _payload.Written.ToArray() : null;
    }

    /// <summary>The id under which a message is sent. Throws for a class that is never sent.</summary>
    public static int IdOf(BaseToSC message)
    {
        var type = ((IWireObject)message).Class;
        return MessageCatalogue.Find(type.Id)?.tos == type
            ? type.Id
            : throw new ArgumentException($"{type} is no message to the server.", nameof(message));
    }

    /// <summary>The class of the server's answer to a message class; null if the registry has none.</summary>
    public static MessageClass? GetTocType(MessageClass? tos) =>
        tos != null && MessageCatalogue.Find(tos.Id) is { } row && row.tos == tos ? row.toc : null;

    /// <summary>
    /// Decodes the message in a payload after its type byte. Null for types without a message; throws for an unknown id.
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
