using System.Numerics;

namespace Engine;

/// <summary>Where a content smaller than its room stands: three columns, three rows.</summary>
[ForScripts]
public enum Alignment
{
    UpperLeft,
    Upper,
    UpperRight,
    Left,
    Centre,
    Right,
    LowerLeft,
    Lower,
    LowerRight,
}

internal static class AlignmentExtensions
{
    /// <summary>The share of the free room that lies left of and above the content.</summary>
    public static Vector2 FreeBefore(this Alignment alignment) => new((int)alignment % 3 * 0.5f, (int)alignment / 3 * 0.5f);
}
