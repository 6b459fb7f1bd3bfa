/*
 * Pins down a lenient JSON reader, its writer and the JsonNode wrapper. Json.Deserialize builds
 * JsonObject and JsonList trees with long, double, bool, string and null values, and JsonNode
 * reads them through converting getters with defaults. Json.Serialize turns a tree back into text,
 * which lets the first test compare whole results as strings. Besides JSON, the reader and writer
 * know a second list form in angle brackets.
 */
using System.Globalization;

namespace Game.Tests.Foundation;

/// <summary>
/// The first test's rows show how far the reader goes. Missing or doubled commas are passed over,
/// and a repeated key keeps its place but takes the last value. An unknown word makes a whole list
/// null, but in an object just that value. A list cut short becomes null, while a string cut short
/// keeps what was read. Malformed numbers, and integers beyond the range of long, become 0.
/// </summary>
public class JsonTests : GameTest
{
    /// <summary>The text that is written again shows which values were read, and their types.</summary>
    [Theory]
    [InlineData("[1, 2.0, -3, 1.5e3, 1.25]", "[1,2,-3,1500,1.25]")]
    [InlineData("""{"a":1,"a":2,"b":3}""", """{"a":2,"b":3}""")]
    [InlineData("""{"a":1 "b":2}""", """{"a":1,"b":2}""")]
    [InlineData("[1,,2,]", "[1,2]")]
    [InlineData("[1, x]", "null")]
    [InlineData("""{"a": x}""", """{"a":null}""")]
    [InlineData("""[{"a" 1}, 2]""", "[null,1,null,2]")]
    [InlineData("[true, false, null, [], {}, <>]", "[true,false,null,[],{},<>]")]
    [InlineData("<1,<2>,[3]>", "<1,<2>,[3]>")]
    [InlineData("[[1:2], 3]", "null")]
    [InlineData("[1, 2", "null")]
    [InlineData(" \t\u3000\r\n", "null")]
    [InlineData("", "null")]
    [InlineData("1 2", "1")]
    [InlineData("[12abc, 1.2.3, 99999999999999999999, 9223372036854775807]", "[0,0,0,9223372036854775807]")]
    [InlineData("""["\u4e2d\q", "\"\\\/\b\f\n\r\t"]""", """["\u4e2d","\"\\/\b\f\n\r\t"]""")]
    [InlineData("\"cut\\u4e", "\"cut\"")]
    [InlineData("\"cut\\", "\"cut\"")]
    public void Faulty_text_is_read_as_far_as_possible(string text, string expected) =>
        Assert.Equal(expected, Json.Serialize(Json.Deserialize(text)));

    [Fact]
    public void Invalid_escapes_and_too_deep_texts_are_refused()
    {
        // The result is not used, so the exception must come from reading itself and not from a
        // later access to the value.
        Assert.Throws<FormatException>(() => Json.Deserialize("""{"never read": "\u12g4"}"""));
        // Unlimited recursion would overflow the stack here and end the process, which no caller
        // can catch; a FormatException can be handled.
        Assert.Throws<FormatException>(() => Json.Deserialize(new string('[', 1_000_000)));
    }

    [Fact]
    public void Numbers_keep_their_kind()
    {
        var items = Assert.IsType<JsonList>(Json.Deserialize("[1, 2.0, 1e5, 1E+07, 12abc]")).Items;
        // A point or an exponent makes a number a double, otherwise it is a long. The malformed
        // `12abc` becomes a long zero.
        Assert.Equal([1L, 2.0, 100000.0, 10000000.0, 0L], items);

        var node = new JsonNode(Json.Deserialize("[2.5, 3.5, -2.5, 1e3, 1E+20, 4000000000, 1.5e10, true, \"5\"]"));
        // Halves round to the even neighbour, so 2.5 gives 2 and 3.5 gives 4. 1E+20 read from text
        // gives 0, while the next two numbers fit a long but not an int and throw.
        Assert.Equal([2, 4, -2, 1000, 0], node.toList().Take(5).Select(number => number.toInt()));
        Assert.Throws<OverflowException>(() => node[5].toInt());
        Assert.Throws<OverflowException>(() => node[6].toInt());
        Assert.Equal((4e9, 1e20f, 1, true), (node[5].toDouble(), node[4].toFloat(), node[7].toInt(), node[0].toBool()));
        // Text is not parsed by toInt: the string "5" yields the given default, 7.
        Assert.Equal((7, "5", ""), (node[8].toInt(7), node[8].toString(), node[0].toString()));

        Assert.Equal(0, new JsonNode(Json.Deserialize("1e20")).toInt());
        // The same number wrapped as a double by hand throws, whereas the one read from text gave
        // 0.
        Assert.Throws<OverflowException>(() => new JsonNode(1e20).toInt());
    }

