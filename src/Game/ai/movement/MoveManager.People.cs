/// <summary>Orders to walk to an entity. At the end scripts are called as after a click on the entity.</summary>
public sealed partial class MoveManager
{
    /// <summary>The distance within which the hero needn't walk.</summary>
    private const float ReachOfHand = 1.5f;

    public static void RoleMoveToNPC(int npcId, Action? cb) => RoleMoveToNpcAction(npcId, cb, true);

    public static void RoleMoveToNpcAction(int npcId, Action? cb, bool isJump)
    {
        if (!Scenes.IsInCity || SceneLocalEntityManager.Instance.GetConfig(npcId) is not { } config) return;
        // The entity may have moved away from its place in the table.
        var pos = Scenes.currentScene?.GetLocalEntityByConfigId(npcId)?.position ?? Util.Float3ToVector3(config.BornPos);
        RoleMoveToPosForNormal(config.BornScene, GetDefaultMapParam(config.BornScene), pos, cb, isJump, true);
    }

    public static void RoleMoveToNPCAndClick(int npcId) => RoleMoveToNPCAndClickAction(npcId, true);

    public static void RoleMoveToNPCAndClickAction(int npcId, bool isJump)
    {
        if (SceneLocalEntityManager.Instance.GetConfig(npcId) is not { } config) return;
        if (!ArriveAtOnce(config.BornScene, Util.Float3ToVector3(config.BornPos), Arrive))
            RoleMoveToNpcAction(npcId, Arrive, isJump);

        void Arrive() => ArriveByOrder(Scenes.currentScene?.GetLocalEntityByConfigId(npcId), isDynamic: false);
    }

    public static void RoleMoveToDynamicNPCAndClick(int moduleId, int selfId) =>
        RoleMoveToDynamicNPCAndClickAction(moduleId, selfId, true);

    public static void RoleMoveToDynamicNPCAndClickAction(int moduleId, int selfId, bool isJump)
    {
        if (SceneDynamicEntityManager.Instance.GetEntityParam(moduleId, selfId) is not { } npc) return;
        if (!ArriveAtOnce(npc.mapId, npc.pos, Arrive)) RoleMoveToPosAction(npc.mapId, npc.pos, Arrive, isJump);

        void Arrive() => ArriveByOrder(SceneDynamicEntityManager.Instance.GetEntityBase(moduleId, selfId), isDynamic: true);
    }

    /// <summary>For a click on an entity: that is always in the current map, so the checks for other maps are left out.</summary>
    public static void MoveToEntityByClick(EntityBase entity)
    {
        if (Role is not { } role) return;
        CoreDispatcher.DispatchToLua(CoreEvent.C2L_ROLE_STOP_PATROL);
        ClearCrossMove();
        var clicked = new EntityInfo(entity);
        if (Vector3.Distance(role.position, entity.position) < ReachOfHand) Arrive(entity, isDynamic: false);
        else role.PathTo(entity.position, () => Arrive(clicked, isDynamic: false), false);
    }

    private static bool ArriveAtOnce(int sceneId, Vector3 pos, Action arrive)
    {
        if (!IsHere(sceneId, GetDefaultMapParam(sceneId)) || Vector3.Distance(GetHeroCurrentPosition(), pos) >= ReachOfHand)
            return false;
        ClearCrossMove();
        arrive();
        return true;
    }

    private static void ArriveByOrder(EntityBase? entity, bool isDynamic)
    {
        _isAutoPath = true;
        try
        {
            Arrive(entity, isDynamic);
        }
        finally
        {
            _isAutoPath = false;
        }
    }

    /// <summary>Called at the end of the path; null for an entity that has left meanwhile.</summary>
    /// <param name="isDynamic">Whether a script placed the entity.</param>
    private static void Arrive(EntityBase? entity, bool isDynamic)
    {
        if (entity is null) return;
        var data = entity.entityData;
        if (!isDynamic && data.entityType == EntityType.Collect)
            CoreDispatcher.DispatchToLua(CoreEvent.C2L_CLICK_COLLECT, data.configId);
        if (!isDynamic && data.entityType != EntityType.CityNpc) return;
        if (Role is { } role) entity.RotateByEntity(role, 0);
        if (isDynamic || data.configId <= 0) CoreDispatcher.Dispatch<EntityBase>(CoreEvent.ARRIVE_DYNAMIC_ENTITY, entity);
        else CoreDispatcher.DispatchToLua(CoreEvent.C2L_CLICK_NPC, data.configId);
    }
}
