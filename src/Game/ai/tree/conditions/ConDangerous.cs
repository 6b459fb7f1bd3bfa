/*
 * Asks WarningManager about the owner's position and radius, and is met when the zone's ID differs
 * from the last one met: 7, 7, 9 give true, false, true.
 */
namespace BT;

/// <summary>Whether a new warning zone has opened under its owner.</summary>
public sealed class ConDangerous : ConditionNode
{
    private int dangerIDs;

    public ConDangerous() => tips = "条件节点:危险判断";

    public void ConDangerousInit(bool isTrue) => this.isTrue = isTrue;

    public override void Renew()
    {
        base.Renew();
        dangerIDs = 0;
    }

    protected override bool IsMet(AICtrl agent)
    {
        var id = WarningManager.IsWarning(agent.Entity.position, agent.Entity.radius);
        // An ID of 0 leaves dangerIDs unchanged, so 7, 0, 7 is met only the first time.
        if (id == 0 || id == dangerIDs) return false;
        dangerIDs = id;
        return true;
    }
}
