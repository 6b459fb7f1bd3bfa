/*
 * Pins down the byte format that CProto writes and reads. One test sends filled objects of all
 * catalogued classes through encoding and decoding; the others compare exact bytes, cut payloads
 * short and try the limits of length and depth. Encode and Decode are the shared path, with
 * hexadecimal text as the notation for bytes.
 */
namespace Game.Tests.Net.Wire;

public class FieldCodecTests
{
    private readonly CProto _codec = new();

    [Fact]
    public void Every_class_is_decoded_as_it_was_encoded()
    {
        foreach (var type in MessageCatalogue.AllClasses())
        {
            // Each seed fills the object differently but repeatably, so a failure can be
            // reproduced.
            for (var seed = 0; seed < 3; seed++)
            {
                var sent = (IWireObject)MessageFiller.Fill(type.Create(), new Random(seed));
                var stream = new ByteStream(Encode(sent));
                var received = _codec.DecodeProto(stream, type);
                Assert.Null(MessageFiller.Difference(sent, received, type.Name));
                // Equal objects are not enough: a leftover byte would mean that writer and reader
                // disagree on the size.
                Assert.Equal(0, stream.Remaining);
            }
        }
    }

    /// <summary>
    /// Numbers are big-endian, and texts, arrays and nested records begin with a two-byte size. An
    /// array's size counts bytes, not elements: two ints give 0008. In the p_prop_plan case, 000C
    /// is 12: a record of 2 + 8 bytes and a null one of 2. Null is written as size 0, and -0f keeps
    /// its sign bit.
    /// </summary>
    public static TheoryData<IWireObject, string> Encodings => new()
    {
        { new p_kv_str { key = "abc" }, "0003616263 0000" },
        { new p_kv_str { key = null!, value = "é" }, "0000 0002C3A9" },
        { new p_buff_min_del { gid = 1, buff_ids = [1, 2] }, "0000000000000001 0008 00000001 00000002" },
        { new p_buff_min_del { gid = -2 }, "FFFFFFFFFFFFFFFE 0000" },
        { new p_pos { tx = 1, ty = -0f }, "3F800000 80000000 00000000" },
        { new m_cultivate_land_test_hehe_tos { type = -2 }, "FFFE" },
        {
            new p_prop_plan { id = 7, add_point_list = [new() { key = 1, value = 2 }, null!] },
            "00000007 000C 0008 00000001 00000002 0000"
        },
        { new p_fight_init { pos = new() { tx = 3 } }, "0000000000000000 0000 0008 00000003 00000000" },
        { new m_client_login_toc { succ = true, last_role = 3 }, "01 0000 00 0000 0000000000000003 0000000000000000 00 0000" },
    };

    [Theory]
    [MemberData(nameof(Encodings))]
    public void Fields_are_encoded_byte_for_byte(IWireObject value, string bytes) => Assert.Equal(Hex(bytes), Encode(value));

    [Fact]
    public void Bytes_that_the_payload_lacks_are_read_as_zero()
    {
        var login = Decode<m_client_login_toc>("");
        Assert.False(login.succ);
        Assert.Null(login.reason);
        Assert.Empty(login.roles!);
        // The two missing low bytes become zero, so 01 02 is read as 01 02 00 00.
        Assert.Equal(0x01020000, Decode<p_skill>("0102").id);
        Assert.Equal("ab\0\0", Decode<p_kv_str>("0004 6162").key);
        // The size 0010 promises four ints, but only five bytes follow. The second int is
        // completed with zeros, and no elements are made up beyond the end of the data.
        Assert.Equal([1, 0x02000000], Decode<p_buff_min_del>("0000000000000001 0010 00000001 02").buff_ids!);
        // FF is not valid UTF-8 and decodes to the replacement character.
        Assert.Equal("\uFFFD", Decode<p_kv_str>("0001 FF").key);
        // A byte other than 1 also counts as true.
        Assert.True(Decode<m_client_reconnect_toc>("02").succ);
    }

    [Fact]
    public void An_array_reads_its_last_element_whole()
    {
        // The array's size of 6 ends within its last element, so the next value begins later than the size says.
        var item = Decode<p_prop_item_2>("00000001 00000002 00000003 0006 0008 00000005 00000006 00000007");
        // The element takes 2 + 8 bytes although the array claims 6; its second value would be cut
        // off if the size were strict.
        Assert.Equal((5, 6), (item.value![0].key, item.value[0].value1));
        // After the first int, 4 of 6 bytes are used, so a second is read and ends at 8.
        var step = Decode<m_fight_hang_up_tos>("00000001 0006 00000001 00000002 09");
        Assert.Equal([1, 2], step.skills!);
    }

    [Fact]
    public void Texts_and_arrays_are_encoded_up_to_the_longest_possible_length()
    {
        var text = new p_kv_str { key = new string('x', 40_000) };
        // 40,000 is above 32,767, so the size has to be treated as unsigned.
        Assert.Equal(Hex("9C40"), Encode(text)[..2]);
        Assert.Equal(text.key, ((p_kv_str)_codec.DecodeProto(new ByteStream(Encode(text)), p_kv_str.Class)).key);
        // Each character takes three bytes in UTF-8, so the text needs 66,000, more than the
        // 65,535 that two bytes can express.
        Assert.False(CProto.EncodeProto(new ByteStream(), new p_kv_str { key = new string('青', 22_000) }));
        // 16,384 ints need 65,536 bytes, one too many.
        Assert.False(CProto.EncodeProto(new ByteStream(), new p_buff_min_del { buff_ids = new int[16_384] }));
    }

    [Fact]
    public void Records_nest_as_deep_as_the_data_and_never_overflow_the_stack()
    {
        var tree = new p_transfer { id = 1 };
        for (var i = 2; i < 1000; i++) tree = new p_transfer { id = i, childs = [tree] };
        var back = (p_transfer)_codec.DecodeProto(new ByteStream(Encode(tree)), p_transfer.Class);
        // The outermost record has id 999; 998 steps inwards lead to the one with id 1.
        for (var i = 999; i > 1; i--) back = back.childs!.Single();
        Assert.Equal(1, back.id);

        var ring = new p_transfer();
        ring.childs = [ring];
        // A record that contains itself has no end. This exception can be caught, whereas a real
        // stack overflow would end the whole test process.
        Assert.Throws<InsufficientExecutionStackException>(() => CProto.EncodeProto(new ByteStream(), ring));
    }

    private static byte[] Encode(IWireObject value)
    {
        var stream = new ByteStream();
        // Encoding must succeed here, so tests that expect a refusal call EncodeProto themselves.
        Assert.True(CProto.EncodeProto(stream, value));
        return stream.Written.ToArray();
    }

    private T Decode<T>(string bytes) where T : IWireObject, new() =>
        (T)_codec.DecodeProto(new ByteStream(Hex(bytes)), new T().Class);

    /// <summary>
    /// The spaces only group the digits for the reader and are removed before conversion.
    /// </summary>
    private static byte[] Hex(string text) => Convert.FromHexString(text.Replace(" ", ""));
}
