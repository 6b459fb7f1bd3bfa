namespace Engine;

/// <summary>A mesh's buffers on the graphics card.</summary>
internal sealed class GpuMesh
{
    ~GpuMesh() => Release();

    public uint VertexArray { get; set; }

    public uint VertexBuffer { get; set; }

    public uint IndexBuffer { get; set; }

    /// <summary>The buffer from which the vertex array takes its indices.</summary>
    public uint BoundIndices { get; set; }

    public int Version { get; set; }

    public void Release()
    {
        if (VertexArray != 0) GpuTrash.VertexArrays.Enqueue(VertexArray);
        if (VertexBuffer != 0) GpuTrash.Buffers.Enqueue(VertexBuffer);
        if (IndexBuffer != 0) GpuTrash.Buffers.Enqueue(IndexBuffer);
        VertexArray = VertexBuffer = IndexBuffer = BoundIndices = 0;
    }
}
