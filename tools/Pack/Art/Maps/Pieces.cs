using Engine;

namespace Pack.Art.Maps;

/// <summary>
/// Cuts large meshes into pieces, so that only those on the screen are drawn. In a piece, neighbouring facets follow each other,
/// so that only a few of them look for a figure's shadow.
/// </summary>
internal static class Pieces
{
    private const float LeastSide = 4;
    private const int LeastFacets = 200;

    /// <summary>The most pieces along a side, so that the hills around a map become few and large ones.</summary>
    private const int MostInRow = 16;

    /// <summary>Makes each piece a part of the mesh. Lanterns stay a part of their own, the last one.</summary>
    public static void Cut(Mesh mesh)
    {
        if (mesh.Indices.Length < LeastFacets * 3) return;
        var size = mesh.Bounds.Size;
        var side = Math.Max(LeastSide, Math.Max(size.X, size.Z) / MostInRow);
        var (solid, indices, parts) = (mesh.Part(0), new List<int>(), new List<SubMesh>());
        foreach (var piece in mesh.Indices.Take(solid.IndexCount).Chunk(3).GroupBy(PieceOf))
        {
            var first = indices.Count;
            foreach (var facet in piece.OrderBy(RowOf)) indices.AddRange(facet);
            parts.Add(new SubMesh(first, indices.Count - first));
        }
        if (parts.Count < 2) return;
        indices.AddRange(mesh.Indices.AsSpan(solid.IndexCount));
        (mesh.Indices, mesh.SubMeshes) = ([.. indices], [.. parts, .. mesh.SubMeshes.Skip(1)]);

        (int X, int Y, int Z) PieceOf(int[] facet) => CellOf(facet, side);

        // To and fro in rows of one unit.
        (int X, int Z) RowOf(int[] facet)
        {
            var (x, _, z) = CellOf(facet, 1);
            return (x, x % 2 == 0 ? z : -z);
        }

        (int X, int Y, int Z) CellOf(int[] facet, float size)
        {
            var middle = (mesh.Positions[facet[0]] + mesh.Positions[facet[1]] + mesh.Positions[facet[2]]) / (3 * size);
            return ((int)MathF.Floor(middle.X), (int)MathF.Floor(middle.Y), (int)MathF.Floor(middle.Z));
        }
    }
}
