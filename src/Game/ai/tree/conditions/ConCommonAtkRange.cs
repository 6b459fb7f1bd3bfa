namespace BT;

/// <summary>Whether there is a skill that can be used now.</summary>
public sealed class ConCommonAtkRange : ConditionNode
{
    public ConCommonAtkRange() => tips = "条件节点:通用攻击范围";

    public void ConCommonAtkRangeInit(bool isTrue) => this.isTrue = isTrue;

    protected override bool IsMet(AICtrl agent) => agent.GetUseSkill() != 0;
}
