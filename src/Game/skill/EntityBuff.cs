namespace MORV.EntityExt;

/// <summary>A buff to pick up.</summary>
public sealed class EntityBuff : EntityBase
{
    // Gap: has its birth, its death and a shadow so far, and nothing of its own.
}
