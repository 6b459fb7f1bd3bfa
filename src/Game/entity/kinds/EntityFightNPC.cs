namespace MORV.EntityExt;

/// <summary>A marker in a fight, without model or AI.</summary>
public sealed class EntityFightNPC : EntityBase;
