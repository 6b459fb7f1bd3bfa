namespace MORV.EntityExt;

/// <summary>
/// Searches for entities by place and camp. Lengths are in units, angles in degrees. Results are added to the list; methods
/// return whether there were any.
/// </summary>
public sealed partial class EntityManager
{
    private const int TypeBits = 31;

    /// <summary>All entities in the registry's order, collected again after an entity was added or removed.</summary>
    private Standing[] _Standing = [];
    private int _StandingCount = -1;

    public static bool IsTargetEntityType(int entityTypeMask, EntityType target) =>
        entityTypeMask == -1 || (entityTypeMask & 1 << ((int)target & TypeBits)) != 0;

    /// <summary>
    /// Two entities are enemies if one of them is in camp 4 and the other in another camp. An entity with camp 0 has no enemies.
    /// </summary>
    public static bool IsTargetCamp(int campMask, long selfGid, int selfCamp, long targetGid, int targetCamp)
    {
        if (campMask == EntityCampMask.All) return true;
        if (selfGid == targetGid) return (campMask & EntityCampMask.Self) != 0;
        var both = selfCamp | targetCamp;
        var areEnemies = (both & EntityCampMask.Enemy) != 0 && both != EntityCampMask.Enemy;
        return (campMask & (areEnemies ? EntityCampMask.Enemy : EntityCampMask.Friend)) != 0;
    }

    public static bool IsTargetPower(int powerMask, int targetPower) =>
        powerMask == EntityPowerMask.All || (targetPower & powerMask) == targetPower;

    /// <summary>All entities of these types, camps and powers, including dead and unborn ones.</summary>
    [NotForScripts]
    public List<EntityBase> GetUpdateEntity(int typeMask, int campMask, int powerMask, long selfGid, int selfCamp)
    {
        var found = new List<EntityBase>();
        foreach (var entity in _UpdateDict.Values)
        {
            if (!entity.entityData.isUIEntity && IsTargetEntityType(typeMask, entity.entityType)
                && IsTargetCamp(campMask, selfGid, selfCamp, entity.gid, entity.camp) && IsTargetPower(powerMask, entity.power))
                found.Add(entity);
        }
        return found;
    }

    /// <summary>
    /// Finds the nearest entity that can be attacked; of equally near ones the one that entered the scene first.
    /// </summary>
    [NotForScripts]
    public bool GetNearestEntity(out EntityTargetData data, Vector3 selfPos, long selfGid, int selfCamp,
        float range, int campMask, int entityTypeMask)
    {
        data = new EntityTargetData(null!, Vector3.Zero, float.MaxValue);
        var who = new Search(selfGid, selfCamp, campMask, entityTypeMask);
        var best = range < 0 ? -1 : range * range;
        EntityBase? nearest = null;
        foreach (ref var standing in AllStanding)
        {
            // The distance is checked first, since that is cheaper.
            var away = standing.Place.DistanceOnXZSquare(selfPos);
            if (!(away <= best) || (nearest is not null && away == best)) continue;
            var entity = standing.Entity;
            if (!entity.IsDead && who.Finds(entity) && entity.canBeAttack) (nearest, best) = (entity, away);
        }
        if (nearest is null) return false;
        data = Found(new Standing(nearest), selfPos, MathF.Sqrt(best));
        return true;
    }

    /// <summary>
    /// Whether the search below would find any entity. It first checks the last one found, which mostly is still in range.
    /// </summary>
    internal bool IsAnyInRange(ref int last, Vector3 selfPos, long selfGid, int selfCamp,
        float range, int campMask, int entityTypeMask)
    {
        var who = new Search(selfGid, selfCamp, campMask, entityTypeMask);
        var reach = range < 0 ? -1 : range * range;
        var all = AllStanding;
        if (last < all.Length && IsNear(ref all[last])) return true;
        for (last = 0; last < all.Length; last++)
            if (IsNear(ref all[last])) return true;
        return false;

        bool IsNear(ref Standing standing) =>
            standing.Place.DistanceOnXZSquare(selfPos) <= reach && who.FindsLivingOrHittable(standing.Entity);
    }

