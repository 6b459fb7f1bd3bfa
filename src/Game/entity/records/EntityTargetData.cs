namespace MORV.EntityExt;

/// <summary>Somebody found from a place: the way to him on the ground, and how far it is.</summary>
public record struct EntityTargetData(EntityBase entity, Vector3 horDir, float horDis) : IComparable<EntityTargetData>
{
    /// <summary>The nearest first.</summary>
    public readonly int CompareTo(EntityTargetData other) =>
        ReferenceEquals(entity, other.entity) ? 0 : horDis.CompareTo(other.horDis);
}
