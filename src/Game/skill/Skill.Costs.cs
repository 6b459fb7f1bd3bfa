namespace MORV.EntityExt;

/// <summary>Cooldown, charges, fatigue and costs of a skill.</summary>
public sealed partial class Skill
{
    /// <summary>The shortest fatigue in fights that the server runs, in milliseconds, if the server names no time.</summary>
    private const int UsualTiredOver = 10000;

    private float cooldown;

    /// <summary>The seconds that buffs take off the cooldown.</summary>
    private float reduction;
    private float tiredOverLeft;

    /// <summary>Whether the running cooldown is the one for too much fatigue.</summary>
    private bool isTiredCD;

    /// <summary>The last target that was in range, by its index in the registry.</summary>
    private int lastInRange;

    public bool isCDing => CD > 0;

    /// <summary>The remaining cooldown, and its full length.</summary>
    public float CD { get; private set; }

    public float CDTime => isTiredCD ? TiredCD : cooldown;

    private float TiredCD => skillCfg.TiredValueCD / Constants.UnitOfTime;

    /// <summary>Whether the skill has charges, which return one by one.</summary>
    public bool HasUseNum => skillCfg.UseNumCD > 0;

    public int UseNum { get; private set; }

    public int UseMaxNum => skillCfg.UseMaxNum + (HasUseNum ? AttrOf(FightAttrId.SkillUseMaxNum) : 0);

    public float UseNumCD => skillCfg.UseNumCD / Constants.UnitOfTime;

    /// <summary>Seconds until the next charge returns.</summary>
    public float UseNumCdTime { get; private set; }

    public int CostHP => skillCfg.CostHP is not [var value, var ratio, _, ..] ? 0
        : Cost(value + ratio / Constants.UnitOfPercent * caster.MaxHp, FightAttrId.SkillCostHPPro, FightAttrId.SkillCostHPValue);

    public int CostMP =>
        skillCfg.CostMP <= 0 ? 0 : Cost(skillCfg.CostMP, FightAttrId.SkillCostMPPro, FightAttrId.SkillCostMPValue);

    public int CostArmor =>
        skillCfg.CostArmor <= 0 ? 0 : Cost(skillCfg.CostArmor, FightAttrId.SkillCostArmorPro, FightAttrId.SkillCostArmorValue);

    public int CostTired => skillCfg.TiredValue == 0 ? 0
        : (int)(AttrOf(FightAttrId.SkillTiredAdd)
            + (1 + AttrOf(FightAttrId.SkillTiredAddx) / Constants.UnitOfPercent) * skillCfg.TiredValue);

    public int MaxTiredValue => skillCfg.MaxTiredValue;

    public bool IsTiredOver { get; private set; }

    /// <summary>Whether a target was in range in the last frame.</summary>
    public bool HasTargetInRange
    {
        get;
        set => Note(ref field, value);
    } = true;

    /// <summary>True until the first update, so that the button of a new skill doesn't flash.</summary>
    public bool HasEnoughCost
    {
        get;
        set => Note(ref field, value);
    } = true;

    /// <summary>Noted apart from the other costs, since buttons show a lack of MP in another way.</summary>
    private bool HasEnoughMp
    {
        get;
        set => Note(ref field, value);
    } = true;

    /// <summary>
    /// Computes the cooldown from the attributes again. If it is shorter than before, a running cooldown
    /// ends sooner by the difference.
    /// </summary>
    public void ReloadCD()
    {
        var added = AttrOfAll(FightAttrId.SkillCDAdd) / Constants.UnitOfTime;
        var ratio = AttrOfAll(FightAttrId.SkillCDAddx) / Constants.UnitOfPercent;
        var before = cooldown;
        cooldown = added + skillCfg.CDTime / Constants.UnitOfTime * (1 + ratio) - reduction;
        if (cooldown < before) CD = Math.Max(CD - (before - cooldown), 0);
        CD = Math.Min(CD, cooldown);
        OnStateChanged();
    }

    public void ChangeCD(int ratioValue, int fixedValue) =>
        ChangeCD((fixedValue + ratioValue / Constants.UnitOfPercent * skillCfg.CDTime) / Constants.UnitOfTime);

