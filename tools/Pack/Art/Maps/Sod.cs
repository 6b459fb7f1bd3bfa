using System.Numerics;
using Engine;

namespace Pack.Art.Maps;

/// <summary>Grass and earth, a unit at a time, with corners that do not stand in rows.</summary>
internal static class Sod
{
    public static readonly Color Earth = Color.Parse("#6F664F");

    public static void Add(MeshBuilder b, int x, int z, float height = 0) => Add(b, x, z, height, Palette.Moss.Shaded(0.72f), Earth);

    public static void Add(MeshBuilder b, int x, int z, float height, Color growth, Color soil)
    {
        Vector3[] corners = [Corner(x, z), Corner(x, z + 1), Corner(x + 1, z + 1), Corner(x + 1, z)];
        for (var half = 0; half < 2; half++)
        {
            var earth = Grain.At(x + half * 0.5f, z, 4, 3);
            b.Color = Color.Lerp(growth, soil, Math.Clamp(earth * 1.7f - 0.4f, 0, 0.85f))
                .Shaded(0.94f + Grain.At(x + half, z, 0.5f, 4) * 0.1f);
            b.Triangle(corners[0], corners[half + 1], corners[half + 2]);
        }

        Vector3 Corner(int atX, int atZ) =>
            new(atX + Grain.At(atX, atZ, 0.4f, 1) * 0.6f - 0.3f, height, atZ + Grain.At(atX, atZ, 0.4f, 2) * 0.6f - 0.3f);
    }
}