    /// <summary>Measures the distance to the centres of the entities, regardless of their size.</summary>
    [NotForScripts]
    public bool GetEntityListInRange(List<EntityTargetData> list, Vector3 selfPos, long selfGid, int selfCamp, float minRange,
        float maxRange, int campMask, int entityTypeMask) =>
        Collect(list, new Search(selfGid, selfCamp, campMask, entityTypeMask),
            Shape.Ring(selfPos, minRange, maxRange, bySize: false));

    [NotForScripts]
    public bool GetEntityListInSphere(List<EntityTargetData> list, long selfGid, int selfCamp, Vector3 selfPos, float radius,
        int campMask, int entityTypeMask) =>
        Collect(list, new Search(selfGid, selfCamp, campMask, entityTypeMask), Shape.Sphere(selfPos, radius));

    [NotForScripts]
    public bool GetEntityListInCircle(List<EntityTargetData> list, long selfGid, int selfCamp, Vector3 selfPos, float minRadius,
        float maxRadius, float minY, float maxY, int campMask, int entityTypeMask) =>
        ContainsGround(minY, maxY)
        && Collect(list, new Search(selfGid, selfCamp, campMask, entityTypeMask), Shape.Ring(selfPos, minRadius, maxRadius));

    [NotForScripts]
    public bool GetEntityListInCircle(List<long> list, long selfGid, int selfCamp, Vector3 selfPos,
        float minRadius, float maxRadius, float minY, float maxY, int campMask, int entityTypeMask)
    {
        if (!ContainsGround(minY, maxY)) return false;
        var (who, shape) = (new Search(selfGid, selfCamp, campMask, entityTypeMask), Shape.Ring(selfPos, minRadius, maxRadius));
        var before = list.Count;
        foreach (ref var standing in AllStanding)
            if (standing.IsIn(shape, out _) && who.FindsLivingOrHittable(standing.Entity)) list.Add(standing.Entity.gid);
        return list.Count > before;
    }

    [NotForScripts]
    public bool GetEntityListInSector(List<EntityTargetData> list, long selfGid, int selfCamp, Vector3 selfPos, Vector3 selfDir,
        float angle, float minRadius, float maxRadius, float minY, float maxY, int campMask, int entityTypeMask) =>
        ContainsGround(minY, maxY)
        && Collect(list, new Search(selfGid, selfCamp, campMask, entityTypeMask),
            Shape.Sector(selfPos, selfDir, angle, minRadius, maxRadius));

    /// <summary>The heights have no effect here.</summary>
    [NotForScripts]
    public bool GetEntityListInRectangle(List<EntityTargetData> list, long selfGid, int selfCamp,
        Vector3 selfPos, Vector3 selfDir, float width, float minLength, float maxLength,
        float minY, float maxY, int campMask, int entityTypeMask) =>
        Collect(list, new Search(selfGid, selfCamp, campMask, entityTypeMask),
            Shape.Rectangle(selfPos, selfDir, width, minLength, maxLength));

    /// <summary>Finds the entities in the area of a skill; none for an unknown shape.</summary>
    [NotForScripts]
    public bool GetEntityListInArea(List<EntityTargetData> list, in AreaShape area, long selfGid, int selfCamp,
        Vector3 selfPos, Vector3 selfDir, int campMask, int entityTypeMask)
    {
        CollisionVisual.Instance.Prompt(area, selfPos, selfDir);
        Shape? shape = area.aoeType switch
        {
            SKILL_AOE_TYPE.Circle => Shape.Ring(selfPos, area.minRadius, area.maxRadius),
            SKILL_AOE_TYPE.Sector => Shape.Sector(selfPos, selfDir, area.angle, area.minRadius, area.maxRadius),
            SKILL_AOE_TYPE.Rectangle => Shape.Rectangle(selfPos, selfDir, area.angle, area.minRadius, area.maxRadius),
            SKILL_AOE_TYPE.Sphere => Shape.Sphere(selfPos, area.maxRadius),
            _ => null,
        };
        var isAtHeight = area.aoeType is SKILL_AOE_TYPE.Rectangle or SKILL_AOE_TYPE.Sphere
            || ContainsGround(area.minPhaseY, area.maxPhaseY);
        return shape is { } place && isAtHeight && Collect(list, new Search(selfGid, selfCamp, campMask, entityTypeMask), place);
    }

