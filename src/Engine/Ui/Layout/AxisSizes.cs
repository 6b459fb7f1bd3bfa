namespace Engine;

/// <summary>The lengths along an axis that an element asks for. Negative values are unset.</summary>
public readonly record struct AxisSizes(float Least = -1, float Preferred = -1, float Flexible = -1)
{
    /// <summary>This element's lengths, with those of the other one where they are unset.</summary>
    public AxisSizes Or(AxisSizes other) => new(
        Least < 0 ? other.Least : Least, Preferred < 0 ? other.Preferred : Preferred, Flexible < 0 ? other.Flexible : Flexible);

    public AxisSizes Plus(AxisSizes other) =>
        new(Least + other.Least, Preferred + other.Preferred, Flexible + other.Flexible);

    public AxisSizes Max(AxisSizes other) => new(
        Math.Max(Least, other.Least), Math.Max(Preferred, other.Preferred), Math.Max(Flexible, other.Flexible));

    /// <summary>Fills unset values: the least length is 0, and the preferred one is at least the least.</summary>
    public AxisSizes Filled()
    {
        var least = Math.Max(Least, 0);
        return new AxisSizes(least, Math.Max(Preferred, least), Math.Max(Flexible, 0));
    }
}
