/*
 * Offers scripts static members whose types need converting on the way in or out: nullable values,
 * nested arrays, lists, a dictionary, delegates that take delegates, and ref and out parameters.
 */
using System.Numerics;

namespace Engine.Tests;

/// <summary>Has members whose types have no simple equivalent in scripts.</summary>
[ForScripts]
public static class Satchel
{
    public delegate int[] Sorter(List<int> numbers, Mood? mood);

    public static Mood? Mood { get; set; }

    public static Vector3? Place { get; set; }

    public static float? Weight;

    /// <summary>
    /// Initializing this class also puts the counters made here and in Owners into Counter.Made.
    /// </summary>
    public static readonly Dictionary<string, Counter> Pockets = new() { ["left"] = new Counter(8) };

    public static string[] Names = ["a", "b"];

    public static int[][] Rows { get; } = [[1, 2], [3, 4]];

    public static Counter[] Owners { get; } = [new(2)];

    public static Sorter? Sort { get; set; }

    public static Action<Action<int>>? Asked { get; set; }

    public static Func<int[], float?>? Judge { get; set; }

    /// <summary>
    /// Rows [[1, 2], [3, 4]] with names [["a"], ["b", "c"]] give "3|712": the sums are joined by a
    /// bar, the counts follow without one. Null names add nothing.
    /// </summary>
    public static string Sizes(int[][] rows, IReadOnlyList<List<string>>? names = null) =>
        string.Join('|', rows.Select(static row => row.Sum())) + string.Concat(names?.Select(static n => n.Count) ?? []);

    /// <summary>
    /// A null element stays null, since the multiplication is lifted.
    /// </summary>
    public static int?[] Doubled(IEnumerable<int?> numbers) => [.. numbers.Select(static n => n * 2)];

    public static Counter? Heaviest(params Counter[] counters) => counters.MaxBy(static c => c.Value);

    public static string Pick(int? number) => $"number {number}";

    public static string Pick(string text) => $"text {text}";

    /// <summary>
    /// In an expression here, Mood alone means the property, so the enum is named through its
    /// namespace.
    /// </summary>
    public static string Pick(List<Counter> counters, Mood mood = Tests.Mood.Merry) => $"{counters.Count} {mood}";

    /// <summary>
    /// From level 8, raising by 3 stores 11, says "now 11" and returns true; exactly 10 still
    /// returns false.
    /// </summary>
    public static bool Raise(ref int level, int by, out string said)
    {
        level += by;
        said = $"now {level}";
        return level > 10;
    }

    /// <summary>
    /// Changes the list that it is given and returns nothing, so the caller sees the result only in
    /// that list: [1, 2, 3] becomes [1, 2].
    /// </summary>
    public static void Shorten([ChangedForScripts] List<int> numbers) => numbers.RemoveAll(static n => n > 2);
}
