using System.Numerics;
using Engine;

namespace Pack.Art.Studio;

/// <summary>
/// Lets the facets of a mesh share corners, which leaves about a third of them. Scenes and figures are drawn with the normal and
/// the colour of a facet's last corner, so only that one must have them.
/// </summary>
internal static class SharedCorners
{
    public static Mesh Share(Mesh mesh)
    {
        // For each new corner, the old one with its place, and the facets' look if it is the last corner of some.
        var (corners, looks) = (new List<int>(), new List<(Vector3 Normal, uint Color)?>());
        var known = new Dictionary<(Vector3, BoneWeights), List<int>>();
        var indices = new List<int>(mesh.Indices.Length);
        foreach (var facet in mesh.Indices.Chunk(3))
        {
            var look = (mesh.Normals[facet[2]], mesh.Colors[facet[2]]);
            var (turn, last) = FindLast(facet, look);
            looks[last] = look;
            indices.AddRange(At(facet[(turn + 1) % 3])[0], At(facet[(turn + 2) % 3])[0], last);
        }
        mesh.Positions = Pick(mesh.Positions);
        mesh.Weights = Pick(mesh.Weights);
        mesh.Normals = [.. looks.Select(static l => l?.Normal ?? default)];
        mesh.Colors = [.. looks.Select(static l => l?.Color ?? 0)];
        (mesh.Uvs, mesh.Indices) = ([], [.. indices]);
        mesh.Changed();
        return mesh;

        // A corner that has the look already, otherwise one that has none yet, otherwise a new one.
        (int Turn, int Corner) FindLast(int[] facet, (Vector3, uint) look)
        {
            foreach (var wanted in new (Vector3, uint)?[] { look, null })
                for (var turn = 0; turn < 3; turn++)
                    foreach (var corner in At(facet[turn]))
                        if (looks[corner] == wanted) return (turn, corner);
            return (2, Add(facet[2], At(facet[2])));
        }

        List<int> At(int corner)
        {
            var place = (mesh.Positions[corner], mesh.Weights.Length > 0 ? mesh.Weights[corner] : default);
            if (known.TryGetValue(place, out var there)) return there;
            known[place] = there = [];
            Add(corner, there);
            return there;
        }

        int Add(int corner, List<int> there)
        {
            there.Add(corners.Count);
            corners.Add(corner);
            looks.Add(null);
            return corners.Count - 1;
        }

        T[] Pick<T>(T[] from) => from.Length == 0 ? [] : [.. corners.Select(corner => from[corner])];
    }
}
