/*
 * Checks how `CProto` turns messages into payloads and back. A payload is a type byte, a two-byte
 * id with the high byte first, and the body; tests write it as hex text, which `Receive` decodes.
 * Decoding a notice also shows its text through `CoreDispatcher`, where `RecordTip` collects it.
 * The text source and the listener are static state, so the constructor sets them and `Dispose`
 * puts them back after each test.
 */
namespace Game.Tests.Net.Wire;

public sealed class MessagePayloadTests : IDisposable
{
    private readonly CProto _codec = new();
    private readonly List<object?> _tips = [];
    /// <summary>
    /// Initializers run before the constructor body, so this still holds the source that the
    /// constructor replaces.
    /// </summary>
    private readonly Func<int, string> _textBefore = CProto.LanguageText;

    public MessagePayloadTests()
    {
        // Text 13 is not a valid format string, and an unknown id has an empty text.
        CProto.LanguageText = id => id switch { 10 => "还差{0}级", 11 => "{0} {1}!", 12 => "完成", 13 => "{0} {", _ => "" };
        CoreDispatcher.AddEventListener<string, object?, object?, object?>(CoreDispatcher.DispatchToLuaEvent, RecordTip);
    }

    public void Dispose()
    {
        CProto.LanguageText = _textBefore;
        CoreDispatcher.RemoveEventListener<string, object?, object?, object?>(CoreDispatcher.DispatchToLuaEvent, RecordTip);
    }

    [Fact]
    public void Messages_are_sent_under_their_registered_id()
    {
        // Type 3, then id 208 as 0, 208. Below, `0C32` is 3122.
        Assert.Equal([3, 0, 208], _codec.ProtoToBytes(new m_client_logout_tos())!);
        Assert.Equal(3122, CProto.IdOf(new m_play_reward_tos()));
        Assert.Same(m_play_reward_toc.Class, CProto.GetTocType(m_play_reward_tos.Class));
        Assert.IsType<m_play_reward_toc>(Receive("03 0C32", out var id));
        Assert.Equal(3122, id);
    }

    [Fact]
    public void A_message_too_long_for_a_frame_gives_no_payload_and_does_not_spoil_the_next()
    {
        // The payload takes 5 bytes besides the text: type, id and text length. 65,533 characters
        // still fit the two-byte text length but make 65,538 bytes, above the 65,534 a frame can
        // carry. 70,000 exceed even the text length. The short message afterwards must have
        // exactly 5 + 1 bytes, with nothing left over from the failures.
        Assert.Null(_codec.ProtoToBytes(new m_client_exe_cmd_tos { cmd = new string('x', 65_533) }));
        Assert.Null(_codec.ProtoToBytes(new m_client_exe_cmd_tos { cmd = new string('x', 70_000) }));
        Assert.Equal(6, _codec.ProtoToBytes(new m_client_exe_cmd_tos { cmd = "x" })!.Length);
    }

    [Fact]
    public void Only_registered_messages_to_the_server_can_be_sent()
    {
        // The first message goes in the wrong direction. The second is refused although it is a
        // `tos`, so the direction alone is not enough.
        Assert.Throws<ArgumentException>(() => _codec.ProtoToBytes(new m_client_logout_toc()));
        Assert.Throws<ArgumentException>(() => _codec.ProtoToBytes(new m_guild_appoint_tos()));
    }

    /// <summary>
    /// The ids are 207, which has a row without classes, 201, 65535 and, in a sparse message, 9109.
    /// </summary>
    [Theory]
    [InlineData("03 00CF")]
    [InlineData("03 00C9")]
    [InlineData("03 FFFF")]
    [InlineData("07 2395")]
    public void An_id_without_a_class_is_an_error(string payload) =>
        Assert.Throws<InvalidDataException>(() => Receive(payload, out _));

    /// <summary>
    /// Id 202 does have a class, so the type byte alone decides that there is no message.
    /// </summary>
    [Fact]
    public void Other_packets_hold_no_message() => Assert.Null(Receive("04 00CA", out _));

