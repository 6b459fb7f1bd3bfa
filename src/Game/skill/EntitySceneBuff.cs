namespace MORV.EntityExt;

/// <summary>An area that gives its buffs to whoever stands in it.</summary>
public sealed class EntitySceneBuff : EntityBase
{
    // Gap: has its birth, its death and a shadow so far, and nothing of its own.
}
