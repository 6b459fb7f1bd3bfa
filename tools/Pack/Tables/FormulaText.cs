/*
 * Checks formula cells in two steps. While a table is read, TableFile asks IsIn whether a cell
 * holds formulas and sets those cells aside; it calls FindFaults only when the names of attributes
 * can be taken from another table. FindFaults splits a cell at ";", has CanRead parse each part
 * with the shared ExpressionParser.Default, then takes the words from that same parser's Tokens,
 * so the parse must come first.
 */
using ComputeExpression;

namespace Pack.Tables;

/// <summary>Parses the formulas in the cells of "FightFormula" as the client does, and reports unknown words.</summary>
internal static class FormulaText
{
    private const string TableName = "FightFormula";

    /// <summary>The number of parts that the cells of each column may have.</summary>
    private static readonly Dictionary<string, int[]> Columns = new()
    {
        ["PreCondition"] = [1],
        ["OddCorrect"] = [3],
        ["EffectCorrect"] = [9, 13],
        ["FreqCorrect"] = [9, 13],
        ["TimeCorrect"] = [9, 13],
    };

    private static readonly string[] OfFighters = ["HashId", "Race", "Type", "CurrentHP", "CurrentMagic", "CurrentUnhit"];
    private static readonly string[] OfSkills = ["ID", "level", "type", "cd", "atk"];
    private static readonly string[] OfBuffs = ["ID", "State", "IsBenefit", "IsPublic", "Odd", "Time"];
    private static readonly string[] OfDamage = ["Damage", "FinalDmg", "AverageDamage"];

    /// <summary>
    /// Call this before FindFaults, whose lookup in Columns throws for a column that is not listed.
    /// </summary>
    public static bool IsIn(string table, string column) => table == TableName && Columns.ContainsKey(column);

    /// <param name="attributes">The names and ids of all attributes.</param>
    public static IEnumerable<string> FindFaults(string column, string cell, IReadOnlySet<string> attributes)
    {
        var parts = cell.Split(';');
        // A wrong count does not end the check: ten parts in "EffectCorrect" give "there must be 9
        // or 13 parts, not 10", and the ten are still parsed.
        if (!Columns[column].Contains(parts.Length))
            yield return $"there must be {string.Join(" or ", Columns[column])} parts, not {parts.Length}";
        foreach (var part in parts)
        {
            if (!CanRead(part))
            {
                yield return $"\"{part}\" is not a valid formula";
                continue;
            }
            // Only tokens that begin with a letter are looked up, so numbers and operators pass.
            foreach (var word in ExpressionParser.Default.Tokens)
                if (char.IsLetter(word[0]) && !IsKnown(FieldDeclar.Parse(word)!, attributes))
                    yield return $"the word \"{word}\" is unknown";
        }
    }

    /// <summary>
    /// A null result and an ArgumentException, including its subclasses, both count as unreadable;
    /// any other exception reaches the caller.
    /// </summary>
    private static bool CanRead(string text)
    {
        try
        {
            return ExpressionParser.Default.Parse(text) is not null;
        }
        catch (ArgumentException)
        {
            return false;
        }
    }

    /// <summary>
    /// An attribute without a name is looked up by its id, which works because the set holds both.
    /// Whether case matters for attributes depends on the set's comparer; TableFile passes one that
    /// ignores it.
    /// </summary>
    private static bool IsKnown(FieldDeclar field, IReadOnlySet<string> attributes) => field.Type switch
    {
        FieldContextType.Attacker or FieldContextType.Defender =>
            attributes.Contains(field.Name ?? field.Id.ToString()) || IsOneOf(field, OfFighters),
        FieldContextType.AttackerSkill or FieldContextType.DefenderSkill => IsOneOf(field, OfSkills),
        FieldContextType.AttackerState or FieldContextType.DefenderState => IsOneOf(field, OfBuffs),
        FieldContextType.Temporary => IsOneOf(field, OfDamage),
        // Skills define the names of their arguments, and the parser has already checked the words for buffs.
        _ => field.Type != FieldContextType.None,
    };

    private static bool IsOneOf(FieldDeclar field, string[] words) =>
        words.Contains(field.Name, StringComparer.OrdinalIgnoreCase);
}
