namespace MORV.EntityExt;

/// <summary>A place that a task waits for.</summary>
public sealed class EntityTaskTrigger : EntityBase
{
    // Gap: has its birth, its death and a shadow so far, and nothing of its own.
}
