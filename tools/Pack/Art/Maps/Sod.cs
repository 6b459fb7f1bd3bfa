using System.Numerics;
using Engine;

namespace Pack.Art.Maps;

/// <summary>Grass and earth in squares of one unit, with irregular corners.</summary>
internal static class Sod
{
    /// <summary>How far the ground goes on around the middle of a map, so that the widest window shows no end of it.</summary>
    public const int Reach = 44;

    public static readonly Color Earth = Color.Parse("#6F664F");

    private static readonly Color Moss = Palette.Moss.Shaded(0.72f);

    /// <summary>Covers the ground as far as any window shows it.</summary>
    public static void AddAll(MeshBuilder b) => AddAll(b, Moss, Earth);

    public static void AddAll(MeshBuilder b, Color growth, Color soil)
    {
        for (var x = -Reach; x < Reach; x++)
            for (var z = -Reach; z < Reach; z++) Add(b, x, z, growth, soil);
    }

    public static void Add(MeshBuilder b, int x, int z) => Add(b, x, z, Moss, Earth);

    private static void Add(MeshBuilder b, int x, int z, Color growth, Color soil)
    {
        Vector3[] corners = [Corner(x, z), Corner(x, z + 1), Corner(x + 1, z + 1), Corner(x + 1, z)];
        for (var half = 0; half < 2; half++)
        {
            b.Color = ColorAt(x, z, half, growth, soil);
            b.Triangle(corners[0], corners[half + 1], corners[half + 2]);
        }
    }

    /// <summary>A row of squares from the west up to a curved shore.</summary>
    /// <param name="shore">The x of the shore on the south and north side of the row.</param>
    public static void AddShore(MeshBuilder b, int west, int z, (float South, float North) shore)
    {
        Vector3[] south = [.. Side(z, shore.South)], north = [.. Side(z + 1, shore.North)];
        // Both sides advance in turn, so that rows of different length still meet.
        for (int i = 0, j = 0; i < south.Length - 1 || j < north.Length - 1;)
        {
            b.Color = ColorAt(west + i, z, i == j ? 0 : 1, Moss, Earth);
            if (j == north.Length - 1 || i < south.Length - 1 && i < j) b.Triangle(south[i], north[j], south[++i]);
            else b.Triangle(south[i], north[j], north[++j]);
        }

        IEnumerable<Vector3> Side(int atZ, float end)
        {
            for (var x = west; x < end - 0.5f; x++) yield return Corner(x, atZ);
            yield return new Vector3(end, 0, atZ);
        }
    }

    private static Color ColorAt(int x, int z, int half, Color growth, Color soil) =>
        Color.Lerp(growth, soil, Math.Clamp(Grain.At(x + half * 0.5f, z, 4, 3) * 1.7f - 0.4f, 0, 0.85f))
            .Shaded(0.94f + Grain.At(x + half, z, 0.5f, 4) * 0.1f);

    private static Vector3 Corner(int x, int z) =>
        new(x + Grain.At(x, z, 0.4f, 1) * 0.6f - 0.3f, 0, z + Grain.At(x, z, 0.4f, 2) * 0.6f - 0.3f);
}
