/// <summary>Short notices of a fight from the "Tips" table. The scripts show them.</summary>
public static class FightTipHelper
{
    public static string Halfway_Enter_Fight_Role = nameof(Halfway_Enter_Fight_Role);
    public static string Halfway_Enter_Fight_Player_Enemy = nameof(Halfway_Enter_Fight_Player_Enemy);
    public static string Halfway_Enter_Fight_Player_Friend = nameof(Halfway_Enter_Fight_Player_Friend);
    public static string Halfway_Exit_Fight_Player_Enemy = nameof(Halfway_Exit_Fight_Player_Enemy);
    public static string Halfway_Exit_Fight_Player_Friend = nameof(Halfway_Exit_Fight_Player_Friend);

    private static readonly Dictionary<SkillResult, string> KeyOfResult = new()
    {
        [SkillResult.NoTarget] = "USE_SKILL_FAIL_NO_TARGET",
        [SkillResult.NoUseNum] = "USE_SKILL_FAIL_NO_USE_NUM",
        [SkillResult.CDing] = "USE_SKILL_FAIL_CD",
        [SkillResult.LackMP] = "USE_SKILL_FAIL_MP",
        [SkillResult.LackHP] = "USE_SKILL_FAIL_HP",
        [SkillResult.LackArmor] = "USE_SKILL_FAIL_ARMOR",
        [SkillResult.LackClearing] = "USE_SKILL_FAIL_CLEAR",
        [SkillResult.OverflowTired] = "USE_SKILL_FAIL_TIRED",
    };

    /// <summary>Shows why a skill can't be used. Reasons that pass within a moment have no text.</summary>
    public static void Show(SkillResult result)
    {
        if (KeyOfResult.TryGetValue(result, out var key)) ShowQuickTipsKey(key);
    }

    /// <param name="args">Values for the text's numbered placeholders.</param>
    public static void ShowQuickTipsKey(string key, params object?[] args)
    {
        var tip = QuickTips.TipOf(key);
        ShowQuickTip(args.Length == 0 ? tip : StringUtils.SafeFormat(tip, args));
    }

    public static void ShowQuickTip(string? content) => QuickTips.SendToLua(content);
}
