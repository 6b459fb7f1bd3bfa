using System.Numerics;

namespace Engine;

/// <summary>Which triangles of a mesh one material draws.</summary>
public readonly record struct SubMesh(int FirstIndex, int IndexCount);

/// <summary>Up to four bones that move a vertex, with weights that sum to 1.</summary>
public readonly record struct BoneWeights(byte Bone0, byte Bone1, byte Bone2, byte Bone3, Vector4 Weights)
{
    public static BoneWeights Single(int bone) => new((byte)bone, 0, 0, 0, Vector4.UnitX);
}

/// <summary>Triangles with clockwise fronts. Optional arrays are empty or as long as the positions.</summary>
[Stored]
public sealed partial class Mesh : Asset
{
    private Bounds? bounds;
    private (int Version, int Count) boneCount;

    [Stored] public Vector3[] Positions { get; set; } = [];

    [Stored] public Vector3[] Normals { get; set; } = [];

    [Stored] public Vector2[] Uvs { get; set; } = [];

    /// <summary>Places in a texture of baked light; shaders read the plain ones where these are missing.</summary>
    [Stored] public Vector2[] LightUvs { get; set; } = [];

    /// <summary>As <see cref="Color.ToBytes"/> gives them.</summary>
    [Stored] public uint[] Colors { get; set; } = [];

    [Stored] public BoneWeights[] Weights { get; set; } = [];

    [Stored] public int[] Indices { get; set; } = [];

    /// <summary>One range a material; none means all triangles for the one material.</summary>
    [Stored] public SubMesh[] SubMeshes { get; set; } = [];

    /// <summary>From mesh space into each bone's own space in the pose in which the mesh was made.</summary>
    [Stored] public Matrix4x4[] BindPoses { get; set; } = [];

    public Bounds Bounds => bounds ??= Bounds.Around(Positions);

    /// <summary>How many bones its vertices follow, with or without a resting pose of theirs.</summary>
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

    /// <summary>How many materials can draw on it.</summary>
    public int PartCount => Math.Max(SubMeshes.Length, 1);

    /// <summary>The triangles of one material.</summary>
    public SubMesh Part(int index) => SubMeshes.Length > 0 ? SubMeshes[index] : new SubMesh(0, Indices.Length);

    /// <summary>Rises with every change that the graphics card must learn of.</summary>
    internal int Version { get; private set; } = 1;

    /// <summary>What the renderer keeps on the graphics card for this mesh.</summary>
    internal GpuMesh? Gpu { get; set; }

    /// <summary>Call after changing the arrays of a mesh that was drawn before.</summary>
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
        // One that was destroyed while a frame is drawn must not draw triangles that are gone.
        SubMeshes = [];
    }
}
