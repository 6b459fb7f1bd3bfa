/*
 * Looks up rows of one table by fixed numbers and turns their text into typed values, with a
 * default where the text is missing or unreadable.
 */
using System.Globalization;

namespace GameData;

/// <summary>Values from the table of miscellaneous parameters, read at the first use.</summary>
public static class MiscConfig
{
    private const int ComboTimeRow = 1;
    private const int CorpseColorRow = 3;

    /// <summary>
    /// Must stay above the properties: static initializers run in textual order, and theirs read
    /// this table.
    /// </summary>
    private static readonly ConfigSerCsv<ConfigSerDataMiscConfig> Table = new(ConfigTabName.MISC, true);

    /// <summary>Seconds.</summary>
    public static float ComboTime { get; } =
        int.TryParse(Parameter(ComboTimeRow), CultureInfo.InvariantCulture, out var time) ? time / Constants.UnitOfTime : 3;

    public static Color CorpseColor { get; } = Color.TryParse(Parameter(CorpseColorRow), out var color) ? color : Color.White;

    private static string? Parameter(int row) => Table[row]?.Parameter;
}
