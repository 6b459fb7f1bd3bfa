namespace CopyScene;

/// <summary>Succeeds when a monster of the tree has at most so much HP, in percent.</summary>
public sealed class TargetHPNode : ConditionNode
{
    public int targetID;
    public int targetHP;

    public TargetHPNode() => tips = "目标血量";

    public void TargetHPNodeInit(int targetID, int targetHP) => (this.targetID, this.targetHP) = (targetID, targetHP);

    public override bool condition(CopySceneCtrl agent) => agent.GetEntityMonsterHP(targetID) <= targetHP;
}
