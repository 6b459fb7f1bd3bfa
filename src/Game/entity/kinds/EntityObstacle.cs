namespace MORV.EntityExt;

/// <summary>An invisible obstacle.</summary>
public sealed class EntityObstacle : EntityBase;
