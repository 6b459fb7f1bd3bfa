using System.Numerics;

namespace Engine;

/// <summary>Builds meshes with flat, coloured facets: every triangle has its own corners.</summary>
public sealed class MeshBuilder
{
    private readonly List<Vector3> positions = [];
    private readonly List<Vector3> normals = [];
    private readonly List<Vector2> uvs = [];
    private readonly List<uint> colors = [];
    private readonly List<BoneWeights> weights = [];
    private readonly List<int> indices = [];

    /// <summary>The colour of the next facets.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>The bone of the next facets; negative for a mesh without bones.</summary>
    public int Bone { get; set; } = -1;

    /// <summary>The transformation of the next facets.</summary>
    public Matrix4x4 Place { get; set; } = Matrix4x4.Identity;

    /// <summary>Adds a triangle; corners are clockwise, seen from outside.</summary>
    public MeshBuilder Triangle(Vector3 a, Vector3 b, Vector3 c)
    {
        (a, b, c) = (Vector3.Transform(a, Place), Vector3.Transform(b, Place), Vector3.Transform(c, Place));
        var normal = Vector3.Cross(b - a, c - a).Normalized();
        Corner(a, normal, Vector2.Zero);
        Corner(b, normal, Vector2.UnitY);
        Corner(c, normal, Vector2.One);
        return this;
    }

    /// <summary>Adds a quad with the whole texture; corners are clockwise from the lower left, seen from outside.</summary>
    public MeshBuilder Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d)
    {
        Triangle(a, b, c);
        Triangle(a, c, d);
        uvs[^1] = Vector2.UnitX;
        uvs[^2] = Vector2.One;
        return this;
    }

    public MeshBuilder Box(Vector3 centre, Vector3 size)
    {
        var (l, h) = (centre - size / 2, centre + size / 2);
        Vector3 At(int x, int y, int z) => new(x == 0 ? l.X : h.X, y == 0 ? l.Y : h.Y, z == 0 ? l.Z : h.Z);
        Quad(At(0, 0, 0), At(0, 1, 0), At(1, 1, 0), At(1, 0, 0));
        Quad(At(1, 0, 1), At(1, 1, 1), At(0, 1, 1), At(0, 0, 1));
        Quad(At(0, 0, 1), At(0, 1, 1), At(0, 1, 0), At(0, 0, 0));
        Quad(At(1, 0, 0), At(1, 1, 0), At(1, 1, 1), At(1, 0, 1));
        Quad(At(0, 1, 0), At(0, 1, 1), At(1, 1, 1), At(1, 1, 0));
        return Quad(At(0, 0, 1), At(0, 0, 0), At(1, 0, 0), At(1, 0, 1));
    }

    /// <summary>Adds a body of rings around the y axis, each with a height and a radius, closed at both ends.</summary>
    public MeshBuilder Lathe(Vector3 foot, int sides, params ReadOnlySpan<(float Height, float Radius)> rings)
    {
        for (var side = 0; side < sides; side++)
        {
            var (from, to) = (Spoke(side, sides), Spoke(side + 1, sides));
            for (var ring = 1; ring < rings.Length; ring++)
            {
                var (low, high) = (foot + Vector3.UnitY * rings[ring - 1].Height, foot + Vector3.UnitY * rings[ring].Height);
                var (wide, narrow) = (rings[ring - 1].Radius, rings[ring].Radius);
                if (narrow <= 0) Triangle(low + to * wide, high, low + from * wide);
                else if (wide <= 0) Triangle(low, high + to * narrow, high + from * narrow);
                else Quad(low + to * wide, high + to * narrow, high + from * narrow, low + from * wide);
            }
            var (bottom, top) = (foot + Vector3.UnitY * rings[0].Height, foot + Vector3.UnitY * rings[^1].Height);
            if (rings[0].Radius > 0) Triangle(bottom, bottom + to * rings[0].Radius, bottom + from * rings[0].Radius);
            if (rings[^1].Radius > 0) Triangle(top, top + from * rings[^1].Radius, top + to * rings[^1].Radius);
        }
        return this;
    }

    public Mesh Build(string name = "") => new()
    {
        Name = name,
        Positions = [.. positions],
        Normals = [.. normals],
        Uvs = [.. uvs],
        Colors = [.. colors],
        Weights = [.. weights],
        Indices = [.. indices],
    };

    private static Vector3 Spoke(int side, int sides)
    {
        var (sin, cos) = MathF.SinCos(side * MathF.Tau / sides);
        return new Vector3(sin, 0, cos);
    }

    private void Corner(Vector3 position, Vector3 normal, Vector2 uv)
    {
        indices.Add(positions.Count);
        positions.Add(position);
        normals.Add(normal);
        uvs.Add(uv);
        colors.Add(Color.ToBytes());
        if (Bone >= 0) weights.Add(BoneWeights.Single(Bone));
    }
}
