namespace BT;

/// <summary>Whether the fight has lasted, or will still last, at least so many seconds.</summary>
public sealed class ConCheckFightTime : ConditionNode
{
    public Mode CheckMode;
    public float CheckTime;

    public enum Mode
    {
        Pass,
        Surplus,
    }

    public void ConCheckFightTimeInit(bool isTrue, Mode CheckMode, float CheckTime) =>
        (this.isTrue, this.CheckMode, this.CheckTime) = (isTrue, CheckMode, CheckTime);

    protected override bool IsMet(AICtrl agent) => CheckMode switch
    {
        Mode.Pass => FightManager.Instance.PassTime >= CheckTime,
        Mode.Surplus => FightManager.Instance.SurplusTime >= CheckTime,
        _ => false,
    };
}
