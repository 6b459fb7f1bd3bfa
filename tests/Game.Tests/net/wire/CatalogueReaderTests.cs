/*
 * Feeds CatalogueReader a small catalogue with one faulty place and checks that it reports a
 * single fault, with its line and reason, and still reads what follows.
 */
using Generators;

namespace Game.Tests.Net.Wire;

public sealed class CatalogueReaderTests
{
    [Theory]
    [InlineData("toc size:int", 4, "a field is written name:type")]
    [InlineData("toc size", 4, "a field is written name:type")]
    [InlineData("toc size:int16 size:int16", 4, "there is a field of that name already")]
    [InlineData("toc size:uint8=256", 4, "\"256\" cannot be its initial value")]
    [InlineData("toc place:p_place", 4, "there is no record \"p_place\"")]
    [InlineData("toc a:int16\n        b:int16 c:p_place", 5, "there is no record \"p_place\"")]
    [InlineData("toc\n203", 5, "a message has a number and a name")]
    [InlineData("toc\n202 m_again", 5, "the numbers ascend")]
    [InlineData("toc\n302 m_far", 5, "the module 2 holds the messages 200 to 299")]
    [InlineData("toc\nm_lamp", 5, "\"m_lamp\" cannot begin a line")]
    [InlineData("toc\nrecord p_pos", 5, "there is a \"p_pos\" already")]
    public void An_error_names_its_line_and_the_rest_is_read(string faulty, int line, string expected)
    {
        var catalogue = new CatalogueReader(
            $"module 2 client\nrecord p_pos x:float32\n202 m_lamp\n    {faulty}\n299 m_last\n    tos event:p_pos[]");
        var fault = Assert.Single(catalogue.Faults);
        Assert.Equal(line, fault.Line);
        Assert.Contains(expected, fault.What);
        // The last message follows the fault and uses the record before it, so both must have
        // survived.
        Assert.Equal("event", Assert.Single(catalogue.Modules[0].Messages[^1].Tos!.Fields).Name);
    }
}
