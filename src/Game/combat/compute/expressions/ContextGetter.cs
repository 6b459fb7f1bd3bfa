namespace ComputeExpression;

/// <summary>
/// Finds the values of the words in formulas: from attacker and defender of a hit, its skill, the buff that is being decided, and
/// the damage so far. Upper and lower case don't matter.
/// </summary>
public sealed class ContextGetter
{
    private ComputeContext context = null!;
    private EntityBase? defender;
    private BufferResult? buffer;

    /// <param name="def">The entity that the word "def" means.</param>
    /// <param name="state">The buff whose formula this is.</param>
    public void SetContext(ComputeContext context, EntityBase? def, BufferResult? state) =>
        (this.context, defender, buffer) = (context, def, state);

    /// <summary>Skill, skill arguments and buff are always those of the hit, even where the word names the defender.</summary>
    public int GetValue(FieldDeclar field) => field.Type switch
    {
        FieldContextType.Attacker => OfCharacter(context.Attacker, field),
        FieldContextType.Defender => OfCharacter(defender, field),
        FieldContextType.AttackerSkill or FieldContextType.DefenderSkill => OfSkill(field),
        FieldContextType.AttackerSkillArgs or FieldContextType.DefenderSkillArgs => OfSkillArgs(field),
        FieldContextType.AttackerState or FieldContextType.DefenderState => OfBuffer(field),
        FieldContextType.AttackerStateHas => HasBuff(context.Attacker, field),
        FieldContextType.DefenderStateHas => HasBuff(defender, field),
        FieldContextType.Temporary => OfDamage(field),
        _ => throw new ArgumentException("field:" + field),
    };

    private static int OfCharacter(EntityBase? entity, FieldDeclar field)
    {
        if (entity is null) return 0;
        if (field.Name is not { } name)
            return FightAttr.GetStructType(field.Id) == FightAttr.AttrStructType.Simple ? entity.GetAttrValue(field.Id) : 0;
        if (Is(name, "HashId")) return (int)entity.gid ^ (int)(entity.gid >> 32);
        if (Is(name, "Race")) return entity.Charactor.mRace;
        if (Is(name, "Type")) return entity.Charactor.mType;
        if (Is(name, "CurrentHP")) return entity.Hp;
        if (Is(name, "CurrentMagic")) return entity.Mp;
        if (Is(name, "CurrentUnhit")) return entity.Armor;
        return FightAttr.GetStructType(name) == FightAttr.AttrStructType.Simple
            ? entity.Charactor.mData?.Attr.GetSimpleRelate(name) ?? 0 : 0;
    }

    private int OfSkill(FieldDeclar field)
    {
        if (field.Name is not { } name) throw new InvalidOperationException("field:" + field);
        return Is(name, "ID") ? context.Skill.ID
            : Is(name, "level") ? context.Skill.Level
            : Is(name, "type") ? context.SkillBase.SkillType
            : Is(name, "cd") ? context.Skill.CDTime
            : Is(name, "atk") ? context.Skill.AtkValue
            : throw new ArgumentException("field:" + field);
    }

    private int OfSkillArgs(FieldDeclar field)
    {
        foreach (var arg in context.Skill.ComputeArgs ?? [])
            if (Is(arg.Name, field.Name)) return arg.Value;
        return 0;
    }

    /// <summary>Only formulas for buffs have a buff to ask.</summary>
    private int OfBuffer(FieldDeclar field)
    {
        if (buffer is null) return 0;
        return Is(field.Name, "ID") ? buffer.Conf.ID
            : Is(field.Name, "State") ? buffer.BaseConf.State
            : Is(field.Name, "IsBenefit") ? buffer.BaseConf.IsBenefit
            : Is(field.Name, "IsPublic") ? buffer.BaseConf.IsPublic
            : Is(field.Name, "Odd") ? buffer.Conf.Odd
            : Is(field.Name, "Time") ? buffer.Conf.Time
            : throw new NotImplementedException(field.Name);
    }

    /// <summary>The tables' words are swapped: "State1001" asks for the buff 1001, "ID1" for buffs of the kind 1.</summary>
    private static int HasBuff(EntityBase? entity, FieldDeclar field) => entity is not null && field.RefType switch
    {
        FieldRefType.HasState => entity.HasBuffId(field.Id),
        FieldRefType.HasId => entity.HasBuffState(field.Id),
        _ => false,
    } ? 1 : 0;

    private int OfDamage(FieldDeclar field)
    {
        if (field.Name is not { } name) throw new InvalidOperationException("field:" + field);
        return Is(name, "Damage") ? defender is null ? 0 : context.GetDamageResult(defender)?.Final ?? 0
            : Is(name, "FinalDmg") ? context.ExtFinal
            : Is(name, "AverageDamage") ? context.ExtAverage
            : 0;
    }

    private static bool Is(string? name, string? other) => string.Equals(name, other, StringComparison.OrdinalIgnoreCase);
}
