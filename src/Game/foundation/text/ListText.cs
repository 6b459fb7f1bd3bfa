/*
 * Splits a table cell at a separator and parses each part with the invariant culture, keeping
 * positions: "1;x;3" gives 1, 0 and 3.
 */
using System.Globalization;

namespace GameBase.UtilsExt;

/// <summary>Lists in design tables, "1;2.5;3". Invalid numbers count as 0.</summary>
public static class ListText
{
    /// <summary>
    /// An empty text gives one 0, not an empty array.
    /// </summary>
    public static int[] Ints(string text, char separator = ';') => Array.ConvertAll(text.Split(separator), static part =>
        int.TryParse(part, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : 0);

    public static float[] Floats(string text, char separator = ';') => Array.ConvertAll(text.Split(separator), static part =>
        float.TryParse(part, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : 0);
}
