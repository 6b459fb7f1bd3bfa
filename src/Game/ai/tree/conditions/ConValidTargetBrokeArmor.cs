namespace BT;

/// <summary>Whether the target's armor is broken now, or was broken at any time.</summary>
public sealed class ConValidTargetBrokeArmor : ConditionNode
{
    public bool isRealtime;

    public void ConValidTargetBrokeArmorInit(bool isTrue, bool isRealtime) =>
        (this.isTrue, this.isRealtime) = (isTrue, isRealtime);

    protected override bool IsMet(AICtrl agent) => agent.GetCurrValidTarget() is { } target
        && (isRealtime ? target is { Armor: <= 0, MaxArmor: > 0 } : target.GetBTBlackBoard() is { BeBrokeArmor: true });
}
