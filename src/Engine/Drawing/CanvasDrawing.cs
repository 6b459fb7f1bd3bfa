using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A corner of an interface quad, in world units.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct CanvasVertex
{
    public Vector3 Position;
    public Vector2 Uv;
    public uint Color;
    /// <summary>The outline's colour for glyphs; the tint's for images is <see cref="Color"/> alone.</summary>
    public uint Outline;
    /// <summary>
    /// 0 for images, 1 for glyphs, whose texture holds the shape in its first channel and the outline in its second.
    /// </summary>
    public float Kind;
}

/// <summary>What a stencil mask does to a run of quads: some draw the mask, some show only inside it.</summary>
public enum MaskStep : byte
{
    None,
    /// <summary>Adds the quads' opaque parts to the mask of the batch's level, inside the one of the next lower level.</summary>
    Open,
    /// <summary>Takes them out again: the same quads and level, after all that the mask holds.</summary>
    Close,
}

/// <summary>Quads in a row that share texture, material and mask, and so one draw call.</summary>
public struct CanvasBatch
{
    public Texture? Texture;
    /// <summary>Null for the engine's own.</summary>
    public Material? Material;
    public int FirstIndex;
    public int IndexCount;
    public MaskStep Mask;
    /// <summary>Whether quads of a mask step are seen themselves.</summary>
    public bool ShowsMask;
    /// <summary>0 without a mask; else the quads show only where so many masks overlap.</summary>
    public byte MaskLevel;
}

/// <summary>
/// The finished picture of a canvas, filled by the interface layout and drawn by the renderer in one go.
/// Vertices are kept until something changed, so a resting canvas costs its draw calls and nothing else.
/// </summary>
public sealed class CanvasDrawing
{
    public CanvasVertex[] Vertices = new CanvasVertex[256];
    public int VertexCount;
    public int[] Indices = new int[384];
    public int IndexCount;
    public readonly List<CanvasBatch> Batches = [];

    /// <summary>Raised by the one who fills it; the renderer uploads when it differs from what it last saw.</summary>
    public int Version;

    internal GpuMesh? Gpu;
}
