namespace MORV.EntityExt;

/// <summary>
/// A way that bends aside and upwards and yet ends where it aims, wherever that goes meanwhile. Aims that come nearer are reached
/// sooner, on a flatter way.
/// </summary>
internal readonly record struct BulgingCurve(Vector3 Start, float Width, float Height)
{
    /// <summary>How much of the way lies before the bend, and how sharp that is.</summary>
    public float Center { get; init; } = 0.5f;

    public float Power { get; init; } = 2;

    /// <summary>Only what is nearer than this is near; 0 for nothing.</summary>
    public float RefRange { get; init; }

    /// <param name="share">How much of its time is over. Counts as more for near aims.</param>
    /// <param name="hasArrived">There is no more to come.</param>
    public Vector3 At(Vector3 aim, float share, out bool hasArrived)
    {
        var way = aim - Start;
        var nearness = RefRange > 0 ? 1 + Math.Max(0, RefRange - way.Length()) / RefRange : 1;
        var side = Vector3.Cross(Vector3.UnitY, way).Normalized();
        var up = Vector3.Cross(way, side).Normalized();
        var bulge = (side * Width + up * Height) / nearness;
        var t = float.IsNaN(share) ? 1 : Math.Clamp(nearness * share, 0, 1);
        hasArrived = t >= 1;
        // A bend at the very start or end leaves one half alone.
        if (t <= Center && Center > 0) return Start + way * t + bulge * MathF.Pow(t / Center, 1 / Power);
        return Start + way * t + bulge * (1 - MathF.Pow((t - Center) / (1 - Center), Power));
    }
}
