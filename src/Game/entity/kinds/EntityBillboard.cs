namespace MORV.EntityExt;

/// <summary>A board with notices.</summary>
public sealed class EntityBillboard : EntityBase
{
    // Gap: has its birth, its death and a shadow so far, and nothing of its own.
}
