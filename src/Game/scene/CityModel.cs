namespace MORV.SceneExt;

/// <summary>Who else is in the city, and who walks behind whom. The scripts tell it.</summary>
[ForScripts]
public sealed class CityModel : Singleton<CityModel>
{
    // Gap: players come, move and leave, and teams form.

    public SceneLuaToCs? SelfData => null;

    public void TocSelfEnter(SceneLuaToCs data) { }

    public void TocSelfUpdate(SceneLuaToCs data) { }

    public void TocPlayerEnter(SceneLuaToCs data) { }

    public void TocPlayerMove(SceneLuaToCs data) { }

    public void TocPlayerQuit(SceneLuaToCs data) { }

    public void TocPlayerUpdate(SceneLuaToCs data) { }

    public void TocMapFlyTo(SceneLuaToCs data) { }

    /// <summary>Whom somebody follows; 0 for nobody.</summary>
    public long GetFollowingGid(long gid) => 0;

    public EntityBase? GetLeader(long gid) => null;

    public EntityBase? GetLeader() => GetLeader(Global.Instance.roleId);

    public bool IamLeader() => false;

    /// <summary>The last of the player's team; 0 without one.</summary>
    public long GetLastTeamEntity() => 0;
}
