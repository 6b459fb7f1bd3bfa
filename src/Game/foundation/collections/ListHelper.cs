namespace GameBase.UtilsExt;

/// <summary>
/// One scratch list for each element type, so that the fight's queries allocate nothing. Main thread only: take it, fill it,
/// use it and empty it within one call, and never hand it to code that may take it too.
/// </summary>
public sealed class ListHelper<T>(int capacity = 32)
{
    private static ListHelper<T>? shared;

    private readonly List<T> _Inner = new(capacity);

    public static ListHelper<T> Default => shared ??= new ListHelper<T>();

    public static List<T> DefaultList => Default._Inner;

    public List<T> Get() => _Inner;

    public void Release() => _Inner.Clear();
}
