using ComputeExpression;

namespace MORV.EntityExt;

/// <summary>A parsed row of "FightFormula".</summary>
public sealed class FightFormula : ILimit
{
    private readonly Expression? condition;
    private readonly Expression[]? odds;
    private readonly ValueRateCorrectFormula effect;
    private readonly ValueRateCorrectFormula freq;
    private readonly ValueRateCorrectFormula time;

    public FightFormula(ConfigSerDataFightFormula row)
    {
        FormulaConf = row;
        condition = string.IsNullOrEmpty(row.PreCondition)
            ? null : FormulaText.Read(row, nameof(row.PreCondition), row.PreCondition);
        odds = FormulaText.ReadList(row, nameof(row.OddCorrect), row.OddCorrect, 3);
        effect = new ValueRateCorrectFormula(row, nameof(row.EffectCorrect), row.EffectCorrect);
        freq = new ValueRateCorrectFormula(row, nameof(row.FreqCorrect), row.FreqCorrect);
        time = new ValueRateCorrectFormula(row, nameof(row.TimeCorrect), row.TimeCorrect);
    }

    public ConfigSerDataFightFormula FormulaConf { get; }

    /// <summary>Evaluates the condition and draws by the chance; a formula without a chance never happens.</summary>
    public bool Happens(ContextGetter getter, out int odd)
    {
        odd = 0;
        if (condition is not null && condition.GetValue(getter) == 0) return false;
        foreach (var part in odds ?? []) odd = unchecked(odd + part.GetValue(getter));
        return FightMath.Happens(odd);
    }

    /// <param name="isLimited">False if the limit applies later, to the result of the effect: see <see cref="Clamp"/>.</param>
    public FightFormulaResult Compute(ContextGetter getter, int odd, bool isLimited) =>
        new(FormulaConf, odd, effect.Compute(getter, isLimited), freq.Compute(getter, true), time.Compute(getter, true));

    /// <summary>Limits the result of the formula's effect.</summary>
    public int Clamp(int value) => effect.Limit(ComputePipeline.GlobalGetter, value);
}

/// <summary>
/// A value with its additions and reductions by attacker and defender, and a ratio built the same way:
/// "initial;variable;attacker;defender;ratio;least;most;attacker's;defender's". Up to four more parts limit the result. With
/// fewer than nine parts the value is 0.
/// </summary>
public sealed class ValueRateCorrectFormula(ConfigSerDataFightFormula row, string column, string? text)
{
    private const int ARGS_NUM = 9, LimitArgs = 4;

    private readonly Expression[]? parts = FormulaText.ReadList(row, column, text, ARGS_NUM, LimitArgs);

    public int Compute(ContextGetter getter, bool isLimited)
    {
        if (parts is null) return 0;
        var value = unchecked(Part(0) + Part(1) + Part(2) - Part(3));
        var ratio = unchecked(Part(4) + Part(7) - Part(8));
        var (least, most) = (Part(5), Part(6));
        // Tables may list the two limits in the wrong order.
        ratio = ratio < least ? least : Math.Min(ratio, most);
        var result = FightMath.Scaled(Math.Max(0, value), ratio);
        return isLimited ? Limit(getter, result) : result;

        int Part(int place) => parts[place].GetValue(getter);
    }

    public int Limit(ContextGetter getter, int value)
    {
        if (parts is not { Length: ARGS_NUM + LimitArgs }) return value;
        var (low, high) = (Bound(ARGS_NUM), Bound(ARGS_NUM + 2));
        return Math.Clamp(value, Math.Min(low, high), high);

        int Bound(int place) =>
            FightMath.Cut((float)parts[place].GetValue(getter) * parts[place + 1].GetValue(getter) / Constants.UnitOfPercent);
    }
}

/// <summary>Parses the cells of formulas. Errors are reported when the table is read; a faulty part counts as 0.</summary>
internal static class FormulaText
{
    public static Expression Read(ConfigSerDataFightFormula row, string column, string text)
    {
        var problem = "";
        try
        {
            if (ExpressionParser.Default.Parse(text) is { } expression) return expression;
        }
        catch (ArgumentException fault)
        {
            problem = fault.Message;
        }
        GameLogManager.Instance.LogErrorFormat(GameLogDefine.Default, "FightFormula[{0}].{1}有错: \"{2}\" {3}",
            row.ID, column, text, problem);
        return ConstExpression.Zero;
    }

    /// <summary>Parses the needed parts, and the others if the text has all of them. Null if needed parts are missing.</summary>
    public static Expression[]? ReadList(ConfigSerDataFightFormula row, string column, string? text, int needed, int others = 0)
    {
        var parts = (text ?? "").Split(ComputeConfigs.SeparatorChars);
        return parts.Length < needed ? null
            : [.. parts.Take(parts.Length >= needed + others ? needed + others : needed).Select(part => Read(row, column, part))];
    }
}
