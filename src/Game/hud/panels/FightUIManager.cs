/// <summary>The panels of the fight that runs.</summary>
public static class FightUIManager
{
    // Gap: they are loaded.

    public static FightType FightUIType { get; private set; } = FightType.SINGLE_NORMAL;

    public static void Load(FightType fightType, bool needSync) => FightUIType = fightType;

    public static void Destroy() { }
}
