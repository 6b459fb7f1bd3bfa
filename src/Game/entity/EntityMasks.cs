namespace MORV.EntityExt;

/// <summary>The camp of an entity, relative to another entity.</summary>
public static class EntityCampMask
{
    public const int All = -1;
    public const int Self = 1;
    public const int Friend = 2;
    public const int Enemy = 4;
}

/// <summary>The rank of a fighter.</summary>
public static class EntityPowerMask
{
    public const int All = -1;
    public const int General = 1;
    public const int Elite = 2;
    public const int Boss = 4;
    public const int Hero = 8;
}
