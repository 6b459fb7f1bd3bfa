/// <summary>Short notices of the fight.</summary>
public static class FightTipHelper
{
    // Gap: each result's text.

    public static string Halfway_Enter_Fight_Role = nameof(Halfway_Enter_Fight_Role);
    public static string Halfway_Enter_Fight_Player_Enemy = nameof(Halfway_Enter_Fight_Player_Enemy);
    public static string Halfway_Enter_Fight_Player_Friend = nameof(Halfway_Enter_Fight_Player_Friend);
    public static string Halfway_Exit_Fight_Player_Enemy = nameof(Halfway_Exit_Fight_Player_Enemy);
    public static string Halfway_Exit_Fight_Player_Friend = nameof(Halfway_Exit_Fight_Player_Friend);

    /// <summary>Why a skill can't be used.</summary>
    public static void Show(SkillResult result) { }

    /// <summary>A text of the "Tips" table.</summary>
    public static void ShowQuickTipsKey(string key, params object?[] args) { }

    public static void ShowQuickTip(string content) { }
}
