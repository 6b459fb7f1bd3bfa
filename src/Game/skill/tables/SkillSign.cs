namespace MORV.EntityExt;

/// <summary>What is special about a skill.</summary>
public static class SkillSign
{
    /// <summary>It lives on the damage that its user took.</summary>
    public const int Clearing = 1;
    public const int Switch = 2;
    public const int NonSustain = 3;

    /// <summary>Minds walk on towards their target while they cast it.</summary>
    public const int KeepsClosingIn = 4;
    public const int AnyRange = 16;
}
