namespace BT;

/// <summary>Makes its owner roll. It fails, so that the tree goes on to another node.</summary>
public sealed class ActionDodgeDangerous : ActionNode
{
    private const int RollSlot = 5;

    public ActionDodgeDangerous() => tips = "翻滚躲避危险";

    public override State Excute(AICtrl agent)
    {
        var roll = agent.Entity.GetSkillIdFromPos(RollSlot);
        if (roll != 0) agent.Entity.UseSkill(roll, 1, 0, null, false);
        return State.FAIL;
    }
}
