using System.Globalization;

/// <summary>Messages about entities that belong to no other model.</summary>
public sealed class OtherModel : BaseModel<OtherModel>
{
    /// <summary>The NPCs that scripts have announced and whose introduction hasn't been shown yet.</summary>
    private readonly List<int> m_npcIdList = [];

    /// <summary>The number of auto-fight's settings that were sent and not yet answered.</summary>
    private int m_hangUpsSent;

    public void TosSyncPatrol(int npcId, Vector3 position) =>
        SendTos(new m_map_npc_move_tos { npc_id = npcId, x = position.X, y = position.Y, z = position.Z });

    public void TosFightHangUp(bool open, int[] skills)
    {
        m_hangUpsSent++;
        SendTos(new m_fight_hang_up_tos { if_open = open ? 1 : 0, skills = skills });
    }

    /// <summary>Stores a value for the player on the server.</summary>
    public void TosSetCommonData(string key, string value) =>
        SendTos(new m_common_data_tos { data = new p_kv_str { key = key, value = value } });

    public bool IsEntityStageShow(int id) => m_npcIdList.Contains(id);

    public void DoEntityStageShow(int id) => m_npcIdList.Remove(id);

    public void ResetFightHangUp()
    {
        FightMainUI.Instance.SetNewLevel(-1);
        FightMainUI.Instance.SetHangValue(false, null);
        m_npcIdList.Clear();
        m_hangUpsSent = 0;
    }

    protected override void InitTocHandle()
    {
        AddTocHandle<m_fight_hang_up_toc>(TocFightHangUp);
        AddTocHandle<m_map_npc_move_toc>(static message => ScenesManager.Instance.currentScene?.SyncPatrol(message));
        CoreDispatcher.AddEventListener(CoreEvent.LOGIN_RESET_LOGIN, ResetFightHangUp);
        CoreDispatcher.AddEventListener<object>(CoreEvent.ENTITY_STAGE_SHOW, OnEntityStageShow);
    }

    /// <summary>Only the last answer counts: an earlier one would undo what the player has changed since.</summary>
    private void TocFightHangUp(m_fight_hang_up_toc toc)
    {
        m_hangUpsSent = Math.Max(m_hangUpsSent - 1, 0);
        if (toc.succ && m_hangUpsSent == 0) FightMainUI.Instance.SetHangValue(toc.if_open == 1, toc.skills);
    }

    private void OnEntityStageShow(object data)
    {
        if (int.TryParse(data?.ToString(), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var id)
            && !m_npcIdList.Contains(id)) m_npcIdList.Add(id);
    }
}
