namespace MORV.EntityExt;

/// <summary>Something that bursts.</summary>
public sealed class EntityBomb : EntityBase
{
    // Gap: has its birth, its death and a shadow so far, and nothing of its own.
}
