/// <summary>
/// The loader of fights that the server runs: it reports when this client has loaded, and waits until the server starts the fight
/// for all.
/// </summary>
public sealed class SyncFightLoader : NormalLoader
{
    private const string WaitingTip = "亲，您的手机太给力了，请等待其他玩家加载资源";
    private const float ShortestDelay = 2;
    private const float LongestDelay = 3;

    private ScheduledCall? report;
    private bool _isFinishLoad;
    private bool _isCanGo;

    protected override void OnEnable()
    {
        _isFinishLoad = false;
        // The server may have started the fight while this change waited in the queue.
        _isCanGo = FightModel.GetInstance() is { IsWaiting: false };
        CoreDispatcher.AddEventListener(CoreEvent.FIGHT_GO, OnFightGo);
        CoreDispatcher.AddEventListener(CoreEvent.FIGHT_EXIT, LoadFinishEvent);
    }

    protected override void OnDisable()
    {
        CoreDispatcher.RemoveEventListener(CoreEvent.FIGHT_GO, OnFightGo);
        CoreDispatcher.RemoveEventListener(CoreEvent.FIGHT_EXIT, LoadFinishEvent);
    }

    protected override void OnStartLoaderByType()
    {
        // Otherwise the server would take the previous fight's report for this one's.
        report?.Cancel();
        base.OnStartLoaderByType();
    }

    protected override void OnUpdate()
    {
        if (!IsLoaded) return;
        if (!_isFinishLoad) Report();
        // If another scene waits to be entered, as after a lost connection, don't wait for the fight.
        if (_isCanGo || ScenesManager.Instance.EnterTaskCount > 0) LoadFinishEvent();
    }

    private void Report()
    {
        _isFinishLoad = true;
        UpdateTipsEvent(WaitingTip);
        // The report is sent even if the fight has begun meanwhile. The random delay keeps all clients from reporting at once.
        report = CallAfter(RandomSource.Range(ShortestDelay, LongestDelay),
            static () => NetAppLayer.Instance.SendTos(new m_fight_load_finish_tos()));
    }

    private void OnFightGo()
    {
        _isCanGo = true;
        if (_isFinishLoad) LoadFinishEvent();
    }
}
