using Client;
using Engine;
using Game.Tests.Net.Wire;
using Pack.Bundles;

namespace Game.Tests;

/// <summary>The sample game's scripts read and write what the core writes and reads.</summary>
public sealed class ScriptCodecTests : ScriptHostTest
{
    public ScriptCodecTests() => Start("Codec = require 'network.Codec'", SampleScript("network/Codec"), SampleScript("Messages"));

    [Fact]
    public void EveryClassComesBackAsTheCoreSentIt()
    {
        var copy = (LuaFunction)Value("function(class, bytes) return Codec.write(class, Codec.read(class, bytes)) end")!;
        foreach (var type in MessageCatalogue.AllClasses())
        {
            var stream = new ByteStream();
            Assert.True(CProto.EncodeProto(stream, (IWireObject)MessageFiller.Fill(type.Create(), new Random(type.Fields.Length))));
            var sent = stream.Bytes.AsSpan(0, stream.Position).ToArray();
            Assert.Equal((type.Name, Convert.ToHexString(sent)), (type.Name, Convert.ToHexString(copy.Ask(LuaStack.ReadBytes, type.Name, sent)!)));
        }
    }

    [Theory]
    [InlineData("Codec.write('m_client_select_tos', {rol_id = 1})", "m_client_select_tos has no field rol_id")]
    [InlineData("Codec.read('m_client_selct_toc', '')", "m_client_selct_toc")]
    public void ASlipIsAnError(string call, string expected) =>
        Assert.Contains(expected, Assert.Throws<LuaException>(() => Value(call)).Message);
}
