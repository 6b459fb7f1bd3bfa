using System.Buffers.Binary;

namespace Client;

/// <summary>Frames: a length, the masked payload and, towards the server, a checksum.</summary>
public sealed partial class CProto
{
    /// <summary>The size of the length in front of every frame.</summary>
    public const int PackHeadSize = 2;

    /// <summary>On the way to the server the length includes the checksum.</summary>
    public const int LongestPayload = ushort.MaxValue - 1;

    /// <summary>The mask, with its beginning repeated after its end, so that a whole vector can be read at any place.</summary>
    private static byte[] MaskTable
    {
        get
        {
            if (field == null)
            {
                var mask = MaskSettings.Read(MaskSettings.DefaultPath);
                field = [.. mask, .. mask.AsSpan(0, Vector<byte>.Count)];
            }

            return field;
        }
    }

    /// <summary>Builds the frame for a payload to the server. Throws if the payload is too long.</summary>
    public static byte[] WrapperBytes(ReadOnlySpan<byte> payload, int packSeedID, int sendPackID)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan(payload.Length, LongestPayload, nameof(payload));
        var frame = new byte[PackHeadSize + payload.Length + 1];
        BinaryPrimitives.WriteUInt16BigEndian(frame, (ushort)(payload.Length + 1));
        payload.CopyTo(frame.AsSpan(PackHeadSize));
        return enc(frame, packSeedID, sendPackID);
    }

    /// <summary>Masks the payload inside a frame and writes the checksum behind it.</summary>
    public static byte[] enc(byte[] frame, int packSeedID, int sendPackID)
    {
        var payload = frame.AsSpan(PackHeadSize..^1);
        var mask = MaskTable;
        var first = packSeedID + sendPackID;
        var sums = Vector<byte>.Zero;
        var i = 0;
        for (; i <= payload.Length - Vector<byte>.Count; i += Vector<byte>.Count)
        {
            var part = payload.Slice(i, Vector<byte>.Count);
            var plain = new Vector<byte>(part);
            sums += plain;
            (plain + new Vector<byte>(mask, MaskIndex(first + i))).CopyTo(part);
        }

        var checksum = Vector.Sum(sums);
        for (; i < payload.Length; i++)
        {
            checksum += payload[i];
            payload[i] += mask[MaskIndex(first + i)];
        }

        frame[^1] = checksum;
        return frame;
    }

    /// <summary>
    /// Unmasks the payload of the first frame that begins at <paramref name="start"/>, where <paramref name="recvLen"/>
    /// bytes have arrived. Gives its length, or -1 while the frame is not whole; then nothing changes.
    /// </summary>
    public static int UnWrapperBytes(byte[]? buffer, int recvLen, int packSeedID, int recvPackID, int start = 0)
    {
        if (buffer == null || recvLen <= PackHeadSize || buffer.Length - start < recvLen) return -1;
        var length = BinaryPrimitives.ReadUInt16BigEndian(buffer.AsSpan(start));
        if (length + PackHeadSize > recvLen) return -1;
        dec(buffer, packSeedID, recvPackID, start);
        return length;
    }

    /// <summary>Unmasks the payload of the whole frame that begins at <paramref name="start"/>.</summary>
    public static byte[] dec(byte[] buffer, int packSeedID, int recvPackID, int start = 0)
    {
        var payload = buffer.AsSpan(start + PackHeadSize, BinaryPrimitives.ReadUInt16BigEndian(buffer.AsSpan(start)));
        var mask = MaskTable;
        var first = packSeedID + recvPackID;
        var i = 0;
        for (; i <= payload.Length - Vector<byte>.Count; i += Vector<byte>.Count)
        {
            var part = payload.Slice(i, Vector<byte>.Count);
            (new Vector<byte>(part) - new Vector<byte>(mask, MaskIndex(first + i))).CopyTo(part);
        }

        for (; i < payload.Length; i++) payload[i] -= mask[MaskIndex(first + i)];
        return buffer;
    }

    /// <summary>
    /// Cuts the first frame off the front of the buffer and gives its plain payload, or null while it is not whole.
    /// </summary>
    public static byte[]? GetUnWrapperBytes(byte[]? buffer, ref int recvLen, int packSeedID, int recvPackID)
    {
        var length = UnWrapperBytes(buffer, recvLen, packSeedID, recvPackID);
        if (length < 0) return null;
        var payload = buffer.AsSpan(PackHeadSize, length).ToArray();
        var frame = PackHeadSize + length;
        recvLen -= frame;
        buffer.AsSpan(frame, recvLen).CopyTo(buffer);
        return payload;
    }

    /// <summary>The message id of a payload lies at offset 1.</summary>
    public static short DecodeInt16(byte[] bytes, int offset) => BinaryPrimitives.ReadInt16BigEndian(bytes.AsSpan(offset));

    private static int MaskIndex(int place) => place & MaskSettings.Size - 1;
}
