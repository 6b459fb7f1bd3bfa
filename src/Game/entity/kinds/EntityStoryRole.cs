namespace MORV.EntityExt;

/// <summary>A hero of a story.</summary>
public sealed class EntityStoryRole : EntityBase
{
    // Gap: has its birth, its death and a shadow so far, and nothing of its own.
}
