/// <summary>The hero's buttons, the pause and the time that is left.</summary>
public sealed class FightMainUI : Singleton<FightMainUI>
{
    // Gap: the panel.

    public void ShowView(bool isShow) { }

    /// <summary>Whether the hero fights by himself.</summary>
    public bool GetInHang() => false;

    public void SetHangValue(bool open, int[]? arr) { }

    public void StopHang() { }

    public bool CanUseSkillInHang(int skillId) => true;

    /// <summary>What the player pressed while the hero fought by himself; -1 for nothing.</summary>
    public int GetNextSkillId() => -1;

    public void SetNextSkillId(int id) { }

    public void SetNewLevel(int level) { }

    /// <summary>Takes the seconds that have passed from the server.</summary>
    public void RefreshPauseTimer(float lastTime) { }
}
