/// <summary>The messages of a fight, there and back.</summary>
public sealed class FightModel : BaseModel<FightModel>
{
    // Gap: they are sent and answered.

    /// <summary>The message that the fight began with.</summary>
    public m_fight_start_toc? fightInfo { get; private set; }

    /// <summary>Between the server's "go" and its end.</summary>
    public bool isGoing { get; private set; }

    public void TosFightMove(long gid, Vector3 pos, Vector3 dir) { }

    public void TosFightNavMeshPath(long gid, Vector3 pos, Vector3 targetPos) { }

    public void TosFightUseSkill(long gid, int skillId, int skillLv, long targetGid, Vector3? targetPos, bool forceAuto, int comboIndex,
        Vector3 position, Vector3 forward)
    {
    }

    public void TosFightHit(m_fight_hit_tos hit) { }

    public void TosFightHit(m_fight_combine_hit_tos hit) { }

    public void TosFightLoadFinish() { }

    /// <param name="kill_monsters">How many of each kind fell.</param>
    public void TosFightResult(int victoryCamp, int param, int[] drop_id_list, Dictionary<int, int>? kill_monsters) { }

    protected override void InitTocHandle() { }
}
