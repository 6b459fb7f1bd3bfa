namespace MORV.EntityExt;

/// <summary>A building that can be attacked or entered.</summary>
public sealed class EntityBuild : EntityBase
{
    // Gap: has its birth, its death and a shadow so far, and nothing of its own.
}
