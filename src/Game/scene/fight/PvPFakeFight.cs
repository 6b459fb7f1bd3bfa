namespace MORV.SceneExt;

/// <summary>
/// Lets the fighters' cards of the loading panel fill one after another, and starts the fight after the last one.
/// </summary>
public sealed class PvPFakeFight : IFakeFight
{
    private const float FinishStartTime = 1.5f;
    private const float FinishInternal = 0.3f;
    private const float LongestWait = 20;

    private float FinishTick;

    /// <summary>How many fighters have arrived.</summary>
    private int FinishCounter;

    public void OnInitialize(LoadingData loadingData)
    {
        FinishTick = FinishStartTime;
        CTimerManager.Instance.SetPause(LongestWait, isForce: true);
    }

    /// <summary>Counts real time, since the introduction of a story fight stops the clock behind the loading panel.</summary>
    public void OnUpdate(float deltaTime)
    {
        if (FinishTick <= 0 || (FinishTick -= CTimerManager.Instance.unscaledDeltaTime) > 0) return;
        if (PlayerLoadFinish()) FinishTick = FinishInternal;
        else FightGo();
    }

    /// <summary>Lets the player walk again if the fight is left before it begins.</summary>
    public void OnDestory()
    {
        if (FinishTick > 0) CTimerManager.Instance.ResetTimeScale();
    }

    /// <summary>Counts another player as loaded; false if no player was missing.</summary>
    public bool PlayerLoadFinish()
    {
        if (ScenesManager.Instance.currentScene is not SceneFight fight)
            throw new InvalidOperationException("ScenesManager.Instance.currentScene != SceneStoryFight");
        var next = fight.Players.Where(static player => player is not null).ElementAtOrDefault(FinishCounter);
        if (next is null) return false;
        FinishCounter++;
        FightManager.PlayerLoadFinish(true, next.role_id);
        return true;
    }

    /// <summary>Starts the fight. A clock that the scripts stopped meanwhile stands still until their `Continue`.</summary>
    public void FightGo()
    {
        var isStopped = CTimerManager.Instance.OwnTimeScale < 1;
        CTimerManager.Instance.ResetTimeScale();
        if (isStopped) ScenesManager.Instance.Pause();
        FightManager.FightGo();
    }
}
