using System.Globalization;
using MORV.EntityExt;

namespace Pack.Tables;

/// <summary>
/// References to rows that "Tables.txt" cannot express: those in only some parts of a cell, and those to one of several tables.
/// </summary>
internal static class RowReferences
{
    /// <summary>The good that only lies on the ground, and needs no icon.</summary>
    private const string FallenExperience = "5";

    /// <param name="values">The values of one cell.</param>
    /// <returns>The tables of which one must have the row, joined by " or ", and the row's key.</returns>
    public static IEnumerable<(string Tables, string Key)> In(string table, string column, string[] values) => (table, column) switch
    {
        ("DropMonster", "AwardTypeID") => values.Select(static value => ("Goods or Equip or Gem", value)),
        ("Equip", "EquipId") or ("Gem", "Id") or ("Goods", "ItemId") =>
            values.Where(static value => value != FallenExperience).Select(static value => ("Icon", "item_" + value)),
        // The last value is a time.
        ("EntitySound", "Run") => values.Take(4).Select(static value => ("Audio", value)),
        ("EntitySound", "Attack" or "AttackMulti" or "Defend" or "UseSkillFail") =>
            values.Where(static (_, i) => i % 2 == 1).Select(static value => ("Audio", value)),
        // Each list of groups begins with the wave for which it stands.
        ("FightMake", "SpecialPara") => string.Join(';', values).Split('&').SelectMany(static list => list.Split(';').Skip(1))
            .Select(static group => ("MonsterGroup", group)),
        // Portals have a single value, the map behind them.
        ("SceneEntity", "Thing") when values.Length == 2 => [("Goods or Equip or Gem", values[0])],
        ("Skill", "BuffAdd") => SkillArgs.BuffAdd(values).SelectMany(static section => section.Args)
            .Select(static buff => ("SkillBuff", buff.BufferId.ToString(CultureInfo.InvariantCulture))),
        ("Skill", "ExtAttribute" or "ExtAttributePvP") => SkillArgs.Attribute(values).SelectMany(static section => section.Args)
            .Select(static change => ("AttributeTmp", change.Id.ToString(CultureInfo.InvariantCulture))),
        // A level's number begins with that of its buff.
        ("SkillBuff", "ID") =>
            values.Where(static value => value.Length > 3).Select(static value => ("SkillBuffBase", value[..^3])),
        // A companion's is that of a servant.
        ("StoryFightRole", "HeroId") => [("Hero or Servant", values[0])],
        ("Skill", "SummonMonster") => SkillArgs.Summon(string.Join(';', values)).SelectMany(static group => group)
            .Select(static helpers => ("MonsterGroup", helpers[0].ToString(CultureInfo.InvariantCulture))),
        _ => [],
    };
}
