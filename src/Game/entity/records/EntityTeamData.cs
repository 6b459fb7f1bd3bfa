namespace MORV.EntityExt;

/// <summary>The marching order of a team: the captain first, then the members in the order in which they joined.</summary>
public sealed class EntityTeamData
{
    private readonly List<long> m_TeamGidList = [];
    private long m_CaptainGid;

    public long captainGid
    {
        get => m_CaptainGid;
        set
        {
            RemoveMember(value);
            m_CaptainGid = value;
        }
    }

    public void AddMember(long gid)
    {
        if (m_TeamGidList.Contains(gid)) return;
        // The server names the new captain later; until then no member may follow itself.
        if (m_CaptainGid == gid) m_CaptainGid = 0;
        m_TeamGidList.Add(gid);
        CoreDispatcher.Dispatch(CoreEvent.TEAM_ADD_MEMBER, gid);
        if (EntityManager.Instance.EntityRole is { } role && role.gid == gid
            && ScenesManager.Instance.currSceneType != SceneType.Fight)
        {
            CoreDispatcher.DispatchToLua(CoreEvent.ENTITY_ROLE_END_PATH);
        }
    }

    public void RemoveMember(long gid)
    {
        if (m_CaptainGid == gid) m_CaptainGid = 0;
        if (m_TeamGidList.Remove(gid)) CoreDispatcher.Dispatch(CoreEvent.TEAM_REMOVE_MEMBER, gid);
    }

    /// <summary>The player that a member follows; 0 for the captain and for players outside the team.</summary>
    public long GetFollowingGid(long gid) => m_TeamGidList.IndexOf(gid) switch
    {
        < 0 => 0,
        0 => m_CaptainGid,
        var place => m_TeamGidList[place - 1],
    };

    /// <summary>The last member, which the next one to join follows; 0 for an empty team.</summary>
    public long GetLastTeamEntity() => m_TeamGidList.Count > 0 ? m_TeamGidList[^1] : Math.Max(m_CaptainGid, 0);
}