    /// <summary>
    /// A record starts with its length: 9 is 4 bytes of id and 5 of argument, whose value 5
    /// replaces `{0}`. A placeholder without an argument becomes empty, a length beyond the end of
    /// the data is tolerated, and an invalid format is shown unchanged.
    /// </summary>
    [Theory]
    [InlineData("0009 0000000A 03 00000005", 10, "还差5级")]
    [InlineData("0004 0000000C", 12, "完成")]
    [InlineData("000B 0000000B 02 01 0002 C3A9 FF", 11, "é !")]
    [InlineData("0007 0000000B 01 0000", 11, " !")]
    [InlineData("FFFF 0000000A 03", 10, "还差0级")]
    [InlineData("0004 0000000D", 13, "{0} {")]
    [InlineData("0004 00000063", 99, "")]
    public void A_notice_is_shown_as_soon_as_it_is_decoded(string record, int id, string text)
    {
        var answer = (m_client_reconnect_toc)Receive("03 00D4 00" + record, out _)!;
        Assert.Equal((id, text), (answer.reason!.id, answer.reason.msg));
        // An empty text must not produce an empty tip.
        Assert.Equal(text == "" ? [] : [text], _tips);
    }

    [Fact]
    public void A_sparse_message_of_simple_fields_is_read_like_an_ordinary_one()
    {
        const string body = "00000000000000FF 3F800000 40000000 00000000";
        // Types 3 and 7 carry the same body here, because without a nested record there is nothing
        // to tag.
        Assert.Null(MessageFiller.Difference(Receive("03 01FB" + body, out _), Receive("07 01FB" + body, out _)));
    }

    [Fact]
    public void A_sparse_message_holds_the_tagged_fields_of_its_record()
    {
        // `m_fight_change_pet_toc` has the fields succ, reason, new_gid and the record attr_min, of which two fields follow.
        const string leading = "07 020F 01 0000 0000000000000005";
        // After the id come succ, an empty reason and new_gid 5. Then each value follows its tag,
        // here 04 before 02, so tags need not ascend.
        var message = (m_fight_change_pet_toc)Receive(leading + "04 00000007 02 00000009", out _)!;
        Assert.Equal(5, message.new_gid);
        Assert.Equal(new Dictionary<string, object?> { ["armor"] = 7, ["hp"] = 9 }, message.SparseFields);
        // Without tagged fields the dictionary is empty, not null.
        Assert.Empty(((BaseToSC)Receive(leading, out _)!).SparseFields!);
        // Tags 01 and 06 name no field of the record, and the last case repeats tag 02.
        foreach (var damaged in new[] { "01 00000007", "06 00000007", "02 00000007 02 00000007" })
        {
            Assert.Throws<InvalidDataException>(() => Receive(leading + damaged, out _));
        }
    }

    [Fact]
    public void Damaged_and_random_payloads_do_not_affect_later_messages()
    {
        var random = new Random(5);
        var stream = new ByteStream();
        foreach (var row in MessageCatalogue.Rows.Where(row => row.toc != null))
        {
            for (var i = 0; i < 6; i++)
            {
                stream.Clear();
                CProto.EncodeProto(stream, (IWireObject)MessageFiller.Fill(row.toc!.Create(), random));
                // Even rounds start from a valid body and odd ones from random bytes. Rounds 0 to
                // 3 are sent as type 3, the last two as type 7.
                var body = i % 2 == 0 ? stream.Written.ToArray() : new byte[random.Next(2000)];
                if (i % 2 == 1) random.NextBytes(body);
                // Overwrites one byte for every 40 begun, so a body of 41 bytes is hit twice and
                // an empty one not at all.
                for (var damage = 0; damage < body.Length; damage += 40) body[random.Next(body.Length)] = (byte)random.Next();
                var type = (byte)(i < 4 ? 3 : 7);
                byte[] payload = [type, (byte)(row.id >> 8), (byte)row.id, .. body[..random.Next(body.Length + 1)]];
                var before = GC.GetAllocatedBytesForCurrentThread();
                try
                {
                    Receive(payload, out _);
                }
                catch (InvalidDataException)
                {
                }

                // Keeps a damaged length from causing a huge allocation: a payload of 1,000 bytes
                // may cost 500,000. Exceptions other than `InvalidDataException` fail the test.
                Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 300_000 + 200 * payload.Length);
            }
        }

        Assert.IsType<m_client_logout_toc>(Receive("03 00D0", out _));
    }

    private BaseToSC? Receive(string payload, out int id) => Receive(Convert.FromHexString(payload.Replace(" ", "")), out id);

    private BaseToSC? Receive(byte[] bytes, out int id)
    {
        var stream = new ByteStream();
        // The type byte is passed separately, so the stream starts at the id.
        stream.Open(bytes, 1, bytes.Length - 1);
        return _codec.GetProtoObject((CProto.PType)bytes[0], stream, out id);
    }

    private void RecordTip(string name, object? text, object? none, object? nothing)
    {
        // Other events arrive through the same listener and are ignored.
        if (name == CoreEvent.LUA_SHOW_QUICK_TIPS) _tips.Add(text);
    }
}
