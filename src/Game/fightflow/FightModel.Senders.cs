/// <summary>Messages of the client to the server about a fight.</summary>
public sealed partial class FightModel
{
    /// <summary>
    /// Knows no message type until InitTocHandle replaces it: MakeDirty then has nothing to reset,
    /// and Send throws.
    /// </summary>
    private CutSender cutSender = new(static _ => { });

    /// <summary>
    /// A zero direction is sent as 10001, which FaceToDir turns back into zero because it lies
    /// above its limit of 1000.
    /// </summary>
    public void TosFightMove(long gid, Vector3 pos, Vector3 dir) =>
        SendTos(new m_fight_move_tos { gid = gid, x = pos.X, z = pos.Z, face = DirToFace(dir) });

    /// <summary>Only the newest path within a frame is sent.</summary>
    public void TosFightNavMeshPath(long gid, Vector3 pos, Vector3 targetPos)
    {
        // Reuses the one message object, so a second call before the next Update overwrites the
        // waiting path, even that of another gid. OnStep sends it only while the fight is going.
        var tos = cutSender.GetProto<m_fight_navmesh_path_tos>() ?? new m_fight_navmesh_path_tos();
        (tos.gid, tos.x, tos.z, tos.targetx, tos.targetz) = (gid, pos.X, pos.Z, targetPos.X, targetPos.Z);
        cutSender.Send(tos);
    }

    /// <summary>
    /// The combo index must fit into a byte. The face is worked out from forward, in degrees or as
    /// 10001 for none.
    /// </summary>
    public void TosFightUseSkill(long gid, int skillId, int skillLv, long targetGid, Vector3? targetPos,
        bool forceAuto, int comboIndex, Vector3 position, Vector3 forward) => SendTos(new m_fight_skill_tos
        {
            gid = gid,
            skill_id = skillId,
            skill_lv = skillLv,
            target_gid = targetGid,
            x = position.X,
            z = position.Z,
            face = DirToFace(forward),
            index = (byte)comboIndex,
            force_auto = forceAuto ? (byte)1 : (byte)0,
        });

    public void TosFightHit(m_fight_hit_tos hit) => SendTos(hit);

    public void TosFightHit(m_fight_combine_hit_tos hit) => SendTos(hit);

    public void TosFightHit(p_hit_c[] hits) => SendTos(new m_fight_hit_tos { hits = hits });

    public void TosFightLoadFinish() => SendTos(new m_fight_load_finish_tos());

    /// <param name="kill_monsters">How many monsters of each kind died.</param>
    public void TosFightResult(int victoryCamp, int param, int[]? drop_id_list, IReadOnlyDictionary<int, int>? kill_monsters)
    {
        // Starts the wait after which AwaitServer asks the player about a new login. If the result
        // came first, there is nothing to wait for.
        if (!hasResult) waitsForResultSince = Clock.RealTime;
        // An empty count of killed monsters is sent as null, just like a missing one.
        SendTos(new m_fight_result_tos
        {
            victory_camp = victoryCamp,
            param = param,
            drop_id_list = drop_id_list,
            kill_monsters = kill_monsters is { Count: > 0 }
                ? [.. kill_monsters.Select(static killed => new p_kvi { key = killed.Key, value = killed.Value })] : null,
        });
    }

    public void TosFightChangePet(long new_gid, long off_gid) =>
        SendTos(new m_fight_change_pet_tos { new_gid = new_gid, off_gid = off_gid });
}