    public void ChangeCD(float reduce)
    {
        reduction += reduce;
        cooldown -= reduce;
        CD = Math.Min(CD, cooldown);
    }

    public void ChangeCDTick(float tick)
    {
        CD = tick;
        OnStateChanged();
    }

    public void ChangeUseCDTick(int num, float tick)
    {
        if (!HasUseNum) return;
        (UseNum, UseNumCdTime) = (num, tick);
        OnUseNumChanged();
    }

    public bool CheckCostMP() => skillCfg.CostMP == 0 || caster.Mp >= CostMP;

    public bool CheckCostArmor() => skillCfg.CostArmor == 0 || CostArmor < caster.Armor;

    /// <summary>The caster must keep at least 1 HP, and must have more than the share of HP that the skill names.</summary>
    public bool CheckCostHP() =>
        skillCfg.CostHP is not [_, _, var floor, ..]
        || (caster.GetHpRate() > floor / Constants.UnitOfPercent && CostHP < caster.Hp);

    /// <summary>The first resource that the caster lacks for the skill; `None` if there is enough of all.</summary>
    internal SkillResult FindMissingResource()
    {
        if (!CheckCostMP()) return SkillResult.LackMP;
        if (!CheckCostArmor()) return SkillResult.LackArmor;
        if (!CheckCostHP()) return SkillResult.LackHP;
        if (UseClearing && caster.ClearingValue < 1) return SkillResult.LackClearing;
        return MaxTiredValue >= 1 && caster.TiredValue >= MaxTiredValue ? SkillResult.OverflowTired : SkillResult.None;
    }

    /// <summary>
    /// Makes the caster tired for the time of its attribute; where the server runs the fight, for at
    /// least this many milliseconds.
    /// </summary>
    public void MakeTiredOver(int time)
    {
        if (!IsTiredOver)
        {
            (IsTiredOver, isTiredCD) = (true, true);
            caster.Charactor.mStateTiredOver++;
        }
        tiredOverLeft = caster.GetAttrValue(FightAttrId.TiredBurstKeepTime) / Constants.UnitOfTime;
        if (caster.isNeedSync) tiredOverLeft = Math.Max(tiredOverLeft, (time < 0 ? UsualTiredOver : time) / Constants.UnitOfTime);
        OnStateChanged();
    }

    /// <summary>The caster's value of an attribute for this skill; `AttrOfAll` adds the value for all skills.</summary>
    internal int AttrOf(FightAttrId id) => caster.GetAttrValue(id, skillId);

    internal int AttrOfAll(FightAttrId id) => AttrOf(id) + caster.GetAttrValue(id, 0);

    private int Cost(float value, FightAttrId ratio, FightAttrId added) =>
        (int)((value * (1 + AttrOf(ratio) / Constants.UnitOfPercent) + AttrOf(added))
            * (1 + caster.GetAttrValue(ratio, 0) / Constants.UnitOfPercent));

    private void EndTiredOver()
    {
        if (!IsTiredOver) return;
        IsTiredOver = false;
        caster.Charactor.mStateTiredOver--;
    }

    private void StartCooldown()
    {
        CD = cooldown;
        OnStateChanged();
    }

    private void SpendCharge()
    {
        if (!HasUseNum) return;
        UseNum--;
        OnUseNumChanged();
    }

    private void UpdateCharges(float deltaTime)
    {
        if ((UseNumCdTime -= deltaTime) > 0) return;
        UseNumCdTime = UseNumCD;
        UseNum++;
        OnUseNumChanged();
    }

    /// <summary>Stores, for buttons and AI, whether a target is in range and whether the costs can be paid.</summary>
    private void LookAround()
    {
        HasTargetInRange = !NeedCheckRange || EntityManager.Instance.IsAnyInRange(
            ref lastInRange, caster.position, caster.gid, caster.camp,
            skillCfg.MaxAtkRange, skillCfg.Focus, Constants.AttackableEntityTypeMask);
        HasEnoughMp = CheckCostMP();
        HasEnoughCost = HasEnoughMp && CheckCostArmor() && CheckCostHP();
    }

    private void Note(ref bool known, bool seen)
    {
        if (known == seen) return;
        known = seen;
        OnStateChanged();
    }
}
