namespace CopyScene;

/// <summary>Succeeds while the player stands in a box, which is created at the first check.</summary>
public sealed class BoxColliderNode : ConditionNode
{
    public string attr = "";

    private SceneObject? box;

    public BoxColliderNode() => tips = "碰撞检测";

    public void BoxColliderNodeInit(string attr) => this.attr = attr;

    public override bool condition(CopySceneCtrl agent)
    {
        box ??= agent.CreateTrapBoxCollider(attr);
        return agent.inTrapBox == box;
    }
}
