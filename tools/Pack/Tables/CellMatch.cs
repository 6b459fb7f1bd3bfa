using System.Globalization;

namespace Pack.Tables;

/// <summary>Finds out which cells a line lacks, or which are too many, by comparing it with a correct line.</summary>
internal static class CellMatch
{
    private const double Emptiness = 2, OtherCount = 3, OtherKind = 6;

    /// <summary>
    /// Finds the place of each cell of the shorter line in the longer one, in the same order, with the greatest possible
    /// similarity. The first cells always match: a row's key is hardly ever forgotten.
    /// </summary>
    public static int[] Match(string[] shorter, string[] longer)
    {
        var spare = longer.Length - shorter.Length;
        var least = new double[shorter.Length + 1, longer.Length + 1];
        for (var i = 1; i <= shorter.Length; i++)
            for (var j = i; j <= i + spare; j++)
            {
                least[i, j] = least[i - 1, j - 1] + Difference(shorter[i - 1], longer[j - 1]);
                if (j > i && i > 1) least[i, j] = Math.Min(least[i, j], least[i, j - 1]);
                else if (j > i) least[i, j] = least[i, j - 1];
            }
        var places = new int[shorter.Length];
        for (var (i, j) = (shorter.Length, longer.Length); i > 0; j--)
            if (j == i || least[i, j] < least[i, j - 1]) places[--i] = j - 1;
        return places;
    }

    private static double Difference(string a, string b)
    {
        if (a == b) return 0;
        if (a == "-" || b == "-") return Emptiness;
        var (parts, others) = (a.Split(';'), b.Split(';'));
        if (parts.Length != others.Length) return OtherCount;
        return (TryNumber(parts[0], out var x), TryNumber(others[0], out var y)) switch
        {
            (true, true) => Math.Min(Math.Abs(Math.Log((1 + Math.Abs(x)) / (1 + Math.Abs(y)))), OtherCount),
            (false, false) => 1,
            _ => OtherKind,
        };
    }

    private static bool TryNumber(string text, out double number) =>
        double.TryParse(text, CultureInfo.InvariantCulture, out number);
}
