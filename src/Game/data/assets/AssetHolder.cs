namespace GameLoad;

/// <summary>
/// A manager with a single instance, which counts the assets that it holds. When the loader is replaced, the counts are no longer
/// valid, so the manager is replaced, too.
/// </summary>
public abstract class AssetHolder<T> where T : AssetHolder<T>, new()
{
    private static readonly bool resets = GameReset.Join(static () => instance = null);
    private static T? instance;
    private AssetManager? loader;

    public static T Instance =>
        instance is not null && instance.loader is not { IsDestroyed: true } ? instance : instance = new T();

    protected ResourceManager Assets
    {
        get
        {
            loader ??= ResourceManager.Instance.GetAssetManager();
            return ResourceManager.Instance;
        }
    }
}