    /// <summary>Finds only dead entities, whether or not they still accept hits.</summary>
    [NotForScripts]
    public bool GetDieEntityListInRange(List<EntityTargetData> list, Vector3 selfPos, long selfGid, int selfCamp, float minRange,
        float maxRange, int campMask, int powerMask)
    {
        var (who, shape) = (new Search(selfGid, selfCamp, campMask, -1), Shape.Ring(selfPos, minRange, maxRange));
        var before = list.Count;
        foreach (ref var standing in AllStanding)
        {
            var entity = standing.Entity;
            if (standing.IsIn(shape, out var distance) && entity.IsDead
                && who.Finds(entity) && IsTargetPower(powerMask, entity.power)) list.Add(Found(standing, selfPos, distance));
        }
        return list.Count > before;
    }

    /// <summary>Finds the entities in a shape that are alive or still accept hits.</summary>
    private bool Collect(List<EntityTargetData> list, in Search who, in Shape shape)
    {
        var before = list.Count;
        foreach (ref var standing in AllStanding)
        {
            if (standing.IsIn(shape, out var distance) && who.FindsLivingOrHittable(standing.Entity))
                list.Add(Found(standing, shape.Centre, distance));
        }
        return list.Count > before;
    }

    private Span<Standing> AllStanding
    {
        get
        {
            if (_StandingCount < 0)
            {
                if (_Standing.Length < _UpdateDict.Count) _Standing = new Standing[_UpdateDict.Count * 2];
                _StandingCount = 0;
                foreach (var entity in _UpdateDict.Values) _Standing[_StandingCount++] = new Standing(entity);
            }
            return _Standing.AsSpan(0, _StandingCount);
        }
    }

    /// <summary>Boxes have no height, so a range of heights contains all of them or none.</summary>
    private static bool ContainsGround(float minY, float maxY) => minY <= 0 && maxY >= 0;

    private static EntityTargetData Found(Standing standing, Vector3 from, float distance)
    {
        var direction = from.DirOnXZ(standing.Place);
        return new EntityTargetData(standing.Entity, direction == Vector3.Zero ? -standing.Entity.forward : direction, distance);
    }

    /// <summary>
    /// An entity and its position, which is read again only after a move: searches are far more frequent than moves.
    /// </summary>
    private struct Standing(EntityBase entity)
    {
        public readonly EntityBase Entity = entity;
        private readonly SceneObject root = entity.sceneObject;
        private int version = entity.sceneObject.PoseVersion;
        private Vector3 place = entity.position;

        public Vector3 Place
        {
            get
            {
                if (version != root.PoseVersion) (version, place) = (root.PoseVersion, Entity.position);
                return place;
            }
        }

        public bool IsIn(in Shape shape, out float distance) => shape.Holds(Place, Entity.boxRadius, out distance);
    }

    /// <summary>The entity that searches, and the camps and types that it looks for.</summary>
    private readonly record struct Search(long Gid, int Camp, int CampMask, int TypeMask)
    {
        public bool Finds(EntityBase entity) =>
            entity.isBorn && !entity.entityData.isUIEntity && entity.canBeFind
            && IsTargetCamp(CampMask, Gid, Camp, entity.gid, entity.camp) && IsTargetEntityType(TypeMask, entity.entityType);

        public bool FindsLivingOrHittable(EntityBase entity) => (!entity.IsDead || entity.canBeDieAttack) && Finds(entity);
    }
}

public static class EntityManagerExtensions
{
    private static readonly List<EntityTargetData> Scratch = new(16);

    public static bool HasEntityInRange(this EntityManager manager, Vector3 selfPos, long selfGid, int selfCamp, float minRange,
        float maxRange, int campMask, int entityTypeMask)
    {
        var any = manager.GetEntityListInRange(Scratch, selfPos, selfGid, selfCamp, minRange, maxRange, campMask, entityTypeMask);
        Scratch.Clear();
        return any;
    }
}
