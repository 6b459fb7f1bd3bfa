using System.Globalization;

/// <summary>
/// Sorts objects by members that are given by name; the first different one decides. "!" before a name sorts in descending order,
/// except for texts. Only for the main thread, and one sort at a time.
/// </summary>
public static class SortUtil
{
    private static string[] _args = [];

    /// <summary>Sorts the list in place; the order of equal objects may change.</summary>
    public static List<T>? Sort<T>(List<T>? list, string[]? keys) where T : class
    {
        if (list is null || list.Count == 0 || keys is null || keys.Length == 0) return list;
        _args = keys;
        list.Sort(Sort);
        return list;
    }

    /// <summary>A sorted copy of the array.</summary>
    public static T[]? Sort<T>(T[]? array, string[]? keys) where T : class => Sort(array?.ToList(), keys)?.ToArray();

    /// <summary>Compares two objects by the keys of the running sort.</summary>
    public static int Sort<T>(T a, T b) where T : class
    {
        foreach (var key in _args)
            if (Sort(a, b, key) is not 0 and var order) return order;
        return 0;
    }

    public static int Sort<T>(T a, T b, string key) where T : class
    {
        var descending = key.Contains('!');
        var member = descending ? key[1..] : key;
        return (ValueOf(a, member), ValueOf(b, member)) switch
        {
            (bool x, bool y) => Sort(x ? 1 : 0, y ? 1 : 0, descending),
            (int x, int y) => Sort(x, y, descending),
            (Enum x, Enum y) => Sort(NumberOf(x), NumberOf(y), descending),
            (string x, var y) => string.Compare(x, y as string, StringComparison.CurrentCulture),
            _ => 0,
        };
    }

    public static int Sort(int x, int y, bool descending) => descending ? y.CompareTo(x) : x.CompareTo(y);

    private static int NumberOf(Enum value) => ((IConvertible)value).ToInt32(CultureInfo.InvariantCulture);

    private static object? ValueOf(object target, string member)
    {
        var type = target.GetType();
        if (type.GetField(member) is { } field) return field.GetValue(target);
        if (type.GetProperty(member) is { } property) return property.GetValue(target);
        throw new MissingMemberException(type.Name, member);
    }
}
