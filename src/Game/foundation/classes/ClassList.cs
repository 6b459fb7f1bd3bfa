namespace GameBase.UtilsExt;

/// <summary>The classes below a <see cref="ListedAttribute">listed</see> one, found by number or by name.</summary>
public static class ClassList<T> where T : class
{
    private static readonly Dictionary<int, ListedClass<T>> byKind = [];
    private static readonly Dictionary<string, ListedClass<T>> byName = [];
    private static volatile Func<ListedClass<T>[]>? waiting;

    /// <summary>Called for each assembly when it is loaded. The classes themselves are touched when the first one is looked for.</summary>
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
        // Skills are read on a worker thread.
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
