namespace MORV.EntityExt;

/// <summary>A place that tells when the hero comes.</summary>
public sealed class EntityTrigger : EntityBase
{
    // Gap: has its birth, its death and a shadow so far, and nothing of its own.
}
