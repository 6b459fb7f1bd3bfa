using System.Numerics;

namespace Engine;

/// <summary>The range of a mesh's triangles for one material.</summary>
public readonly record struct SubMesh(int FirstIndex, int IndexCount);

/// <summary>Up to four bones that move a vertex, with weights whose sum is 1.</summary>
public readonly record struct BoneWeights(byte Bone0, byte Bone1, byte Bone2, byte Bone3, Vector4 Weights)
{
    public static BoneWeights Single(int bone) => new((byte)bone, 0, 0, 0, Vector4.UnitX);
}

/// <summary>Triangles whose front is clockwise. Optional arrays are empty or as long as `Positions`.</summary>
[Stored]
public sealed partial class Mesh : Asset
{
    private Bounds? bounds;
    private (int Version, int Count) boneCount;

    [Stored] public Vector3[] Positions { get; set; } = [];

    [Stored] public Vector3[] Normals { get; set; } = [];

    [Stored] public Vector2[] Uvs { get; set; } = [];

    /// <summary>Positions in the lightmap; shaders use `Uvs` if it is empty.</summary>
    [Stored] public Vector2[] LightUvs { get; set; } = [];

    /// <summary>Colours as returned by <see cref="Color.ToBytes"/>.</summary>
    [Stored] public uint[] Colors { get; set; } = [];

    [Stored] public BoneWeights[] Weights { get; set; } = [];

    [Stored] public int[] Indices { get; set; } = [];

    /// <summary>A range for each material; if empty, one material draws all triangles.</summary>
    [Stored] public SubMesh[] SubMeshes { get; set; } = [];

    /// <summary>For each bone, the matrix from mesh space to the bone's space in the mesh's original pose.</summary>
    [Stored] public Matrix4x4[] BindPoses { get; set; } = [];

    public Bounds Bounds => bounds ??= Bounds.Around(Positions);

    /// <summary>The number of bones that move the vertices, with or without a bind pose.</summary>
    public int BoneCount
    {
        get
        {
            if (boneCount.Version == Version) return boneCount.Count;
            var highest = -1;
            foreach (ref readonly var w in Weights.AsSpan())
                highest = Math.Max(highest, Math.Max(Math.Max(w.Bone0, w.Bone1), Math.Max(w.Bone2, w.Bone3)));
            boneCount = (Version, highest + 1);
            return highest + 1;
        }
    }

    /// <summary>The number of materials.</summary>
    public int PartCount => Math.Max(SubMeshes.Length, 1);

    /// <summary>The triangles of a material.</summary>
    public SubMesh Part(int index) => SubMeshes.Length > 0 ? SubMeshes[index] : new SubMesh(0, Indices.Length);

    /// <summary>Increased with every change, after which the mesh must be uploaded again.</summary>
    internal int Version { get; private set; } = 1;

    /// <summary>The mesh's buffers on the graphics card.</summary>
    internal GpuMesh? Gpu { get; set; }

    /// <summary>Must be called after the arrays of a drawn mesh were changed.</summary>
    public void Changed()
    {
        bounds = null;
        Version++;
    }

    protected override void Release()
    {
        Gpu?.Release();
        Gpu = null;
        (Positions, Normals, Uvs, LightUvs, Colors, Weights, Indices) = ([], [], [], [], [], [], []);
        // Cleared, since a mesh that is destroyed during drawing must not draw missing triangles.
        SubMeshes = [];
    }
}
