using System.Numerics;

namespace Engine;

/// <summary>The position of a content that is smaller than its room: three columns, three rows.</summary>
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
    /// <summary>The fraction of the free room that lies to the left of and above the content.</summary>
    public static Vector2 FreeBefore(this Alignment alignment) => new((int)alignment % 3 * 0.5f, (int)alignment / 3 * 0.5f);
}
