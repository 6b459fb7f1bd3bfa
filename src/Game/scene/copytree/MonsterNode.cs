/*
 * Asks CopySceneCtrl for a monster at the first execute and finishes at once, without waiting for
 * its death.
 */
namespace CopyScene;

/// <summary>Creates one monster, once.</summary>
public sealed class MonsterNode : ActionNode
{
    public int targetID;
    /// <summary>
    /// The key under which CopySceneCtrl keeps the monster; RootCountNode and TargetHPNode look it
    /// up by this number.
    /// </summary>
    public int nodeID;
    public string position = "";

    private EntityMonster? monster;

    public MonsterNode() => tips = "刷怪";

    public void MonsterNodeInit(int targetID, int nodeID, string position) =>
        (this.targetID, this.nodeID, this.position) = (targetID, nodeID, position);

    public override void execute(CopySceneCtrl agent)
    {
        // The field outlives a reset, so later runs create no second monster; a null result is
        // tried again next time.
        monster ??= agent.CreateEntityMonster(targetID, nodeID, position);
        finish(agent, State.FINISH);
    }
}
