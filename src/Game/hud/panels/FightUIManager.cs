/// <summary>Opens and closes the panels of the current fight.</summary>
public static class FightUIManager
{
    private static readonly bool resets = GameReset.Join(static () => FightUIType = FightType.SINGLE_NORMAL);

    /// <summary>The type of the last fight that opened its panels.</summary>
    public static FightType FightUIType { get; private set; } = FightType.SINGLE_NORMAL;

    public static void Load(FightType fightType, bool needSync)
    {
        FightUIType = fightType;
        var panel = FightMainUI.Instance;
        panel.midTimerShow = needSync && fightType == FightType.CLEAR_SPY;
        panel.LoadFightStatusUI = panel.midTimerShow ? FightStatusForGVG.Instance.Load : FightStatusForPVE.Instance.Load;
        panel.FightStatusUIDestory = panel.midTimerShow ? FightStatusForGVG.Instance.Destroy : FightStatusForPVE.Instance.Destroy;
        panel.Load();
    }

    public static void Destroy() => FightMainUI.Instance.Destroy();
}
