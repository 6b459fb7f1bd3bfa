using System.Numerics;
using Engine;

namespace Pack.Art.Maps;

/// <summary>Finds the burning lanterns of a mesh.</summary>
internal static class Lanterns
{
    /// <summary>The least distance between two lanterns.</summary>
    private const float Apart = 0.8f;

    /// <summary>
    /// Makes the paper of all lanterns the second part of a mesh, for a material that glows, and
    /// returns the places of the lanterns.
    /// </summary>
    public static List<Vector3> Part(Mesh mesh)
    {
        var paper = Palette.LanternPaper.ToBytes();
        var (solid, shining) = (new List<int>(), new List<int>());
        var places = new List<(Vector3 Sum, int Count)>();
        for (var i = 0; i < mesh.Indices.Length; i += 3)
        {
            var isShining = mesh.Colors[mesh.Indices[i]] == paper;
            (isShining ? shining : solid).AddRange(mesh.Indices.AsSpan(i, 3));
            if (!isShining) continue;
            var (a, b, c) = (mesh.Indices[i], mesh.Indices[i + 1], mesh.Indices[i + 2]);
            var middle = (mesh.Positions[a] + mesh.Positions[b] + mesh.Positions[c]) / 3;
            var near = places.FindIndex(p => Vector3.Distance(p.Sum / p.Count, middle) < Apart);
            if (near < 0) places.Add((middle, 1));
            else places[near] = (places[near].Sum + middle, places[near].Count + 1);
        }
        if (shining.Count == 0) return [];
        mesh.Indices = [.. solid, .. shining];
        mesh.SubMeshes = [new SubMesh(0, solid.Count), new SubMesh(solid.Count, shining.Count)];
        return [.. places.Select(static p => p.Sum / p.Count)];
    }
}
