/// <summary>Start, course and end of a fight.</summary>
public sealed partial class FightModel
{
    /// <summary>
    /// The longest time in seconds for which the game stands still while the players of a fight load, or waits for the server
    /// after it.
    /// </summary>
    private const float LongestWait = 20;

    private static readonly int[] FightsThatEndHang = [100003, 100004, 100005];

    /// <summary>Since when only the server can lead out of a fight that is over; null while the player can go on.</summary>
    private double? waitsForResultSince;

    /// <summary>Whether the server has sent the result. It may do so before this client reports the fight's end.</summary>
    private bool hasResult;

    /// <summary>Closes the question whether to go on waiting; null until the player is asked.</summary>
    private Action? closeQuestion;

    private void TocFightStart(m_fight_start_toc toc)
    {
        fightInfo = toc;
        IsWaiting = true;
        Global.Instance.fightId = toc.id;
        if ((FightType)toc.fight_type == FightType.FIGHT_TYPE_JUNIOR_SPECIAL)
        {
            CoreDispatcher.AddEventListener<string>(CoreEvent.C2L_GUIDE_FAKE_FIGHT, OnFakeFightGuide);
            FightMainUI.Instance.SetHangValue(true, null);
        }
        object?[] parameters =
            [toc.random_seed, toc.roles, toc.ext_data, (FightType)toc.fight_type, toc.is_sync, toc.ext_data_str];
        if (!ScenesManager.Instance.SwapScene(toc.stage_id, 0, parameters))
        {
            // Otherwise the server would keep the player in a fight that the client doesn't show.
            OnExit();
            SendTos(new m_fight_exit_tos { id = toc.id });
            return;
        }
        if (toc.is_sync) CTimerManager.Instance.SetPause(LongestWait, true);
        CoreDispatcher.DispatchToLua(CoreEvent.FIGHT_START, toc.is_sync);
    }

    private static void OnFakeFightGuide(string param) => CoreDispatcher.DispatchToLua(CoreEvent.C2L_GUIDE_FAKE_FIGHT, param);

    private static void TocFightLoadFinish(m_fight_load_finish_toc toc) => FightManager.PlayerLoadFinish(toc.succ, toc.role_id);

    private void TocFightGo(m_fight_go_toc toc)
    {
        OnEnter();
        FightManager.FightGo();
    }

    private void TocFightExit(m_fight_exit_toc toc)
    {
        OnExit();
        if (FightsThatEndHang.Contains(ScenesManager.Instance.preFightMakeId)) FightMainUI.Instance.SetHangValue(false, null);
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_EXIT);
        CoreDispatcher.DispatchToLua(CoreEvent.FIGHT_EXIT);
        // A player without a role chooses one where the trial took place.
        waitsForResultSince = string.IsNullOrEmpty(Global.Instance.roleName) ? null : Clock.RealTime;
    }

    private void OnServerResult(object? isWon) => (hasResult, waitsForResultSince) = (true, null);

    /// <summary>Where a fight is over no button leads on before the server has answered.</summary>
    private void AwaitServer()
    {
        if (ScenesManager.Instance.IsLoading || Scene is not SceneFight) (hasResult, waitsForResultSince) = (false, null);
        if (waitsForResultSince is not { } since) CloseQuestion();
        // A lost connection has a question of its own.
        else if (!LoginManager.Instance.isConnectSuccess) WaitOn();
        else if (closeQuestion is null && Clock.RealTime - since > LongestWait)
        {
            closeQuestion = ConnectionHost.Current.ShowChoice("服务器没有回应，要重新登入吗？",
                static _ => LoginManager.Instance.ReturnLogin(), _ => WaitOn(), "重新登入", "继续等待", aboveAll: true);
        }
    }

    private void WaitOn()
    {
        CloseQuestion();
        waitsForResultSince = Clock.RealTime;
    }

    private void CloseQuestion()
    {
        closeQuestion?.Invoke();
        closeQuestion = null;
    }
}
