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
    /// <summary>The colour of a glyph's outline; images don't use it.</summary>
    public uint Outline;
    /// <summary>
    /// 0 for images, 1 for glyphs. The glyphs' texture holds shapes in the first channel and outlines in the second.
    /// </summary>
    public float Kind;
}

/// <summary>The role of a batch in a stencil mask: drawing the mask, or removing it.</summary>
public enum MaskStep : byte
{
    None,
    /// <summary>Adds the quads' opaque parts to the mask of the batch's level, within the mask of the next lower level.</summary>
    Open,
    /// <summary>Removes these parts again: the same quads and level, after the mask's content.</summary>
    Close,
}

/// <summary>Successive quads with the same texture, material and mask, which share a draw call.</summary>
public struct CanvasBatch
{
    public Texture? Texture;
    /// <summary>Null for the engine's default material.</summary>
    public Material? Material;
    public int FirstIndex;
    public int IndexCount;
    public MaskStep Mask;
    /// <summary>Whether the quads of a mask are visible themselves.</summary>
    public bool ShowsMask;
    /// <summary>0 without a mask; otherwise the number of masks that must overlap where the quads are visible.</summary>
    public byte MaskLevel;
}

/// <summary>
/// The complete picture of a canvas, which the interface fills and the renderer draws. Vertices are kept until something changes,
/// so an unchanged canvas only costs its draw calls.
/// </summary>
public sealed class CanvasDrawing
{
    public CanvasVertex[] Vertices = new CanvasVertex[256];
    public int VertexCount;
    public int[] Indices = new int[384];
    public int IndexCount;
    public readonly List<CanvasBatch> Batches = [];

    /// <summary>Increased at every change of the content; the renderer then uploads it again.</summary>
    public int Version;

    internal GpuMesh? Gpu;
}
