namespace GameBase.UtilsExt;

/// <summary>
/// A temporary list for each element type, so that queries of the fight allocate nothing. Only for the main thread: take, fill,
/// use and empty it within one method, without passing it to code that may take it, too.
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
