namespace MORV.EntityExt;

/// <summary>Numbers that all formulas share. Times are milliseconds, ratios ten-thousandths.</summary>
public static class ComputeConfigs
{
    // Gap: they are read from their table.

    public static bool Initialized { get; private set; }

    /// <summary>Fights between players hurt more and more: from when, how often, by how much, and how much it is now.</summary>
    public static int PVPBalance_StartTime { get; private set; }

    public static int PVPBalance_Interval { get; private set; }

    public static int PVPBalance_GlobalEffectRatio { get; private set; }

    public static int PVPBalance_I_GlobalEffectRatio { get; set; }

    public static void Initialize() => Initialized = true;
}
