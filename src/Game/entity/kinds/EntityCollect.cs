namespace MORV.EntityExt;

/// <summary>Something to collect.</summary>
public sealed class EntityCollect : EntityBase
{
    // Gap: has its birth, its death and a shadow so far, and nothing of its own.
}
