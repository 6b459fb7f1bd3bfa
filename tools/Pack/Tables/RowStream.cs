using System.Collections;
using System.Runtime.Serialization.Formatters.Binary;

namespace Pack.Tables;

/// <summary>
/// Writes lists of rows in the format that the client reads. This serializer is safe only for writing: never read with it.
/// </summary>
public static class RowStream
{
    static RowStream() => AppContext.SetSwitch("System.Runtime.Serialization.EnableUnsafeBinaryFormatterSerialization", true);

    /// <param name="rows">A generic list of one record class.</param>
    public static byte[] Write(IList rows)
    {
        using var stream = new MemoryStream();
#pragma warning disable SYSLIB0011 // The format is given; the client's own reader is what meets outside data.
        new BinaryFormatter().Serialize(stream, rows);
#pragma warning restore SYSLIB0011
        return stream.ToArray();
    }
}
