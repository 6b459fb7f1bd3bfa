/// <summary>Which hits are shown in which way, by kind of fight and fighter.</summary>
public static class FightHudCondition
{
    // Gap: the rules are read from their table.

    public static bool Initialized { get; private set; }

    public static void Initialize() => Initialized = true;

    public static bool Armor(EntityBase entity) => false;

    public static bool BreakArmor(EntityBase entity) => false;

    public static bool TimeScale(EntityBase entity) => false;

    public static bool DamageFlags(EntityBase entity, int flags) => false;
}
