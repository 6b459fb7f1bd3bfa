/// <summary>Speech bubbles of the hero and friends.</summary>
public sealed partial class FightStatusForPVE
{
    private readonly TimerForLua[] _newHandTimerDic = [new(), new(), new()];
    private FightStatusForNewHand? _newHand;

    /// <summary>Shows a line next to the head of the hero or a friend for some seconds. Other fighters have no bubble.</summary>
    public void SetWord(long gid, string str, float interval)
    {
        // Bubbles created without a panel would belong to no fight, and block those of the next one.
        if (!m_panel.sceneObject.Exists()) return;
        var isRole = gid == Global.Instance.roleId;
        var friend = friendTeam.FindLastIndex(player => player.role_id == gid);
        if (!isRole && friend is < 0 or >= Friends) return;
        var index = isRole ? 0 : FirstFriend + friend;
        var words = _newHand ??= new FightStatusForNewHand();
        words.SetWord(index, str);
        var timer = _newHandTimerDic[index];
        timer.StopTimer();
        timer.BeginTimerForCore(0, interval, () =>
        {
            words.SetWord(index, "");
            timer.StopTimer();
        }, null);
    }

    /// <summary>
    /// When friends move to other heads, hide their bubbles: a line must not appear next to another friend's head.
    /// </summary>
    private void HideFriendBubbles()
    {
        for (var i = FirstFriend; i <= Friends; i++)
        {
            _newHandTimerDic[i].StopTimer();
            _newHand?.SetWord(i, "");
        }
    }

    private void DestroyWords()
    {
        foreach (var timer in _newHandTimerDic) timer.StopTimer();
        _newHand?.Destroy();
        _newHand = null;
    }
}
