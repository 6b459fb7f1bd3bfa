namespace Engine;

/// <summary>A whole scene: the children of its root become the world's roots when it is loaded.</summary>
[Stored]
public sealed partial class SceneAsset : Asset
{
    [Stored] private Template? content;

    public SceneAsset() { }

    public SceneAsset(string name, Template content) => (Name, this.content) = (name, content);

    /// <summary>Null when it could not be read.</summary>
    public Template? Content => content.IfExists();
}
