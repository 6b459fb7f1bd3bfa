namespace GameBase.UtilsExt;

public static class ObjectHelper<T> where T : new()
{
    private static readonly Lazy<T> Shared = new(() => new T());

    /// <summary>The shared instance, created at the first use.</summary>
    public static T Default => Shared.Value;
}
