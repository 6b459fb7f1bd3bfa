namespace CopyScene;

/// <summary>A monster of the tree has so much HP at most, in percent.</summary>
public sealed class TargetHPNode : ConditionNode
{
    public int targetID;
    public int targetHP;

    public TargetHPNode() => tips = "目标血量";

    public void TargetHPNodeInit(int targetID, int targetHP) => (this.targetID, this.targetHP) = (targetID, targetHP);

    public override bool condition(CopySceneCtrl agent) => agent.GetEntityMonsterHP(targetID) <= targetHP;
}
