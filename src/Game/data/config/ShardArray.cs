namespace GameData;

/// <summary>A shared empty array for each element type.</summary>
public static class ShardArray<T>
{
    public static readonly T[] Empty = [];
}
