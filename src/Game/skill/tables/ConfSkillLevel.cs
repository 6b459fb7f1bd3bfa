namespace MORV.EntityExt;

/// <summary>A skill at one level. Times are milliseconds, ratios ten-thousandths.</summary>
[ForScripts]
public sealed class ConfSkillLevel
{
    public int ID;
    public int Level;
    public int CDTime;

    /// <summary>So much, so much of the maximum, and at or below which rate the skill can't be used.</summary>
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

    /// <summary>The most that clearing takes: a ratio of the HP, and an amount.</summary>
    public int[]? MaxClearValue;
    public int TiredValue;
    public int MaxTiredValue;
    public int TiredValueCD;

    /// <summary>The camps that it aims at.</summary>
    public int Focus;

    /// <summary>How much it takes to interrupt the cast.</summary>
    public int UnBreak;
    public int AggroRate;
    public string LeveUpCost = "";

    /// <summary>Groups of helpers; one of them is drawn by lot.</summary>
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