    [Theory]
    [InlineData("0")]
    [InlineData("-0.0")]
    [InlineData("0.1")]
    [InlineData("-12.3456789012")]
    [InlineData("99999999999.999")]
    [InlineData("0.30000000000000004")]
    [InlineData("123456789012345678")]
    [InlineData("4.35e-7")]
    public void Numbers_are_read_to_the_last_bit(string text)
    {
        var expected = double.Parse(text, CultureInfo.InvariantCulture);
        var read = new JsonNode(Json.Deserialize($"[{text}]"))[0].toDouble();
        // Comparing bits also catches a lost sign, since -0.0 and 0.0 are equal as doubles.
        Assert.Equal(BitConverter.DoubleToInt64Bits(expected), BitConverter.DoubleToInt64Bits(read));
    }

    [Fact]
    public void Objects_with_the_same_keys_have_separate_values()
    {
        var many = string.Join(',', Enumerable.Range(0, 20).Select(i => $"\"key{i}\":{i}"));
        // The last two small objects have keys that differ just in an escape: `a\\b` is a
        // backslash and a letter, `a\b` is one backspace character. They must not be taken for the
        // same key.
        var node = new JsonNode(Json.Deserialize($$"""
            [{"a":1,"b":2},{"a":3,"b":4},{"a":5,"c":6},{"a":7,"b":8,"a":9},{"a\\b":1,"c":2},{"a\b":1,"c":2},{{{many}}}]
            """));
        Assert.Equal(["a=1 b=2", "a=3 b=4", "a=5 c=6", "a=9 b=8", "a\\b=1 c=2", "a\b=1 c=2"],
            node.toList().Take(6).Select(item =>
                string.Join(' ', item.toDict().Select(pair => $"{pair.Key}={pair.Value.toInt()}"))));
        Assert.Equal((19, true), (node[6]["key19"].toInt(), node[6]["key20"].isNull()));

        node[0]["new"] = 10;
        node[0]["new"] = 11;
        Assert.Equal((11, 3), (node[0]["new"].toInt(), node[0].toDict().Count));
        // The first two objects were read with the same keys, so a key added to one must not turn
        // up in the other.
        Assert.Equal(["a", "b"], node[1].toDict().Keys);
    }

    [Fact]
    public void Nodes_show_changes_of_the_values_behind_them()
    {
        var map = Assert.IsType<JsonObject>(Json.Deserialize("""{"list":[1]}"""));
        // The list and the map are changed through their own Items, not through a node, and the
        // node must still see the additions.
        Assert.IsType<JsonList>(map.Items["list"]).Items.Add(2L);
        map.Items["more"] = true;
        var node = new JsonNode(map);
        Assert.Equal((2, true), (node["list"][1].toInt(), node["more"].toBool()));
    }

