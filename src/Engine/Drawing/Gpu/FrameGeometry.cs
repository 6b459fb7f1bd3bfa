using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A corner of a quad that is only drawn in one frame, for particles, trails and lines.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct QuadVertex(Vector3 position, Vector2 uv, uint color)
{
    public Vector3 Position = position;
    public Vector2 Uv = uv;
    public uint Color = color;
}

/// <summary>
/// Data that is new in every frame: the poses of all skinned figures, the quads of all effects, and the indices of those facets
/// of large meshes that a camera sees. Each is uploaded to the graphics card once, before anything is drawn.
/// </summary>
internal static unsafe class FrameGeometry
{
    private static BoneRows[] bones = new BoneRows[1024];
    private static QuadVertex[] quads = new QuadVertex[4096];
    private static int[] indices = new int[16384];
    private static int boneCount, quadCount, indexedQuads;
    private static uint boneBuffer, boneTexture, quadArray, quadBuffer, quadIndices;

    /// <summary>The buffer with all indices from <see cref="AddIndices"/>.</summary>
    public static uint IndexBuffer { get; private set; }

    public static int IndexCount { get; private set; }

    /// <summary>A new number in each frame, so that a figure seen by two cameras is only posed once.</summary>
    public static int Round { get; private set; }

    public static void Begin()
    {
        boneCount = quadCount = IndexCount = 0;
        Round++;
    }

    /// <summary>Reserves the bones of a figure.</summary>
    public static Span<BoneRows> TakeBones(int count, out int first)
    {
        first = boneCount;
        boneCount += count;
        if (boneCount > bones.Length) Array.Resize(ref bones, Math.Max(bones.Length * 2, boneCount));
        return bones.AsSpan(first, count);
    }

    /// <summary>Reserves quads of four vertices each, clockwise from the first.</summary>
    public static Span<QuadVertex> TakeQuads(int count, out int first)
    {
        first = quadCount;
        quadCount += count;
        if (quadCount * 4 > quads.Length) Array.Resize(ref quads, Math.Max(quads.Length * 2, quadCount * 4));
        return quads.AsSpan(first * 4, count * 4);
    }

    /// <summary>Adds the corners of facets that are drawn without the rest of their mesh.</summary>
    public static void AddIndices(ReadOnlySpan<int> corners)
    {
        var first = IndexCount;
        IndexCount += corners.Length;
        if (IndexCount > indices.Length) Array.Resize(ref indices, Math.Max(indices.Length * 2, IndexCount));
        corners.CopyTo(indices.AsSpan(first));
    }

    public static void Upload()
    {
        if (IndexCount > 0)
        {
            if (IndexBuffer == 0) IndexBuffer = GpuMeshes.MakeBuffer();
            Gl.BindBuffer(Gl.ArrayBuffer, IndexBuffer);
            fixed (int* data = indices) Gl.BufferData(Gl.ArrayBuffer, (nint)IndexCount * sizeof(int), data, Gl.StreamDraw);
        }
        if (boneCount > 0)
        {
            if (boneTexture == 0) CreateBones();
            Gl.BindBuffer(Gl.TextureBuffer, boneBuffer);
            fixed (BoneRows* data = bones)
                Gl.BufferData(Gl.TextureBuffer, (nint)boneCount * sizeof(BoneRows), data, Gl.StreamDraw);
            GlState.BindTexture(ShaderProgram.BoneUnit, boneTexture, Gl.TextureBuffer);
        }
        if (quadCount == 0) return;
        if (quadArray == 0) CreateQuads();
        GlState.BindVertexArray(quadArray);
        Gl.BindBuffer(Gl.ArrayBuffer, quadBuffer);
        fixed (QuadVertex* data = quads)
            Gl.BufferData(Gl.ArrayBuffer, (nint)quadCount * 4 * sizeof(QuadVertex), data, Gl.StreamDraw);
        if (indexedQuads < quadCount) IndexQuads(Math.Max(quadCount, indexedQuads * 2));
    }

    public static void DrawQuads(int first, int count)
    {
        GlState.SetMirrored(false);
        GlState.BindVertexArray(quadArray);
        Gl.DrawElements(Gl.Triangles, count * 6, Gl.UnsignedInt, (nint)first * 6 * sizeof(int));
    }

    private static void CreateBones()
    {
        boneBuffer = GpuMeshes.MakeBuffer();
        uint id;
        Gl.GenTextures(1, &id);
        boneTexture = id;
        Gl.BindBuffer(Gl.TextureBuffer, boneBuffer);
        GlState.BindTexture(ShaderProgram.BoneUnit, boneTexture, Gl.TextureBuffer);
        Gl.TexBuffer(Gl.TextureBuffer, Gl.Rgba32F, boneBuffer);
    }

    private static void CreateQuads()
    {
        quadArray = GpuMeshes.MakeVertexArray();
        quadBuffer = GpuMeshes.MakeBuffer();
        quadIndices = GpuMeshes.MakeBuffer();
        var stride = Unsafe.SizeOf<QuadVertex>();
        Gl.BindBuffer(Gl.ArrayBuffer, quadBuffer);
        Gl.BindBuffer(Gl.ElementArrayBuffer, quadIndices);
        GpuMeshes.Attribute(GpuMeshes.Position, 3, Gl.Float, false, stride, 0);
        GpuMeshes.Attribute(GpuMeshes.Uv, 2, Gl.Float, false, stride, 12);
        GpuMeshes.Attribute(GpuMeshes.Color, 4, Gl.UnsignedByte, true, stride, 20);
    }

    private static void IndexQuads(int count)
    {
        var indices = new int[count * 6];
        for (var i = 0; i < count; i++)
            (indices[i * 6], indices[i * 6 + 1], indices[i * 6 + 2], indices[i * 6 + 3], indices[i * 6 + 4], indices[i * 6 + 5]) =
                (i * 4, i * 4 + 1, i * 4 + 2, i * 4, i * 4 + 2, i * 4 + 3);
        Gl.BindBuffer(Gl.ElementArrayBuffer, quadIndices);
        fixed (int* data = indices) Gl.BufferData(Gl.ElementArrayBuffer, (nint)indices.Length * sizeof(int), data, Gl.StaticDraw);
        indexedQuads = count;
    }
}

/// <summary>A bone's matrix for the shaders: three rows, for x, y and z.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct BoneRows(in Matrix4x4 m)
{
    public Vector4 X = new(m.M11, m.M21, m.M31, m.M41);
    public Vector4 Y = new(m.M12, m.M22, m.M32, m.M42);
    public Vector4 Z = new(m.M13, m.M23, m.M33, m.M43);
}
