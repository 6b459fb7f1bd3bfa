/*
 * Counts a fight's time down in steps of one second and writes it into two texts, of which at most
 * one is visible. `InitTimerUI` must run before `InitPauseTimer`, since it finds the texts that
 * the countdown writes to. `RefreshPauseTimer` restarts the countdown from the server's time, and
 * a text from an event replaces it.
 */
using System.Globalization;
using System.Runtime.InteropServices;
using UIExtend;

/// <summary>The pause button and the remaining time.</summary>
public sealed partial class FightMainUI
{
    /// <summary>Key of the fight's length in seconds among the start message's extra values.</summary>
    private const int LengthKey = 997;
    private const string WithoutLimit = "无限时间";

    private static readonly TimeSpan sec = TimeSpan.FromSeconds(1);

    /// <summary>The countdown's texts, cached for all fights.</summary>
    private static readonly Dictionary<(string Aim, int Minutes, int Seconds), string> Times = [];

    /// <summary>How far the pause button moves where other panels need its place.</summary>
    private static readonly Dictionary<FightType, float> PauseShift = new()
    {
        [FightType.FIGHT_TYPE_BATTLEROYALE_BOSS] = -46,
        [FightType.NEUTRAL_BOSS_PVP] = -144,
    };

    private readonly TimerForLua timerPause = new();
    private UiText? txtLeftTimer;
    private UiText? txtMidTimer;
    private string _FightTargetDes = "";

    /// <summary>In seconds; 0 for a fight without a limit.</summary>
    private float _FightEndTime;
    /// <summary>
    /// The whole time left, not just its minutes; `ShowTimeLeft` keeps it from falling below zero.
    /// </summary>
    private TimeSpan mins;

    /// <summary>Sets the seconds that have passed for the server. The running second counts as passed.</summary>
    public void RefreshPauseTimer(float lastTime)
    {
        // With a limit of 180 seconds and 60 passed, 119 are left, shown as 01:59.
        if (entityRole is not null && _FightEndTime > 0) BeginCountdown(_FightEndTime - lastTime - 1);
    }

    private void InitTimerUI()
    {
        goPause = sceneObject!.Find("Pause")!;
        var btnPause = goPause.Find("btnPause")!;
        UIEventHandlerBase.AddSingleListener(btnPause, UIEventType.ON_POINTER_CLICK, OnClickPauseBtn);
        btnPause.Active = fightMake is not { HidePauseBtn: true };
        btnPause.Rect!.AnchoredPosition += new Vector2(0, PauseShift.GetValueOrDefault(FightUIManager.FightUIType));
        var (leftTimer, midTimer) = (goPause.Find("timer")!, goPause.Find("lastTimer")!);
        (txtLeftTimer, txtMidTimer) = (leftTimer.Find("txtTimer")!.Get<UiText>(), midTimer.Find("Time")!.Get<UiText>());
        var isShown = fightMake is not { HideLeftTime: true };
        (leftTimer.Active, midTimer.Active) = (isShown && !midTimerShow, isShown && midTimerShow);
    }

    private void InitPauseTimer()
    {
        // Reset first, so that a fight with hidden time keeps 0 and later refreshes do nothing.
        _FightEndTime = 0;
        if (fightMake is { HideLeftTime: true }) return;
        _FightTargetDes = fightMake?.TimeType ?? "";
        _FightEndTime = (fightMake?.FinishTime ?? 0) / Constants.UnitOfTime;
        // An extra value replaces the configured length; if several have the key, the last one
        // counts.
        foreach (var extra in ScenesManager.Instance.currentScene?.GetLoadingData().Extras ?? [])
            if (extra.key == LengthKey) _FightEndTime = extra.value;
        if (_FightEndTime > 0) BeginCountdown(_FightEndTime);
        else WriteTime(WithoutLimit);
    }

    private void BeginCountdown(float seconds)
    {
        // A refresh can come while the old countdown runs, so that one is stopped before another
        // begins.
        timerPause.StopTimer();
        ShowTimeLeft(TimeSpan.FromSeconds(seconds));
        // Relies on `ShowTimeLeft` having set `mins`; with no time left, zero is shown and no
        // timer starts.
        if (mins > TimeSpan.Zero) timerPause.BeginTimerForCore(0, 1, PauseTimerCallBack, null);
    }

    private void PauseTimerCallBack()
    {
        // A tick during a pause is dropped without lowering the time, so the countdown stands
        // still.
        if (ScenesManager.Instance.isScenePause) return;
        ShowTimeLeft(mins - sec);
        // The comparison with exactly zero is enough, since half a second minus one is raised to
        // zero.
        if (mins == TimeSpan.Zero) timerPause.StopTimer();
    }

    private void ShowTimeLeft(TimeSpan left)
    {
        mins = left > TimeSpan.Zero ? left : TimeSpan.Zero;
        // A new key gets a null entry, which the assignment below fills through the reference.
        // `Times` must not be changed in between, or the reference may point at old storage.
        ref var text = ref CollectionsMarshal.GetValueRefOrAddDefault(
            Times, (_FightTargetDes, mins.Minutes, mins.Seconds), out _);
        WriteTime(text ??= $"{_FightTargetDes}{mins.Minutes:00}:{mins.Seconds:00}");
    }

    private void OnChangeTimeString(object? obj)
    {
        WriteTime(Convert.ToString(obj, CultureInfo.InvariantCulture) ?? "");
        // Otherwise the next tick would overwrite the text.
        timerPause.StopTimer();
    }

    private void WriteTime(string text) => txtLeftTimer!.Text = txtMidTimer!.Text = text;
}
