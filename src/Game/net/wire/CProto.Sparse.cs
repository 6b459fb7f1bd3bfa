namespace Client;

/// <summary>Messages with only their leading simple fields and the changed fields of one record.</summary>
public sealed partial class CProto
{
    /// <summary>The first field of a record has this tag.</summary>
    private const int FirstTag = 2;

    /// <summary>
    /// Reads the fields up to the first record or array. The rest are tagged fields of that record, which `SparseFields` holds by
    /// name.
    /// </summary>
    public IWireObject DecodeProtoSP(ByteStream stream, MessageClass type)
    {
        _possibleElements = stream.Remaining / CountSize;
        var message = type.Create();
        foreach (var field in type.Fields)
        {
            if (is_base_type(field))
            {
                Decode(stream, message, [field.Step], 0);
                continue;
            }

            ((BaseToSC)message).SparseFields = DecodeTagged(stream, field.IsArray ? null : field.Record);
            break;
        }

        return message;
    }

    public static bool is_base_type(MessageField field) =>
        !field.IsArray && (field.Form != FieldForm.Record || field.Record == p_msg.Class);

    private Dictionary<string, object?> DecodeTagged(ByteStream stream, MessageClass? record)
    {
        var values = new Dictionary<string, object?>();
        var holder = record?.Create();
        while (stream.Remaining > 0)
        {
            var place = SerializeHelper.ReadInt8(stream) - FirstTag;
            if (holder == null || place < 0 || place >= record!.Fields.Length)
            {
                throw new InvalidDataException($"{record} has no field with the tag {place + FirstTag}.");
            }

            var field = record.Fields[place];
            Decode(stream, holder, [field.Step], 0);
            if (!values.TryAdd(field.Name, field.ValueIn(holder)))
            {
                throw new InvalidDataException($"{record}.{field.Name} occurs twice in one message.");
            }
        }

        return values;
    }
}
