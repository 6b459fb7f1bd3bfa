/*
 * Builds a function that fills a skill's text format with the numbers of a level, so levels with
 * the same format can share one function. The order of the arguments is the contract with the
 * placeholders in the table's texts.
 */
using System.Globalization;

namespace MORV.EntityExt;

/// <summary>The text that tells players the costs and cooldown of a skill.</summary>
internal static class SkillDescription
{
    private const string Nothing = "无";

    public static Func<ConfSkillLevel, string> Make(string format) => level =>
    {
        var hp = level.CostHP ?? [];
        return string.Format(format,
            level.CDTime == 0 ? Nothing : NumberText.Of(level.CDTime / Constants.UnitOfTime, "f0"),
            Shown(hp, 0, 1), Shown(hp, 1, 100), Shown(hp, 2, 100),
            Shown(level.CostArmor), Shown(level.CostMP),
            NumberText.Of(level.UseNumCD / Constants.UnitOfTime), level.UseNum, level.UseMaxNum);
    };

    /// <summary>
    /// Unit 100 turns ten-thousandths into whole percent, rounded towards zero: 2500 shows 25, and
    /// 50 shows 0 rather than `Nothing`.
    /// </summary>
    private static string Shown(int[] values, int place, int unit) =>
        place < values.Length && values[place] != 0 ? (values[place] / unit).ToString(CultureInfo.InvariantCulture) : Nothing;

    private static string Shown(int value) => value == 0 ? Nothing : value.ToString(CultureInfo.InvariantCulture);
}
