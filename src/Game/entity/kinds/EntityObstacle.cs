namespace MORV.EntityExt;

/// <summary>A wall across the way.</summary>
public sealed class EntityObstacle : EntityBase
{
    // Gap: has its birth, its death and a shadow so far, and nothing of its own.
}
