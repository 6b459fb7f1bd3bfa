namespace Engine;

/// <summary>
/// Loads scenes by name from the open bundles. Loading a scene removes all objects that don't survive scene changes.
/// </summary>
public static class Scenes
{
    private static int loads;

    /// <summary>The scene that was loaded last; empty before the first one.</summary>
    public static string Current { get; private set; } = "";

    /// <summary>Raised when a scene's objects are created, before their first frame.</summary>
    public static event Action<string>? Entered;

    /// <summary>Replaces the scene before the call returns; false if no open bundle has it, which is logged.</summary>
    public static bool Load(string name)
    {
        if (Find(name) is not { } content)
        {
            EngineLog.Error($"There is no scene \"{name}\" in the open bundles.");
            return false;
        }
        var load = ++loads;
        World.ClearScene();
        Current = name;
        SceneObject.CopyAll(content.Root.Children, null, stored: false);
        // A component may have loaded another scene, for which the event was raised then.
        if (load == loads) Listeners.Call(Entered, name);
        return true;
    }

    /// <summary>Replaces the scene in a later frame.</summary>
    public static SceneLoading LoadInBackground(string name) => new(name);

    /// <summary>Removes the scene's objects, if it is the current one.</summary>
    public static void Unload(string name)
    {
        if (Current != name) return;
        World.ClearScene();
        Current = "";
    }

    /// <summary>The content of a scene in the open bundles, read if necessary.</summary>
    internal static Template? Find(string name) => Bundle.FindOpen<SceneAsset>(name)?.Content;

    internal static void Reset() => Current = "";
}
