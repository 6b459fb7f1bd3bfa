namespace Client;

/// <summary>The lists of records in messages.</summary>
public static class RecordLists
{
    /// <summary>The records that are there: the server may leave out any of them, or the whole list.</summary>
    public static T[] WithoutGaps<T>(this T?[]? records) where T : class, IWireObject
    {
        if (records is null) return [];
        if (records.Contains(null)) return [.. records.OfType<T>()];
        return records!;
    }
}
