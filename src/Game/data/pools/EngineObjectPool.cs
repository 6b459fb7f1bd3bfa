namespace GameCore.PoolExt;

/// <summary>The pools for what the engine makes.</summary>
public static class EngineObjectPool
{
    private static SceneObject? root;

    /// <summary>Hides what waits in pools, through scene changes too.</summary>
    public static SceneObject Root => root.IfExists() ?? (root = new SceneObject("_GoPool") { Active = false, SurvivesSceneChange = true });

    public static void Register()
    {
        Pool.Instance.Register(typeof(SceneObject), new SceneObjectPool());
        Pool.Instance.Register(typeof(Material), new MaterialPool());
    }
}
