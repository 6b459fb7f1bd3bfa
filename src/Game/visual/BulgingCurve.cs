namespace MORV.EntityExt;

/// <summary>
/// A path that bends sideways and upwards, but ends at its target even if the target moves. A near target is
/// reached sooner, on a flatter path.
/// </summary>
internal readonly record struct BulgingCurve(Vector3 Start, float Width, float Height)
{
    /// <summary>The share of the path before the bend, and how sharp the bend is.</summary>
    public float Center { get; init; } = 0.5f;

    public float Power { get; init; } = 2;

    /// <summary>Targets nearer than this shorten and flatten the path; 0 for no such effect.</summary>
    public float RefRange { get; init; }

    /// <param name="share">The share of the time that has passed. It counts more for near targets.</param>
    /// <param name="hasArrived">Whether the path has reached its target.</param>
    public Vector3 At(Vector3 aim, float share, out bool hasArrived)
    {
        var way = aim - Start;
        var nearness = RefRange > 0 ? 1 + Math.Max(0, RefRange - way.Length()) / RefRange : 1;
        var side = Vector3.Cross(Vector3.UnitY, way).Normalized();
        var up = Vector3.Cross(way, side).Normalized();
        var bulge = (side * Width + up * Height) / nearness;
        var t = float.IsNaN(share) ? 1 : Math.Clamp(nearness * share, 0, 1);
        hasArrived = t >= 1;
        // With the bend at the very start or end, only one half of the path exists.
        if (t <= Center && Center > 0) return Start + way * t + bulge * MathF.Pow(t / Center, 1 / Power);
        return Start + way * t + bulge * (1 - MathF.Pow((t - Center) / (1 - Center), Power));
    }
}
