/*
 * Turns message objects into bytes and back by reflection over their public fields. Numbers and
 * flags have a fixed width, big-endian; texts, arrays and nested objects follow a two-byte length,
 * but the outermost body has none. `Encode` recurses through `WriteFields` and `Write`, `Decode`
 * through `ReadFields` and `Read`, where each `Take` moves the shared span forward. The bytes hold
 * no names or types, so both sides need the same fields in the same order.
 */
using System.Buffers.Binary;
using System.Reflection;
using System.Text;
using Client;

namespace SampleServer;

/// <summary>
/// Message bodies, field by field in the order of declaration. Simple and slow, and sharing nothing with the client's codec
/// but the classes, so that mistakes on either side show.
/// </summary>
internal static class MessageCodec
{
    private const byte TextArgument = 1;

    public static byte[] Encode(object message)
    {
        var body = new MemoryStream();
        WriteFields(body, message);
        return body.ToArray();
    }

    /// <summary>The message in a body; an error when the body is cut short or has bytes left over.</summary>
    public static object Decode(Type type, ReadOnlySpan<byte> body)
    {
        var message = ReadFields(type, ref body);
        return body.IsEmpty
            ? message
            : throw new InvalidDataException($"The body of {type.Name} is {body.Length} bytes too long.");
    }

    /// <summary>
    /// Reflection promises no order of its own, so the metadata tokens, which rise with the
    /// declarations in a class, supply it.
    /// </summary>
    private static IEnumerable<FieldInfo> FieldsOf(Type type) =>
        type.GetFields(BindingFlags.Instance | BindingFlags.Public).OrderBy(field => field.MetadataToken);

    private static void WriteFields(MemoryStream to, object owner)
    {
        foreach (var field in FieldsOf(owner.GetType())) Write(to, field.GetValue(owner));
    }

    /// <summary>
    /// Goes by the value's runtime type. A number type without a case here would fall through to
    /// the part with a length, so a new one needs a case both here and in `Read`.
    /// </summary>
    private static void Write(MemoryStream to, object? value)
    {
        Span<byte> number = stackalloc byte[8];
        switch (value)
        {
            case bool flag: to.WriteByte(flag ? (byte)1 : (byte)0); return;
            case byte small: to.WriteByte(small); return;
            case short whole: BinaryPrimitives.WriteInt16BigEndian(number, whole); to.Write(number[..2]); return;
            case int whole: BinaryPrimitives.WriteInt32BigEndian(number, whole); to.Write(number[..4]); return;
            case long whole: BinaryPrimitives.WriteInt64BigEndian(number, whole); to.Write(number); return;
            case float fraction: BinaryPrimitives.WriteSingleBigEndian(number, fraction); to.Write(number[..4]); return;
        }
        // The length comes first but is known only at the end, so the part is built apart: "ab"
        // becomes 00 02 61 62.
        var part = new MemoryStream();
        switch (value)
        {
            // Null leaves the part empty and is written as 00 00, just like an empty text or
            // array.
            case null: break;
            case string text: part.Write(Encoding.UTF8.GetBytes(text)); break;
            case p_msg notice: WriteNotice(part, notice); break;
            case Array elements: foreach (var element in elements) Write(part, element); break;
            default: WriteFields(part, value); break;
        }
        // A part above 65535 bytes throws here instead of going out with a wrapped length.
        BinaryPrimitives.WriteUInt16BigEndian(number, checked((ushort)part.Length));
        to.Write(number[..2]);
        part.WriteTo(to);
    }

    /// <summary>
    /// A notice travels as the id of its text and the arguments that the client puts into it: here at most one text.
    /// </summary>
    private static void WriteNotice(MemoryStream to, p_msg notice)
    {
        Write(to, notice.id);
        if (notice.msg.Length == 0) return;
        to.WriteByte(TextArgument);
        Write(to, notice.msg);
    }

    /// <summary>
    /// Needs a class with a parameterless constructor; the declared field types alone decide how
    /// the bytes are read.
    /// </summary>
    private static object ReadFields(Type type, ref ReadOnlySpan<byte> from)
    {
        var owner = Activator.CreateInstance(type)!;
        foreach (var field in FieldsOf(type)) field.SetValue(owner, Read(field.FieldType, ref from));
        return owner;
    }

    private static object? Read(Type type, ref ReadOnlySpan<byte> from)
    {
        if (type == typeof(bool)) return Take(1, ref from)[0] != 0;
        if (type == typeof(byte)) return Take(1, ref from)[0];
        if (type == typeof(short)) return BinaryPrimitives.ReadInt16BigEndian(Take(2, ref from));
        if (type == typeof(int)) return BinaryPrimitives.ReadInt32BigEndian(Take(4, ref from));
        if (type == typeof(long)) return BinaryPrimitives.ReadInt64BigEndian(Take(8, ref from));
        if (type == typeof(float)) return BinaryPrimitives.ReadSingleBigEndian(Take(4, ref from));
        // The inner `Take` reads the length, the outer one that many bytes. This moves `from` past
        // the whole part, so a nested value can't read into its neighbour.
        var part = Take(BinaryPrimitives.ReadUInt16BigEndian(Take(2, ref from)), ref from);
        if (type == typeof(string)) return Encoding.UTF8.GetString(part);
        // An empty part becomes null, whereas a text or an array of length 0 comes back empty.
        // `Decode` also insists that the nested object uses up its part.
        if (!type.IsArray) return part.IsEmpty ? null : Decode(type, part);
        // The length counts bytes, not elements: 00 08 before an array of `int` means two. Each
        // element takes at least one byte, so the loop ends.
        var elements = new List<object?>();
        while (!part.IsEmpty) elements.Add(Read(type.GetElementType()!, ref part));
        // The field accepts only an array of its own element type, not one of `object`.
        var array = Array.CreateInstance(type.GetElementType()!, elements.Count);
        for (var i = 0; i < elements.Count; i++) array.SetValue(elements[i], i);
        return array;
    }

    /// <summary>
    /// Returns a slice of the same memory and moves the caller's span behind it; asking for more
    /// than is left throws.
    /// </summary>
    private static ReadOnlySpan<byte> Take(int count, ref ReadOnlySpan<byte> from)
    {
        if (count > from.Length) throw new InvalidDataException("The body is too short.");
        var taken = from[..count];
        from = from[count..];
        return taken;
    }
}