    [Fact]
    public void Missing_nodes_and_wrong_types_give_defaults()
    {
        var node = new JsonNode(Json.Deserialize("""{"none":null,"pos":[1,2.5,-3],"pair":<1,2>,"deep":{"name":"x"}}"""));
        Assert.True(node["missing"].isNull());
        // A key that holds null exists, so isNull is false and the type is NUL; isNull is true
        // just for what is not there.
        Assert.False(node["none"].isNull());
        Assert.Equal(NodeType.NUL, node["none"].type);
        Assert.True(node["pos"][3].isNull());
        // An index outside the list, even a negative one, gives a missing node instead of an
        // exception.
        Assert.True(node["pos"][-1].isNull());
        Assert.Empty(node["missing"].toList());
        Assert.Empty(node["pos"].toDict());
        // A missing node can be indexed further, so a long path needs no checks and ends in the
        // default.
        Assert.Equal("x", node["missing"]["further"].get("down", "x"));
        Assert.Equal(new Vector3(1, 2.5f, -3), node["pos"].toVector3());
        // Two items are too few for a Vector3, so the default is returned.
        Assert.Equal(Vector3.One, node["pair"].toVector3(Vector3.One));
        Assert.Equal(new Vector2(1, 2), (Vector2)node["pair"]);
        Assert.Equal(["none", "pos", "pair", "deep"], node.toDict().Keys);
        // Reading with a wrong key is harmless, but writing a named value into a list throws.
        Assert.Throws<InvalidOperationException>(() => node["pos"]["x"] = 1);
    }

    [Fact]
    public void Nodes_wrap_values_made_by_hand()
    {
        var node = new JsonNode(
            new Dictionary<string, object?> { ["at"] = new Vector2(1, 2), ["list"] = new[] { 1, 2 }, ["f"] = 0.1f });
        Assert.Equal((new Vector2(1, 2), 2, 0.1f), (node["at"].toVector2(), node["list"][1].toInt(), node["f"].toFloat()));
        node["f"] = "text";
        Assert.Equal("text", node["f"]);
        Assert.Equal(3, JsonNode.thunkVal(typeof(int), 3.2));
        Assert.Equal(3.2, JsonNode.thunkVal(typeof(object), 3.2));
    }

    [Fact]
    public void Values_and_collections_are_written()
    {
        // 16777217 is one more than a float can hold exactly at that size, so it would come out as
        // 16777216 if the writer passed doubles through float.
        var value = new Dictionary<string, object?>
        {
            ["中\t\""] = 'c',
            ["numbers"] = new object[]
            {
                2f, 1e20f, 0.1f, 16777217d, 0.1 + 0.2, 1e-5, 0.0001, (byte)7, ulong.MaxValue, 1.5m, double.NaN,
            },
            ["at"] = new Vector3(1, 2.5f, -3),
            ["angled"] = new JsonList([1, new List<int>()]),
            ["kind"] = NodeType.LST,
        };
        // Whole numbers lose their point, vectors get four decimals and blanks after the commas,
        // and enum values are written as quoted names.
        Assert.Equal(
            """{"\u4e2d\t\"":"c","numbers":"""
            + "[2,1E+20,0.1,16777217,0.30000000000000004,1E-05,0.0001,7,18446744073709551615,1.5,NaN]"
            + ""","at":[1.0000, 2.5000, -3.0000],"angled":<1,[]>,"kind":"LST"}""",
            Json.Serialize(value));
        Assert.Equal("{\n\t\"a\":1,\n\t\"b\":[\n\t\t1,\n\t\t2\n\t],\n\t\"c\":{}\n}",
            Json.SerializePretty(Json.Deserialize("""{"a":1,"b":[1,2],"c":{}}""")));
    }

    [Fact]
    public void Walking_a_tree_again_makes_no_garbage()
    {
        var root = new JsonNode(Json.Deserialize("""{"list":[1,2.5,1e3,"text",[1,2,3]],"flag":true}"""));
        var sum = 0f;
        Assert.Equal(0, GarbageOf(() =>
        {
            // Each item goes through each of these getters, whether it suits or not, so the paths
            // that end in a default are measured as well.
            foreach (var node in root["list"].toList())
                sum += node.toInt() + node.toFloat() + node.toString().Length + node.toVector3().X;
            foreach (var (key, node) in root.toDict()) sum += key.Length + (node.toBool() ? 1 : 0);
        }));
    }
}
