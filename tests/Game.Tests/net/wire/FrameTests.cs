/*
 * Checks the frames around a payload in both directions. Expected bytes are computed here from the
 * mask table in the settings file, so the codec is not used to verify itself. A client frame is a
 * two-byte length, the masked payload and a checksum byte. `ServerFrame` builds the other kind,
 * which has no checksum and whose length counts the payload alone.
 */
namespace Game.Tests.Net.Wire;

public class FrameTests
{
    private static readonly byte[] s_mask = MaskSettings.Read(MaskSettings.DefaultPath);

    /// <summary>
    /// With no value repeated, a wrong index into the mask shows up as a wrong byte.
    /// </summary>
    [Fact]
    public void Client_and_server_settings_hold_128_different_bytes() => Assert.Equal(128, s_mask.Distinct().Count());

    [Theory]
    [InlineData("# nothing")]
    [InlineData("00 01 0x 03")]
    [InlineData("00 01 02 03")]
    public void A_damaged_mask_is_refused(string text)
    {
        var path = Path.GetTempFileName();
        File.WriteAllText(path, text);
        Assert.Throws<InvalidDataException>(() => MaskSettings.Read(path));
        File.Delete(path);
    }

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(1, 0, 0)]
    [InlineData(70, 100, 55)]
    [InlineData(300, int.MaxValue, 3)]
    [InlineData(65_534, -5, 1)]
    public void A_frame_masks_its_payload_and_adds_a_checksum(int size, int seed, int counter)
    {
        var payload = new byte[size];
        new Random(size).NextBytes(payload);
        // Two length bytes and the checksum are added. The length counts payload and checksum: 300
        // bytes give 301, written as 1, 45.
        var expected = new byte[size + 3];
        (expected[0], expected[1]) = ((byte)(size + 1 >> 8), (byte)(size + 1));
        for (var i = 0; i < size; i++)
        {
            // `& 127` applies to the whole sum and keeps it within the table even when it
            // overflows: `int.MaxValue + 3` wraps to a negative number and gives index 2, and -5 +
            // 1 gives 124.
            expected[2 + i] = (byte)(payload[i] + s_mask[seed + counter + i & 127]);
            // The checksum adds the plain bytes, not the masked ones, modulo 256.
            expected[^1] += payload[i];
        }

        Assert.Equal(expected, CProto.WrapperBytes(payload, seed, counter));
    }

    /// <summary>
    /// With the checksum the length would be 65,536, one more than two bytes can hold.
    /// </summary>
    [Fact]
    public void A_payload_too_long_for_the_length_gives_no_frame() =>
        Assert.Throws<ArgumentOutOfRangeException>(() => CProto.WrapperBytes(new byte[65_535], 0, 0));

    [Fact]
    public void The_handshake_request_has_its_known_bytes() =>
        Assert.Equal([0, 2, (byte)(2 + s_mask[0]), 2], CProto.WrapperBytes([2], 0, 0));

    [Fact]
    public void Frames_are_read_one_by_one_each_with_its_own_counter()
    {
        byte[] first = [3, 0, 208], second = [.. Enumerable.Range(0, 200).Select(i => (byte)i)];
        byte[] buffer = [.. ServerFrame(first, 9, 0), .. ServerFrame(second, 9, 1)];
        // 206 of the 207 bytes count as arrived. Reading the first frame takes 5 and moves the
        // rest to the front, so the last byte belongs at index 201.
        var (last, arrived) = (buffer[^1], buffer.Length - 1);
        Assert.Equal(first, CProto.GetUnWrapperBytes(buffer, ref arrived, 9, 0));
        var before = buffer.ToArray();
        Assert.Null(CProto.GetUnWrapperBytes(buffer, ref arrived, 9, 1));
        Assert.Equal(before, buffer);
        buffer[arrived++] = last;
        Assert.Equal(second, CProto.GetUnWrapperBytes(buffer, ref arrived, 9, 1));
        Assert.Equal(0, arrived);
    }

    [Theory]
    [InlineData(2, -1)]
    [InlineData(3, 0)]
    public void A_frame_without_payload_is_read_when_another_byte_has_arrived(int arrived, int length) =>
        Assert.Equal(length, CProto.UnWrapperBytes(new byte[8], arrived, 0, 0));

    private static byte[] ServerFrame(byte[] payload, int seed, int counter) =>
    [
        (byte)(payload.Length >> 8), (byte)payload.Length,
        .. payload.Select((plain, i) => (byte)(plain + s_mask[seed + counter + i & 127])),
    ];
}
