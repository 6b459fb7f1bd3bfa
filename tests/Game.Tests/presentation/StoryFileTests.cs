/*
 * Follows a story from its JSON text to the nodes that are played: StoryText.Read parses the file,
 * RowStream.Write turns the result into bytes and MCNodeInfo.Read builds the node list from those
 * bytes. Faulty text must raise an InvalidDataException whose message begins with the file name,
 * which is why the tests write to a file with a fixed name. Faults that show up against the game's
 * tables or in the order of steps are provoked through StoryText.Recipes over a content folder.
 * The last test works on MCNode objects directly and needs no file.
 */
using DAruviva;
using Pack.Bundles;
using Pack.Stories;
using Pack.Tables;
using NodeType = DAruviva.NodeType;

namespace Game.Tests.Presentation;

public sealed class StoryFileTests : GameTest
{
    /// <summary>
    /// xUnit makes a new instance for each case, so cases have separate folders although the file
    /// name is the same. The expected messages begin with that name, so it has to change together
    /// with them.
    /// </summary>
    private readonly string file = Path.Combine(Directory.CreateTempSubdirectory("story").FullName, "_story7.json");

    public override void Dispose()
    {
        // The recursive delete removes the link to the tables that one test places here, but not
        // the tables behind it.
        Directory.Delete(Path.GetDirectoryName(file)!, recursive: true);
        base.Dispose();
    }

    [Fact]
    public void A_packed_story_has_the_nodes_of_its_text()
    {
        var nodes = Read("""
            { "Start": { "type": "Entry" },
              "Go": { "type": "Curve", "after": ["Start", "Hero"], "value": "0", "value2": "3.5", "points": [[0, 0, 0], [1, 2, 3]] },
              "Hero": { "type": "Character", "position": [1, 0, 2], "angles": [0, 90, 0], "value": "10001" } }
            """);

        // Nodes are numbered from 1 in the order of the text, so mid is the index in the list plus
        // one.
        Assert.Equal([("Start", 1, NodeType.Entry), ("Go", 2, NodeType.Curve), ("Hero", 3, NodeType.Character)],
            nodes.Select(static n => (n.title, n.mid, n.mcType)));
        // Go names Hero, which is written after it, so references are resolved once the numbers of
        // later nodes are known.
        Assert.Equal([1, 3], nodes[1].parent);
        // Hero's text names no successor; the 2 comes from Go listing Hero in its "after".
        Assert.Equal([2], nodes[2].child);
        Assert.Equal([Vector3.Zero, new Vector3(1, 2, 3)], nodes[1].points);
        // A field that the text leaves out, here value2, is read as an empty string and not as
        // null.
        Assert.Equal((new Vector3(1, 0, 2), new Vector3(0, 90, 0), "10001", ""),
            (nodes[2].pos, nodes[2].rot, nodes[2].value, nodes[2].value2));
    }

    [Theory]
    [InlineData("""{ "A": { "type": "Entry" }, "B": { "type": "Walk" } }""", "B.type: \"Walk\" is none of Entry")]
    [InlineData("""{ "A": { "type": "Entry" }, "B": { "type": "Remove", "after": ["C"] } }""", "B.after: there is no node \"C\".")]
    [InlineData("""{ "A": { "type": "Entry", "speed": 1 } }""", "A.speed: there is no such field.")]
    [InlineData("""{ "A": { "type": "Move", "value": 1 } }""", "A.value: ")]
    [InlineData("""{ "A": { "type": "Move", "value": "fast" } }""", "A.value: this must be a number, not \"fast\".")]
    [InlineData("""{ "A": { "type": "SlowMotion", "value": "1" } }""", "A.value: the type SlowMotion needs the field value2.")]
    [InlineData("""{ "A": { "type": "Audio", "value": "1.5" } }""", "A.value: this must be a whole number, not \"1.5\".")]
    [InlineData("""{ "A": { "type": "Anim", "value": "Wave" } }""", "A.value: no figure has the action \"Wave\".")]
    [InlineData("""{ "A": { "type": "Entry" }, "A": { "type": "Timer" } }""", "line 1: \"A\" occurs twice in the same braces")]
    [InlineData("""{ “A”: { "type": "Entry" } }""", "line 1: '“' is an invalid start of a property name.")]
    public void Faults_name_file_node_and_field(string text, string expected) =>
        Assert.StartsWith("_story7.json, " + expected, Assert.Throws<InvalidDataException>(() => Read(text)).Message);

