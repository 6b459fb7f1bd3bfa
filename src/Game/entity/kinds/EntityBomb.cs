namespace MORV.EntityExt;

/// <summary>A bomb. Skills and scripts define everything that it does.</summary>
public sealed class EntityBomb : EntityBase;
