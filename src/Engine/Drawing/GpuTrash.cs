using System.Collections.Concurrent;

namespace Engine;

/// <summary>What destroyed assets left on the graphics card. The renderer empties it once a frame; without a window it stays empty.</summary>
internal static class GpuTrash
{
    public static readonly ConcurrentQueue<uint> Textures = [];
    public static readonly ConcurrentQueue<uint> Buffers = [];
    public static readonly ConcurrentQueue<uint> VertexArrays = [];
    public static readonly ConcurrentQueue<uint> Programs = [];
    public static readonly ConcurrentQueue<uint> FrameBuffers = [];
    public static readonly ConcurrentQueue<uint> RenderBuffers = [];
}
