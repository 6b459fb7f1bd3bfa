using System.Numerics;
using Engine;

namespace Pack.Art.Figures;

/// <summary>The rounder building blocks of figures.</summary>
internal static class Solids
{
    /// <summary>
    /// A tapering piece from joint to joint; it reaches a little beyond both, so that a bent limb shows no gap.
    /// </summary>
    public static MeshBuilder Limb(this MeshBuilder b, Vector3 from, Vector3 to, float thick, float thin, int sides = 6) =>
        b.Along(from, to, length => b.Lathe(new Vector3(0, -0.02f, 0), sides, (0, thick), (length + 0.04f, thin)));

    /// <summary>A spike, such as a horn or a leaf.</summary>
    public static MeshBuilder Spike(this MeshBuilder b, Vector3 from, Vector3 to, float thick, int sides = 5) =>
        b.Along(from, to, length => b.Lathe(Vector3.Zero, sides, (0, thick * 0.7f), (length * 0.3f, thick), (length, 0)));

    /// <summary>A faceted egg with its radius along each axis.</summary>
    public static MeshBuilder Ball(this MeshBuilder b, Vector3 centre, Vector3 radius, int sides = 7) => b.At(
        Matrix4x4.CreateScale(radius) * Matrix4x4.CreateTranslation(centre),
        () => b.Lathe(Vector3.Zero, sides, (-1, 0.3f), (-0.6f, 0.8f), (0.1f, 1), (0.68f, 0.72f), (1, 0.2f)));

    public static MeshBuilder Ball(this MeshBuilder b, Vector3 centre, float radius, int sides = 6) =>
        b.Ball(centre, new Vector3(radius), sides);

    /// <summary>A box turned by degrees about its centre.</summary>
    public static MeshBuilder Block(this MeshBuilder b, Vector3 centre, Vector3 size, Vector3 angles) => b.At(
        Matrix4x4.CreateFromQuaternion(Space.FromAngles(angles)) * Matrix4x4.CreateTranslation(centre), () =>
            b.Box(Vector3.Zero, size));

    /// <summary>Two sides of a thin piece, such as cloth or a leaf; corners as for a quad.</summary>
    public static MeshBuilder Sheet(this MeshBuilder b, Vector3 p, Vector3 q, Vector3 r, Vector3 s) => b.Quad(p, q, r, s)
        .Quad(s, r, q, p);

    /// <summary>Builds parts in a coordinate system of their own.</summary>
    public static MeshBuilder At(this MeshBuilder b, Matrix4x4 place, Action build)
    {
        var before = b.Place;
        b.Place = place * before;
        build();
        b.Place = before;
        return b;
    }

    private static MeshBuilder Along(this MeshBuilder b, Vector3 from, Vector3 to, Action<float> build)
    {
        var way = to - from;
        var turn = Matrix4x4.CreateRotationX(MathF.PI / 2) * Matrix4x4.CreateFromQuaternion(Space.LookRotation(way,
            Vector3.UnitZ, Quaternion.Identity));
        return b.At(turn * Matrix4x4.CreateTranslation(from), () => build(way.Length()));
    }
}
