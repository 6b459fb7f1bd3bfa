namespace MORV.EntityExt;

/// <summary>Something that bursts. Skills and scripts give it whatever it does.</summary>
public sealed class EntityBomb : EntityBase;
