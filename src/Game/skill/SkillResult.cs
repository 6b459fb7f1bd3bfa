namespace MORV.EntityExt;

/// <summary>The answer to a wish to use a skill. Tips and sounds go by the numbers.</summary>
[ForScripts]
public enum SkillResult
{
    /// <summary>It can be used, or was.</summary>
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

    /// <summary>There is no such skill.</summary>
    Null,

    /// <summary>The fighter can't use any now.</summary>
    Unknown,
}
