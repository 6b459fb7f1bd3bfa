/// <summary>Changes of NPC looks by the server.</summary>
public sealed class NpcModel : BaseModel<NpcModel>
{
    /// <summary>
    /// Both handlers pass their npc_list to the same SetNpcFashionData, so this model keeps no
    /// state and treats both messages alike.
    /// </summary>
    protected override void InitTocHandle()
    {
        AddTocHandle<m_common_npc_fashion_toc>(static message =>
            SceneLocalEntityManager.Instance.SetNpcFashionData(message.npc_list));
        AddTocHandle<m_common_npc_fashion_change_toc>(static message =>
            SceneLocalEntityManager.Instance.SetNpcFashionData(message.npc_list));
    }
}
