namespace Engine;

/// <summary>A texture that cameras draw into, with depth and stencil of its own.</summary>
public sealed class RenderTexture(int width, int height) : Texture(width, height, null)
{
    internal uint FrameBuffer { get; set; }

    internal uint DepthBuffer { get; set; }

    protected override void Release()
    {
        base.Release();
        if (FrameBuffer != 0) GpuTrash.FrameBuffers.Enqueue(FrameBuffer);
        if (DepthBuffer != 0) GpuTrash.RenderBuffers.Enqueue(DepthBuffer);
        FrameBuffer = DepthBuffer = 0;
    }
}
