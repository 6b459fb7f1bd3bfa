using ComputeExpression;

namespace MORV.EntityExt;

/// <summary>Computes a hit: its damage, and the formulas of "FightFormula" that it triggers.</summary>
public static partial class ComputePipeline
{
    private const string TableName = "FightFormula";

    private static readonly bool resets = GameReset.Join(Release);
    private static readonly FightAttr NoAttributes = new();

    /// <summary>All rows in the table's order; empty until the table is read.</summary>
    public static IReadOnlyList<FightFormula> FightFormulas
    {
        get;
        private set
        {
            field = value;
            for (var trigger = 0; trigger < ByTrigger.Length; trigger++)
                ByTrigger[trigger] = [.. value.Where(formula => formula.FormulaConf.Trigger == trigger)];
        }
    } = [];

    /// <summary>Gives the formulas their values. It is set anew for each formula.</summary>
    public static ContextGetter GlobalGetter { get; } = new();

    public static bool Initialized { get; private set; }

    public static void Initialize()
    {
        if (Initialized) return;
        var rows = new ConfigSerCsv<ConfigSerDataFightFormula>(TableName, true);
        FightFormulas = [.. rows.Select(static row => new FightFormula(row))];
        Initialized = true;
        ConfigManager.Instance.RemoveConfigText(TableName);
    }

    /// <summary>Drops the table; the next initialization reads it again.</summary>
    internal static void Release() => (Initialized, FightFormulas) = (false, []);

    /// <summary>
    /// Draws whether an entity gets a buff. A negative <paramref name="overOdds"/> stands for the chance in the buff's row.
    /// </summary>
    public static bool PreConditionBuffer(EntityBase? atk, ConfSkillLevel? skill, EntityBase def,
        ConfigSerDataSkillBuffBase? baseConf, ConfigSerDataSkillBuff? conf, int addOdds, int overOdds)
    {
        if (baseConf is null || conf is null || (atk is not null && !def.CanAddBuff(atk.gid, conf.ID))) return false;
        var chance = addOdds + (overOdds >= 0 ? overOdds : conf.Odd);
        if (atk is not null) chance += AttrOf(atk).GetComplex(FightAttrId.BuffOdd, baseConf.ID);
        if (atk != def) chance -= AttrOf(def).GetComplex(FightAttrId.UnBuffOdd, baseConf.ID);
        if (atk is not null && skill is not null)
        {
            // This one attribute is a plain factor, not ten-thousandths, as on the server.
            if (chance > 0)
                chance = FightMath.Cut((float)chance * (AttrOf(atk).GetComplex(FightAttrId.SkillBuffOddAddx, skill.ID) + 1));
            chance += AttrOf(atk).GetComplex(FightAttrId.SkillBuffOddAdd, skill.ID);
        }
        return FightMath.Happens(chance);
    }

    /// <summary>Whether a hit damages a target. Targets that resist the damage are added to `Gods`.</summary>
    public static bool PreConditionDamage(ComputeContext context, EntityBase def)
    {
        if (context.DamageArg is not { } arg || !IsTarget(context.Attacker, def, arg.CampMask, arg.PowerMask)) return false;
        if (!def.IsInvincible || arg.IgnoreGod)
        {
            context.IgnoreSuperArmor = arg.IgnoreBati;
            var correction = AttrOf(context.Attacker).UnInvincibleCorrection + AttrOf(def).InvincibleCorrection;
            if (correction >= ComputeConfigs.GodThreshold) return true;
        }
        context.Gods.Add(def);
        return false;
    }

    /// <summary>Decides which of the hit's buffs a target gets.</summary>
    public static void ComputeBuffer(ComputeContext context, EntityBase def)
    {
        if (context.Skill.GetBuffer(context.ImpactSection) is not { } buffs) return;
        foreach (var arg in buffs)
        {
            if ((def.IsInvincible && !arg.IgnoreGod) || !IsTarget(context.Attacker, def, arg.CampMask, arg.PowerMask)) continue;
            var row = BuffManager.Instance.GetSkillBuff(arg.BufferId);
            var baseRow = BuffManager.Instance.GetBaseConfByLevelId(arg.BufferId);
            if (!PreConditionBuffer(context.Attacker, context.Skill, def, baseRow, row, 0, -1)) continue;
            var result = ComputeContext.Add(context.BufferResults, def);
            (result.Conf, result.BaseConf) = (row!, baseRow!);
        }
    }

    internal static bool IsTarget(EntityBase atk, EntityBase def, int campMask, int powerMask) =>
        EntityManager.IsTargetCamp(campMask, atk.gid, atk.camp, def.gid, def.camp)
        && EntityManager.IsTargetPower(powerMask, def.power);
}
