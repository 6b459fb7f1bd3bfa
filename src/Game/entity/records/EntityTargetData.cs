namespace MORV.EntityExt;

/// <summary>An entity found from a place: the direction to it on the ground, and the distance.</summary>
public record struct EntityTargetData(EntityBase entity, Vector3 horDir, float horDis) : IComparable<EntityTargetData>
{
    /// <summary>The nearest first.</summary>
    public readonly int CompareTo(EntityTargetData other) =>
        ReferenceEquals(entity, other.entity) ? 0 : horDis.CompareTo(other.horDis);
}
