namespace Engine;

/// <summary>How long something wants to be along one axis. Below 0 stands for no wish.</summary>
public readonly record struct AxisSizes(float Least = -1, float Preferred = -1, float Flexible = -1)
{
    /// <summary>The wishes of both, the other one's only where this has none.</summary>
    public AxisSizes Or(AxisSizes other) => new(
        Least < 0 ? other.Least : Least, Preferred < 0 ? other.Preferred : Preferred, Flexible < 0 ? other.Flexible : Flexible);

    public AxisSizes Plus(AxisSizes other) =>
        new(Least + other.Least, Preferred + other.Preferred, Flexible + other.Flexible);

    public AxisSizes Max(AxisSizes other) => new(
        Math.Max(Least, other.Least), Math.Max(Preferred, other.Preferred), Math.Max(Flexible, other.Flexible));

    /// <summary>Without gaps: the least is 0 and nothing prefers less than its least.</summary>
    public AxisSizes Filled()
    {
        var least = Math.Max(Least, 0);
        return new AxisSizes(least, Math.Max(Preferred, least), Math.Max(Flexible, 0));
    }
}
