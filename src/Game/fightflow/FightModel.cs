/// <summary>
/// Receives and sends the messages of a fight. Messages that arrive before the fight's scene is entered wait for it.
/// </summary>
public sealed partial class FightModel : BaseModel<FightModel>
{
    private readonly Dictionary<Type, Action<BaseToSC>> _HandlerDict = [];
    private readonly Queue<BaseToSC> _CacheDatas = new();

    /// <summary>The message that started the fight.</summary>
    public m_fight_start_toc? fightInfo { get; private set; }

    /// <summary>True between the server's "go" and the end of the fight.</summary>
    public bool isGoing { get; private set; }

    /// <summary>True until the fight that was announced last begins or ends.</summary>
    public bool IsWaiting { get; private set; } = true;

    private static SceneBase? Scene => ScenesManager.Instance.currentScene;

    protected override void InitTocHandle()
    {
        CoreDispatcher.AddEventListener<object>(CoreEvent.FIGHT_SERVER_RESULT, OnServerResult);
        CoreDispatcher.AddEventListener(CoreEvent.LOGIN_RESET_LOGIN, OnExit);
        cutSender = new CutSender(SendTos);
        cutSender.SetExpireTime<m_fight_navmesh_path_tos>(0);
        AddTocHandle<m_fight_start_toc>(TocFightStart);
        AddTocHandle<m_fight_load_finish_toc>(TocFightLoadFinish);
        AddTocHandle<m_fight_go_toc>(TocFightGo);
        AddTocHandle<m_fight_exit_toc>(TocFightExit);
        AddTocHandleCache<m_fight_move_toc>(TocFightMove);
        AddTocHandleCache<m_fight_navmesh_path_toc>(TocFightNavMeshPath);
        AddTocHandleCache<m_fight_skill_toc>(TocFightUseSkill);
        AddTocHandleCache<m_fight_skill_cd_sync_toc>(TocFightSkillCDSync);
        AddTocHandleCache<m_fight_hit_toc>(TocFightHit);
        AddTocHandleCache<m_fight_take_over_toc>(static toc =>
            ScenesManager.Instance.TOCEntityTakeOver(toc.take_over_roleid, toc.roleids));
        AddTocHandleCache<m_fight_change_notify_toc>(static toc =>
            ScenesManager.Instance.TOCEntityChangeAttr(toc.gid, toc.status, toc.buffs, toc.props_change_1, toc.props_change_2));
        AddTocHandleCache<m_fight_buff_change_toc>(TocFightBuffChange);
        AddTocHandleCache<m_fight_attr_change_toc>(TocFightChangeAttrMin);
        AddTocHandleCache<m_fight_notify_attr_change_toc>(static toc => ScenesManager.Instance.TOCEntityNotifyAttrChange(toc));
        AddTocHandleCache<m_fight_rare_notify_toc>(static toc => ScenesManager.Instance.TOCEntityRareNotify(toc));
        AddTocHandleCache<m_fight_relive_char_toc>(static toc => ScenesManager.Instance.TOCEntityRelive(toc));
        AddTocHandleCache<m_fight_offline_toc>(static toc => CoreDispatcher.Dispatch(CoreEvent.FIGHT_OFFLINE_PLAYER, toc.roleid));
        AddTocHandleCache<m_fight_online_toc>(static _ => { });
        AddTocHandleCache<m_fight_exit_pvp_toc>(static toc => ScenesManager.Instance.TOCEntityExitPvP(toc));
        AddTocHandleCache<m_fight_add_scene_buff_toc>(static toc => ScenesManager.Instance.TocFightAddSceneBuff(toc));
        AddTocHandleCache<m_fight_enter_dragon_copy_toc>(static toc =>
        {
            foreach (var killer in toc.dragon_killer_list.WithoutGaps())
                ScenesManager.Instance.TocFightEnterDragonScence(killer.role_id, killer.role_name);
        });
        AddTocHandleCache<m_fight_join_toc>(TocFightJoin);
        AddTocHandleCache<m_fight_del_gid_toc>(static toc => ScenesManager.Instance.TocFightDelGid(toc));
        AddTocHandleCache<m_fight_drop_toc>(static toc => ScenesManager.Instance.TocFightDrop(toc));
        AddTocHandleCache<m_fight_notify_block_open_toc>(static toc => Scene?.SetSceneWallSwitch(toc.ids ?? []));
        AddTocHandleCache<m_fight_path_toc>(TocFightPath);
        AddTocHandleCache<m_fight_add_char_toc>(TocAddChar);
        AddTocHandleCache<m_fight_change_pet_toc>(TocFightChangePet);
        AddTocHandle<m_cultivate_land_test_hehe_toc>(static toc =>
            GameLogManager.Instance.LogFormat(GameLogDefine.Default, "m_cultivate_land_test_hehe_toc.type: {0}", toc.type));
    }

    protected override void OnStep()
    {
        AwaitServer();
        if (!isGoing) return;
        PreProcessCache();
        cutSender.Update();
    }

    private void AddTocHandleCache<T>(Action<T> handle) where T : BaseToSC
    {
        _HandlerDict[typeof(T)] = toc => handle((T)toc);
        AddTocHandle<T>(toc => HandleOrKeep(toc, handle));
    }

    /// <summary>Handles a message now, or queues it behind the messages that already wait.</summary>
    private void HandleOrKeep<T>(T toc, Action<T> handle) where T : BaseToSC
    {
        var fight = Scene as SceneFight;
        if (fight is { IsFinished: true }) return;
        if (fight is not null && _CacheDatas.Count == 0) handle(toc);
        else if (isGoing) _CacheDatas.Enqueue(toc);
    }

    /// <summary>Handles the messages that have waited for the fight's scene. One of them may lead out of it again.</summary>
    private void PreProcessCache()
    {
        while (Scene is SceneFight && _CacheDatas.TryDequeue(out var toc))
            if (_HandlerDict.TryGetValue(toc.GetType(), out var handle)) handle(toc);
    }

    private void OnEnter()
    {
        isGoing = true;
        IsWaiting = false;
        ForgetAll();
    }

    /// <summary>
    /// Ends the fight for this client. A new login calls it too: the server sends no end then, and the pause in which the players
    /// load would go on in the next town.
    /// </summary>
    private void OnExit()
    {
        if (CTimerManager.Instance.isPause) CTimerManager.Instance.ResetTimeScale();
        CoreDispatcher.RemoveEventListener<string>(CoreEvent.C2L_GUIDE_FAKE_FIGHT, OnFakeFightGuide);
        isGoing = IsWaiting = false;
        ForgetAll();
    }

    private void ForgetAll()
    {
        _CacheDatas.Clear();
        cutSender.MakeDirty();
    }
}
