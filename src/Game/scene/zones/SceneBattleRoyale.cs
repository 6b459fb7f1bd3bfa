namespace MORV.SceneExt;

/// <summary>
/// Players move among monsters whose paths follow from the server's clock, the same in all clients without a message. The scripts
/// are told which entities the hero touches.
/// </summary>
public sealed class SceneBattleRoyale() : SceneZone(10)
{
    private const int Walking = 0;
    private const int EffectPlace = 1;
    private const int StoppedEffect = 10182;

    /// <summary>NPCs with these ids are no monsters.</summary>
    private const int FirstBystander = 3000000;
    private const int LastBystander = FirstBystander + 999999;

    /// <summary>A monster that is this close to its next point, in seconds of its walk, isn't sent there again.</summary>
    private const float Arrived = 0.33f;

    /// <summary>Speeds of entities are counted in hundredths.</summary>
    private const int UnitOfMoveSpeed = 100;

    private Dictionary<int, BattleRoyalePatrol>? _BattleRoyalePatrolInfo;

    private static SceneBattleRoyaleModel Model => SceneBattleRoyaleModel.Instance;

    /// <summary>Seconds since the patrols began.</summary>
    private static int Seconds => Global.Instance.ServerNowTime - Model.time;

    /// <summary>True even without a hero, since the monsters still walk.</summary>
    protected override bool IsWatching => true;

    public override void OnInitialize(LoadingData loadingData)
    {
        _BattleRoyalePatrolInfo ??= ReadPatrols();
        base.OnInitialize(loadingData);
        UpdateRoleProtectState(Model.isProtected);
    }

    public void UpdateMonsterState(int selfId, int moduleId, int stateType)
    {
        if (SceneDynamicEntityManager.Instance.GetEntityBase(moduleId, selfId) is not { } entity || !IsMonsterNPC(entity)) return;
        if (stateType == Walking) Position(entity);
        else entity.StopPath();
        entity.SetModeEffect(EffectPlace, stateType == Walking ? 0 : StoppedEffect, false);
    }

    /// <summary>Changes the light of the scene while the hero is protected.</summary>
    public void UpdateRoleProtectState(bool isProtected) => ForceSceneLightmap(true, isProtected ? 0 : 1);

    protected override void OnAddEntity(EntityBase entity)
    {
        if (!IsMonsterNPC(entity)) return;
        if (StateOf(entity) > Walking) entity.SetModeEffect(EffectPlace, StoppedEffect, false);
        Position(entity);
    }

    protected override void Watch()
    {
        foreach (var entity in EntityManager.Instance.AllRegistered)
        {
            // The scripts may have answered an earlier touch by removing the entity.
            if (!entity.IsRegistered) continue;
            if (IsPlayer(entity))
            {
                if (TouchesHero(entity)) CoreDispatcher.DispatchToLua(CoreEvent.C2L_BATTLE_ROYAL_KILL_PLAYER, TextOf(entity.gid));
            }
            else if (IsMonsterNPC(entity))
            {
                if (TouchesHero(entity))
                    CoreDispatcher.DispatchToLua(CoreEvent.C2L_BATTLE_ROYAL_KILL_MONSTER, entity.entityData.dynamicId);
                Wander(entity);
            }
        }
    }

    private static Dictionary<int, BattleRoyalePatrol> ReadPatrols()
    {
        var patrols = new Dictionary<int, BattleRoyalePatrol>();
        foreach (var row in new ConfigSerCsv<ConfigSerDataBattleRoyalepatrol>("BattleRoyalepatrol", true))
            if (BattleRoyalePatrol.Read(row) is { } patrol) patrols[row.ID] = patrol;
        return patrols;
    }

    private static bool IsPlayer(EntityBase entity) => entity.entityType == EntityType.Player;

    private static bool IsMonsterNPC(EntityBase entity) =>
        entity.entityType == EntityType.CityNpc
        && entity.entityData is { isUIEntity: false, dynamicId: < FirstBystander or > LastBystander };

    private static int StateOf(EntityBase entity) =>
        Model.GetMonsterStateType(entity.entityData.dynamicId, entity.entityData.moduleId);

    private BattleRoyalePatrol? PatrolOf(EntityBase entity) =>
        _BattleRoyalePatrolInfo!.GetValueOrDefault(
            Model.GetMonsterPatrolId(entity.entityData.dynamicId, entity.entityData.moduleId));

    /// <summary>Puts a monster at the point of its path for the present time.</summary>
    private void Position(EntityBase entity)
    {
        if (PatrolOf(entity) is { } patrol) (entity.position, entity.forward) = patrol.PlaceAfter(Seconds);
    }

    private void Wander(EntityBase entity)
    {
        if (StateOf(entity) != Walking || PatrolOf(entity) is not { } patrol) return;
        var target = patrol.TargetAfter(Seconds);
        if (entity.position.DistanceOnXZ(target) <= patrol.MoveSpeed * Arrived) return;
        entity.MoveSpeed = (int)(patrol.MoveSpeed * UnitOfMoveSpeed);
        entity.PathTo(target, null, ignoreFollow: false);
    }
}
