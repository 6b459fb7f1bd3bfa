/*
 * Runs Lua expressions against the lpeg, struct and pb modules and compares the results as text.
 * The constructor opens the modules, defines hex to make byte strings readable and loads the
 * schema, so each test finds the message type Bag ready. One test compares exact bytes, one sends
 * a message through encode and decode, and one drives a grammar into endless recursion.
 */
namespace Engine.Tests;

/// <summary>The modules that come with the script host.</summary>
public sealed class ModuleTests : ScriptTest
{
    /// <summary>
    /// The fields cover the different encodings: plain varints, zigzag for sint32 (-2 becomes 3),
    /// fixed widths of 8 and 4 bytes, nested messages and a packed list.
    /// </summary>
    private const string Schema = """
        syntax = "proto3"; // Comments are skipped.
        message Bag {
          enum Kind { NONE = 0; COIN = 2; }
          message Item { int32 id = 1; Kind kind = 2; string name = 3; }
          repeated Item items = 1;
          int64 owner = 2;
          repeated int32 marks = 4 [packed = true];
          sint32 debt = 5; double weight = 6; bool open = 7; fixed32 stamp = 8;
        }
        """;

    public ModuleTests()
    {
        foreach (var module in (string[])["lpeg", "struct", "pb"]) State.OpenModule(module);
        // gsub also returns the number of replacements; the outer parentheses in hex drop it, so
        // that only the text is returned.
        Run("function hex(s) return (s:gsub('.', function(c) return ('%02x'):format(c:byte()) end)) end");
        // The schema travels in a Lua long string, so it may hold quotes and line breaks, but two
        // closing square brackets in a row would end it early.
        Run($"pb.load([[{Schema}]])");
    }

    /// <summary>
    /// '&gt;BHi' packs 1 + 2 + 4 bytes without padding: 03, 01f4, fffffffe. unpack also returns the
    /// position after the data, hence the 8 at the end. In the packed list, 34 is field 4 with a
    /// length, 3 is that length, and 150 takes the two bytes 150 and 1. The last two cases are cut
    /// short: a length without its second byte, and an 8-byte field with one byte.
    /// </summary>
    [Theory]
    [InlineData("hex(struct.pack('>BHi', 3, 500, -2))", "0301f4fffffffe")]
    [InlineData("hex(struct.pack('<h l', -1, 2))", "ffff0200000000000000")]
    [InlineData("hex(struct.pack('>f d', 1.5, -2))", "3fc00000c000000000000000")]
    [InlineData("hex(struct.pack('Bc0 s x', 2, 'ab', 'c'))", "026162630000")]
    [InlineData("table.concat({struct.unpack('>BHi', struct.pack('>BHi', 3, 500, -2))}, ' ')", "3 500 -2 8")]
    [InlineData("table.concat({struct.unpack('>Bc0 f', struct.pack('>Bc0 f', 2, 'ab', 0.5))}, ' ')", "ab 0.5 8")]
    [InlineData("tostring((struct.unpack('<L', ('\\255'):rep(8))))", "18446744073709551615ULL")]
    [InlineData("tostring(struct.size('>BHi4d'))", "15")]
    [InlineData("tostring((pcall(struct.unpack, 'i', 'abc')))", "false")]
    [InlineData("tostring((pcall(struct.unpack, 'bc0', '\\255abc')))", "false")]
    // These bytes follow from the published encoding.
    [InlineData("hex(pb.encode('Bag', {items = {{id = 150, kind = 'COIN', name = 'a'}}}))", "0a0808960110021a0161")]
    [InlineData("hex(pb.encode('Bag', {owner = -1, debt = -2, open = true}))", "10ffffffffffffffffff0128033801")]
    [InlineData("table.concat(pb.decode('Bag', '\\34\\3\\3\\150\\1').marks, ' ')", "3 150")]
    [InlineData("tostring((pcall(pb.decode, 'Bag', '\\10\\200')))", "false")]
    [InlineData("tostring((pcall(pb.decode, 'Bag', '\\121\\1')))", "false")]
    public void Bytes_have_the_standard_format(string expression, string expected) => Assert.Equal(expected, Value(expression));

    /// <summary>
    /// The owner is 2^53 + 1, which a double cannot hold, so it is passed as text and shows whether
    /// the full 64 bits survive. The stamp is the largest 32-bit value.
    /// </summary>
    [Fact]
    public void Messages_survive_the_round_trip() => Assert.Equal("9007199254740993 -5 2.5 true 4294967295 7 NONE 乙 3", Value("""
        (function()
          local m = pb.decode('Bag', pb.encode('Bag', {
            owner = '9007199254740993', debt = -5, weight = 2.5, open = true, stamp = 4294967295,
            items = {{id = 7, kind = 'NONE', name = '乙'}}, marks = {1, 2, 3},
          }))
          local item = m.items[1]
          return table.concat({m.owner, m.debt, m.weight, tostring(m.open), m.stamp, item.id, item.kind, item.name, #m.marks}, ' ')
        end)()
        """));

    [Fact]
    public void A_grammar_that_calls_itself_without_end_raises_an_error()
    {
        // The function runs whenever the pattern matches and matches the same text again, so only
        // a limit on nesting can end it.
        Run("grammar = lpeg.P(1) / function() return grammar:match('x') end");
        Assert.Contains("overflow", Assert.Throws<LuaException>(() => Run("grammar:match('x')")).Message);
    }
}
