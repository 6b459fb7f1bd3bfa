using System.Numerics;
using Engine;

namespace Pack.Art.Maps;

/// <summary>Lays paving stones side by side. All differ a little, and the ground is visible in the joints.</summary>
internal sealed class Paving(MeshBuilder b, int seed)
{
    /// <summary>
    /// The height of most stones above the earth. Entities, shadows and marks on the ground are at this height, too.
    /// </summary>
    public const float Thickness = 0.05f;

    private const float Seam = 0.035f, Bevel = 0.055f;

    private readonly Random random = new(seed);

    /// <summary>The height of the ground below the stones.</summary>
    public float Height { get; init; }

    /// <summary>The share of stones that remain at a place, 0 to 1.</summary>
    public Func<Vector2, float> Kept { get; init; } = static _ => 1;

    public Func<Vector2, Color> Tint { get; init; } = static at =>
        Color.Lerp(Palette.Stone, Palette.PaleStone, Grain.At(at.X, at.Y, 5) * 0.8f);

    /// <summary>Rows along x with staggered joints. Planks are longer than stones.</summary>
    public Paving Rows(float left, float near, float right, float far, float size = 0.85f, float length = 1)
    {
        for (var z = near; z < far - size * 0.4f;)
        {
            var depth = Math.Min(size * Vary(0.82f, 1.2f), far - z);
            if (far - z - depth < size * 0.4f) depth = far - z;
            for (var x = left - random.NextSingle() * size * length; x < right;)
            {
                var width = size * length * Vary(0.8f, 1.7f);
                var (from, to) = (Math.Max(x, left), Math.Min(x + width, right));
                if (to - from > 0.25f) Stone(new(from, z), new(from, z + depth), new(to, z + depth), new(to, z));
                x += width;
            }
            z += depth;
        }
        return this;
    }

    /// <summary>Rings about a centre.</summary>
    public Paving Rings(Vector2 centre, float from, float to, float size = 0.85f)
    {
        var rings = Math.Max((int)MathF.Round((to - from) / size), 1);
        for (var ring = 0; ring < rings; ring++)
        {
            var (inner, outer) = (float.Lerp(from, to, (float)ring / rings), float.Lerp(from, to, (ring + 1f) / rings));
            var count = Math.Max((int)(inner + outer) * MathF.PI / (size * 1.25f), 5);
            var turn = random.NextSingle();
            for (var i = 0; i < (int)count; i++)
            {
                var (start, end) = (Way((i + turn) / (int)count), Way((i + 1 + turn) / (int)count));
                Stone(centre + start * inner, centre + start * outer, centre + end * outer, centre + end * inner);
            }
        }
        return this;

        static Vector2 Way(float turn)
        {
            var (sin, cos) = MathF.SinCos(turn * MathF.Tau);
            return new Vector2(sin, cos);
        }
    }

    /// <summary>One stone with its corners clockwise from above; some are broken.</summary>
    private void Stone(Vector2 a, Vector2 c, Vector2 e, Vector2 g)
    {
        var middle = (a + c + e + g) / 4;
        if (random.NextSingle() > Kept(middle)) return;
        var color = Tint(middle).Shaded(Vary(0.93f, 1.06f));
        var isBroken = random.Next(14) == 0;
        if (!isBroken)
        {
            Slab(color, a, c, e, g);
            return;
        }
        var (top, bottom) = (Vector2.Lerp(c, e, Vary(0.25f, 0.75f)), Vector2.Lerp(a, g, Vary(0.25f, 0.75f)));
        Slab(color, a, c, top, bottom);
        Slab(color.Shaded(0.96f), bottom, top, e, g);
    }

    private void Slab(Color color, params ReadOnlySpan<Vector2> corners)
    {
        var middle = Vector2.Zero;
        foreach (var corner in corners) middle += corner / corners.Length;
        Span<Vector3> foot = stackalloc Vector3[4];
        Span<Vector3> top = stackalloc Vector3[4];
        var (rise, lean, slope) = (Vary(0.03f, 0.055f), Vary(-0.012f, 0.012f), Vary(-0.012f, 0.012f));
        for (var i = 0; i < 4; i++)
        {
            var inwards = Vector2.Normalize(middle - corners[i]);
            var at = corners[i] + inwards * Seam * Vary(0.8f, 2.2f);
            foot[i] = new Vector3(at.X, Height - 0.02f, at.Y);
            at += inwards * Bevel;
            top[i] = new Vector3(at.X, Height + rise + (at.X - middle.X) * lean + (at.Y - middle.Y) * slope, at.Y);
        }
        b.Color = color;
        b.Quad(top[0], top[1], top[2], top[3]);
        b.Color = color.Shaded(0.92f);
        for (var i = 0; i < 4; i++) b.Quad(foot[i], foot[(i + 1) % 4], top[(i + 1) % 4], top[i]);
    }

    private float Vary(float from, float to) => from + random.NextSingle() * (to - from);
}
