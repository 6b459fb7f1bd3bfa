namespace GameLoad;

/// <summary>
/// A manager of which there is one, with an account of what it holds of the loader's assets. A loader that starts anew knows
/// nothing of that account, so a new manager comes with it.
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
