/// <summary>The panels of the fight that runs.</summary>
public static class FightUIManager
{
    private static readonly bool resets = GameReset.Join(static () => FightUIType = FightType.SINGLE_NORMAL);

    /// <summary>The kind of the last fight that opened its panels.</summary>
    public static FightType FightUIType { get; private set; } = FightType.SINGLE_NORMAL;

    public static void Load(FightType fightType, bool needSync)
    {
        FightUIType = fightType;
        FightMainUI.Instance.Load();
    }

    public static void Destroy() => FightMainUI.Instance.Destroy();
}
