/*
 * Finds friends within `range` and up to 5 above or below its owner, and sets the owner's valid
 * target on each. It fails without such a target or when the search reports nobody.
 */
namespace BT;

/// <summary>Gives its own target to all friends around.</summary>
public sealed class ActionAlarmAlly : ActionNode
{
    private const float HeightOfCall = 5;

    public float range;

    public void ActionAlarmAllyInit(float range) => this.range = range;

    public override State Excute(AICtrl agent)
    {
        if (agent.GetCurrValidTarget() is not { } target) return State.FAIL;
        var (self, friends) = (agent.Entity, ListHelper<EntityTargetData>.DefaultList);
        var any = EntityManager.Instance.GetEntityListInCircle(
            friends, self.gid, self.camp, self.position, 0, range, -HeightOfCall, HeightOfCall, EntityCampMask.Friend, -1);
        foreach (var friend in friends) friend.entity.SetValidTarget(target);
        // The list comes from a shared helper, so it isn't left holding entities.
        friends.Clear();
        return any ? State.SUCCESS : State.FAIL;
    }
}
