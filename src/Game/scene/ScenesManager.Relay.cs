/*
 * Hands moves, paths, skills and hits to `FightModel` for sending; outside a fight the calls are
 * dropped without a word.
 */
namespace MORV.SceneExt;

/// <summary>Sends the actions of a fight's entities to the server, if there is a fight.</summary>
public sealed partial class ScenesManager
{
    /// <summary>
    /// Unlike `IsInFight`, this doesn't ask `IsLoading`. `EnterScene` sets the type only on
    /// arrival, so calls still pass while the scene after a fight loads.
    /// </summary>
    private static FightModel? Fight => Instance._currSceneType == SceneType.Fight ? FightModel.GetInstance() : null;

    public void TOSEntityMove(long gid, Vector3 pos, Vector3 dir) => Fight?.TosFightMove(gid, pos, dir);

    public void TOSEntityNavMeshPath(long gid, Vector3 pos, Vector3 targetPos) => Fight?.TosFightNavMeshPath(gid, pos, targetPos);

    public void TOSEntityUseSkill(long gid, int skillId, int skillLv, long targetGid, Vector3? targetPos, bool forceAuto,
        int comboIndex, Vector3 position, Vector3 forward) =>
        Fight?.TosFightUseSkill(gid, skillId, skillLv, targetGid, targetPos, forceAuto, comboIndex, position, forward);

    public void TOSEntityHit(m_fight_hit_tos hit) => Fight?.TosFightHit(hit);

    public void TOSEntityHit(m_fight_combine_hit_tos hit) => Fight?.TosFightHit(hit);
}
