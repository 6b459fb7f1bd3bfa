namespace GameCore.PoolExt;

/// <summary>The pools for objects of the engine.</summary>
public static class EngineObjectPool
{
    private static SceneObject? root;

    /// <summary>The hidden parent of objects that wait in pools. It survives scene changes.</summary>
    public static SceneObject Root =>
        root.IfExists() ?? (root = new SceneObject("_GoPool") { Active = false, SurvivesSceneChange = true });

    public static void Register()
    {
        Pool.Instance.Register(typeof(SceneObject), new SceneObjectPool());
        Pool.Instance.Register(typeof(Material), new MaterialPool());
    }
}
