/*
 * Keeps a vertex array, a vertex buffer and an index buffer for each drawn mesh, and refills them
 * when the mesh's version differs from the uploaded one. Both ways to draw pass through Bind,
 * which uploads if needed and binds the vertex array, and then choose the index buffer: the mesh's
 * own, or the one that FrameGeometry fills for the frame. For the latter, FrameGeometry.Upload
 * must have run first. Vertices are packed into rented arrays, with bones and weights added only
 * for meshes that have weights.
 */
using System.Buffers;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Uploads meshes to the graphics card when they are first drawn, and after changes.</summary>
internal static unsafe class GpuMeshes
{
    /// <summary>The positions of the vertex attributes, as in the shaders' prelude.</summary>
    public const uint Position = 0, Normal = 1, Uv = 2, Color = 3, Bones = 4, Weights = 5, Outline = 6, Kind = 7, LightUv = 8;

    /// <summary>How many corners of facets were drawn so far.</summary>
    public static long CornerCount { get; private set; }

    public static void Draw(Mesh mesh, int part = 0)
    {
        // Binding comes first, because the index buffer chosen next is recorded in the vertex
        // array that is bound.
        var gpu = Bind(mesh);
        Draw(gpu, gpu.IndexBuffer, mesh.Part(part));
    }

    /// <summary>Draws some facets of a mesh, by indices that <see cref="FrameGeometry.AddIndices"/> has taken.</summary>
    public static void DrawChosen(Mesh mesh, int first, int count) =>
        Draw(Bind(mesh), FrameGeometry.IndexBuffer, new SubMesh(first, count));

    public static uint MakeBuffer()
    {
        uint id;
        Gl.GenBuffers(1, &id);
        return id;
    }

    /// <summary>
    /// Leaves the new vertex array bound, so that the attributes and index buffer set next are
    /// recorded in it.
    /// </summary>
    public static uint MakeVertexArray()
    {
        uint id;
        Gl.GenVertexArrays(1, &id);
        GlState.BindVertexArray(id);
        return id;
    }

    /// <summary>
    /// Needs the vertex array and its ArrayBuffer to be bound already, since the call records both.
    /// Stride and offset are in bytes.
    /// </summary>
    public static void Attribute(uint place, int count, int type, bool normalized, int stride, nint offset)
    {
        Gl.EnableVertexAttribArray(place);
        Gl.VertexAttribPointer(place, count, type, normalized ? (byte)1 : (byte)0, stride, offset);
    }

    private static GpuMesh Bind(Mesh mesh)
    {
        if (mesh.Gpu is null || mesh.Gpu.Version != mesh.Version) Upload(mesh);
        GlState.BindVertexArray(mesh.Gpu!.VertexArray);
        return mesh.Gpu;
    }

    private static void Draw(GpuMesh gpu, uint indices, SubMesh facets)
    {
        BindIndices(gpu, indices);
        // The offset is in bytes, so a part that starts at index 300 begins at byte 1200.
        Gl.DrawElements(Gl.Triangles, facets.IndexCount, Gl.UnsignedInt, (nint)facets.FirstIndex * sizeof(int));
        CornerCount += facets.IndexCount;
    }

    /// <summary>The mesh's vertex array, which must be bound, keeps its index buffer.</summary>
    private static void BindIndices(GpuMesh gpu, uint buffer)
    {
        // The last buffer is remembered per mesh because the vertex array keeps it while other
        // meshes are drawn.
        if (gpu.BoundIndices == buffer) return;
        gpu.BoundIndices = buffer;
        Gl.BindBuffer(Gl.ElementArrayBuffer, buffer);
    }

    private static void Upload(Mesh mesh)
    {
        var gpu = mesh.Gpu ??= new GpuMesh();
        var isNew = gpu.VertexArray == 0;
        if (isNew)
        {
            gpu.VertexArray = MakeVertexArray();
            gpu.VertexBuffer = MakeBuffer();
            gpu.IndexBuffer = MakeBuffer();
        }
        GlState.BindVertexArray(gpu.VertexArray);
        Gl.BindBuffer(Gl.ArrayBuffer, gpu.VertexBuffer);
        if (mesh.Weights.Length > 0) FillSkinned(mesh);
        else FillPlain(mesh);
        // DrawChosen may have left the frame's index buffer in this vertex array. Without this
        // step, the upload below would overwrite that buffer.
        BindIndices(gpu, gpu.IndexBuffer);
        fixed (int* indices = mesh.Indices)
            Gl.BufferData(Gl.ElementArrayBuffer, mesh.Indices.Length * sizeof(int), indices, Gl.StaticDraw);
        gpu.Version = mesh.Version;
    }

    private static void FillPlain(Mesh mesh)
    {
        // The rented array can be longer than asked and hold old data, so Send takes its size from
        // the positions. BufferData copies, so the array can be returned right after.
        var vertices = ArrayPool<PlainVertex>.Shared.Rent(mesh.Positions.Length);
        for (var i = 0; i < mesh.Positions.Length; i++) vertices[i] = new PlainVertex(mesh, i);
        Send(vertices, mesh);
        ArrayPool<PlainVertex>.Shared.Return(vertices);
    }

