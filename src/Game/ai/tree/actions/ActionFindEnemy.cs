namespace BT;

/// <summary>Approaches an enemy; fails if there is none, or none that must be approached.</summary>
public sealed class ActionFindEnemy : FrameNode
{
    public ActionFindEnemy() => (tips, frame) = ("索敌", 10);

    public void ActionFindEnemyInit(int frame) => this.frame = frame;

    public override State Excute(AICtrl agent)
    {
        var isOnItsWay = agent.FindEnemyRealTime();
        return CountStep() ? State.SUCCESS : isOnItsWay ? State.RUNNING : State.FAIL;
    }
}
