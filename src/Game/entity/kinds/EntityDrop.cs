namespace MORV.EntityExt;

/// <summary>Something to pick up.</summary>
public sealed class EntityDrop : EntityBase
{
    // Gap: has its birth, its death and a shadow so far, and nothing of its own.
}
