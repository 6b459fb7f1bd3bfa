namespace MORV.EntityExt;

/// <summary>Something that stands in the way, unseen.</summary>
public sealed class EntityObstacle : EntityBase;
