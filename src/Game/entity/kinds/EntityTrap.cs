namespace MORV.EntityExt;

/// <summary>Something that hurts whoever steps on it.</summary>
public sealed class EntityTrap : EntityBase
{
    // Gap: has its birth, its death and a shadow so far, and nothing of its own.
}
