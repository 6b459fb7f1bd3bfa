namespace BT;

/// <summary>Lets all of its kind see everywhere. It fails, so that the tree goes on to something else.</summary>
public sealed class ActionAddSeekRange : ActionNode
{
    public ActionAddSeekRange() => tips = "启动同类寻敌半径无限大";

    public void ActionAddSeekRangeInit() { }

    public override State Excute(AICtrl agent)
    {
        ScenesManager.Instance.currentScene?.BlackBoard.ActiveAlly(agent.Entity.charId, agent.Entity.gid);
        return State.FAIL;
    }
}
