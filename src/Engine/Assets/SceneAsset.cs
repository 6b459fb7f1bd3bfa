namespace Engine;

/// <summary>A whole scene. When it is loaded, the children of its root become root objects of the world.</summary>
[Stored]
public sealed partial class SceneAsset : Asset
{
    [Stored] private Template? content;

    public SceneAsset() { }

    public SceneAsset(string name, Template content) => (Name, this.content) = (name, content);

    /// <summary>Null if the content couldn't be read.</summary>
    public Template? Content => content.IfExists();
}
