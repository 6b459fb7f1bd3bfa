namespace GameBase.UtilsExt;

public static class ObjectHelper<T> where T : new()
{
    private static readonly Lazy<T> Shared = new(() => new T());

    /// <summary>The shared instance, made when first asked for.</summary>
    public static T Default => Shared.Value;
}
