using System.Globalization;

namespace MORV.EntityExt;

/// <summary>NPCs of the city, who stand, patrol, speak and can be spoken to.</summary>
public sealed class EntityNPC : EntityBase
{
    private bool _BubbleShow;
    private bool _TriggerEnterNpc;

    /// <summary>Null for entities that the server or a script placed.</summary>
    private ConfigSerDataSceneEntity? _sceneEntityConfig;

    /// <summary>An NPC that follows another entity blocks no paths.</summary>
    public override EntityBase? followingEntity
    {
        get => base.followingEntity;
        set
        {
            base.followingEntity = value;
            BoxCtrl?.OnDispose();
        }
    }

    /// <summary>Starts a patrol; 0 for none.</summary>
    public void SetPatrolId(int id)
    {
        if (id <= 0) return;
        var patrol = PatrolCtrl ?? AddCtrl<PatrolCtrl>();
        patrol.InitPatrolCtrl(id, PathCtrl!);
        PathCtrl!.InitPathCtrl(EntityPathFindMode.NavMesh, entityData.bodySize, patrol.MoveSpeed);
    }

    public void SetTeamFollowMoveSpeed(float speed)
    {
        if (speed > 0) PathCtrl!.InitPathCtrl(EntityPathFindMode.NavMesh, entityData.bodySize, speed);
    }

    /// <summary>Applies the position on the patrol that the server reports.</summary>
    public void SyncPatrol(float x, float y, float z) => PatrolCtrl?.SyncPatrol(new Vector3(x, y, z));

    public override void UpdateHudInfo()
    {
        if (HudCtrl is not { } hud || !ScenesManager.Instance.HasHud(entityType, camp)) return;
        var data = entityData;
        // An NPC has no HP but those that scripts show.
        hud.SetHudInfo(data.name, data.level, hud.ShownHpRate, 0, data.vip,
            TitleBy(_sceneEntityConfig), data.team_job, data.state, "", 0);
    }

    public override void OnBoxEnter(Collider other)
    {
        if (other.Object.Tag != GameTag.Role) return;
        if (!_BubbleShow)
        {
            _BubbleShow = true;
            if (_sceneEntityConfig?.Talks is { Length: > 0 } talks) Say(talks[RandomSource.Range(0, talks.Length)]);
        }
        if (_TriggerEnterNpc) return;
        _TriggerEnterNpc = true;
        CoreDispatcher.Dispatch<EntityBase>(CoreEvent.TRIGGER_ENTER_NPC, this);
        if (entityData.configId > 0) CoreDispatcher.DispatchToLua(CoreEvent.TRIGGER_ENTER_NPC, entityData.configId);
    }

    public override void OnBoxExit(Collider other)
    {
        if (other.Object.Tag == GameTag.Role) _BubbleShow = _TriggerEnterNpc = false;
    }

    protected override void InitDataByType(EntityData data)
    {
        _BubbleShow = _TriggerEnterNpc = false;
        _sceneEntityConfig = data.configId > 0 ? SceneLocalEntityManager.Instance.GetConfig(data.configId) : null;
        BoxCtrl!.InitBoxCtrl(data.boxSize, OnBoxEnter, null, OnBoxExit, isTrigger: true, isScriptEnabled: true);
        if (data.buildType == 0) PathCtrl!.InitPathCtrl(EntityPathFindMode.NavMesh, data.bodySize, MoveSpeedFloat);
        if (_sceneEntityConfig is { } row)
        {
            SetPatrolId(row.PatrolId);
            SetTeamFollowMoveSpeed(row.TeamFollowMoveSpeed);
            AddModeEffect(SceneLocalEntityManager.Instance.GetCharId(row.ID));
        }
        // Last, since a script that hears of the model may remove the entity.
        BuildModel(data.modelEffect);
    }

    protected override void OnDisposeByType() => sceneObject.Get<ShowImportantEntity>()?.Destroy();

    protected override void OnModelLoaded(Animator? animator)
    {
        AnimatorCtrl!.InitAnimator(animator);
        ShowPlate(_sceneEntityConfig);
        CoreDispatcher.Dispatch(CoreEvent.ENTITY_NPC_MODEL_LOADED, gid);
        if (_sceneEntityConfig is { EntityStage: > 0 } row && OtherModel.Instance.IsEntityStageShow(row.ID)) ShowStage(row);
    }

    /// <summary>
    /// Plays the NPC's introduction once after a script has announced it; the server stores that the player has seen it.
    /// </summary>
    private void ShowStage(ConfigSerDataSceneEntity row)
    {
        if (ScenesManager.Instance.GetConfigEntityStage(row.EntityStage) is not { } stage) return;
        var showcase = sceneObject.GetOrAdd<ShowImportantEntity>();
        showcase.SetNpcUIModelData(row.ID, entityData.modelId, entityData.bodySkinId, entityData.bodyMatId);
        showcase.StartFrame(stage);
        OtherModel.Instance.DoEntityStageShow(row.ID);
        OtherModel.Instance.TosSetCommonData(string.Create(CultureInfo.InvariantCulture, $"ENTITY_STAGE_SHOW{row.ID}"), "true");
    }
}
