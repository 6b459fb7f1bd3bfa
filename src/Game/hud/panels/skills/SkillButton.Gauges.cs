/// <summary>Gauges of the skill: charges, clearing and tiredness.</summary>
public sealed partial class SkillButton
{
    /// <summary>The attack that causes tiredness, and the skill that holds its limit.</summary>
    private const int TiringAttack = 3019, TiredLimitSkill = 3006;
    private const string LiquidSprite = "szys_1";

    /// <summary>
    /// A smaller level is drawn as `LeastClearing`; below `Bottom` and above `Top` the liquid has no visible surface.
    /// </summary>
    private const float LeastClearing = 0.1f, Bottom = 0.05f, Top = 0.95f;
    /// <summary>
    /// The surface line's height runs from -48 at level 0 to 48 at level 1.
    /// </summary>
    private const float GaugeRadius = 48;

    private int useNum;
    private SceneObject? goNum;
    private UiText? txtNum;
    private UiImage? imgMaskNum;
    private UiImage? imgRimNum;

    /// <summary>
    /// OnChangeClear sets this, and OnStep then keeps the cooldown mask on even when no cooldown
    /// runs.
    /// </summary>
    private bool noClearing;
    private SceneObject? _clearingGo;
    private SceneObject? _clearingLineGo;
    private SceneObject? _clearingRingGo;
    private UiImage? _clearingImageGo;
    private SceneObject? _tiredGo;
    private UiImage? _tiredImage;

    private void InitBadge()
    {
        goNum = PieceAt(Badge)!;
        (txtNum, imgMaskNum) = (goNum.Find("Timer")!.Get<UiText>(), goNum.Find("Mask")!.Get<UiImage>());
        imgRimNum = goNum.Find("Rim")!.Get<UiImage>();
        // The normal attack gets here without charges too, because ShowTiredNumber writes into the
        // same badge. It only loses the rim.
        if (skillCfg is not { UseMaxNum: > 1 })
        {
            imgRimNum!.Enabled = false;
            return;
        }
        goNum.Active = true;
        RememberPieces();
        // TakeSkill stored the count before the badge's text was found, so it is written again
        // here.
        UpdateUseNum(useNum);
    }

    private void OnUpdateSkillUseNum(int id, int num)
    {
        if (id == skillId) UpdateUseNum(num);
    }

    private void UpdateUseNum(int num)
    {
        // For a skill without several charges useNum keeps its old value, so readers must check
        // UseMaxNum first, as OnStep does.
        if (skillCfg is not { UseMaxNum: >= 2 }) return;
        useNum = num;
        txtNum?.Text = num.ToString();
        imgRimNum?.Enabled = num > 0;
    }

    private void ShowCharging()
    {
        if (skill is not { UseNumCD: > 0 } || imgMaskNum is null || skillCfg is not { UseMaxNum: > 1 }) return;
        var isFull = useNum >= skillCfg.UseMaxNum;
        // The mask fills as the wait for the next charge runs down: 3 of 12 seconds left gives 1 -
        // 0.25 = 0.75.
        imgMaskNum.FillAmount = isFull ? 1 : 1 - Math.Clamp(skill.UseNumCdTime / skill.UseNumCD, 0, 1);
    }

    private void InitClearing()
    {
        _clearingGo = PieceAt(Clearing)!;
        (_clearingLineGo, _clearingRingGo) = (_clearingGo.Find("fireGo"), _clearingGo.Find("ringGo"));
        _clearingImageGo = _clearingGo.Find("img")!.Get<UiImage>();
        SpriteManager.Instance.SetImage1(_clearingImageGo, LiquidSprite);
        OnChangeClear(0);
    }

    /// <summary>Shows the hero's clearing value, which the skill uses up, as liquid in a round glass.</summary>
    private void OnChangeClear(int value)
    {
        // The argument is not read. The level comes from the role, so callers pass 0 just to
        // redraw.
        if (_clearingGo is null || role is null) return;
        // Cleared before the next check, or a replacement skill that needs no clearing would stay
        // masked.
        noClearing = false;
        _clearingGo.Active = skill is { UseClearing: true };
        if (skill is not { UseClearing: true }) return;
        var capacity = skill.MaxClearValue / Constants.UnitOfPercent * role.MaxHp + skill.GetMaxClearFixed;
        // A capacity of zero counts as full, which avoids the division. A small rest stays
        // visible: 30 of 600 is 0.05 and is raised to 0.1.
        var level = role.ClearingValue <= 0 ? 0 : capacity <= 0 ? 1 : Math.Clamp(role.ClearingValue / capacity, LeastClearing, 1);
        _clearingImageGo!.FillAmount = level;
        _clearingRingGo!.Active = level >= 1;
        noClearing = level == 0;
        if (level is <= Bottom or >= Top)
        {
            _clearingLineGo!.LocalScale = Vector3.Zero;
            return;
        }
        // The surface is as wide as the glass at that height.
        var fromWall = level <= 0.5f ? level : 1 - level;
        // This is the chord of a circle of diameter 1, less a margin of 0.1. Level 0.2 lies 0.3
        // from the centre: 2 * sqrt(0.25 - 0.09) - 0.1 = 0.7, and level 0.8 gives the same.
        var width = 2 * MathF.Sqrt(0.25f - (0.5f - fromWall) * (0.5f - fromWall)) - 0.1f;
        _clearingLineGo!.LocalPosition = new Vector3(0.5f, float.Lerp(-GaugeRadius, GaugeRadius, level), 0);
        _clearingLineGo.LocalScale = new Vector3(width, float.Lerp(0.3f, 1, fromWall), 0);
    }

    private void OnChangeTired(int value)
    {
        if (role is not null && skill is { MaxTiredValue: > 0 })
        {
            _tiredGo ??= PieceAt(Tired);
            _tiredImage ??= _tiredGo?.Child(0).Get<UiImage>();
            // Without the cast, a whole-number division would drop the fraction.
            var share = Math.Clamp((float)role.TiredValue / skill.MaxTiredValue, 0, 1);
            _tiredImage?.FillAmount = share;
            _tiredGo?.Active = share > 0;
        }
        else
        {
            _tiredGo?.Active = false;
        }
        ShowTiredNumber();
    }

    /// <summary>Shows how many tiring attacks are left.</summary>
    private void ShowTiredNumber()
    {
        if (skillPos != SkillPos.normal || goNum is null) return;
        // Hides the badge while another skill replaces the tiring attack.
        goNum.Active = skillId == TiringAttack;
        if (skillId != TiringAttack || role?.GetSkill(TiredLimitSkill, true) is not { } limit
            || skill is not { CostTired: > 0 }) return;
        // A remainder counts as one more attack: limit 100, tiredness 35 and cost 10 give 6.5,
        // shown as 7.
        txtNum!.Text = ((int)MathF.Ceiling((float)(limit.MaxTiredValue - role.TiredValue) / skill.CostTired)).ToString();
    }
}
