namespace MORV.EntityExt;

/// <summary>A way into another map.</summary>
public sealed class EntityPortal : EntityBase
{
    // Gap: has its birth, its death and a shadow so far, and nothing of its own.
}
