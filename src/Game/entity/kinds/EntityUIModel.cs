namespace MORV.EntityExt;

/// <summary>A figure in a panel.</summary>
public sealed class EntityUIModel : EntityBase
{
    // Gap: has its birth, its death and a shadow so far, and nothing of its own.
}
