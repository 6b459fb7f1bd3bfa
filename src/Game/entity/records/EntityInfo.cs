namespace MORV.EntityExt;

/// <summary>
/// Refers to an entity across frames, although entity objects are reused. It is valid while that entity is in the registry, alive
/// or still accepting hits. A mere gid does the same with <see cref="EntityManager.GetUpdateEntity(long)"/>, for the dead too.
/// </summary>
[ForScripts]
public class EntityInfo : IEquatable<EntityInfo>
{
    public EntityInfo(EntityBase entity)
    {
        ArgumentNullException.ThrowIfNull(entity);
        (GID, Data, Entity) = (entity.gid, entity.entityData, entity);
    }

    public long GID { get; }

    public EntityData Data { get; }

    public EntityBase Entity { get; }

    public bool IsValid => Entity.IsStill(GID) && (!Entity.IsDead || Entity.canBeDieAttack);

    public static implicit operator long(EntityInfo? info) => info is null ? 0 : info.GID;

    public static implicit operator EntityData?(EntityInfo? info) => info?.Data;

    /// <summary>Null if the entity is no longer valid.</summary>
    public static implicit operator EntityBase?(EntityInfo? info) => info is { IsValid: true } ? info.Entity : null;

    public static bool operator ==(EntityInfo? info, EntityBase? entity) =>
        info is null ? entity is null : entity is not null && info.IsValid && info.GID == entity.gid;

    public static bool operator !=(EntityInfo? info, EntityBase? entity) => !(info == entity);

    /// <summary>Whether both refer to the same entity, valid or not.</summary>
    public bool Equals(EntityInfo? other) => other is not null && GID == other.GID;

    public override bool Equals(object? obj) => obj is EntityInfo other && Equals(other);

    public override int GetHashCode() => GID.GetHashCode();
}
