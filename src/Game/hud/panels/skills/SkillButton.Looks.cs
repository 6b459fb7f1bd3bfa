/// <summary>The button's images for the state of its skill.</summary>
public sealed partial class SkillButton
{
    private static readonly Vector3 Punch = new(0.15f);

    private SceneObject comboImage = null!;
    private UiImage imgSkill = null!;
    private UiImage imgMask = null!;

    /// <summary>Covers the icon while the skill can't be used.</summary>
    private SceneObject imgMask_1 = null!;
    private UiText txtTimer = null!;

    /// <summary>Only on the four equipped skills: the masks for too little MP and for a locked skill.</summary>
    private SceneObject? imgMask_2;
    private SceneObject? imgMask_3;

    /// <summary>Whether the cooldown mask must be updated. Set again after every event that may start a cooldown.</summary>
    private bool inCooldown;
    private Tween? seq;

    private SceneObject? PieceAt(int index) => UtilsForUI.GetElementSceneObject(Get<ElementList>()!, index);

    private void TakePieces()
    {
        (imgMask, imgSkill, comboImage) =
            (PieceAt(CooldownMask)!.Get<UiImage>()!, PieceAt(Icon)!.Get<UiImage>()!, PieceAt(ComboPrompt)!);
        (txtTimer, imgMask_1) = (PieceAt(Seconds)!.Get<UiText>()!, PieceAt(UselessMask)!);
        comboImage.Active = imgMask_1.Active = false;
        if (!IsSkillSlot) return;
        (imgMask_2, imgMask_3) = (PieceAt(ManaMask)!, PieceAt(LockMask)!);
        imgMask_2.Active = imgMask_3.Active = false;
    }

    private void ShowLock()
    {
        imgMask_3!.Active = true;
        imgMask_3.GetBelow<UiText>(hiddenToo: true)!.Text = skillOpenLevelLimit switch
        {
            >= 0 => $"{skillOpenLevelLimit}级",
            -1 => "转职",
            _ => $"{-skillOpenLevelLimit}转",
        };
        RememberPieces();
    }

    /// <summary>Stores which pieces are visible now, so that the element list restores them after the panel was hidden.</summary>
    private void RememberPieces() => Get<AdvancedElementList>()?.UpdateState();

    private void ShowCooldown()
    {
        // While a chain waits for its next press, its cooldown has not started.
        if (skill is not { isSkillButtonCD: true }) return;
        if (!imgMask.Enabled && skillPos != SkillPos.normal)
        {
            StopPrompt();
            imgMask.Enabled = true;
            SetSkillImageColor(false, false);
        }
        imgMask.FillAmount = skill.CD / skill.CDTime;
        SetTimer(skill.CD, true);
        if (skill.CD <= 0)
        {
            imgMask.FillAmount = 1;
            SetSkillImageColor(true, false);
            SetTimer(skill.CD, false);
            inCooldown = imgMask.Enabled = false;
        }
        CheckInRangeAndCost();
    }

    private void SetTimer(float value, bool enabled)
    {
        if (enabled) txtTimer.Text = value > 0 ? ((int)MathF.Ceiling(value)).ToString() : "0";
        txtTimer.Enabled = enabled;
    }

    private void SetSkillImageColor(bool canUse, bool isLackMp)
    {
        if (!IsSkillSlot) return;
        imgMask_1.Active = !canUse && !isLackMp;
        imgMask_2!.Active = isLackMp;
    }

    private void CheckInRangeAndCost()
    {
        if (skill is null) return;
        var isOn = skill is { IsSwitch: true, IsOpen: true };
        var enough = (!skill.NeedCheckRange || skill.HasTargetInRange) && (isOn || skill.HasEnoughCost);
        SetSkillImageColor(enough, !isOn && !skill.CheckCostMP());
    }

    /// <summary>Shows or hides the masks' images without changing the state of the masks.</summary>
    private void ShowSkillMasks(bool isShown)
    {
        imgMask_2!.Get<UiImage>()?.Enabled = isShown;
        imgMask_3!.Get<UiImage>()?.Enabled = isShown;
    }

    /// <summary>Prompts the player to press again, which continues the chain.</summary>
    private void PromptCombo()
    {
        comboImage.Active = true;
        if (seq is { IsDone: false }) return;
        seq = new TweenSequence().Append(Object.PunchScale(Punch, 0.2f)).After(0.6f).Repeat(-1).Unscaled();
    }

    private void StopPrompt()
    {
        comboImage.Active = false;
        if (seq is null) return;
        seq.Stop();
        seq = null;
        Object.LocalScale = Vector3.One;
    }
}
