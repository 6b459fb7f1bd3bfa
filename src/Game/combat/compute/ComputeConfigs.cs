namespace MORV.EntityExt;

/// <summary>Numbers that all formulas share.</summary>
public static class ComputeConfigs
{
    // Gap: they are read from their table.

    public static bool Initialized { get; private set; }

    public static void Initialize() => Initialized = true;
}
