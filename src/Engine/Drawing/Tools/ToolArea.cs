/*
 * Calculates the rectangles with which developer tools place, hit-test and clip their widgets.
 */
using System.Numerics;

namespace Engine;

/// <summary>A rectangle of the developer tools, in screen units from the upper left, y downwards.</summary>
public readonly record struct ToolArea(float X, float Y, float Width, float Height)
{
    public float Right => X + Width;

    public float Bottom => Y + Height;

    public static ToolArea Screen => new(0, 0, Engine.Screen.Width, Engine.Screen.Height);

    /// <summary>
    /// The right and bottom edges are excluded, so of two adjoining areas only one holds a point on
    /// their border.
    /// </summary>
    public bool Holds(Vector2 point) => point.X >= X && point.X < Right && point.Y >= Y && point.Y < Bottom;

    public ToolArea Inset(float margin) =>
        new(X + margin, Y + margin, Math.Max(Width - 2 * margin, 0), Math.Max(Height - 2 * margin, 0));

    /// <summary>
    /// Without an overlap the size becomes 0, not negative.
    /// </summary>
    public ToolArea Cut(ToolArea other)
    {
        var (x, y) = (Math.Max(X, other.X), Math.Max(Y, other.Y));
        return new ToolArea(x, y, Math.Max(Math.Min(Right, other.Right) - x, 0), Math.Max(Math.Min(Bottom, other.Bottom) - y, 0));
    }
}
