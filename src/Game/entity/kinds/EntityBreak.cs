namespace MORV.EntityExt;

/// <summary>Something to break.</summary>
public sealed class EntityBreak : EntityBase
{
    // Gap: has its birth, its death and a shadow so far, and nothing of its own.
}
