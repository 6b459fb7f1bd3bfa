namespace DAruviva;

/// <summary>Holds a story's nodes for tools that draw them.</summary>
public sealed class DrawNode : Component
{
    public MCNodeInfo? info;
    public List<MCNode> nodes = [];
    public SceneObject? root;

    protected override void OnEnable()
    {
        if (info is not null) nodes = info.nodes;
    }
}
