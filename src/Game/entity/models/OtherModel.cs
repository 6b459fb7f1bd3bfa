/// <summary>Small messages of the town and the fight that no other model has.</summary>
public sealed class OtherModel : BaseModel<OtherModel>
{
    // Gap: hears of auto-fight, common data and shown entities.

    public void TosSyncPatrol(int npcId, Vector3 position) =>
        SendTos(new m_map_npc_move_tos { npc_id = npcId, x = position.X, y = position.Y, z = position.Z });

    public void TosFightHangUp(bool open, int[] skills) => SendTos(new m_fight_hang_up_tos { if_open = open ? 1 : 0, skills = skills });

    public void ResetFightHangUp()
    {
        // Gap: switches auto-fight off.
    }

    protected override void InitTocHandle() =>
        AddTocHandle<m_map_npc_move_toc>(static message => ScenesManager.Instance.currentScene?.SyncPatrol(message));
}
