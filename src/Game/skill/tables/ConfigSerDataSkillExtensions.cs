/*
 * Looks up what one section of a skill's impact does at a level, by scanning the level's arrays
 * for the section id, and reads two packed values: the limits for `ClearingValue` and the sign
 * bits. The named getters only choose the array; the two generic methods search it.
 */
namespace MORV.EntityExt;

/// <summary>The arguments that a level has for one section, null if it has none, and the signs of a skill.</summary>
public static class ConfigSerDataSkillExtensions
{
    public static ConfSkillArg_Damage? GetDamageArg(this ConfSkillLevel conf, int id) => GetConfSkillArg(conf.DamageArgs, id);

    public static ConfSkillArg_Settle? GetSettleArg(this ConfSkillLevel conf, int id) => GetConfSkillArg(conf.SettleArgs, id);

    public static ConfSkillArg_Buffer[]? GetBuffer(this ConfSkillLevel conf, int id) => GetConfSkillArgs(conf.BuffAdd, id);

    public static ConfSkillArg_Attribute[]? GetExtAttributes(this ConfSkillLevel conf, int id) =>
        GetConfSkillArgs(conf.ExtAttribute, id);

    public static ConfSkillArg_Attribute[]? GetExtAttributesPvP(this ConfSkillLevel conf, int id) =>
        GetConfSkillArgs(conf.ExtAttributePvP, id);

    public static int[]? GetBlowflyStand(this ConfSkillLevel conf, int id) => GetConfSkillArg(conf.BlowflyStand, id);

    public static int[]? GetBlowflyAir(this ConfSkillLevel conf, int id) => GetConfSkillArg(conf.BlowflyAir, id);

    public static int[]? GetBlowflyTare(this ConfSkillLevel conf, int id) => GetConfSkillArg(conf.BlowflyTare, id);

    /// <summary>
    /// Both limits need at least two elements: [5000, 300] gives 5000 here and 300 as the fixed
    /// amount, while [5000] gives 0 for both.
    /// </summary>
    public static int GetMaxClearValue(this ConfSkillLevel conf) => conf.MaxClearValue is [var ratio, _, ..] ? ratio : 0;

    public static int GetMaxClearFixed(this ConfSkillLevel conf) => conf.MaxClearValue is [_, var value, ..] ? value : 0;

    /// <summary>
    /// The sign is a bit number, not a mask: type 4 tests the value 16.
    /// </summary>
    public static bool HasSkillSign(this ConfSkillBase conf, int type) => (conf.SpecMask & (1 << type)) != 0;

    /// <summary>
    /// The first section with the id decides, even if its Arg is null; later duplicates aren't
    /// reached.
    /// </summary>
    public static T? GetConfSkillArg<T>(ConfSkillArg_Section<T>[]? sections, int id) where T : class
    {
        foreach (var section in sections ?? [])
            if (section.SectionId == id) return section.Arg;
        return null;
    }

    /// <summary>
    /// A section whose entries were all dropped gives an empty array, not null.
    /// </summary>
    public static T[]? GetConfSkillArgs<T>(ConfSkillArgs_Section<T>[]? sections, int id)
    {
        foreach (var section in sections ?? [])
            if (section.SectionId == id) return section.Args;
        return null;
    }
}
