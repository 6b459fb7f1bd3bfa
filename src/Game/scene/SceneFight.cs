using System.Globalization;

namespace MORV.SceneExt;

/// <summary>A fight: its fighters, its camera, the entities that this client reports hits for, and its end.</summary>
public partial class SceneFight : SceneBase
{
    private const int FirstJoined = 101;
    private const int LastJoined = 200;

    /// <summary>The entities that the camera may follow in the hero's place: players, pets and robots.</summary>
    private const int FollowEntityType = 1 << (int)EntityType.Player | 1 << (int)EntityType.Pet | 1 << (int)EntityType.Robot;
    private const int ArenaAliveTypeMask = FollowEntityType | 1 << (int)EntityType.Role;

    private readonly DropDisplay _DropDisplay = new();
    private readonly Dictionary<int, int> _KillMonsters = [];
    private IFakeFight? _FakeFight;

    /// <summary>The entity that the camera followed has died.</summary>
    private bool _FollowChange;
    private long _FollowGId;

    /// <summary>The player's camp in the server's count.</summary>
    protected int RoleCamp { get; private set; }

    /// <summary>Whether the server runs the fight.</summary>
    public bool NeedSyncServer { get; private set; }

    public FightType FightType { get; private set; }

    [NotForScripts]
    public p_player?[] Players { get; private set; } = [];

    /// <summary>Further values from the message that started the fight.</summary>
    [NotForScripts]
    public p_kvi[] Extras => GetLoadingData().Extras;

    /// <summary>How many monsters of each kind died.</summary>
    [NotForScripts]
    public IReadOnlyDictionary<int, int> KillMonsters => _KillMonsters;

    /// <summary>Set when the fight is over: messages of the server are ignored, and no more monsters appear.</summary>
    public bool IsFinished { get; private set; }

    /// <summary>Set when the result is known.</summary>
    public bool IsFightFinish { get; private set; }

    /// <summary>Set when a mission of the chapter has decided the result. The server's word alone doesn't count.</summary>
    internal bool MissionFinish { get; private set; }

    public override void OnInitialize(LoadingData loadingData)
    {
        _FollowChange = IsFinished = IsFightFinish = MissionFinish = _isRelive = false;
        _TakeOvers.Clear();
        _KillMonsters.Clear();
        FightManager.Instance.OnEnter();
        base.OnInitialize(loadingData);
        _DropDisplay.Initialize(dropLogic);
        if (!m_initMainUI && Global.Instance.roleId > 0) InitUI();
        FightUIManager.Load(FightType, NeedSyncServer);
        CoreDispatcher.DispatchToLua(CoreEvent.C2L_GUIDE_START_ENTER_FIGHT,
            $"{CoreEvent.C2L_GUIDE_START_ENTER_FIGHT},{ScenesManager.Instance.fightMakeId}");
        foreach (var extra in Extras)
        {
            if (extra.key is < FirstJoined or > LastJoined || extra.value != Global.Instance.roleId) continue;
            FightTipHelper.ShowQuickTipsKey(FightTipHelper.Halfway_Enter_Fight_Role);
            break;
        }
        _FakeFight = CreateFakeFight();
        _FakeFight?.OnInitialize(loadingData);
    }

    public override void OnUpdate(float deltaTime)
    {
        if (!isActive) return;
        base.OnUpdate(deltaTime);
        _DropDisplay.OnUpdate(deltaTime);
        _FakeFight?.OnUpdate(deltaTime);
        UpdateBalance(deltaTime);
        // A pet that the camera follows may be sent away.
        if (_FollowChange || EntityManager.Instance.GetUpdateEntity(_FollowGId) is { canBeFind: false }) FollowAnother();
    }

    /// <summary>The hero may be dead already: a change within one engine scene calls this only at its end.</summary>
    public override void InitCameraFollow()
    {
        base.InitCameraFollow();
        _FollowChange |= GetEntityRole() is { IsDead: true };
    }

    public override void OnDestory()
    {
        if (!isActive) return;
        (_FollowChange, _FollowGId) = (false, 0);
        ComputeConfigs.PVPBalance_I_GlobalEffectRatio = 0;
        _DropDisplay.Dispose();
        _FakeFight?.OnDestory();
        _FakeFight = null;
        _relivePetList.Clear();
        AreaCubeData.currentMonsterArea = null;
        FightUIManager.Destroy();
        base.OnDestory();
        Hud.RemoveDisuseElementOutFight();
        FightManager.Instance.OnExit();
    }

    public override bool RoleUseSkilll(int skillId, int skillLv, int skillPos) =>
        GetEntityRole()?.RoleUseSkill(skillId, skillLv, skillPos) ?? false;

    public override bool RoleSkillLockTarget() => FightType is not (FightType.PVP or FightType.PVP3v3);

    [NotForScripts]
    public override void FightFinish(int result)
    {
        IsFightFinish = MissionFinish = true;
        FightResultManager.Instance.FightFinish(result, this, GetLoadingData());
        FightMainUI.Instance.ShowView(false);
        CoreDispatcher.DispatchToLua(CoreEvent.FIGHT_PET_LIST_VISIBLE, false);
    }

    [NotForScripts]
    public override void OnEntityDie(EntityData entityData)
    {
        // `EntityDie` hears only of bosses, but every monster may have a view of its own.
        if (entityData.cameraParam is { Length: > 0 }) ShowOwnView();
        if (entityData.entityType == EntityType.Monster)
            _KillMonsters[entityData.configId] = _KillMonsters.GetValueOrDefault(entityData.configId) + 1;
    }

