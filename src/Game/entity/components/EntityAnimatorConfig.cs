namespace MORV.EntityExt;

/// <summary>The parameters that the animation graphs of all models have.</summary>
public static class EntityAnimatorParameter
{
    public const string Move = "Move";
    public const string Ride = "Ride";
    public const string Action = "Action";
    public const string HitState = "State";
    public const string HitStrength = "HitStrength";
    public const string IsReverting = "IsReverting";
    public const string RiseType = "IsRise";
    public const string KeepTime = "KeepTime";
}

public static class EntityAnimatorTag
{
    public const string Hit = "Hit";
    public const string Hold = "Hold";
    public const string Recovery = "Recovery";
    public const string Skill = "Skill";
    public const string Special = "Special";
}

/// <summary>The way in which an entity gets up after it was knocked over.</summary>
public enum EntityAnimatorRiseType
{
    None = -1,
    Rise,
    Drop,
    Ground,
}

/// <summary>The numbers of the actions. The states of the graphs have the same names.</summary>
public enum EntityAnimationTransitionValue
{
    Default = -1,
    Idle, Born, Die, Victory, Failure, Revive, Roll,
    Skill1_1 = 11, Skill1_2, Skill1_3, Skill1_4, Skill1_5,
    Skill2_1 = 21, Skill2_2, Skill2_3, Skill2_4, Skill2_5,
    Skill3_1 = 31, Skill3_2, Skill3_3, Skill3_4, Skill3_5,
    Skill4_1 = 41, Skill4_2, Skill4_3, Skill4_4, Skill4_5,
    Skill5_1 = 51, Skill5_2, Skill5_3, Skill5_4, Skill5_5,
    Skill6_1 = 61, Skill6_2, Skill6_3, Skill6_4, Skill6_5,
    Skill7_1 = 71, Skill7_2, Skill7_3, Skill7_4, Skill7_5,
    Skill8_1 = 81, Skill8_2, Skill8_3, Skill8_4, Skill8_5,
    Attack1 = 91, Attack2, Attack3, Attack4, Attack5,
    Show1 = 201, Show2, Show3, Show4, Show5, Show6, Show7, Show8,
    Fun1 = 211, Fun2, Fun3, Fun4, Fun5, Fun6, Fun7, Fun8,
    Story1 = 221, Story2, Story3, Story4, Story5, Story6, Story7, Story8,
    Hit_Air = 301, Hit_Back, Hit_Bow, Hit_Lie, Hit_Tare,
    Hold_Rise = 401, Hold_Fall, Hold_Back, Hold_Push, Hold_Pull, Hold_Knee, Hold_Roll,
    Hold_Drop, Hold_Turn, Hold_Loss, Hold_Lie, Hold_Tare,
    Recovery_Back = 501, Recovery_Bow, Recovery_Push, Recovery_Knee, Recovery_Lie, Recovery_Tare, Recovery_Flip,
    State_Dizzy = 1001,

    /// <summary>These exclude riding and idle actions while they play.</summary>
    Sit = 10001, Open, Pill, SafeAwait, Enter,
}

/// <summary>Maps the states of the graph to actions.</summary>
public static class EntityAnimatorConfig
{
    public const string BaseLayer = "Base Layer.";

    /// <summary>Actions with higher numbers, such as sitting, exclude riding.</summary>
    internal const int LastOrdinaryAction = 10000;

    private static readonly Dictionary<string, int> Actions = Enum.GetValues<EntityAnimationTransitionValue>()
        .Where(static action => action != EntityAnimationTransitionValue.Default)
        .ToDictionary(StateOf, static action => (int)action);

    private static readonly Dictionary<int, string> States =
        Actions.ToDictionary(static pair => pair.Value, static pair => pair.Key);

    /// <summary>-1 for a state that isn't an action, such as running.</summary>
    public static int GetEntityAnimationTransitionValue(string? state) =>
        state is not null && Actions.TryGetValue(state, out var action) ? action : (int)EntityAnimationTransitionValue.Default;

    public static int GetEntityAnimationTransitionValue(AnimatorState state) => GetEntityAnimationTransitionValue(state.FullName);

    /// <summary>The state that plays an action; Idle for an unknown one.</summary>
    internal static string GetState(int action) => States.GetValueOrDefault(action, States[0]);

    private static string StateOf(EntityAnimationTransitionValue action) =>
        BaseLayer + (action == EntityAnimationTransitionValue.State_Dizzy ? "Dizzy" : action.ToString());
}
