/*
 * Turns a canvas's vertices, indices and batches into draw calls. The public Draw creates the GPU
 * buffers once, uploads them only when the drawing's version differs from the one last sent, then
 * draws the batches in list order. That order matters because masks nest through the stencil
 * buffer: an opening batch raises the value where it covers, batches inside it test for that
 * value, and a closing batch lowers it again.
 */
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Draws the pictures of canvases: an upload after a change, and a draw call for each batch.</summary>
internal static unsafe class CanvasPainter
{
    /// <summary>
    /// The lowest opacity that counts for a stencil mask. With multisampling, an edge covers as many samples as it is opaque.
    /// </summary>
    private const float FaintestMask = 0.5f, FaintestSample = 0.01f;

    private static readonly Material Plain = new(Shader.BuiltIn("Canvas"));

    public static void Draw(CanvasDrawing drawing)
    {
        // Starting one version behind makes the comparison below find a difference, so a new mesh
        // gets its first upload.
        var gpu = drawing.Gpu ??= new GpuMesh { Version = drawing.Version - 1 };
        if (gpu.VertexArray == 0) Create(gpu);
        GlState.BindVertexArray(gpu.VertexArray);
        if (gpu.Version != drawing.Version) Upload(drawing, gpu);
        GlState.SetMirrored(false);
        foreach (ref readonly var batch in System.Runtime.InteropServices.CollectionsMarshal.AsSpan(drawing.Batches))
            Draw(in batch, gpu);
    }

    /// <summary>
    /// The nested call goes only one level deep, since its copy has no mask step. It uses the level
    /// below because a mask's own picture is clipped by the surrounding mask, not by itself.
    /// </summary>
    private static void Draw(in CanvasBatch batch, GpuMesh gpu)
    {
        // A visible mask is drawn as an ordinary picture first, with soft edges.
        if (batch is { Mask: MaskStep.Open, ShowsMask: true })
            Draw(batch with { Mask = MaskStep.None, MaskLevel = (byte)(batch.MaskLevel - 1) }, gpu);
        var material = batch.Material.IfExists() ?? Plain;
        var shader = material.Shader;
        var passes = shader.CurrentPasses;
        for (var i = 0; i < passes.Count; i++)
        {
            var program = passes[i].ProgramFor(material.KeywordBits | ShaderPass.Canvas, shader);
            GlState.Apply(StateFor(passes[i].State, in batch));
            program.Use(material.Values, shader.Defaults, batch.Texture.IfExists() ?? PlainTextures.White);
            // Corners are in world coordinates, so the scene's shaders can be used, too.
            program.SetWorld(Matrix4x4.Identity);
            // Only an opening batch discards faint pixels; a closing one gets 0.
            program.SetMaskEdge(batch.Mask != MaskStep.Open ? 0 : GlState.HasSamples ? FaintestSample : FaintestMask);
            // Setting the material may upload textures, but binds no other vertices.
            GlState.BindVertexArray(gpu.VertexArray);
            // The last argument is an offset in bytes into the bound index buffer: a first index
            // of 6 gives 24.
            Gl.DrawElements(Gl.Triangles, batch.IndexCount, Gl.UnsignedInt, (nint)batch.FirstIndex * sizeof(int));
        }
    }

    private static DrawState StateFor(DrawState state, in CanvasBatch batch)
    {
        // For a mask of level 1, opening tests for 0 and increases to 1, content of level 1 tests
        // for 1, and closing tests for 1 and decreases to 0. An opening batch therefore needs a
        // level of at least 1.
        if (batch.Mask == MaskStep.None)
            return batch.MaskLevel == 0 ? state : state with { StencilTest = DrawState.Equal, StencilValue = batch.MaskLevel };
        var opens = batch.Mask == MaskStep.Open;
        // With no colours written, a mask step changes only the stencil here.
        return state with
        {
            Colors = 0,
            AlphaCovers = opens && GlState.HasSamples,
            StencilTest = DrawState.Equal,
            StencilValue = (byte)(opens ? batch.MaskLevel - 1 : batch.MaskLevel),
            StencilPass = opens ? DrawState.Increase : DrawState.Decrease,
        };
    }

    private static void Create(GpuMesh gpu)
    {
        gpu.VertexArray = GpuMeshes.MakeVertexArray();
        gpu.VertexBuffer = GpuMeshes.MakeBuffer();
        gpu.IndexBuffer = GpuMeshes.MakeBuffer();
        var stride = Unsafe.SizeOf<CanvasVertex>();
        Gl.BindBuffer(Gl.ArrayBuffer, gpu.VertexBuffer);
        Gl.BindBuffer(Gl.ElementArrayBuffer, gpu.IndexBuffer);
        // The offsets must match the field layout of CanvasVertex: 12 bytes of position, 8 of
        // texture coordinates, twice 4 of colour, then a float at 28.
        GpuMeshes.Attribute(GpuMeshes.Position, 3, Gl.Float, false, stride, 0);
        GpuMeshes.Attribute(GpuMeshes.Uv, 2, Gl.Float, false, stride, 12);
        GpuMeshes.Attribute(GpuMeshes.Color, 4, Gl.UnsignedByte, true, stride, 20);
        GpuMeshes.Attribute(GpuMeshes.Outline, 4, Gl.UnsignedByte, true, stride, 24);
        GpuMeshes.Attribute(GpuMeshes.Kind, 1, Gl.Float, false, stride, 28);
    }

    private static void Upload(CanvasDrawing drawing, GpuMesh gpu)
    {
        Gl.BindBuffer(Gl.ArrayBuffer, gpu.VertexBuffer);
        fixed (CanvasVertex* vertices = drawing.Vertices)
            Gl.BufferData(Gl.ArrayBuffer, (nint)drawing.VertexCount * sizeof(CanvasVertex), vertices, Gl.StreamDraw);
        // This binding is stored in the current vertex array, so the mesh's own must be bound
        // before the upload.
        Gl.BindBuffer(Gl.ElementArrayBuffer, gpu.IndexBuffer);
        fixed (int* indices = drawing.Indices)
            Gl.BufferData(Gl.ElementArrayBuffer, (nint)drawing.IndexCount * sizeof(int), indices, Gl.StreamDraw);
        gpu.Version = drawing.Version;
    }
}
