namespace MORV.EntityExt;

/// <summary>A figure that shows clothes.</summary>
public sealed class EntityFashion : EntityBase
{
    // Gap: has its birth, its death and a shadow so far, and nothing of its own.
}
