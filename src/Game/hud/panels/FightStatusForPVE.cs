/// <summary>The fighters' heads and bars in fights against monsters.</summary>
public sealed class FightStatusForPVE : Singleton<FightStatusForPVE>
{
    // Gap: the panel.

    /// <summary>Lets the hero or a friend speak at his head.</summary>
    public void SetWord(long gid, string str, float interval) { }

    public void UpdateTargetInfo(int id, string name, int level) { }
}
