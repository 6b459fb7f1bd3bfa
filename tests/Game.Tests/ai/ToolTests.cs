using BT;
using MORV.InputExt;

namespace Game.Tests.Ai;

/// <summary>What only tools use.</summary>
public sealed class ToolTests : AiTest
{
    private const string Open = "1111111111";

    /// <summary>The squares of a grid of ten by ten, from the lower left to the upper right corner.</summary>
    [Theory]
    [InlineData("1111111110", true)]
    [InlineData("1111111111", true)]
    [InlineData("0000000000", false)]
    public void A_search_finds_the_gap_in_a_wall(string wall, bool isFound)
    {
        string[] rows = [Open, Open, Open, Open, wall, Open, Open, Open, Open, Open];
        FillGrid(rows);

        var path = new AStarFindPath().FindPath(new Vector3(9.5f, 0, 0.5f), new Vector3(9.5f, 0, 9.5f));

        Assert.Equal(isFound, path is not null);
        if (path is null) return;
        Assert.Equal((9, 0), (path[0].x, path[0].y));
        Assert.All(path, node => Assert.Equal('1', rows[node.y][node.x]));
        Assert.All(path.Zip(path.Skip(1)), static step =>
            Assert.True(Math.Abs(step.First.x - step.Second.x) <= 1 && Math.Abs(step.First.y - step.Second.y) <= 1));
        Assert.InRange(path.Count, 8, 11);
    }

    [Fact]
    public void A_search_leaps_over_open_ground()
    {
        FillGrid([.. Enumerable.Repeat("4444444444", 10)]);

        // Two squares at once, until the goal is within 4 × 1.41 of one.
        var path = new AStarFindPath().FindPath(new Vector3(0.5f, 0, 0.5f), new Vector3(9.5f, 0, 0.5f))!;

        Assert.Equal([(0, 0), (2, 0), (4, 0)], path.Select(static n => (n.x, n.y)));
        Assert.Single(new AStarFindPath().FindPath(new Vector3(0.5f, 0, 0.5f), new Vector3(0.5f, 0, 0.6f))!);
        Assert.Null(new AStarFindPath().FindPath(new Vector3(-9, 0, 0), Vector3.Zero));
    }

    [Fact]
    public void A_debugger_follows_its_own_tree()
    {
        var (tree, other, leaf) = (new SequenceNode(), new SelectorNode(), new ActionIdle());
        tree.addChild(leaf);
        IBTNodeDebug? none = null;
        Assert.False(none.IsBreakPoint(leaf) || BTDebugHelper.HasDebugger);
        var debugger = new SimpleBTDebugger();
        debugger.SetDefault();
        BTDebugHelper.SetRoot(tree);
        debugger.ExtAddBreakPoint(leaf);
        Assert.True(BTDebugHelper.IsBreakPoint(leaf));

        debugger.ExtExecuteRootNodeBefore(other);
        debugger.ExtExecuteNodeBefore(other);
        Assert.Null(debugger.Context.Running);
        debugger.ExtExecuteRootNodeBefore(tree);
        debugger.ExtExecuteNodeBefore(tree);
        debugger.ExtExecuteNodeBefore(leaf);
        debugger.ExtExecuteNodeAfter(leaf, BTNode.State.FAIL);
        Assert.Equal((leaf, BTNode.State.FAIL), (debugger.Context.Running, debugger.Context.RunningState));
        Assert.Equal([tree], debugger.Levels);
    }

    [Fact]
    public void Fingers_belong_to_the_stick_on_which_they_began()
    {
        var heard = new List<string>();
        var sticks = new SceneObject("Sticks").Add<TouchManager>();
        sticks._LeftJoystickSceneObject = AddImage(ViewTree.MainUICanvas, "Left").Object;
        sticks._LeftJoystickSceneObject.Add<UiButton>();
        sticks._OnLeftTouch += touch => heard.Add($"{touch.Id} {touch.Phase}");
        StepFrames(2);

        Input.TouchAt(Middle, 4);
        StepFrames(1);
        Input.TouchAt(Middle + new Vector2(400, 0), 4);
        Input.TouchAt(new Vector2(1300, 700), 5);
        StepFrames(1);

        Assert.Equal(["4 Began", "4 Moved"], heard);
    }

    private static void FillGrid(string[] rows) => Scenes.currentScene!.aPathing!.DeSerialize(new JsonNode(Json.Deserialize($$"""
        {"scale": 1, "square": 1, "xLength": 10, "yLength": 10, "content": "{{string.Join("\\n", rows)}}"}
        """)));
}
