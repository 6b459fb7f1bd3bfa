namespace MORV.EntityExt;

/// <summary>A skill at one level. Times are in milliseconds, ratios in ten-thousandths.</summary>
[ForScripts]
public sealed class ConfSkillLevel
{
    public int ID;
    public int Level;
    public int CDTime;

    /// <summary>An amount, a share of the maximum, and the share of HP at or below which the skill can't be used.</summary>
    public int[]? CostHP;
    public int CostArmor;
    public int CostMP;
    public int UseNumCD;
    public int UseNum;
    public int UseMaxNum;
    public int DestroyArmor;
    public int AtkValue;
    public float MinAtkRange;
    public float MaxAtkRange;

    /// <summary>The most of `ClearingValue` that the skill uses: a share of the maximum HP, and an amount.</summary>
    public int[]? MaxClearValue;
    public int TiredValue;
    public int MaxTiredValue;
    public int TiredValueCD;

    /// <summary>The camps that the skill aims at.</summary>
    public int Focus;

    /// <summary>A break value must be higher than this to interrupt the cast.</summary>
    public int UnBreak;
    public int AggroRate;
    public string LeveUpCost = "";

    /// <summary>Groups of helpers, one of which is chosen at random.</summary>
    public int[][][]? SummonMonster;
    public int FightPower;

    [NotForScripts]
    public ConfSkillArg_Compute[]? ComputeArgs;

    [NotForScripts]
    public ConfSkillArgs_Section<ConfSkillArg_Attribute>[]? ExtAttribute;

    [NotForScripts]
    public ConfSkillArgs_Section<ConfSkillArg_Attribute>[]? ExtAttributePvP;

    [NotForScripts]
    public ConfSkillArgs_Section<ConfSkillArg_Buffer>[]? BuffAdd;

    [NotForScripts]
    public ConfSkillArg_Section<ConfSkillArg_Damage>[]? DamageArgs;

    [NotForScripts]
    public ConfSkillArg_Section<ConfSkillArg_Settle>[]? SettleArgs;

    [NotForScripts]
    public ConfSkillArg_Section<int[]>[]? BlowflyStand;

    [NotForScripts]
    public ConfSkillArg_Section<int[]>[]? BlowflyAir;

    [NotForScripts]
    public ConfSkillArg_Section<int[]>[]? BlowflyTare;

    [NotForScripts]
    public Func<ConfSkillLevel, string>? DesFormater;
}
