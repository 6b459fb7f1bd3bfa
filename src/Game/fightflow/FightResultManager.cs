/// <summary>Tells the server how a fight ended that this client ran.</summary>
public sealed class FightResultManager : Singleton<FightResultManager>
{
    // Gap: it tells.

    /// <param name="result">0 lost, 1 won, 2 neither.</param>
    public void FightFinish(int result, SceneFight sceneFight, LoadingData loadingData) { }
}
