namespace Engine;

/// <summary>
/// Loads scenes by name from the open bundles. Loading one clears the world but for what survives scene changes.
/// </summary>
public static class Scenes
{
    private static int loads;

    /// <summary>The scene last loaded; empty before the first.</summary>
    public static string Current { get; private set; } = "";

    /// <summary>Raised when a scene's objects stand, before their first frame.</summary>
    public static event Action<string>? Entered;

    /// <summary>Replaces the scene inside the call; false with an error line when no open bundle holds it.</summary>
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
        // A component may have loaded another scene meanwhile, which was told of then.
        if (load == loads) Listeners.Call(Entered, name);
        return true;
    }

    /// <summary>Replaces the scene in a later frame.</summary>
    public static SceneLoading LoadInBackground(string name) => new(name);

    /// <summary>Forgets the scene's objects, if it is the current one.</summary>
    public static void Unload(string name)
    {
        if (Current != name) return;
        World.ClearScene();
        Current = "";
    }

    /// <summary>What the open bundles hold of a scene, read now if need be.</summary>
    internal static Template? Find(string name) => Bundle.FindOpen<SceneAsset>(name)?.Content;

    internal static void Reset() => Current = "";
}
