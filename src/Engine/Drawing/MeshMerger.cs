using System.Numerics;

namespace Engine;

/// <summary>Combines several meshes, so that a figure with many parts is drawn as one.</summary>
public static class MeshMerger
{
    private const int MostBones = byte.MaxValue + 1;

    /// <summary>
    /// Combines meshes in order, each as a sub-mesh with unchanged vertices. The bones of each mesh follow those of the previous
    /// ones, and the renderer's bone list must have the same order.
    /// </summary>
    public static Mesh Merge(string name, IReadOnlyList<Mesh> meshes)
    {
        var vertexCount = meshes.Sum(static m => m.Positions.Length);
        var indexCount = meshes.Sum(static m => m.Indices.Length);
        var boneCount = meshes.Sum(BonesOf);
        if (boneCount > MostBones)
            throw new ArgumentException($"{boneCount} bones are more than one mesh can have.", nameof(meshes));
        var merged = new Mesh
        {
            Name = name,
            Positions = new Vector3[vertexCount],
            Normals = new Vector3[vertexCount],
            Uvs = new Vector2[vertexCount],
            Colors = new uint[vertexCount],
            Weights = boneCount > 0 ? new BoneWeights[vertexCount] : [],
            BindPoses = new Matrix4x4[boneCount],
            Indices = new int[indexCount],
            SubMeshes = new SubMesh[meshes.Count],
        };
        Array.Fill(merged.Colors, uint.MaxValue);
        Array.Fill(merged.BindPoses, Matrix4x4.Identity);
        var (firstVertex, firstIndex, firstBone) = (0, 0, 0);
        for (var part = 0; part < meshes.Count; part++)
        {
            var mesh = meshes[part];
            mesh.Positions.CopyTo(merged.Positions, firstVertex);
            mesh.Normals.CopyTo(merged.Normals, firstVertex);
            mesh.Uvs.CopyTo(merged.Uvs, firstVertex);
            mesh.Colors.CopyTo(merged.Colors, firstVertex);
            mesh.BindPoses.CopyTo(merged.BindPoses, firstBone);
            // A part without weights, such as a sword, follows its first bone.
            for (var i = 0; i < mesh.Positions.Length && boneCount > 0; i++)
            {
                merged.Weights[firstVertex + i] =
                    mesh.Weights.Length > i ? Shift(mesh.Weights[i], firstBone) : BoneWeights.Single(firstBone);
            }
            for (var i = 0; i < mesh.Indices.Length; i++) merged.Indices[firstIndex + i] = mesh.Indices[i] + firstVertex;
            merged.SubMeshes[part] = new SubMesh(firstIndex, mesh.Indices.Length);
            firstVertex += mesh.Positions.Length;
            firstIndex += mesh.Indices.Length;
            firstBone += BonesOf(mesh);
        }
        return merged;
    }

    /// <summary>Includes bones without a bind pose, whose vertices are in the bone's own space.</summary>
    private static int BonesOf(Mesh mesh) => Math.Max(mesh.BindPoses.Length, mesh.BoneCount);

    private static BoneWeights Shift(BoneWeights bones, int by) => new(
        (byte)(bones.Bone0 + by), (byte)(bones.Bone1 + by), (byte)(bones.Bone2 + by), (byte)(bones.Bone3 + by), bones.Weights);
}
