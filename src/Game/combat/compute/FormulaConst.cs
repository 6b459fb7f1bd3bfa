namespace MORV.EntityExt;

/// <summary>The numbers that the formulas' tables use, and the flags of damage.</summary>
public static class FormulaConst
{
    public const int Trigger_Attack = 1;
    public const int Trigger_Defend = 2;
    public const int Trigger_Buffer = 3;
    public const int Trigger_Crit = 4;
    public const int Trigger_BeCrit = 5;
    public const int Trigger_BArmor = 6;
    public const int Trigger_BeBArmor = 7;

    public const int Settle_U_Self = 0;
    public const int Settle_U_Attacker = 1;
    public const int Settle_U_Defender = 2;
    public const int Settle_U_Target = 3;
    public const int Settle_U_Friend = 4;
    public const int Settle_U_FriendMinHP = 5;

    public const int Settle_Immediately = 1;
    public const int Settle_Duration = 2;
    public const int Settle_Temporary = 3;
    public const int Settle_Defer = 4;

    public const int Settle_D_Immediately = 0;
    public const int Settle_D_Defer = 1;

    public const int Settle_Op_Add = 0;
    public const int Settle_Op_Sub = 1;
    public const int Settle_Op_Equ = 2;

    public const int Damage_Flag_None = 0;
    public const int Damage_Flag_ImmKill = 1 << 10;
    public const int Damage_Flag_Crit10 = 1 << 11;
    public const int Damage_Flag_TouXi = 1 << 12;
    public const int Damage_Flag_Counteract = 1 << 13;
    public const int Damage_Flag_Clear = 1 << 22;
    public const int Damage_Flag_Double = 1 << 23;
    public const int Damage_Flag_Reflect = 1 << 24;
    public const int Damage_Flag_LifeShare = 1 << 25;
    public const int Damage_Flag_Transfer = 1 << 26;
    public const int Damage_Flag_Suck = 1 << 27;
    public const int Damage_Flag_Rebound = 1 << 28;
    public const int Damage_Flag_Armor = 1 << 29;
    public const int Damage_Flag_Back = 1 << 30;
    public const int Damage_Flag_Crit = 1 << 31;
}

/// <summary>How a skill's damage is computed.</summary>
public enum ComputeType
{
    Normal,

    /// <summary>A share of the target's maximum HP, or of its present HP.</summary>
    Ratio1,
    Ratio2,

    /// <summary>A share of the damage that the attacker took in the last seconds.</summary>
    Liquidation,
}
