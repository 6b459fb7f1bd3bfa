namespace GameData;

/// <summary>The one empty array of an element type.</summary>
public static class ShardArray<T>
{
    public static readonly T[] Empty = [];
}