    [Theory]
    [InlineData(""" "B": { "type": "Timer", "value": "1", "after": ["C"] }, "C": { "type": "Timer", "value": "1", "after": ["B"] } """,
        "B.after: no step leads from the Entry to this one.")]
    [InlineData(""" "B": { "type": "BGMusic", "value": "9999", "after": ["A"] } """, "B.value: the table Audio has no row 9999.")]
    [InlineData(""" "B": { "type": "Character", "value": "201", "value2": "true" } """, "B.value: the table Hero has no row 201.")]
    public void What_would_only_show_in_the_story_is_found_when_it_is_packed(string nodes, string expected)
    {
        var content = Path.GetDirectoryName(file)!;
        // The link puts the real tables beside the story, so the row numbers in the cases are
        // looked up in real data.
        Directory.CreateSymbolicLink(Path.Combine(content, "tables"), Path.Combine(PackageFolder.Content, "tables"));
        Directory.CreateDirectory(Path.Combine(content, "stories"));
        // The cases supply what follows the Entry. In the first one B and C follow each other, so
        // both have a predecessor and yet neither can be reached from A.
        File.WriteAllText(Path.Combine(content, "stories", "_story7.json"), $$"""{ "A": { "type": "Entry" }, {{nodes}} }""");
        var recipe = StoryText.Recipes(content).Single();
        // Count runs through the whole result, so a fault that is raised during enumeration is
        // caught too.
        Assert.Equal("_story7.json, " + expected, Assert.Throws<InvalidDataException>(() => recipe.Make(new OtherBundles()).Count()).Message);
    }

    [Fact]
    public void A_story_needs_one_entry() =>
        Assert.Equal("_story7.json, the story: exactly one node must have the type Entry.",
            Assert.Throws<InvalidDataException>(() => Read("{}")).Message);

    [Fact]
    public void Parents_and_children_are_known_by_number_and_as_nodes()
    {
        // The walk already knows its parent by number, as after reading a file, but not yet as a
        // node.
        var (walk, hero) = (new MCNode { mid = 1, parent = [2] }, new MCNode { mid = 2, pos = new Vector3(1, 0, 2) });
        walk.AddParent(hero);
        // Neither the number known beforehand nor the second call may add a duplicate: both lists
        // hold one entry.
        walk.AddParent(hero);
        hero.AddChild(walk);
        Assert.Equal((1, 1), (walk.parent.Count, walk.GetParent().Count));
        Assert.True(walk.IsChildOf(hero) && hero.IsParentOf(walk));
        Assert.Same(hero, walk.GetParent(0));
        Assert.Null(walk.GetParent(1));

        // There is no root yet, so this call must do nothing instead of throwing. The same call
        // after the root is set moves it to pos and keeps its rotation.
        hero.ResetRootPos();
        hero.root = new SceneObject("hero");
        hero.SetRootRot(new Vector3(0, 90, 0));
        hero.ResetRootPos();
        Assert.Equal((hero.pos, 90f), (hero.root.Position, MathF.Round(hero.root.Angles.Y, 3)));

        walk.RemoveParent(hero);
        Assert.Equal((0, 0), (walk.parent.Count, walk.GetParent().Count));
    }

    /// <summary>
    /// Takes the same way as a packed story, including the trip through bytes, so a field lost in
    /// writing or reading shows up as well.
    /// </summary>
    private List<MCNode> Read(string text)
    {
        File.WriteAllText(file, text);
        return MCNodeInfo.Read(RowStream.Write(StoryText.Read(file))).nodes;
    }
}
