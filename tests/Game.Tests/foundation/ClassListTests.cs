/*
 * Checks how classes are found by number or by name and how behaviour trees are built from JSON
 * text and written back to it. The first test asks the class lists directly; the others go through
 * the node builders, which match `type` to a class and `args` to its constructor's parameters by
 * position. The sample classes exist twice, once for each builder, so the same name in the text
 * can lead to different types.
 */
using BT;

namespace Game.Tests;

public class ClassListTests : GameTest
{
    [Fact]
    public void Classes_with_kinds_are_made_by_number()
    {
        Assert.Equal(typeof(SampleBuff), ClassList<BuffBase>.Find(902)!.Make().GetType());
        Assert.IsType<StrongerSampleBuff>(ClassList<BuffBase>.Find(903)!.Make());
        // A number that no class has gives null and doesn't throw; the same holds for the trigger
        // type 99 below.
        Assert.Null(ClassList<BuffBase>.Find(904));
        Assert.IsType<ChapterTrigger_DoorSwitch>(ChapterTriggerBase.InstanceTriggerBase(ChapterTriggerType.DoorSwitch));
        Assert.IsType<ChapterCondition_Career>(ChapterConditionBase.InstanceConditionBase(ChapterConditionType.Career));
        Assert.Null(ChapterTriggerBase.InstanceTriggerBase((ChapterTriggerType)99));
    }

    [Fact]
    public void Trees_are_built_from_text_with_values_of_the_right_types()
    {
        const string text = """
            {"type": "SampleGroup", "childs": [
              {"type": "SampleAction", "args": [false, 1, 2, "one", [1, 2, 3], [4], 5, "too many"]},
              {"type": "Unknown", "childs": [{"type": "SampleAction"}]},
              {"type": "SampleAction", "childs": [{"type": "SampleAction"}]}]}
            """;

        var root = Assert.IsType<SampleGroup>(BTNodeBuilder.buildByJson(new JsonNode(Json.Deserialize(text))));

        // The arguments are converted to the types of the parameters: 1 becomes `Mode.Far`, 2 a
        // float and the list of three a vector. The eighth has no parameter and is ignored.
        var full = Assert.IsType<SampleAction>(root.childs[0]);
        Assert.Equal((false, SampleAction.Mode.Far, 2f, "one", new Vector3(1, 2, 3), 5),
            (full.isTrue, full.mode, full.range, full.title, full.place, full.Unseen));
        Assert.IsType<JsonList>(full.rest);
        // The unknown node is left out together with its child, so the third entry moves up to
        // index 1. Its missing arguments become false, `Near` and an empty text.
        var empty = Assert.IsType<SampleAction>(root.childs[1]);
        Assert.Equal((false, SampleAction.Mode.Near, ""), (empty.isTrue, empty.mode, empty.title));
        Assert.Equal(2, root.childs.Count);
        Assert.Contains("class not found:BT.Unknown", Assert.Single(LoggedErrors));
    }

    [Fact]
    public void A_node_is_saved_in_the_form_in_which_it_is_read()
    {
        var node = new SampleAction { mode = SampleAction.Mode.Far, title = "one" };
        var builder = new BTNodeBuilder();
        // Takes the arguments from the node's fields, which works for all but the last one.
        builder.setArgsByDataNode(node);

        // The last parameter has no field: the builder cannot know its value.
        Assert.StartsWith("arg error:", Assert.Throws<ArgumentException>(builder.save).Message);
        // Supplies the seventh value, which stands last in the saved list.
        builder.setArgs(7);
        // Position 4 is the title, the fourth argument, so positions count from 1 here.
        builder.changeArgs(4, "two");

        Assert.Equal("""{"type":"SampleAction","args":[true,1,0,"two",[0.0000, 0.0000, 0.0000],null,7]}""",
            Json.Serialize(builder.save()));
        // Building from the same arguments gives back the changed title and the value that was set
        // by hand.
        Assert.Equal(("two", 7), ((SampleAction)builder.build()) switch { var made => (made.title, made.Unseen) });
    }

    [Fact]
    public void Trees_of_copy_scenes_have_classes_of_their_own()
    {
        // This builder finds its own `SampleAction`, not the one that the tests above use for the
        // same name.
        var node = CopyScene.CopySceneNodeBuilder.buildByJson(
            new JsonNode(Json.Deserialize("""{"type": "SampleAction", "args": [3]}""")));

        Assert.Equal(0, Assert.IsType<CopyScene.SampleAction>(node).count);
    }
}
