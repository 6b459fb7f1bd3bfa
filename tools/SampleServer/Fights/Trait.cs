namespace SampleServer;

/// <summary>The attributes that the server uses, by their numbers in records and tables.</summary>
internal enum Trait
{
    PhysicalAttack = 1,
    PhysicalDefence = 3,
    MagicalAttack = 5,
    MagicalDefence = 7,
    Health = 9,
    Mana = 11,
    Armor = 13,
    ArmorBreaking = 15,
    Critical = 17,
    CriticalResistance = 19,
    DamageBonusRatio = 41,
    DamageBonus = 42,
    DamageReductionRatio = 43,
    FightSpeed = 56,
}
