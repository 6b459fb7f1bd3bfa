namespace MORV.EntityExt;

public enum SKILL_EVENT_TYPE
{
    Action, Effect, Sound, AOE, Bullet, Move, Summon, SceneBuff, Rotate, Shake, Camera, ScreenFx, RoleFx, Warning, Search,
    TimeScale, State, Collision, BulletEmitter, Substitute, BulletBacktrace, Buff, Condition,
    LogicCombo = 100,
    LogicState,
}

/// <summary>The phases of a combo.</summary>
public enum SKILL_LOGIC_STATE_TYPE
{
    Windup,
    Release,
    Recovery,
    End,
}

public enum SKILL_COMBO_LINK_MODE
{
    /// <summary>The next combo follows without a press.</summary>
    Auto,

    /// <summary>The next combo needs another press.</summary>
    Manual,
}

public enum SKILL_POS_TYPE
{
    Caster,
    Target,
    TargetInitialPos,
    TargetPoint,
}

/// <summary>The direction of the caster when a cast begins.</summary>
public enum SKILL_DIR_TYPE
{
    CasterForward,
    CasterToTarget,
    CasterToTargetPoint,
}

/// <summary>The direction of an event.</summary>
public enum SKILL_DIR_TYPE2
{
    CasterForward,
    CasterToTargetPoint,
    TargetInitialPosToCaster,
    TargetToCaster,
    TargetForward,
    CasterToTargetInitialPos,
    CasterToTarget,
}

public enum SKILL_AOE_TYPE
{
    Circle,
    Sector,
    Rectangle,
    Sphere,
}

public enum SKILL_MOVE_POS_TYPE
{
    CasterForward,
    CasterToTargetInitialPos,
    CasterToTargetPos,
    ToTargetInitialPos,
    ToTargetPos,
    BehindTargetPos,
}

public enum SKILL_SHAKE_TYPE
{
    Horizontal,
    Vertical,
}

public enum BULLET_DIR_TYPE
{
    Forward,
    TargetPos,
    TargetInitialPos,
}

/// <summary>How the directions of several projectiles are spread.</summary>
public enum AngleMode
{
    Fixed,
    Random,
    Average,
}

/// <summary>The order in which projectiles use the listed records.</summary>
public enum EmitMode
{
    Sequential,
    Random,
}

public enum Skill_Substitute_Action_Type
{
    Mark,
    Return,
}

public enum BulletBacktraceType
{
    OwnReturnTime,
    RemainingTime,
    FixedTime,
    MinSpeed,
}

public enum SkillBuffActionType
{
    None,
    Mark,
    Clear,
    ClearMark,
}

public enum SKILL_LOGIC_CONDITION_OP
{
    And,
    Or,
    Not,
}

public enum SKILL_EVENT_CONDITION_TYPE
{
    None,
    TiredOver,
    UseAgain,
    Attr,
    False,
    True,
}

public enum SKILL_EXEC_CONDITION_OP
{
    None,
    Equal,
    NotEqual,
    Greater,
    GreaterEqual,
    Less,
    LessEqual,
}
