/*
 * Met while the owner executes a skill; nothing is remembered between checks.
 */
namespace BT;

public sealed class ConUsingSkill : ConditionNode
{
    public void ConUsingSkillInit(bool isTrue) => this.isTrue = isTrue;

    protected override bool IsMet(AICtrl agent) => agent.Entity.IsSkillExecuting();
}
