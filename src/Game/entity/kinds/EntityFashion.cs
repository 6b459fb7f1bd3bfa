namespace MORV.EntityExt;

/// <summary>The place of a figure that shows clothes.</summary>
public sealed class EntityFashion : EntityBase;
