/// <summary>Reports the result of a fight that this client judged itself.</summary>
public sealed class FightResultManager : Singleton<FightResultManager>
{
    private const int Victory = 1;

    /// <param name="result">0 for defeat, 1 for victory, 2 for a draw.</param>
    public void FightFinish(int result, SceneFight sceneFight, LoadingData loadingData)
    {
        GameLogManager.Instance.LogFormat(GameLogDefine.Default,
            "战斗结算处理类战斗结算处理类战斗结算处理类战斗结算处理类战斗结算处理类战斗结算处理类 result {0}", result);
        // Role creation has the number -1, so this test must come before the one for types up to
        // None, which would return without leaving the fight.
        if (loadingData.fightType == FightType.CREATE_ROLE)
        {
            ReturnToChoosing();
            return;
        }
        if (loadingData.fightType <= FightType.None) return;
        // A draw (2) is reported as camp 1 in single fights and by default, as 2 in synchronised
        // PvP and also as 2 on the race map. A number other than 0 goes along only for
        // SINGLE_NORMAL.
        var (camp, param) = loadingData.fightType switch
        {
            FightType.SINGLE_NORMAL => (GetSingleStageVictoryCamp(result), GetSingleStageParam(result)),
            FightType.PVP or FightType.PVP3v3 => (GetSyncPvpVictoryCamp(result), 0),
            FightType.RACE_MAP => (GetArenaVictoryCamp(result), 0),
            _ => (GetSingleStageVictoryCamp(result), 0),
        };
        FightModel.GetInstance()?.TosFightResult(camp, param, sceneFight.dropLogic.DropMonsters, sceneFight.KillMonsters);
    }

    /// <summary>The server counts a draw as a victory here.</summary>
    public static int GetSingleStageVictoryCamp(int result) => result > 0 ? 1 : 0;

    public static int GetSingleStageParam(int result) => result > 0 ? 3 : 0;

    /// <summary>
    /// Passes the result on unchanged, so a defeat stays 0 here, while the arena reports it as 2.
    /// </summary>
    public static int GetSyncPvpVictoryCamp(int result) => result;

    /// <summary>
    /// Defeat and draw become the same camp: 0 and 2 both give 2.
    /// </summary>
    public static int GetArenaVictoryCamp(int result) => result == Victory ? 1 : 2;

    private static void ReturnToChoosing()
    {
        FightUIManager.Destroy();
        EntityManager.Instance.DisposeAllEntity();
        ScenesManager.Instance.currentScene?.ShowJoyStick(false);
        ViewTree.ShowView(ModulePanelID.ROLECREATE_PANEL);
    }
}
