namespace MORV.EntityExt;

/// <summary>An entity that a search found, with its direction on the ground and its distance.</summary>
[ForScripts]
public record struct EntityTargetData(EntityBase entity, Vector3 horDir, float horDis) : IComparable<EntityTargetData>
{
    /// <summary>The nearest entity comes first.</summary>
    public readonly int CompareTo(EntityTargetData other) =>
        ReferenceEquals(entity, other.entity) ? 0 : horDis.CompareTo(other.horDis);
}
