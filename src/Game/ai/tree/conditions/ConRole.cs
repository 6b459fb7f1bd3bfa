/*
 * Met when the owner's entityType is Role; the separate type Player does not count.
 */
namespace BT;

public sealed class ConRole : ConditionNode
{
    public ConRole() => tips = "条件节点:主角判断";

    public void ConRoleInit(bool isTrue) => this.isTrue = isTrue;

    protected override bool IsMet(AICtrl agent) => agent.Entity.entityType == EntityType.Role;
}
