namespace BT;

/// <summary>Whether no enemy is in the owner's sight; if so, the owner stops.</summary>
public sealed class ConSeekRange : ConditionNode
{
    public ConSeekRange() => tips = "条件节点:寻敌范围外";

    public void ConSeekRangeInit(bool isTrue) => this.isTrue = isTrue;

    protected override bool IsMet(AICtrl agent)
    {
        var self = agent.Entity;
        // The range is cut to whole units.
        var range = self.SeekRange / (int)Constants.UnitOfDistance;
        if (EntityManager.Instance.GetNearestEntity(out _, self.position, self.gid, self.camp, range, EntityCampMask.Enemy, -1))
            return false;
        self.StopMove();
        self.StopPath();
        return true;
    }
}
