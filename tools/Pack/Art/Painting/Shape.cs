using System.Numerics;
using Engine;

namespace Pack.Art.Painting;

/// <summary>
/// A shape, defined by the distance to its edge in pixels: negative inside; y points down. Shapes are joined with |, subtracted
/// with - and intersected with &amp;.
/// </summary>
internal readonly struct Shape(Func<Vector2, float> distance)
{
    public float At(Vector2 point) => distance(point);

    public static Shape operator |(Shape a, Shape b) => new(p => Math.Min(a.At(p), b.At(p)));

    public static Shape operator &(Shape a, Shape b) => new(p => Math.Max(a.At(p), b.At(p)));

    public static Shape operator -(Shape a, Shape b) => new(p => Math.Max(a.At(p), -b.At(p)));

    public static Shape Circle(float x, float y, float radius) => new(p => Vector2.Distance(p, new Vector2(x, y)) - radius);

    public static Shape Oval(float x, float y, float width, float height)
    {
        var half = new Vector2(width, height) / 2;
        return new Shape(p =>
        {
            // An approximation that is exact only near the edge, where the distance matters.
            var at = (p - new Vector2(x, y)) / half;
            var length = at.Length();
            return length < 1e-4f ? -Math.Min(half.X, half.Y) : length * (length - 1) / (at / half).Length();
        });
    }

    /// <summary>A box by its upper left corner and size.</summary>
    public static Shape Box(float x, float y, float width, float height, float corner = 0)
    {
        var half = new Vector2(width, height) / 2;
        var centre = new Vector2(x, y) + half;
        return new Shape(p =>
        {
            var away = Vector2.Abs(p - centre) - half + new Vector2(corner);
            return Vector2.Max(away, Vector2.Zero).Length() + Math.Min(Math.Max(away.X, away.Y), 0) - corner;
        });
    }

    /// <summary>A stroke with round ends.</summary>
    public static Shape Line(float fromX, float fromY, float toX, float toY, float width) =>
        Taper(fromX, fromY, toX, toY, width, width);

    /// <summary>A stroke that changes its width.</summary>
    public static Shape Taper(float fromX, float fromY, float toX, float toY, float fromWidth, float toWidth)
    {
        var (from, way) = (new Vector2(fromX, fromY), new Vector2(toX - fromX, toY - fromY));
        return new Shape(p =>
        {
            var share = Math.Clamp(Vector2.Dot(p - from, way) / way.LengthSquared(), 0, 1);
            return Vector2.Distance(p, from + way * share) - float.Lerp(fromWidth, toWidth, share) / 2;
        });
    }

    public static Shape Polygon(params Vector2[] corners) => new(p =>
    {
        var (nearest, isInside) = (float.MaxValue, false);
        for (var i = 0; i < corners.Length; i++)
        {
            var (a, b) = (corners[i], corners[(i + 1) % corners.Length]);
            var share = Math.Clamp(Vector2.Dot(p - a, b - a) / Vector2.DistanceSquared(a, b), 0, 1);
            nearest = Math.Min(nearest, Vector2.DistanceSquared(p, Vector2.Lerp(a, b, share)));
            if (a.Y > p.Y != b.Y > p.Y && p.X < (b.X - a.X) * (p.Y - a.Y) / (b.Y - a.Y) + a.X) isInside = !isInside;
        }
        return isInside ? -MathF.Sqrt(nearest) : MathF.Sqrt(nearest);
    });

    /// <summary>A star, or with a large inner radius a cogged wheel.</summary>
    public static Shape Star(float x, float y, int points, float outer, float inner, float turn = 0) => Polygon(
    [
        .. Enumerable.Range(0, points * 2).Select(i =>
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / points + turn * Space.DegreesToRadians);
            return new Vector2(x + sin * (i % 2 == 0 ? outer : inner), y - cos * (i % 2 == 0 ? outer : inner));
        }),
    ]);

    /// <summary>A part of a ring. Degrees run clockwise from the top; the ring can grow thinner towards its end.</summary>
    public static Shape Arc(float x, float y, float radius, float from, float to, float width, float endWidth = -1)
    {
        var (centre, middle, half) =
            (new Vector2(x, y), (from + to) / 2 * Space.DegreesToRadians, (to - from) / 2 * Space.DegreesToRadians);
        return new Shape(p =>
        {
            var away = p - centre;
            var turned = MathF.IEEERemainder(MathF.Atan2(away.X, -away.Y) - middle, MathF.Tau);
            var inside = Math.Clamp(turned, -half, half);
            var (sin, cos) = MathF.SinCos(inside + middle);
            var thick = endWidth < 0 ? width : float.Lerp(width, endWidth, (inside + half) / (2 * half));
            return Vector2.Distance(away, new Vector2(sin, -cos) * radius) - thick / 2;
        });
    }

    /// <summary>A drop or flame with its tip upwards.</summary>
    public static Shape Drop(float x, float y, float radius, float height) =>
        Circle(x, y, radius) | Taper(x, y, x, y - height, radius * 1.9f, radius * 0.15f);

    public Shape Grown(float by)
    {
        var self = this;
        return new Shape(p => self.At(p) - by);
    }

    /// <summary>The outline of the shape; half of its width lies inside.</summary>
    public Shape Outline(float width)
    {
        var self = this;
        return new Shape(p => MathF.Abs(self.At(p)) - width / 2);
    }

    public Shape Moved(float x, float y)
    {
        var self = this;
        return new Shape(p => self.At(p - new Vector2(x, y)));
    }

    /// <summary>The shape, turned clockwise around a point.</summary>
    public Shape Turned(float degrees, float x, float y)
    {
        var (self, centre) = (this, new Vector2(x, y));
        var (sin, cos) = MathF.SinCos(-degrees * Space.DegreesToRadians);
        return new Shape(p =>
        {
            var away = p - centre;
            return self.At(centre + new Vector2(away.X * cos - away.Y * sin, away.X * sin + away.Y * cos));
        });
    }

    /// <summary>The shape, scaled relative to the upper left corner.</summary>
    public Shape Scaled(float by)
    {
        var self = this;
        return new Shape(p => self.At(p / by) * by);
    }
}
