namespace MORV.EntityExt;

/// <summary>The data of a skill that is the same at all of its levels.</summary>
public sealed class ConfSkillBase
{
    public int ID;

    /// <summary>One of <see cref="SkillTypeConst"/>.</summary>
    public int SkillType;
    public int Element;
    public string Icon = "";

    /// <summary>How the cast chooses among targets in front of and behind its caster.</summary>
    public int FaceType;
    public float DestroyArmorFactor;

    /// <summary>The range within which the player can lock a target.</summary>
    public int LockRange;

    /// <summary>A bit for each <see cref="SkillSign"/>.</summary>
    public int SpecMask;

    /// <summary>Level 1 is the first element.</summary>
    public ConfSkillLevel[] Levels = [];
}

public static class SkillTypeConst
{
    public const int Initiative = 0;
    public const int Passivity = 1;
    public const int Attack0 = 2;
    public const int Roll = 3;
}

public static class SkillExtensions
{
    public static bool IsAttack0(this ConfSkillBase? conf) => conf is { SkillType: SkillTypeConst.Attack0 };

    public static bool IsRoll(this ConfSkillBase? conf) => conf is { SkillType: SkillTypeConst.Roll };
}
