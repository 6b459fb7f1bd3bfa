/*
 * Runs the sample game's Lua codec against the core's own encoder, so that both sides agree on the
 * bytes of every message class. The constructor starts the script with the sample modules, and
 * each test then reaches the codec through Value or lets a received message run through the
 * network module.
 */
using Game.Tests.Net.Wire;
using LuaSocket;
using Pack.Bundles;

namespace Game.Tests;

/// <summary>The codec in the sample game's scripts, compared with that of the core.</summary>
public sealed class ScriptCodecTests : ScriptHostTest
{
    /// <summary>
    /// Codec and tip are globals so that the tests can reach them. Events from the core arrive at
    /// Events.send, and the listener keeps the text of the latest tip.
    /// </summary>
    private const string Main = """
        Codec = require 'network.Codec'
        local Events = require 'base.Events'
        require 'network.Network'
        LuaEventDispatch = Events.send
        Events.on(CoreEvent.LUA_SHOW_QUICK_TIPS, function(text) tip = text end)
        """;

    public ScriptCodecTests() => Start(Main,
        SampleScripts);

    [Fact]
    public void Every_class_is_read_and_written_like_in_the_core()
    {
        var copy = (LuaFunction)Value("function(class, bytes) return Codec.write(class, Codec.read(class, bytes)) end")!;
        foreach (var type in MessageCatalogue.AllClasses())
        {
            // The random seed is the number of fields, so a failure can be repeated with the same
            // values.
            var stream = new ByteStream();
            Assert.True(CProto.EncodeProto(stream,
                (IWireObject)MessageFiller.Fill(type.Create(), new Random(type.Fields.Length))));
            // Only the bytes up to Position were written; the buffer behind them may be longer.
            var sent = stream.Bytes.AsSpan(0, stream.Position).ToArray();
            // The class name is part of both sides, so that a failure tells which class differs.
            Assert.Equal((type.Name, Convert.ToHexString(sent)),
                (type.Name, Convert.ToHexString(copy.Ask(LuaStack.ReadBytes, type.Name, sent)!)));
        }
    }

    [Fact]
    public void The_reason_of_a_refusal_is_shown_even_without_a_listener()
    {
        // The 14 bytes are the number 7 (4), the text "ab" with its type and length (5) and the
        // number 5 with its type (5). The third placeholder has no value and becomes empty.
        SetTable<ConfigSerDataLangTxt>(new ConfigSerDataLangTxt { key = "7", Id = 7, Name = "{0}有{1}人{2}" });
        // Message 203: false, then a notice of 14 bytes with a text and a number for its placeholders.
        LuaSocketManager.Instance.ReceiveForLua(
            Convert.FromHexString("00CB" + "00" + "000E" + "00000007" + "0100026162" + "0300000005"));
        Assert.Equal("ab有5人", Value("tip"));
    }

    /// <summary>
    /// Both names are misspelt, and the error must contain the wrong name instead of skipping it
    /// silently.
    /// </summary>
    [Theory]
    [InlineData("Codec.write('m_client_select_tos', {rol_id = 1})", "m_client_select_tos has no field rol_id")]
    [InlineData("Codec.read('m_client_selct_toc', '')", "m_client_selct_toc")]
    public void An_unknown_name_is_an_error(string call, string expected) =>
        Assert.Contains(expected, Assert.Throws<LuaException>(() => Value(call)).Message);
}
