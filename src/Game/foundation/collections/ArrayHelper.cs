namespace GameBase.UtilsExt;

public static class ArrayHelper<T>
{
    /// <summary>The shared array without elements.</summary>
    public static readonly T[] Empty = [];
}
