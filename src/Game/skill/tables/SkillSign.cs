namespace MORV.EntityExt;

/// <summary>Special properties of a skill.</summary>
public static class SkillSign
{
    /// <summary>The skill needs `ClearingValue`, which grows with the damage that its caster takes.</summary>
    public const int Clearing = 1;
    public const int Switch = 2;
    public const int NonSustain = 3;

    /// <summary>The AI keeps approaching its target while the skill is cast.</summary>
    public const int KeepsClosingIn = 4;
    public const int AnyRange = 16;
}
