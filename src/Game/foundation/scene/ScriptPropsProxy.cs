namespace GameBase.EngineExt;

/// <summary>
/// Names parts of a template, so that code finds them independently of the template's tree. A part that is missing or has another
/// type is null.
/// </summary>
public partial class ScriptPropsProxy : Component
{
    [Stored] public int propsCount;

    /// <summary>
    /// The name of the value at the same index of <see cref="propValues"/>; of equal names the first one counts.
    /// </summary>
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
