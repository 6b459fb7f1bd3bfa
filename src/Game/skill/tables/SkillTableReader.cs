/*
 * Joins two tables: it first makes a skill from each base row, then groups the level rows by skill
 * id and attaches them. `ReadLevel` copies plain numbers and sends the text cells through a `Memo`
 * for each kind of cell, which calls the parsers of `SkillArgs` and `SkillDescription`. Levels
 * with equal cells therefore hold the same parsed objects, and changing one would change the
 * others.
 */
namespace MORV.EntityExt;

/// <summary>Turns the rows of "SkillBase" and "Skill" into skills with their levels.</summary>
internal sealed class SkillTableReader
{
    /// <summary>
    /// The reader takes the first cell, so `Get` must be given an array of one text, as `ReadLevel`
    /// does; the same holds for the descriptions.
    /// </summary>
    private readonly Memo<int[][][]> summons = new(static cells => SkillArgs.Summon(cells[0]));
    private readonly Memo<Func<ConfSkillLevel, string>> descriptions = new(static cells => SkillDescription.Make(cells[0]));
    private readonly Memo<ConfSkillArg_Section<int[]>[]> blowfly = new(SkillArgs.Blowfly);
    private readonly Memo<ConfSkillArg_Section<ConfSkillArg_Damage>[]> damage = new(SkillArgs.Damage);
    private readonly Memo<ConfSkillArg_Section<ConfSkillArg_Settle>[]> settle = new(SkillArgs.Settle);
    private readonly Memo<ConfSkillArg_Compute[]> compute = new(SkillArgs.Compute);
    private readonly Memo<ConfSkillArgs_Section<ConfSkillArg_Attribute>[]> attributes = new(SkillArgs.Attribute);
    private readonly Memo<ConfSkillArgs_Section<ConfSkillArg_Buffer>[]> buffs = new(SkillArgs.BuffAdd);

    /// <summary>A skill's levels are its rows in the table's order, whatever their numbers.</summary>
    public Dictionary<int, ConfSkillBase> Read(IEnumerable<ConfigSerDataSkillBase> skills, IEnumerable<ConfigSerDataSkill> levels)
    {
        // Two base rows with the same id throw here.
        var read = skills.ToDictionary(static row => row.ID, ReadSkill);
        // Level rows without a base row are ignored, and a skill without level rows keeps its
        // empty array. Grouping keeps the row order, on which the lookup by level relies: level 2
        // is the second row.
        foreach (var group in levels.GroupBy(static row => row.ID))
            if (read.TryGetValue(group.Key, out var skill)) skill.Levels = [.. group.Select(ReadLevel)];
        return read;
    }

    private static ConfSkillBase ReadSkill(ConfigSerDataSkillBase row)
    {
        // `AnyRange` comes only from its own column. With that column set and the signs 1 and 4,
        // the mask is 65536 + 2 + 16 = 65554.
        var signs = row.IsCanUse != 0 ? 1 << SkillSign.AnyRange : 0;
        // Numbers outside 1 to 4 are dropped, so a 16 in this column can't set `AnyRange`.
        foreach (var sign in row.SkillSign ?? [])
            if (sign is >= SkillSign.Clearing and <= SkillSign.KeepsClosingIn) signs |= 1 << sign;
        return new ConfSkillBase
        {
            ID = row.ID,
            SkillType = row.SkillType,
            Element = row.Element,
            Icon = row.Icon,
            FaceType = row.FaceType,
            DestroyArmorFactor = row.DestroyArmorFactor / Constants.UnitOfPercent,
            LockRange = row.LockRange,
            SpecMask = signs,
        };
    }

    /// <summary>
    /// The blowfly columns share one memo, as do the two attribute columns, so equal texts are
    /// shared across columns too.
    /// </summary>
    private ConfSkillLevel ReadLevel(ConfigSerDataSkill row) => new()
    {
        ID = row.ID,
        Level = row.Level,
        CDTime = row.CDTime,
        CostHP = row.CostHP,
        CostArmor = row.CostArmor,
        CostMP = row.CostMP,
        UseNumCD = row.UseNumCD,
        UseNum = row.UseNum,
        UseMaxNum = row.UseMaxNum,
        DestroyArmor = row.DestroyArmor,
        AtkValue = row.AtkValue,
        MinAtkRange = row.MinAtkRange,
        MaxAtkRange = row.MaxAtkRange,
        MaxClearValue = row.MaxClearValue,
        TiredValue = row.TiredValue,
        MaxTiredValue = row.MaxTiredValue,
        TiredValueCD = row.TiredValueCD,
        Focus = row.Focus,
        UnBreak = row.UnBreak,
        AggroRate = row.AggroRate,
        LeveUpCost = row.LeveUpCost,
        FightPower = row.FightPower,
        SummonMonster = summons.Get([row.SummonMonster]),
        ComputeArgs = compute.Get(row.ComputeArgs),
        ExtAttribute = attributes.Get(row.ExtAttribute),
        ExtAttributePvP = attributes.Get(row.ExtAttributePvP),
        BuffAdd = buffs.Get(row.BuffAdd),
        DamageArgs = damage.Get(row.DamageArgs),
        SettleArgs = settle.Get(row.SettleArgs),
        BlowflyStand = blowfly.Get(row.BlowflyStand),
        BlowflyAir = blowfly.Get(row.BlowflyAir),
        BlowflyTare = blowfly.Get(row.BlowflyTare),
        DesFormater = descriptions.Get([row.SkillDes]),
    };

    /// <summary>Parses each text once, since the levels of a skill mostly have equal texts.</summary>
    private sealed class Memo<T>(Func<string[], T> read)
    {
        private readonly Dictionary<string, T> known = [];

        public T Get(string[]? cells)
        {
            // The line break keeps cells apart: "ab", "c" and "a", "bc" get different keys. Null
            // and an empty array share the empty key.
            var key = string.Join('\n', cells ?? []);
            // The value is stored only after the reader succeeds, so a parsing error leaves no
            // entry.
            return known.TryGetValue(key, out var value) ? value : known[key] = read(cells ?? []);
        }
    }
}
