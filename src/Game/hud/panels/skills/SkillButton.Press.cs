/// <summary>The way from a touch to a cast.</summary>
public sealed partial class SkillButton
{
    /// <summary>In real seconds, which slow motion and pauses don't change.</summary>
    private const float CLICK_DELAY_TIME = 0.1f;

    /// <summary>Holding the button repeats the normal attack.</summary>
    private bool isPressed;

    /// <summary>The time until which a press is held back.</summary>
    private double clickDelay;
    private bool waitClick;

    public void OnPointerDown(PointerEvent e)
    {
        if (skillPos == SkillPos.normal) isPressed = true;
        clickDelay = Clock.RealTime + CLICK_DELAY_TIME;
    }

    public void OnPointerUp(PointerEvent e)
    {
        if (skillPos == SkillPos.normal) isPressed = false;
    }

    public void OnClick()
    {
        // A dead hero's press must not wait for the next life.
        if (IsOpen && role is { IsDead: true }) UseSkill();
        else if (IsOpen) waitClick = true;
        else if (skillOpenLevelLimit >= 0) FightTipHelper.ShowQuickTipsKey("SKILL_OPEN_LIMIT_1", skillOpenLevelLimit);
        else if (skillOpenLevelLimit == -1) FightTipHelper.ShowQuickTipsKey("SKILL_OPEN_LIMIT_2");
        else FightTipHelper.ShowQuickTipsKey("SKILL_OPEN_LIMIT_3", -skillOpenLevelLimit);
    }

    public void UseSkill()
    {
        if (role is null) return;
        if (role.IsDead)
        {
            QuickTips.ShowQuickTipsToLua("FIGHT_ROLE_DIED");
            return;
        }
        var result = role.CanUseSkill(skillId, false);
        if (result != SkillResult.None)
        {
            FightTipHelper.Show(result);
            FightSoundManager.Instance.UseSkillFail(role, result);
            return;
        }
        FightMainUI.Instance.StopHang();
        if (!ScenesManager.Instance.RoleUseSkill(skillId, skillLevel, (int)skillPos) && IsSkillSlot)
            FightMainUI.Instance.SetNextSkillId(skillId);
    }

    private void FirePress()
    {
        if (!(isPressed || waitClick) || Clock.RealTime <= clickDelay) return;
        waitClick = false;
        UseSkill();
    }
}
