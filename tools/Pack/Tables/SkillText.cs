using MORV.EntityExt;

namespace Pack.Tables;

/// <summary>
/// Reads the cells of "Skill" that hold sections of numbers as the client does, and reports those it cannot read.
/// </summary>
internal static class SkillText
{
    private static readonly Dictionary<string, Action<string[]>> Columns = new()
    {
        ["DamageArgs"] = static cells => SkillArgs.Damage(cells),
        ["SettleArgs"] = static cells => SkillArgs.Settle(cells),
        ["BuffAdd"] = static cells => SkillArgs.BuffAdd(cells),
        ["ExtAttribute"] = static cells => SkillArgs.Attribute(cells),
        ["ExtAttributePvP"] = static cells => SkillArgs.Attribute(cells),
        ["ComputeArgs"] = static cells => SkillArgs.Compute(cells),
        ["BlowflyStand"] = ReadBlowfly,
        ["BlowflyAir"] = ReadBlowfly,
        ["BlowflyTare"] = ReadBlowfly,
        ["SummonMonster"] = static cells => SkillArgs.Summon(cells[0]),
    };

    public static string? FindFault(string table, string column, string[] cells)
    {
        if (table != "Skill" || !Columns.TryGetValue(column, out var read)) return null;
        foreach (var cell in cells)
        {
            try
            {
                read([cell]);
            }
            catch (Exception exception) when (exception is FormatException or OverflowException or IndexOutOfRangeException)
            {
                return $"\"{cell}\" is not written as the head of the table says";
            }
        }
        return null;
    }

    /// <summary>The client ignores a list that is too short. A negative first number stands for no knock-back.</summary>
    private static void ReadBlowfly(string[] cells)
    {
        foreach (var section in SkillArgs.Blowfly(cells))
            if (section.Arg is [>= 0, ..] and { Length: < HitBackFeatureHelper.ArgsCount }) throw new FormatException();
    }
}
