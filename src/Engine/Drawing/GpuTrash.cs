/*
 * Collects the ids of objects to be deleted on the graphics card until Empty deletes them from the
 * renderer's frame. The queues are concurrent because finalizers, such as GpuMesh's, add to them
 * from another thread.
 */
using System.Collections.Concurrent;

namespace Engine;

/// <summary>
/// Objects of destroyed assets on the graphics card. The renderer deletes them once a frame; without a window there are none.
/// </summary>
internal static unsafe class GpuTrash
{
    public static readonly ConcurrentQueue<uint> Textures = [];
    public static readonly ConcurrentQueue<uint> Buffers = [];
    public static readonly ConcurrentQueue<uint> VertexArrays = [];
    public static readonly ConcurrentQueue<uint> Programs = [];
    public static readonly ConcurrentQueue<uint> FrameBuffers = [];
    public static readonly ConcurrentQueue<uint> RenderBuffers = [];

    public static void Empty()
    {
        // The single | matters: || would skip the remaining queues after the first deletion.
        var deleted = Delete(Textures, Gl.DeleteTextures) | Delete(Buffers, Gl.DeleteBuffers)
            | Delete(VertexArrays, Gl.DeleteVertexArrays) | Delete(FrameBuffers, Gl.DeleteFramebuffers)
            | Delete(RenderBuffers, Gl.DeleteRenderbuffers);
        while (Programs.TryDequeue(out var program))
        {
            Gl.DeleteProgram(program);
            deleted = true;
        }
        // OpenGL may give a deleted id to a new object, which remembered state could mistake for
        // the old one.
        if (deleted) GlState.ForgetDeleted();
    }

    /// <summary>
    /// Empties a queue and returns whether it held anything.
    /// </summary>
    private static bool Delete(ConcurrentQueue<uint> queue, delegate* unmanaged<int, uint*, void> delete)
    {
        var any = false;
        while (queue.TryDequeue(out var id))
        {
            delete(1, &id);
            any = true;
        }
        return any;
    }
}
