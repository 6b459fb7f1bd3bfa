namespace Engine;

/// <summary>A stored object tree, kept to be copied into the world.</summary>
public sealed class Template(SceneObject root) : Asset
{
    public SceneObject Root { get; } = root;

    public SceneObject Copy(SceneObject? parent = null) => Root.Copy(parent);

    protected override void Release() => Root.Destroy();
}
