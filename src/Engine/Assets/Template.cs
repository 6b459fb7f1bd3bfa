namespace Engine;

/// <summary>A stored object tree, from which copies are added to the world.</summary>
[ForScripts]
public sealed class Template : Asset, IStored
{
    private SceneObject? root;

    public Template() { }

    public Template(SceneObject root) => this.root = root.IsStored ? root : root.CopyStored();

    /// <summary>Never part of the world; changes to it affect later copies.</summary>
    public SceneObject Root => root ?? throw new InvalidOperationException($"The template \"{Name}\" is empty.");

    public SceneObject Copy(SceneObject? parent = null) => Root.Copy(parent);

    public void VisitStored(StoredVisitor fields) => StoredTree.Visit(fields, ref root);

    protected override void Release()
    {
        root?.Destroy();
        root = null;
    }
}
