using System.Numerics;
using Engine;

namespace Pack.Art.Painting;

/// <summary>The colour for each point of a shape.</summary>
internal readonly struct Brush(Func<Vector2, Color> color)
{
    public Color At(Vector2 point) => color(point);

    public static implicit operator Brush(Color color) => new(_ => color);

    /// <summary>A vertical gradient between two heights.</summary>
    public static Brush Down(float fromY, Color from, float toY, Color to) =>
        new(p => Color.Lerp(from, to, Math.Clamp((p.Y - fromY) / (toY - fromY), 0, 1)));

    public static Brush Round(float x, float y, float radius, Color inner, Color outer) =>
        new(p => Color.Lerp(inner, outer, Math.Clamp(Vector2.Distance(p, new Vector2(x, y)) / radius, 0, 1)));
}
