namespace MORV.EntityExt;

/// <summary>A mark in a fight without looks or will.</summary>
public sealed class EntityFightNPC : EntityBase;
