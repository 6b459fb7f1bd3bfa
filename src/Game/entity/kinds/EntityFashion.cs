namespace MORV.EntityExt;

/// <summary>A place in which a model shows clothes.</summary>
public sealed class EntityFashion : EntityBase;
