namespace MORV.SceneExt;

/// <summary>Between the entities and the messages of a fight.</summary>
public sealed partial class ScenesManager
{
    // Gap: what the server says of fighters.

    private static FightModel? Fight => Instance._currSceneType == SceneType.Fight ? FightModel.GetInstance() : null;

    [NotForScripts]
    public void TOSEntityMove(long gid, Vector3 pos, Vector3 dir) => Fight?.TosFightMove(gid, pos, dir);

    [NotForScripts]
    public void TOSEntityNavMeshPath(long gid, Vector3 pos, Vector3 targetPos) => Fight?.TosFightNavMeshPath(gid, pos, targetPos);

    [NotForScripts]
    public void TOSEntityUseSkill(long gid, int skillId, int skillLv, long targetGid, Vector3? targetPos, bool forceAuto, int comboIndex,
        Vector3 position, Vector3 forward) =>
        Fight?.TosFightUseSkill(gid, skillId, skillLv, targetGid, targetPos, forceAuto, comboIndex, position, forward);

    [NotForScripts]
    public void TOSEntityHit(m_fight_hit_tos hit) => Fight?.TosFightHit(hit);

    [NotForScripts]
    public void TOSEntityHit(m_fight_combine_hit_tos hit) => Fight?.TosFightHit(hit);

    [NotForScripts]
    public void TOCEntityAttrMin(EntityBase entity, p_attr_min? attr_min) { }

    [NotForScripts]
    public void TOCFightChangePet(long oldGid, long newGid, p_attr_min? attr, bool needMove) { }
}
