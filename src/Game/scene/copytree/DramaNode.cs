namespace CopyScene;

/// <summary>Records that its story was due.</summary>
public sealed class DramaNode : ActionNode
{
    public int targetID;
    public bool played;

    public DramaNode() => tips = "剧情";

    /// <summary>Texts give it nothing: they look for an operation of the class's own name.</summary>
    public void MonsterNodeInit(int targetID) => this.targetID = targetID;

    public override void execute(CopySceneCtrl agent)
    {
        played = true;
        finish(agent, State.FINISH);
    }
}
