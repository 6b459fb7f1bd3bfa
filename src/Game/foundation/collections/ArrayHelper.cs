namespace GameBase.UtilsExt;

public static class ArrayHelper<T>
{
    /// <summary>The shared empty array.</summary>
    public static readonly T[] Empty = [];
}
