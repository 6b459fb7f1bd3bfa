using System.Collections.Concurrent;

namespace GameData;

/// <summary>Lists that were read from cells, by the cell's text, so that equal cells share a list.</summary>
public static class ContentCache<T>
{
    public static readonly ConcurrentDictionary<string, T[]> Cache = [];
}
