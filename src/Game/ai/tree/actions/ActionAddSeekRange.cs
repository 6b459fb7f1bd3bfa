namespace BT;

/// <summary>
/// Extends the sight of all entities of its owner's kind to the whole scene. It fails, so that the tree goes on to another node.
/// </summary>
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
