/*
 * Provides the rectangle arithmetic for clipping, batching and touch tests; its methods return new
 * values and leave the area unchanged.
 */
using System.Numerics;

namespace Engine;

/// <summary>An upright rectangle in the interface's world coordinates.</summary>
internal readonly record struct UiArea(Vector2 Min, Vector2 Max)
{
    public static readonly UiArea Everywhere = new(new Vector2(float.NegativeInfinity), new Vector2(float.PositiveInfinity));

    /// <summary>
    /// Touching edges don't count, so neighbours that share a border don't overlap.
    /// </summary>
    public bool Meets(in UiArea other) =>
        other.Min.X < Max.X && other.Min.Y < Max.Y && other.Max.X > Min.X && other.Max.Y > Min.Y;

    public bool Holds(in UiArea other) =>
        other.Min.X >= Min.X && other.Min.Y >= Min.Y && other.Max.X <= Max.X && other.Max.Y <= Max.Y;

    /// <summary>
    /// Points on the edges count as inside.
    /// </summary>
    public bool Holds(Vector2 point) => point.X >= Min.X && point.Y >= Min.Y && point.X <= Max.X && point.Y <= Max.Y;

    public UiArea With(in UiArea other) => new(Vector2.Min(Min, other.Min), Vector2.Max(Max, other.Max));

    /// <summary>
    /// Areas that don't meet give a Min beyond Max, so check Meets first.
    /// </summary>
    public UiArea Cut(in UiArea other) => new(Vector2.Max(Min, other.Min), Vector2.Min(Max, other.Max));

    /// <summary>The distance of a point from one of the four edges; negative outside.</summary>
    public float Depth(Vector3 point, int edge) => edge switch
    {
        0 => point.X - Min.X,
        1 => Max.X - point.X,
        2 => point.Y - Min.Y,
        _ => Max.Y - point.Y,
    };
}
