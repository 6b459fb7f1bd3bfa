/*
 * Runs an action on each array element in order; null arguments do nothing.
 */
namespace GameBase.UtilsExt;

public static class CollectionExtensions
{
    public static void ForEach<T>(this T[]? array, Action<T>? action)
    {
        if (array is null || action is null) return;
        foreach (var element in array) action(element);
    }
}
