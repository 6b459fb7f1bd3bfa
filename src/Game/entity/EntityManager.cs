using System.Globalization;

namespace MORV.EntityExt;

/// <summary>
/// Finds entities by their gid, creates and pools their objects, and updates them late in each frame. Objects are never
/// destroyed: after the end of an entity its object waits for the next one of the same type.
/// </summary>
[ForScripts]
public sealed partial class EntityManager : Singleton<EntityManager>, ITimer
{
    private readonly Dictionary<EntityType, List<EntityBase>> _EntityPool = [];

    /// <summary>
    /// Freed places in the dictionary are filled again, the last one first, so the order of enumerations depends on which
    /// entities were added and removed.
    /// </summary>
    private readonly Dictionary<long, EntityBase> _UpdateDict = [];

    /// <summary>Objects of removed entities, for use from the next frame on: until then their methods may still run.</summary>
    private readonly Queue<(EntityBase Entity, int Frame)> _Left = [];

    private readonly SceneObject _EntityParent = new("_Entity") { SurvivesSceneChange = true };
    private EntityRole? _EntityRole;

    /// <summary>Timers must exist first, since they call the update.</summary>
    public EntityManager() => CTimerManager.GetInstance()?.AddLateUpdateAction(this, OnUpdate);

    /// <summary>The object of the own hero; null before the first one is created.</summary>
    public EntityRole? EntityRole => _EntityRole;

    public SceneObject EntityTransformParent => _EntityParent;

    /// <summary>
    /// Takes an entity of a type from its pool, or creates one; null for a type without a class, and for a second hero.
    /// </summary>
    [NotForScripts]
    public EntityBase? CreateEntity(EntityType type, long gid, SceneObject? parent = null)
    {
        while (_Left.TryPeek(out var first) && first.Frame != Clock.FrameCount) Pool(_Left.Dequeue().Entity);
        var entity = PoolOf(type) is { Count: > 0 } pool ? TakeLast(pool) : InstanceEntity(type, parent);
        if (entity is null) return null;
        GameTag.SetTag(entity.sceneObject, GetEntityTag(type));
        GameLayer.SetLayer(entity.sceneObject, GetEntityLayer(type), recursive: true);
        // Collisions and ray casts find the entity by this name: see `GidOf`.
        entity.sceneObject.Name = gid.ToString(CultureInfo.InvariantCulture);
        entity.PooledAs = type;
        entity.OnReset(gid);
        return entity;
    }

    [NotForScripts]
    public EntityBase? InstanceEntity(EntityType type, SceneObject? parent)
    {
        if (type == EntityType.Role && _EntityRole is not null) return null;
        if (EntityTypes.Of(type).Create is not { } create) return null;
        var entity = create();
        entity.InitCtrls();
        if (entity is EntityRole role) _EntityRole = role;
        entity.sceneObject.SetParent(parent ?? _EntityParent, keepWorldPose: false);
        return entity;
    }

    public static string GetEntityTag(EntityType type) => EntityTypes.Of(type).Tag;

    public static string GetEntityLayer(EntityType type) => EntityTypes.Of(type).Layer;

    /// <summary>Null for an entity that isn't in a scene, or has left it.</summary>
    public EntityBase? GetUpdateEntity(long gid) => _UpdateDict.GetValueOrDefault(gid);

    /// <summary>Reads the gid from the name of an entity's `sceneObject`; null for objects of other kinds.</summary>
    internal static long? GidOf(SceneObject found) =>
        long.TryParse(found.Name, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var gid) ? gid : null;

    /// <summary>Whether the models of all entities have loaded.</summary>
    internal bool HaveLooksArrived
    {
        get
        {
            foreach (var entity in _UpdateDict.Values)
                if (entity.AvatarCtrl is { HasArrived: false }) return false;
            return true;
        }
    }

    public List<EntityBase> GetAllEntity() => Find(static entity => !entity.entityData.isUIEntity);

    public List<EntityBase> GetAllEntityPlayer() =>
        Find(static entity => entity is EntityPlayer && !entity.entityData.isUIEntity);

    public List<EntityBase> GetEntityListWithCharID(int charID) =>
        Find(entity => entity.charId == charID && !entity.entityData.isUIEntity);

    /// <summary>Removes all entities from the scene, except models in panels.</summary>
    public void DisposeAllEntity()
    {
        foreach (var entity in AllRegistered)
        {
            // The end of one entity may remove others.
            if (entity.IsRegistered && !entity.entityData.isUIEntity) entity.OnDispose();
        }
    }

    /// <summary>Makes all entities choose their kind of shadow again.</summary>
    public void SetActiveEntityShadowVisible()
    {
        foreach (var entity in AllRegistered) entity.SetShadowVisible();
    }

    internal void AddEntityToUpdateList(EntityBase entity)
    {
        entity.IsRegistered = _UpdateDict.TryAdd(entity.gid, entity) || _UpdateDict[entity.gid] == entity;
        _StandingCount = -1;
    }

    internal void Unregister(EntityBase entity)
    {
        if (entity.IsRegistered) _UpdateDict.Remove(entity.gid);
        entity.IsRegistered = false;
        _StandingCount = -1;
    }

    internal void BackToPool(EntityBase entity)
    {
        // A model in a panel may have been destroyed together with the panel.
        if (!entity.sceneObject.Exists()) return;
        entity.sceneObject.SetParent(_EntityParent);
        // The hero has only one object, which the next scene may need at once.
        if (entity == _EntityRole) Pool(entity);
        else _Left.Enqueue((entity, Clock.FrameCount));
    }

    /// <summary>
    /// Updates all entities that were in the registry at the start and are still there. An error ends
    /// only the update of that entity.
    /// </summary>
    internal void OnUpdate()
    {
        var deltaTime = CTimerManager.Instance.deltaTime;
        foreach (var entity in AllRegistered)
        {
            if (!entity.IsRegistered) continue;
            try
            {
                entity.OnUpdate(deltaTime);
            }
            catch (Exception exception)
            {
                Report(entity, exception);
            }
        }
        CollisionVisual.Instance.OnUpdate();
    }

    internal static void Report(EntityBase entity, Exception exception) =>
        GameLogManager.Instance.LogError(GameLogDefine.Default, $"{entity}: {exception}");

    private static EntityBase TakeLast(List<EntityBase> pool)
    {
        var entity = pool[^1];
        pool.RemoveAt(pool.Count - 1);
        return entity;
    }

    private List<EntityBase> PoolOf(EntityType type)
    {
        if (!_EntityPool.TryGetValue(type, out var pool)) _EntityPool[type] = pool = [];
        return pool;
    }

    private void Pool(EntityBase entity) => PoolOf(entity.PooledAs).Add(entity);

    private List<EntityBase> Find(Predicate<EntityBase> matches)
    {
        var found = new List<EntityBase>();
        foreach (var entity in _UpdateDict.Values)
            if (matches(entity)) found.Add(entity);
        return found;
    }
}
