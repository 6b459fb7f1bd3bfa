/*
 * Keeps a list of gids and relinks it as a chain at most once per 0.2 seconds: the first entity
 * found follows the team's last member or, if there is none, the hero, and each later one follows
 * the one before it.
 */
namespace MORV.SceneExt;

/// <summary>NPCs that walk behind the player's team, one after the other.</summary>
public partial class SceneBase
{
    private const float _TeamFollowGap = 0.2f;

    private readonly List<long> _followEntityList = [];
    private float _TeamFollowTick = _TeamFollowGap;

    private void AddFollower(long gid)
    {
        if (!_followEntityList.Contains(gid)) _followEntityList.Add(gid);
    }

    private void RemoveFollower(long gid) => _followEntityList.Remove(gid);

    private void UpdateFollowers(float deltaTime)
    {
        // Runs on while the list is empty, so a first follower seldom waits for its link.
        _TeamFollowTick -= deltaTime;
        if (_followEntityList.Count == 0 || _TeamFollowTick > 0) return;
        _TeamFollowTick = _TeamFollowGap;
        var last = CityModel.Instance.GetLastTeamEntity();
        var ahead = EntityManager.Instance.GetUpdateEntity(last != 0 ? last : Global.Instance.roleId);
        foreach (var gid in _followEntityList)
        {
            // A gid without an entity leaves `ahead` as it is: of A, B and C without B, C follows
            // A.
            if (EntityManager.Instance.GetUpdateEntity(gid) is not { } follower) continue;
            follower.followingEntity = ahead;
            ahead = follower;
        }
    }
}