    public void StopChapterRoot() => IsFinished = true;

    public void Drop(EntityBase entity) => _DropDisplay.Drop(entity);

    [NotForScripts]
    public void SyncDrop(m_fight_drop_toc drop) => _DropDisplay.Drop(drop);

    public bool HasAliveByCamp(int campMask)
    {
        var found = EntityManager.Instance.GetUpdateEntity(
            ArenaAliveTypeMask, campMask, EntityPowerMask.All, Global.Instance.roleId, EntityCampMask.Self);
        return found.Exists(static entity => !entity.IsDead);
    }

    protected override void OnInitializeByType(LoadingData loadingData)
    {
        _clickOrTouchLayerList = [];
        ComputeConfigs.PVPBalance_I_GlobalEffectRatio = 0;
        _PVPBalanceTick = ComputeConfigs.PVPBalance_StartTime / Constants.UnitOfTime;
        (FightType, NeedSyncServer) = (loadingData.fightType, loadingData.isSync);
        Players = loadingData.Fighters;
        var own = Array.Find(Players, static player => player?.role_id == Global.Instance.roleId);
        if (own is not null) RoleCamp = own.camp;
        for (var i = 0; i < Players.Length; i++)
        {
            if (Players[i] is { } player) AddFighter(player);
            else
            {
                GameLogManager.Instance.LogErrorFormat(
                    GameLogDefine.Default, "(p_player[](LoadingData.addParams[1]))[{0}] is null!!!", i);
            }
        }
    }

    /// <summary>A broken record is logged and skipped, so that the fight goes on without this fighter.</summary>
    private void AddFighter(p_player player)
    {
        try
        {
            AddEntity(player);
        }
        catch (Exception exception)
        {
            GameLogManager.Instance.LogError(GameLogDefine.Default, $"p_player {player.role_id}: {exception}");
        }
    }

    /// <summary>Leaves out the base's listeners: only the fight's own messages add entities.</summary>
    protected override void AddEventListener()
    {
        _Events.Listen<int, string, int>(CoreEvent.FIGHT_TARGET_INFO, FightStatusForPVE.Instance.UpdateTargetInfo);
        _Events.Listen<EntityBase>(CoreEvent.ENTITY_BORN, EntityBorn);
        _Events.Listen<EntityBase>(CoreEvent.ENTITY_DIE, EntityDie);
        _Events.Listen<object>(CoreEvent.FIGHT_SERVER_RESULT, OnFightFinish);
        _Events.Listen<object>(CoreEvent.ENTITY_KILL_MONSTER_ADD_EXP, OnKillMonsterAddExp);
    }

    /// <summary>Stands in for the server; null if the fight has a server or needs none.</summary>
    protected virtual IFakeFight? CreateFakeFight() => FightType == FightType.FIGHT_TYPE_MONI_3V3 ? new PvPFakeFight() : null;

    private bool IsBossOfAll => FightType == FightType.FIGHT_TYPE_WORLD_BOSS_SINGLE;

    private void EntityBorn(EntityBase entity)
    {
        // Some monsters have a view of their own.
        if (entity.entityData.cameraParam is { Length: > 0 } camera) ChooseView(CameraMode.Follow, camera);
        // A hero that joins a running fight dead is born all the same.
        if (entity is EntityRole { IsDead: false })
        {
            (_FollowChange, _FollowGId) = (false, 0);
            CameraSmoothManager.GetInstance()?.SetCameraFollowMainTarget(entity.transform);
        }
        if (!IsBossOfAll || _isRelive) return;
        if (entity is EntityMonster) CoreDispatcher.DispatchToLua(CoreEvent.WORLD_BOSS_ENTITY_BORN, entity);
        else if (entity is not EntityHero) _relivePetList.Add(entity.entityData.Clone());
    }

    private void EntityDie(EntityBase entity)
    {
        if (entity is EntityRole || entity.gid == _FollowGId) _FollowChange = true;
        if (IsBossOfAll && entity is EntityMonster or EntityHero)
            CoreDispatcher.DispatchToLua(CoreEvent.WORLD_BOSS_ENTITY_DIE, entity);
    }

    /// <summary>Runs in every frame until there is an entity for the camera to follow.</summary>
    private void FollowAnother()
    {
        EntityBase? next = null;
        var friends = EntityManager.Instance.GetUpdateEntity(
            FollowEntityType, EntityCampMask.Friend, EntityPowerMask.All, Global.Instance.roleId, EntityCampMask.Self);
        foreach (var entity in friends)
        {
            if (!entity.IsDead && entity.canBeFind && (next is null || entity.entityType < next.entityType)) next = entity;
        }
        if (next is null)
        {
            // The object of an entity that has left may serve an enemy next.
            if (EntityManager.Instance.GetUpdateEntity(_FollowGId) is null && GetEntityRole() is { } role)
                CameraSmoothManager.GetInstance()?.SetCameraFollowMainTarget(role.transform);
            return;
        }
        (_FollowGId, _FollowChange) = (next.gid, false);
        CameraSmoothManager.GetInstance()?.SetCameraFollowMainTarget(next.transform);
    }

    private void OnFightFinish(object result) => IsFightFinish = true;

    private void OnKillMonsterAddExp(object result)
    {
        if (!int.TryParse(result?.ToString(), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var exp)) return;
        if (GetEntityRole() is { } role)
            role.PopHpDam(exp, FIGHT_HUD_TYPE.EXP, PLAYER_TYPE.ROLE, role, null, HUD_UPDATE_CONFIG_CONTENT.NONE);
    }
}
