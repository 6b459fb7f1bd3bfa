namespace MORV.SceneExt;

/// <summary>
/// The players of the city and their teams. The scripts fill it from messages, and it passes the changes to the scene.
/// </summary>
[ForScripts]
public sealed partial class CityModel : Singleton<CityModel>
{
    private const int MemberJob = 2;

    /// <summary>In the order of arrival: the first ones are the first to be visible.</summary>
    private readonly OrderedDictionary<long, SceneLuaToCs> m_PlayerDataDic = [];

    /// <summary>The own player. The record stays when the city is left.</summary>
    public SceneLuaToCs? SelfData { get; private set; }

    public IReadOnlyDictionary<long, SceneLuaToCs> PlayerDataDic => m_PlayerDataDic;

    public void TocSelfEnter(SceneLuaToCs data) => SetSelf(data, CoreEvent.SELF_ENTER_MAP);

    public void TocSelfUpdate(SceneLuaToCs data) => SetSelf(data, CoreEvent.SELF_UPDATE_DATA);

    public void TocSelfMove(SceneLuaToCs data)
    {
        if (SelfData is null) return;
        SelfData.pos = data.pos;
        CoreDispatcher.Dispatch(CoreEvent.SELF_MOVE, SelfData);
    }

    public void TocPlayerEnter(SceneLuaToCs data)
    {
        if (m_PlayerDataDic.ContainsKey(data.id)) return;
        UpdateTeam(data);
        m_PlayerDataDic[data.id] = data;
        CoreDispatcher.Dispatch(CoreEvent.PLAYER_ENTER_MAP, data);
    }

    public void TocPlayerMove(SceneLuaToCs data)
    {
        if (!m_PlayerDataDic.TryGetValue(data.id, out var known)) return;
        known.pos = data.pos;
        CoreDispatcher.Dispatch(CoreEvent.PLAYER_MOVE, known);
    }

    /// <summary>Takes a member out of the team's line; a captain keeps the first place.</summary>
    public void TocPlayerQuit(SceneLuaToCs data)
    {
        if (!m_PlayerDataDic.TryGetValue(data.id, out var known)) return;
        if (known is { team_id: > 0, team_job: MemberJob })
        {
            known.team_id = known.team_job = known.team_state = 0;
            UpdateTeam(known);
        }
        CoreDispatcher.Dispatch(CoreEvent.PLAYER_QUIT, known);
        m_PlayerDataDic.Remove(data.id);
    }

    public void TocPlayerUpdate(SceneLuaToCs data)
    {
        UpdateTeam(data);
        if (!m_PlayerDataDic.ContainsKey(data.id)) return;
        CoreDispatcher.Dispatch(CoreEvent.PLAYER_UPDATE_DATA, data);
        // Scripts hear of the new model, and may have left the city or removed the player.
        if (m_PlayerDataDic.ContainsKey(data.id)) m_PlayerDataDic[data.id] = data;
    }

    /// <summary>Moves a player to another place at once, without a walk.</summary>
    public void TocMapFlyTo(SceneLuaToCs data)
    {
        if (data.id == Global.Instance.roleId) SelfData?.pos = data.pos;
        else if (m_PlayerDataDic.TryGetValue(data.id, out var known)) known.pos = data.pos;
        CoreDispatcher.Dispatch(CoreEvent.MAP_FLY_TO, data);
    }

    /// <summary>The scripts' data of a player.</summary>
    public object?[]? GetRoleData(long id) =>
        LuaScrManager.Instance.CallFunction("GetLuaData", (int)GetLuaDataType.ROLE_DATA, id);

    public Vector3 GetSelfPos() => EntityManager.Instance.EntityRole?.position ?? Vector3.Zero;

    /// <summary>Called when the city is left.</summary>
    public void Clear()
    {
        m_PlayerDataDic.Clear();
        ClearTeamData();
    }

    private void SetSelf(SceneLuaToCs data, string eventName)
    {
        UpdateTeam(data);
        SelfData = data;
        CoreDispatcher.Dispatch(eventName, data);
    }
}
