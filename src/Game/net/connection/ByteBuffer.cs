using System.Globalization;
using System.Text;

namespace LuaSocket;

/// <summary>
/// Lets scripts build and read payloads. 64-bit numbers are decimal texts, since a script's numbers can't hold them.
/// </summary>
[ForScripts]
public sealed class ByteBuffer
{
    private ByteStream stream;
    private int givenLength;

    public ByteBuffer() => stream = new ByteStream();

    public ByteBuffer(byte[] bytes)
    {
        stream = new ByteStream(bytes);
        givenLength = bytes.Length;
    }

    /// <summary>True while bytes remain, whatever the name says: the scripts rely on it.</summary>
    [FastForScripts] public bool IsEnd => stream.Remaining > 0;

    [FastForScripts] public void WriteByte(byte value) => SerializeHelper.WriteInt8(stream, value);

    [FastForScripts] public void WriteShort(short value) => SerializeHelper.WriteInt16(stream, value);

    [FastForScripts] public void WriteInt(int value) => SerializeHelper.WriteInt32(stream, value);

    [FastForScripts] public void WriteFloat(float value) => SerializeHelper.WriteFloat(stream, value);

    public void WriteLong(string value) => SerializeHelper.WriteInt64(stream, long.Parse(value, CultureInfo.InvariantCulture));

    /// <summary>Writes only the text; the script must write its length.</summary>
    public void WriteString(string value) => WriteByteArray(Encoding.UTF8.GetBytes(value));

    public void WriteByteArray(byte[]? value) => value?.CopyTo(stream.Take(value.Length));

    public void SetBytes(byte[] value, int start, int length) => value.AsSpan(start, length).CopyTo(stream.Take(length));

    /// <summary>-1 at the end.</summary>
    [FastForScripts] public int ReadByte() => stream.Remaining > 0 ? SerializeHelper.ReadInt8(stream) : -1;

    [FastForScripts] public short ReadShort() => SerializeHelper.ReadInt16(stream);

    [FastForScripts] public ushort ReadUShort() => SerializeHelper.ReadUInt16(stream);

    [FastForScripts] public int ReadInt() => SerializeHelper.ReadInt32(stream);

    [FastForScripts] public float ReadFloat() => SerializeHelper.ReadFloat(stream);

    public string ReadLong() => SerializeHelper.ReadInt64(stream).ToString(CultureInfo.InvariantCulture);

    public string ReadString(int length) => Encoding.UTF8.GetString(Next(length));

    /// <summary>Reads the next bytes, or fewer if the end comes first.</summary>
    public byte[] ReadByteArray(int length) => Next(length).ToArray();

    /// <summary>Reads the next bytes into an array that starts with <paramref name="start"/> empty places.</summary>
    public byte[] GetBytes(int start, int length)
    {
        var next = Next(length);
        var bytes = new byte[start + next.Length];
        next.CopyTo(bytes.AsSpan(start));
        return bytes;
    }

    /// <summary>The whole content, independent of the position.</summary>
    public byte[] ToBytes() => stream.Bytes.AsSpan(0, Math.Max(givenLength, stream.Position)).ToArray();

    public void Close()
    {
        stream = new ByteStream();
        givenLength = 0;
    }

    private ReadOnlySpan<byte> Next(int length) => stream.Pass(Math.Clamp(length, 0, Math.Max(stream.Remaining, 0)));
}
