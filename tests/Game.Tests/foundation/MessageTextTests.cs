/*
 * Checks the two ways in which Util turns a message into text for reading. PrintProto writes it in
 * braces, and DescribeProto writes indented lines that end in a carriage return. Both walk the
 * message's fields and nested records, cut off what grows too large, mask login tokens and give an
 * empty text while Util.EnableProto is off.
 */
namespace Game.Tests.Foundation;

public sealed class MessageTextTests : GameTest
{
    private const string Tab = "\t";

    /// <summary>
    /// xUnit makes a new instance for each test, so the switch is on again even after the test that
    /// turns it off.
    /// </summary>
    public MessageTextTests() => Util.EnableProto = true;

    [Fact]
    public void Prints_messages_with_their_records()
    {
        // The null entry must be printed as null and not end the walk.
        var path = new p_walk_path { bpx = 1, bpz = 2, epx = 3, path = [new p_tile { tx = 4, tz = 5 }, null!] };
        Assert.Equal("{ bpx=1, bpz=2, path(p_tile,Length=2)=[[0]={ tx=4, tz=5 }, [1]=null ], epx=3, epz=0 }",
            Util.PrintProto(path));
        // An array that is empty keeps its type and length and is followed by bare brackets,
        // whereas a null one shows its element type and "=null".
        Assert.Equal(
            "{ text=null, kind=LST, share=0.3, map(Dictionary,Count=2)=[\ta=1, \tb={ tx=0, tz=0 } ], none=null, "
            + "walk={ bpx=0, bpz=0, \n    path(p_tile)=null, epx=0, epz=0 }, numbers(Int32,Length=0)[] }",
            Util.PrintProto(new Sample()));
        Assert.Equal(" }", Util.PrintProto(new object()));
        Assert.Equal(("null", "True"), (Util.PrintProto(null), Util.PrintProto(true)));
    }

    [Fact]
    public void Describes_messages_line_by_line()
    {
        Assert.Equal("\t\"x\"\r", Util.DescribeProto("x", 1, true, true));
        var path = new p_walk_path { bpx = 1, path = [new p_tile { tx = 4 }] };
        // With both flags false the text lacks the leading tab and the closing line end that the
        // call above has with both true.
        Assert.Equal(
            "bpx = 1|>bpz = 0|>path [p_tile] Length : 1|>[|>>0>tx = 4|>>>tz = 0;|>]|>epx = 0|>epz = 0",
            Lines(Util.DescribeProto(path, 1, false, false)));
        // Numbers are written ten to a line, so the eleventh, 110, starts a second one.
        var numbers = new Sample { numbers = [.. Enumerable.Range(100, 11)] };
        Assert.EndsWith(
            "numbers [Int32] Length : 11|[|>100;101;102;103;104;105;106;107;108;109;|>110;|]|",
            Lines(Util.DescribeProto(numbers, 0, true, true)));
    }

    /// <summary>
    /// The first case is 3000 levels deep. The second has 20 levels of 3000 entries each, which
    /// would print 3000^20 records, so limiting the depth alone is not enough.
    /// </summary>
    [Theory]
    [InlineData(3000, 1)]
    [InlineData(20, 3000)]
    public void Cuts_off_messages_that_are_too_deep_or_too_long(int depth, int width)
    {
        var message = new p_transfer();
        // Each level repeats one and the same child, so the message takes little memory however
        // much text it stands for.
        for (var i = 0; i < depth; i++) message = new p_transfer { childs = [.. Enumerable.Repeat(message, width)] };
        foreach (var text in (string[])[Util.PrintProto(message, ""), Util.DescribeProto(message, 0, true, true)])
        {
            Assert.InRange(text.Length, 100, 300_000);
            Assert.Contains("...", text);
        }
    }

    [Fact]
    public void Hides_login_tokens()
    {
        // The secret is placed both in the message and in a nested record, so masking only the
        // outer fields fails. The account must stay readable.
        var login = new m_client_login_tos
        {
            account = "hero",
            token = "s3cret",
            machine_info = new p_machine_info { push_device_token = "s3cret" },
        };
        foreach (var text in (string[])[Util.PrintProto(login), Util.DescribeProto(login, 0, true, true)])
        {
            Assert.Contains("hero", text);
            Assert.Contains("***", text);
            Assert.DoesNotContain("s3cret", text);
        }
    }

    [Fact]
    public void Returns_an_empty_text_while_switched_off()
    {
        // The switch comes before the null check: while it is on, a null message prints as "null".
        Util.EnableProto = false;
        Assert.Equal(("", ""), (Util.PrintProto(null), Util.DescribeProto(null, 1, true, true)));
    }

    /// <summary>
    /// Makes line ends and tabs visible, so that expected texts can be written on one line.
    /// </summary>
    private static string Lines(string text) => text.Replace('\r', '|').Replace(Tab, ">");

#pragma warning disable CS0649 // The fields are read by name.
    private sealed class Sample
    {
        public string? text;
        public NodeType kind = NodeType.LST;
        /// <summary>
        /// This field does not appear in the expected text, though it has a value.
        /// </summary>
        public short skipped = 1;
        public float share = 0.1f + 0.2f;
        public Dictionary<string, object> map = new() { ["a"] = 1, ["b"] = new p_tile() };
        public Dictionary<string, object>? none;
        public p_walk_path walk = new();
        public int[] numbers = [];
    }
#pragma warning restore CS0649
}
