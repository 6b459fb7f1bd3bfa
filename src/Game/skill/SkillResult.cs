namespace MORV.EntityExt;

/// <summary>The answer to a request to use a skill. Tips and sounds depend on the numbers.</summary>
[ForScripts]
public enum SkillResult
{
    /// <summary>The skill can be used, or was used.</summary>
    None,
    NoTarget,
    CannotBreak,
    NoUseNum,
    CDing,
    LackMP,
    LackHP,
    LackArmor,
    LackClearing,
    OverflowTired,
    WaitingCombo,
    WaitingServer,

    /// <summary>The entity has no such skill.</summary>
    Null,

    /// <summary>The entity can't use any skill now.</summary>
    Unknown,
}
