namespace MORV.EntityExt;

/// <summary>The units of the design tables and a few fixed numbers.</summary>
public static class Constants
{
    /// <summary>Tables use milliseconds, thousandths of a unit, and ten-thousandths; divide by these.</summary>
    public const float UnitOfTime = 1000;
    public const float UnitOfDistance = 1000;
    public const float UnitOfSpeed = 1000;
    public const float UnitOfPercent = 10000;

    /// <summary>Flags of a skill's damage and buff arguments.</summary>
    public const int IgnoreGod = 1;
    public const int IgnoreBati = 2;

    public const int EffectIdOfRebirth = 100020402;

    /// <summary>The types of entities that skills may aim at.</summary>
    public const int AttackableEntityTypeMask = 12321007;

    public const int DisplayHud_Hide = 0;
    public const int DisplayHud_Show = 1;
    public const int DisplayHud_DefaultHide = 2;

    /// <summary>A scene buff has no name plate, hit effects, shadow or dust.</summary>
    public static readonly int[] SceneBuffDisplay = new int[6];
}
