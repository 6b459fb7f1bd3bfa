namespace GameBase.UtilsExt;

/// <summary>The classes derived from a class with <see cref="ListedAttribute"/>, found by number or name.</summary>
public static class ClassList<T> where T : class
{
    private static readonly Dictionary<int, ListedClass<T>> byKind = [];
    private static readonly Dictionary<string, ListedClass<T>> byName = [];
    private static volatile Func<ListedClass<T>[]>? waiting;

    /// <summary>
    /// Called by each assembly when it is loaded. The list is read at the first search, so that no class is initialized before.
    /// </summary>
    public static void Join(Func<ListedClass<T>[]> classes) => waiting += classes;

    /// <summary>The first class that has the number.</summary>
    public static ListedClass<T>? Find(int kind)
    {
        Read();
        return byKind.GetValueOrDefault(kind);
    }

    /// <param name="fullName">With the namespace.</param>
    public static ListedClass<T>? Find(string fullName)
    {
        Read();
        return byName.GetValueOrDefault(fullName);
    }

    private static void Read()
    {
        if (waiting is null) return;
        // A lock, since skills are read on a worker thread.
        lock (byName)
        {
            foreach (var classes in Delegate.EnumerateInvocationList(waiting))
            {
                foreach (var one in classes())
                {
                    byName.Add(one.Type.FullName!, one);
                    foreach (var kind in one.Kinds) byKind.TryAdd(kind, one);
                }
            }
            waiting = null;
        }
    }
}
