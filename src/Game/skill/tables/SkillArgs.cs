/*
 * Turns cell texts into typed arguments in steps: `Cells` drops absent input, `Pieces` splits off
 * the section, and `Sections` or `Groups` builds the records through the reader that each public
 * method passes. `Sections` makes one argument per cell, `Groups` an array of them. `Compute` and
 * `Summon` have their own formats without sections. A number that can't be parsed throws and stops
 * the reading.
 */
using System.Globalization;

namespace MORV.EntityExt;

/// <summary>
/// Parses the cells of a skill's level, like "2#4,-1,3,1,500": a section, then numbers; "_" separates several entries of one
/// section. Cells with too few parts are left out; a damage or buff with two or three numbers, instead of four, is an error.
/// Equal cells share their objects.
/// </summary>
internal static class SkillArgs
{
    private const string None = "-1";

    /// <summary>
    /// The third number is a mask of two flags. "2#4,-1,3,1,500" gives section 2, camp mask 4,
    /// power mask -1, both flags set (3 = 1 + 2), formula 1 and its argument 500.
    /// </summary>
    public static ConfSkillArg_Section<ConfSkillArg_Damage>[] Damage(string[]? cells) =>
        Sections(cells, static numbers => numbers.Length < 2 ? null : new ConfSkillArg_Damage(
            numbers[0], numbers[1], HasBit(numbers[2], 0), HasBit(numbers[2], 1), numbers[3],
            numbers.Length > 4 ? numbers[4] : 0));

    public static ConfSkillArg_Section<ConfSkillArg_Settle>[] Settle(string[]? cells) =>
        Sections(cells, static numbers => new ConfSkillArg_Settle(numbers[0], numbers.Length > 1 ? numbers[1] : 0));

    /// <summary>
    /// The numbers are kept as one array, which levels with equal cells share, so it must not be
    /// changed after reading.
    /// </summary>
    public static ConfSkillArg_Section<int[]>[] Blowfly(string[]? cells) => Sections(cells, static numbers => numbers);

    public static ConfSkillArgs_Section<ConfSkillArg_Buffer>[] BuffAdd(string[]? cells) =>
        Groups(cells, static numbers => numbers.Length < 2 ? null
            : new ConfSkillArg_Buffer(numbers[0], numbers[1], HasBit(numbers[2], 0), numbers[3]));

    /// <summary>
    /// With two numbers the sub-id is 0: "1#5,100_6,2,30" gives section 1 the attributes (5, 0,
    /// 100) and (6, 2, 30).
    /// </summary>
    public static ConfSkillArgs_Section<ConfSkillArg_Attribute>[] Attribute(string[]? cells) =>
        Groups(cells, static numbers => numbers.Length switch
        {
            < 2 => null,
            2 => new ConfSkillArg_Attribute(numbers[0], 0, numbers[1]),
            _ => new ConfSkillArg_Attribute(numbers[0], numbers[1], numbers[2]),
        });

    public static ConfSkillArg_Compute[] Compute(string[]? cells) =>
        [.. Cells(cells).Select(static cell => cell.Split('=')).Where(static parts => parts.Length >= 2)
            .Select(static parts => new ConfSkillArg_Compute(parts[0], Number(parts[1])))];

    /// <summary>Groups of helpers, each of six numbers.</summary>
    public static int[][][] Summon(string? text)
    {
        const int paramCount = 6;
        if (string.IsNullOrEmpty(text) || text == None) return [];
        return Array.ConvertAll(text.Split(';'), static group =>
        {
            // Commas and underscores separate alike, so twelve numbers make two helpers of six. An
            // empty group, as after a trailing ";", fails in `Number`.
            var numbers = Array.ConvertAll(group.Split(',', '_'), Number);
            return numbers.Length % paramCount == 0 ? numbers.Chunk(paramCount).ToArray()
                : throw new FormatException($"\"{group}\" has not {paramCount} numbers for each helper.");
        });
    }

    /// <summary>
    /// If the reader returns null, the section stays with a null Arg.
    /// </summary>
    private static ConfSkillArg_Section<T>[] Sections<T>(string[]? cells, Func<int[], T?> read) where T : class =>
        [.. Pieces(cells).Select(parts => new ConfSkillArg_Section<T>(Number(parts[0]), read(Numbers(parts[1]))))];

    /// <summary>
    /// Here null entries are removed, but their section stays, perhaps with an empty array.
    /// </summary>
    private static ConfSkillArgs_Section<T>[] Groups<T>(string[]? cells, Func<int[], T?> read) where T : class =>
        [.. Pieces(cells).Select(parts => new ConfSkillArgs_Section<T>(
            Number(parts[0]), [.. parts[1].Split('_').Select(group => read(Numbers(group))).OfType<T>()]))];

    private static IEnumerable<string[]> Pieces(string[]? cells) =>
        Cells(cells).Select(static cell => cell.Split('#')).Where(static parts => parts.Length >= 2);

    /// <summary>A first cell of -1 means that there are no cells.</summary>
    private static string[] Cells(string[]? cells) => cells is null or [] or [None, ..] ? [] : cells;

    private static int[] Numbers(string text) => Array.ConvertAll(text.Split(',', '='), Number);

    private static int Number(string text) => int.Parse(text, NumberStyles.Integer, CultureInfo.InvariantCulture);

    private static bool HasBit(int mask, int bit) => (mask & (1 << bit)) != 0;
}
