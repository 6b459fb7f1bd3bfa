/*
 * Lets scripts find a skill's level by a text key and read its description, upgrade cost and fight
 * power.
 */
using System.Globalization;

namespace MORV.EntityExt;

/// <summary>Skills for the scripts' panels.</summary>
[ForScripts]
public static class ConfigTools
{
    /// <param name="key">A skill and its level, "1001,1".</param>
    public static ConfSkillLevel? GetSkill(string key)
    {
        // Exactly two integers are needed: "1001" and "1001,x" give null, as does a level outside
        // the skill's rows.
        var parts = key.Split(',');
        return parts.Length == 2 && int.TryParse(parts[0], CultureInfo.InvariantCulture, out var id)
            && int.TryParse(parts[1], CultureInfo.InvariantCulture, out var level)
            ? SkillCfgMgr.Instance.FindSkillCfg(id, level) : null;
    }

    public static string GetSkillDes(ConfSkillLevel record) => record.DesFormater?.Invoke(record) ?? "";

    public static string GetLeveUpCost(ConfSkillLevel record) => record.LeveUpCost;

    public static int GetFightPower(ConfSkillLevel record) => record.FightPower;
}
