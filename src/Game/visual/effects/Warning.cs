namespace MORV.EntityExt;

/// <summary>A zone that will soon hurt.</summary>
public sealed class Warning
{
    // Gap: its shape and its time.

    public int GId { get; private set; }
}

public readonly record struct WarningData(long CasterGId, long TargetGId, int SkillId, int ComboIndex, SkillEventWarning EventData);

/// <summary>All zones that will soon hurt; who thinks keeps out of them.</summary>
public static class WarningManager
{
    public static Warning Create(in WarningData data, Effect effect) => new();

    public static void Destroy(Warning warning) { }

    /// <summary>A zone that a circle touches; 0 for none.</summary>
    public static int IsWarning(Vector3 pos, float radius) => 0;
}
