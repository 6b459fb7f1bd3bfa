namespace MORV.EntityExt;

/// <summary>One skill of one entity: its cooldown and charges, and its cast while it runs. Times are seconds.</summary>
[ForScripts]
public sealed class Skill(EntityBase caster, SkillCtrl ctrl, ConfSkillLevel levelConf, ConfSkillBase baseConf)
{
    // Gap: its casts, cooldowns and costs.

    private readonly SkillCtrl _Ctrl = ctrl;
    private readonly EntityBase _Caster = caster;

    public int skillId => levelConf.ID;

    public int skillLv => levelConf.Level;

    [NotForScripts]
    public ConfSkillLevel skillCfg => levelConf;

    [NotForScripts]
    public ConfSkillBase baseConfig => baseConf;

    [NotForScripts]
    public SkillInfo? skillInfo => null;

    [NotForScripts]
    public SkillCtrl ctrl => _Ctrl;

    public EntityBase caster => _Caster;

    public bool isCDing => false;

    /// <summary>What is left of the cooldown, and how long it is.</summary>
    public float CD => 0;

    public float CDTime => 0;

    /// <summary>Skills with charges.</summary>
    public bool HasUseNum => false;

    public int UseMaxNum => 0;

    public int UseNum => 0;

    public float UseNumCD => 0;

    public float UseNumCdTime => 0;

    public int CostHP => 0;

    public int CostArmor => 0;

    public int CostMP => 0;

    public int CostTired => 0;

    public int MaxTiredValue => 0;

    public bool UseClearing => false;

    public int MaxClearValue => 0;

    public int GetMaxClearFixed => 0;

    public bool NeedCheckRange => false;

    public bool HasTargetInRange { get; set; } = true;

    public bool HasEnoughCost { get; set; } = true;

    /// <summary>Its timeline rests.</summary>
    public bool isFinish => true;

    /// <summary>It drives its caster.</summary>
    public bool isExecuting => false;

    public bool waitComboLink => false;

    public int comboIndex => -1;

    public bool ForceAutoCombo => false;

    public bool isSkillButtonCD => false;

    public bool hasNextCombo => false;

    public int nextComboIndex => 0;

    /// <summary>One that is open until it is used again.</summary>
    public bool IsSwitch => false;

    public bool IsOpen => false;

    public bool IsClose => !IsOpen;

    public bool IsTiredOver => false;

    public bool IsAttack0 => baseConf.IsAttack0();

    public bool IsNonSustain => false;

    [NotForScripts]
    public List<BuffData> MarkBuffers { get; } = [];

    public void ChangeCD(int ratioValue, int fixedValue) { }

    public void ChangeCD(float reduce) { }

    public void ChangeCDTick(float tick) { }

    public void ChangeUseCDTick(int num, float tick) { }

    public void ReloadCD() { }

    public void MakeTiredOver(int time) { }
}
