/*
 * Tests three separate tools: the path search on a grid, the debugger for behaviour trees and the
 * joystick touches. The search tests fill the current scene's grid through FillGrid before they
 * search. The debugger test calls the hooks by hand in the order in which a running tree would,
 * and the touch test feeds fingers to Input between frames.
 */
using BT;
using MORV.InputExt;

namespace Game.Tests.Ai;

/// <summary>Classes that no other code of the client uses.</summary>
public sealed class ToolTests : AiTest
{
    private const string Open = "1111111111";

    /// <summary>The wall is a row in a grid of ten by ten squares; 0 can't be walked.</summary>
    [Theory]
    [InlineData("1111111110", true)]
    [InlineData("1111111111", true)]
    [InlineData("0000000000", false)]
    public void A_search_finds_the_gap_in_a_wall(string wall, bool isFound)
    {
        // The wall is the row y = 4. With "1111111110" the square (9, 4) is blocked, so the
        // straight way along x = 9 is closed and the path has to step aside.
        string[] rows = [Open, Open, Open, Open, wall, Open, Open, Open, Open, Open];
        FillGrid(rows);

        var path = new AStarFindPath().FindPath(new Vector3(9.5f, 0, 0.5f), new Vector3(9.5f, 0, 9.5f));

        Assert.Equal(isFound, path is not null);
        if (path is null) return;
        Assert.Equal((9, 0), (path[0].x, path[0].y));
        Assert.All(path, node => Assert.Equal('1', rows[node.y][node.x]));
        // Neighbouring nodes may differ by one square in x and y, diagonals included, so the path
        // can't jump over the wall.
        Assert.All(path.Zip(path.Skip(1)), static step =>
            Assert.True(Math.Abs(step.First.x - step.Second.x) <= 1 && Math.Abs(step.First.y - step.Second.y) <= 1));
        Assert.InRange(path.Count, 8, 11);
    }

    [Fact]
    public void A_search_takes_larger_steps_over_open_ground()
    {
        FillGrid([.. Enumerable.Repeat("4444444444", 10)]);

        // The search steps two squares at a time, and ends within 4 × 1.41 squares of the goal.
        var path = new AStarFindPath().FindPath(new Vector3(0.5f, 0, 0.5f), new Vector3(9.5f, 0, 0.5f))!;

        // From (4, 0) the goal at x = 9 is 5 squares away, which is within 5.64; from (2, 0) it is
        // still 7.
        Assert.Equal([(0, 0), (2, 0), (4, 0)], path.Select(static n => (n.x, n.y)));
        // Start and goal in one square give a path of one node, and a start outside the grid gives
        // none.
        Assert.Single(new AStarFindPath().FindPath(new Vector3(0.5f, 0, 0.5f), new Vector3(0.5f, 0, 0.6f))!);
        Assert.Null(new AStarFindPath().FindPath(new Vector3(-9, 0, 0), Vector3.Zero));
    }

    [Fact]
    public void A_debugger_follows_only_its_own_tree()
    {
        var (tree, other, leaf) = (new SequenceNode(), new SelectorNode(), new ActionIdle());
        tree.addChild(leaf);
        IBTNodeDebug? none = null;
        // The extension method accepts null and answers false.
        Assert.False(none.IsBreakPoint(leaf) || BTDebugHelper.HasDebugger);
        var debugger = new SimpleBTDebugger();
        debugger.SetDefault();
        BTDebugHelper.SetRoot(tree);
        debugger.ExtAddBreakPoint(leaf);
        Assert.True(BTDebugHelper.IsBreakPoint(leaf));

        // The debugger's root is `tree`, so running another tree leaves its context empty.
        debugger.ExtExecuteRootNodeBefore(other);
        debugger.ExtExecuteNodeBefore(other);
        Assert.Null(debugger.Context.Running);
        debugger.ExtExecuteRootNodeBefore(tree);
        debugger.ExtExecuteNodeBefore(tree);
        debugger.ExtExecuteNodeBefore(leaf);
        debugger.ExtExecuteNodeAfter(leaf, BTNode.State.FAIL);
        Assert.Equal((leaf, BTNode.State.FAIL), (debugger.Context.Running, debugger.Context.RunningState));
        // The leaf has ended and is no longer among the levels, though it remains the last node in
        // the context.
        Assert.Equal([tree], debugger.Levels);
    }

    [Fact]
    public void A_finger_belongs_to_the_joystick_on_which_it_began()
    {
        var touches = new List<string>();
        var manager = new SceneObject("Sticks").Add<TouchManager>();
        manager._LeftJoystickSceneObject = AddImage(ViewTree.MainUICanvas, "Left").Object;
        manager._LeftJoystickSceneObject.Add<UiButton>();
        manager._OnLeftTouch += touch => touches.Add($"{touch.Id} {touch.Phase}");
        StepFrames(2);

        Input.TouchAt(Middle, 4);
        StepFrames(1);
        // Finger 4 is far from the stick now but still counts, because it began there. Finger 5
        // begins elsewhere and is ignored.
        Input.TouchAt(Middle + new Vector2(400, 0), 4);
        Input.TouchAt(new Vector2(1300, 700), 5);
        StepFrames(1);

        Assert.Equal(["4 Began", "4 Moved"], touches);
    }

    /// <summary>
    /// The rows are joined by a backslash and an n, which the JSON parser turns into a line break.
    /// </summary>
    private static void FillGrid(string[] rows) => Scenes.currentScene!.aPathing!.DeSerialize(new JsonNode(Json.Deserialize($$"""
        {"scale": 1, "square": 1, "xLength": 10, "yLength": 10, "content": "{{string.Join("\\n", rows)}}"}
        """)));
}
