using System.Globalization;

namespace ComputeExpression;

/// <summary>The meaning of a word in a formula: "atk.Crit", "def.17", "atk.ska.Ratio", "def.sh.State1001", "Damage".</summary>
public sealed record FieldDeclar(FieldContextType Type, FieldRefType RefType, int Id, string? Name)
{
    private const string HasIdPrefix = "ID", HasStatePrefix = "State";

    /// <summary>Null for a word with too many parts.</summary>
    public static FieldDeclar? Parse(string arg)
    {
        var parts = arg.Split('.');
        if (parts.Length == 1) return ParseRefType(FieldContextType.Temporary, arg);
        if (parts.Length > 3) return null;
        var owner = parts[0].ToLowerInvariant() switch
        {
            "attacker" or "atk" => FieldContextType.Attacker,
            "defender" or "def" => FieldContextType.Defender,
            _ => FieldContextType.None,
        };
        return ParseRefType(parts.Length == 2 ? owner : owner + KindOf(parts[1]), parts[^1]);
    }

    public static FieldDeclar ParseRefType(FieldContextType type, string arg)
    {
        if (TryNumber(arg, out var id)) return new FieldDeclar(type, FieldRefType.Id, id, null);
        if (type is not (FieldContextType.AttackerStateHas or FieldContextType.DefenderStateHas))
            return new FieldDeclar(type, FieldRefType.Name, 0, arg);
        var (kind, prefix) = arg.StartsWith(HasIdPrefix, StringComparison.OrdinalIgnoreCase) ? (FieldRefType.HasId, HasIdPrefix)
            : arg.StartsWith(HasStatePrefix, StringComparison.OrdinalIgnoreCase) ? (FieldRefType.HasState, HasStatePrefix)
            : throw new ArgumentException(arg);
        return TryNumber(arg[prefix.Length..], out id)
            ? new FieldDeclar(type, kind, id, null)
            : throw new ArgumentException("arg: " + arg);
    }

    public override string ToString() => $"Type:{Type}, Ref:{RefType}, Id:{Id}, Name: {Name}";

    private static int KindOf(string word) => word.ToLowerInvariant() switch
    {
        "sk" or "skill" => 1,
        "ska" or "skillargs" => 2,
        "s" or "state" => 3,
        "sh" or "statehas" => 4,
        _ => 0,
    };

    private static bool TryNumber(string text, out int value) =>
        int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out value);
}

/// <summary>
/// The owner of the value. The parser counts on this order: after each side come its skill, skill arguments and state.
/// </summary>
public enum FieldContextType
{
    None,
    Attacker,
    AttackerSkill,
    AttackerSkillArgs,
    AttackerState,
    AttackerStateHas,
    Defender,
    DefenderSkill,
    DefenderSkillArgs,
    DefenderState,
    DefenderStateHas,
    Temporary,
}

public enum FieldRefType
{
    Id,
    Name,

    /// <summary>Whether the entity has a buff of this kind.</summary>
    HasId,

    /// <summary>Whether the entity has this buff.</summary>
    HasState,
}
