namespace CopyScene;

/// <summary>
/// Succeeds when at most so many of the named monsters are left; a monster that has not appeared yet counts as left.
/// </summary>
public sealed class RootCountNode : ConditionNode
{
    /// <summary>The numbers of the monsters' nodes, "3|4|5".</summary>
    public string listStr = "";
    public int targetListCount;

    private int[] nodes = [];

    public RootCountNode() => tips = "某堆怪的剩余数量";

    public void RootCountNodeInit(string listStr, int targetListCount)
    {
        (this.listStr, this.targetListCount) = (listStr, targetListCount);
        nodes = ListText.Ints(listStr, '|');
    }

    public override bool condition(CopySceneCtrl agent) =>
        nodes.Count(node => !agent.CheckEntityMonsterDead(node)) <= targetListCount;
}
