namespace MORV.EntityExt;

/// <summary>The formulas that blows set off, read from their table.</summary>
public static partial class ComputePipeline
{
    // Gap: the formulas are read and reckoned.

    public static bool Initialized { get; private set; }

    public static void Initialize() => Initialized = true;

    /// <summary>Whether a buff takes hold. <paramref name="overOdds"/> stands in place of the row's chance unless negative.</summary>
    public static bool PreConditionBuffer(EntityBase? atk, ConfSkillLevel? skill, EntityBase def, ConfigSerDataSkillBuffBase baseConf,
        ConfigSerDataSkillBuff conf, int addOdds, int overOdds) => false;
}
