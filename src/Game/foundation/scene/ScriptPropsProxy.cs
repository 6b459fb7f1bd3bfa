namespace GameBase.EngineExt;

/// <summary>
/// Names parts of a template, so that code fetches them by name and the template's tree can change.
/// Whatever is missing, or not of the kind asked for, is null.
/// </summary>
public partial class ScriptPropsProxy : Component
{
    [Stored] public int propsCount;

    /// <summary>Names the value in the same place of <see cref="propValues"/>; of two equal names the first counts.</summary>
    [Stored] public List<string>? propNames = [];

    [Stored] public List<Destroyable>? propValues = [];

    public Destroyable? GetObject(string name)
    {
        var at = propNames?.IndexOf(name) ?? -1;
        return at >= 0 && at < propValues?.Count ? propValues[at].IfExists() : null;
    }

    public SceneObject? GetSceneObject(string name) => GetObject(name) as SceneObject;

    public SceneObject?[] GetSceneObjects(string[] names) => Array.ConvertAll(names, GetSceneObject);

    public Component? GetUIComponet(Type type, string name) => GetSceneObject(name)?.Get(type);

    public T? Get<T>(string name) where T : class => GetSceneObject(name)?.Get<T>();

    public T?[] GetAll<T>(string[] names) where T : class => Array.ConvertAll(names, Get<T>);
}
