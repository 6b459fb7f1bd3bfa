namespace MORV.SceneExt;

/// <summary>Teams: the members walk in line behind their captain.</summary>
public sealed partial class CityModel
{
    private const int CaptainJob = 1;

    /// <summary>The team state of a member that walks alone.</summary>
    private const int OutOfLine = 2;

    private readonly Dictionary<int, EntityTeamData> m_EntityTeamDataDic = [];
    private readonly Dictionary<long, int> m_MemberTeamDic = [];

    public void ClearTeamData()
    {
        m_MemberTeamDic.Clear();
        m_EntityTeamDataDic.Clear();
    }

    public bool InTeam(long gid) => TeamOf(gid) is not null;

    public long GetLeaderId(long gid) => TeamOf(gid)?.captainGid ?? 0;

    public long GetLeaderId() => GetLeaderId(Global.Instance.roleId);

    public EntityBase? GetLeader(long gid) =>
        TeamOf(gid) is { } team ? EntityManager.Instance.GetUpdateEntity(team.captainGid) : null;

    public EntityBase? GetLeader() => GetLeader(Global.Instance.roleId);

    /// <summary>The player that a player follows; 0 for none.</summary>
    public long GetFollowingGid(long gid) => TeamOf(gid)?.GetFollowingGid(gid) ?? 0;

    public long GetFollowingGid() => GetFollowingGid(Global.Instance.roleId);

    /// <summary>Also true for a member that walks alone.</summary>
    public bool IsLeader(long gid) => TeamOf(gid)?.GetFollowingGid(gid) == 0;

    public bool IamLeader() => IsLeader(Global.Instance.roleId);

    /// <summary>The last player in a team's line, which the next one follows; 0 without a team.</summary>
    public long GetLastTeamEntity(long gid) => TeamOf(gid)?.GetLastTeamEntity() ?? 0;

    public long GetLastTeamEntity() => GetLastTeamEntity(Global.Instance.roleId);

    private EntityTeamData? TeamOf(long gid) =>
        m_MemberTeamDic.TryGetValue(gid, out var team) ? m_EntityTeamDataDic.GetValueOrDefault(team) : null;

    private void UpdateTeam(SceneLuaToCs data)
    {
        if (m_MemberTeamDic.TryGetValue(data.id, out var before) && before != data.team_id)
            m_EntityTeamDataDic.GetValueOrDefault(before)?.RemoveMember(data.id);
        if (data.team_id <= 0)
        {
            m_MemberTeamDic.Remove(data.id);
            return;
        }
        m_MemberTeamDic[data.id] = data.team_id;
        if (!m_EntityTeamDataDic.TryGetValue(data.team_id, out var team))
            m_EntityTeamDataDic[data.team_id] = team = new EntityTeamData();
        if (data.team_job == CaptainJob) team.captainGid = data.id;
        else if (data.team_state == OutOfLine) team.RemoveMember(data.id);
        else team.AddMember(data.id);
    }
}