    private static void FillSkinned(Mesh mesh)
    {
        var vertices = ArrayPool<SkinnedVertex>.Shared.Rent(mesh.Positions.Length);
        for (var i = 0; i < mesh.Positions.Length; i++) vertices[i] = new SkinnedVertex(mesh, i);
        Send(vertices, mesh);
        ArrayPool<SkinnedVertex>.Shared.Return(vertices);
        var stride = Unsafe.SizeOf<SkinnedVertex>();
        Gl.EnableVertexAttribArray(Bones);
        // A PlainVertex has 12 + 12 + 8 + 4 = 36 bytes, so the bones start at 36, the weights at
        // 40, and the stride is 48.
        Gl.VertexAttribIPointer(Bones, 4, Gl.UnsignedByte, stride, Unsafe.SizeOf<PlainVertex>());
        Attribute(Weights, 4, Gl.UnsignedShort, true, stride, Unsafe.SizeOf<PlainVertex>() + 4);
    }

    /// <summary>Uploads the vertices, followed by the positions in the lightmap, which few meshes have.</summary>
    private static void Send<T>(T[] vertices, Mesh mesh) where T : unmanaged
    {
        var (stride, lights) = (sizeof(T), mesh.LightUvs);
        // For 100 plain vertices this is 3600 bytes. With 100 lightmap positions of 8 bytes, the
        // buffer grows to 4400 and they start at 3600.
        var size = (nint)mesh.Positions.Length * stride;
        fixed (T* data = vertices)
        {
            if (lights.Length == 0) Gl.BufferData(Gl.ArrayBuffer, size, data, Gl.StaticDraw);
            else
            {
                // Reserves room for both blocks without filling it, since BufferSubData can't
                // enlarge a buffer.
                Gl.BufferData(Gl.ArrayBuffer, size + lights.Length * sizeof(Vector2), null, Gl.StaticDraw);
                Gl.BufferSubData(Gl.ArrayBuffer, 0, size, data);
                fixed (Vector2* places = lights)
                    Gl.BufferSubData(Gl.ArrayBuffer, size, lights.Length * sizeof(Vector2), places);
            }
        }
        Attribute(Position, 3, Gl.Float, false, stride, 0);
        Attribute(Normal, 3, Gl.Float, false, stride, 12);
        Attribute(Uv, 2, Gl.Float, false, stride, 24);
        Attribute(Color, 4, Gl.UnsignedByte, true, stride, 32);
        // Without lightmap positions the attribute reads the ordinary texture coordinates at byte
        // 24. Otherwise it reads the second block, which has its own stride.
        if (lights.Length == 0) Attribute(LightUv, 2, Gl.Float, false, stride, 24);
        else Attribute(LightUv, 2, Gl.Float, false, sizeof(Vector2), size);
    }

    /// <summary>
    /// The order and sizes of the fields must fit the offsets 0, 12, 24 and 32 in Send. Missing
    /// normals and texture coordinates become zero, and missing colours become opaque white.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    private readonly struct PlainVertex(Mesh mesh, int i)
    {
        private readonly Vector3 position = mesh.Positions[i];
        private readonly Vector3 normal = mesh.Normals.Length > i ? mesh.Normals[i] : default;
        private readonly Vector2 uv = mesh.Uvs.Length > i ? mesh.Uvs[i] : default;
        private readonly uint color = mesh.Colors.Length > i ? mesh.Colors[i] : uint.MaxValue;
    }

    /// <summary>
    /// The plain vertex must stay first, so that the offsets in Send hold for both kinds. The mesh
    /// needs a weight entry for each position, or the indexing throws.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    private readonly struct SkinnedVertex(Mesh mesh, int i)
    {
        private readonly PlainVertex plain = new(mesh, i);
        private readonly byte bone0 = mesh.Weights[i].Bone0;
        private readonly byte bone1 = mesh.Weights[i].Bone1;
        private readonly byte bone2 = mesh.Weights[i].Bone2;
        private readonly byte bone3 = mesh.Weights[i].Bone3;
        private readonly ushort weight0 = Share(mesh.Weights[i].Weights.X);
        private readonly ushort weight1 = Share(mesh.Weights[i].Weights.Y);
        private readonly ushort weight2 = Share(mesh.Weights[i].Weights.Z);
        private readonly ushort weight3 = Share(mesh.Weights[i].Weights.W);

        /// <summary>
        /// Maps 0 to 1 onto the full range of a ushort, which the normalized attribute turns back.
        /// Adding a half rounds instead of cutting off: 0.25 gives 16384.25 and is stored as 16384.
        /// </summary>
        private static ushort Share(float weight) => (ushort)(Math.Clamp(weight, 0, 1) * ushort.MaxValue + 0.5f);
    }
}
