namespace MORV.SceneExt;

/// <summary>
/// Limits the number of visible players to the player's setting, in the order of their arrival. The own team is always visible.
/// </summary>
public partial class SceneCity
{
    /// <summary>The visible players, with their teams.</summary>
    private readonly Dictionary<long, int> _PlayerVisibleList = [];

    /// <summary>How many of the visible players belong to the player's team.</summary>
    private int _PlayerInRoleTeamCount;

    private int OtherPlayersShown => _PlayerVisibleList.Count - _PlayerInRoleTeamCount;

    private static int Limit => GameQualityManager.Instance.EntityVisibleLimit;

    public override bool IsEntityVisible(long gid, EntityType type) =>
        type != EntityType.Player || _PlayerVisibleList.ContainsKey(gid);

    /// <summary>Chooses the visible players anew.</summary>
    public override void UpdateEntityVisibleInfo()
    {
        ForgetVisible();
        foreach (var player in EntityManager.Instance.GetAllEntityPlayer())
        {
            AddPlayerVisible(player.gid, player.team_id);
            player.SetModelVisible();
        }
    }

    private static bool IsInRoleTeam(int team) => team > 0 && CityModel.Instance.SelfData?.team_id == team;

    private void ForgetVisible()
    {
        _PlayerVisibleList.Clear();
        _PlayerInRoleTeamCount = 0;
    }

    private void AddPlayerVisible(long gid, int team)
    {
        if (_PlayerVisibleList.ContainsKey(gid)) return;
        if (IsInRoleTeam(team)) _PlayerInRoleTeamCount++;
        else if (OtherPlayersShown >= Limit) return;
        _PlayerVisibleList[gid] = team;
    }

    /// <summary>A player joined the player's team or left it.</summary>
    private void UpdatePlayerVisible(EntityPlayer player, int team)
    {
        if (!_PlayerVisibleList.TryGetValue(player.gid, out var before))
        {
            AddPlayerVisible(player.gid, team);
        }
        else
        {
            if (before == team) return;
            _PlayerVisibleList[player.gid] = team;
            _PlayerInRoleTeamCount += IsInRoleTeam(team) ? 1 : -1;
            if (OtherPlayersShown > Limit) _PlayerVisibleList.Remove(player.gid);
        }
        player.SetModelVisible();
    }

    /// <summary>Removes a player; hidden players take the free place.</summary>
    private void RemovePlayerVisible(long gid)
    {
        if (_PlayerVisibleList.Remove(gid, out var team) && IsInRoleTeam(team)) _PlayerInRoleTeamCount--;
        foreach (var player in EntityManager.Instance.GetAllEntityPlayer())
        {
            if (OtherPlayersShown >= Limit) return;
            if (_PlayerVisibleList.ContainsKey(player.gid)) continue;
            AddPlayerVisible(player.gid, player.team_id);
            player.SetModelVisible();
        }
    }
}
