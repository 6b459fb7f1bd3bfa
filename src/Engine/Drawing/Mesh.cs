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
    private Bounds[]? partBounds;
    private (Bounds[] Bounds, bool IsRigid)? bones;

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
    public int BoneCount => Bones.Bounds.Length;

    /// <summary>For each bone, the box around all vertices that it moves, in the mesh's original pose.</summary>
    internal Bounds[] BoneBounds => Bones.Bounds;

    /// <summary>Whether each vertex follows a single bone, which is much cheaper to draw.</summary>
    internal bool IsRigid => Bones.IsRigid;

    /// <summary>The number of materials.</summary>
    public int PartCount => Math.Max(SubMeshes.Length, 1);

    /// <summary>The triangles of a material.</summary>
    public SubMesh Part(int index) => SubMeshes.Length > 0 ? SubMeshes[index] : new SubMesh(0, Indices.Length);

    /// <summary>The bounds of each part; empty if there is only one.</summary>
    internal Bounds[] PartBounds => partBounds ??= PartCount == 1 ? [] : Array.ConvertAll(SubMeshes, BoundsOf);

    /// <summary>Increased with every change, after which the mesh must be uploaded again.</summary>
    internal int Version { get; private set; } = 1;

    /// <summary>The mesh's buffers on the graphics card.</summary>
    internal GpuMesh? Gpu { get; set; }

    private (Bounds[] Bounds, bool IsRigid) Bones => bones ??= MeasureBones();

    /// <summary>Must be called after the arrays of a drawn mesh were changed.</summary>
    public void Changed()
    {
        (bounds, partBounds, bones) = (null, null, null);
        Version++;
    }

    private Bounds BoundsOf(SubMesh part)
    {
        var around = Bounds.Empty;
        foreach (var corner in Indices.AsSpan(part.FirstIndex, part.IndexCount)) around = around.With(Positions[corner]);
        return around;
    }

    private (Bounds[] Bounds, bool IsRigid) MeasureBones()
    {
        var (around, isRigid) = (new List<Bounds>(), true);
        for (var i = 0; i < Math.Min(Weights.Length, Positions.Length); i++)
        {
            var (w, place) = (Weights[i], Positions[i]);
            Note(w.Bone0, w.Weights.X, place);
            Note(w.Bone1, w.Weights.Y, place);
            Note(w.Bone2, w.Weights.Z, place);
            Note(w.Bone3, w.Weights.W, place);
            isRigid &= w.Weights == Vector4.UnitX;
        }
        return ([.. around], isRigid);

        void Note(int bone, float weight, Vector3 place)
        {
            while (around.Count <= bone) around.Add(Bounds.Empty);
            if (weight > 0) around[bone] = around[bone].With(place);
        }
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
