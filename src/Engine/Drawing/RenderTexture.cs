namespace Engine;

/// <summary>A texture that cameras and image effects draw into, with its own depth and stencil buffers if needed.</summary>
[Stored]
[ForScripts]
public sealed partial class RenderTexture : Texture
{
    /// <summary>Frames after which an unused texture is freed, since sizes that keep changing don't return.</summary>
    private const int LongestWait = 120;

    /// <summary>Unused textures, the longest unused first.</summary>
    private static readonly List<RenderTexture> Idle = [];
    private static readonly RenderTexture LastTarget = new(1, 1);
    private static Material? copying;

    [Stored] private bool hasDepth = true;
    [Stored] private bool hasSmoothEdges;
    private int returnedIn;

    /// <summary>After a change of the window's size, textures of the old size are no longer needed.</summary>
    static RenderTexture() => Screen.Resized += DropIdle;

    public RenderTexture() { }

    public RenderTexture(int width, int height) : base(Math.Max(width, 1), Math.Max(height, 1), null) { }

    ~RenderTexture() => ReleaseBuffers();

    public bool HasDepth
    {
        get => hasDepth;
        init => hasDepth = value;
    }

    /// <summary>Whether it is multisampled if the window is: for pictures of figures, not for textures that hold data.</summary>
    public bool HasSmoothEdges
    {
        get => hasSmoothEdges;
        init => hasSmoothEdges = value;
    }

    /// <summary>The drawn area, for an instance that stands in for a camera's target.</summary>
    internal DrawTarget? Area { get; private set; }

    internal uint FrameBuffer { get; set; }

    internal uint DepthBuffer { get; set; }

    /// <summary>Whether <see cref="GpuTargets.Smooth"/> must resolve the samples before the texture can be read.</summary>
    internal bool IsSmooth => SampledBuffer != 0;

    internal uint SampledBuffer { get; set; }

    /// <summary>The framebuffer of the texture itself, if `FrameBuffer` is multisampled.</summary>
    internal uint PlainFrameBuffer { get; set; }

    /// <summary>
    /// Textures as large as the window are needed again until its size changes. Without a graphics card, creating one can take
    /// longer than drawing a picture.
    /// </summary>
    private bool IsWorthKeeping => !GameWindow.HasGraphicsCard && (Width, Height) == (Screen.PixelWidth, Screen.PixelHeight);

    /// <summary>Takes a texture for a short time, usually within an image effect. Return it with <see cref="Return"/>.</summary>
    public static RenderTexture Borrow(int width, int height, bool hasDepth = false, bool smoothEdges = false)
    {
        for (var i = Idle.Count - 1; i >= 0; i--)
        {
            var texture = Idle[i];
            if (texture.Width != Math.Max(width, 1) || texture.Height != Math.Max(height, 1)
                || texture.hasDepth != hasDepth || texture.hasSmoothEdges != smoothEdges) continue;
            // A texture from before a change of the window's multisampling keeps its own setting.
            if (smoothEdges && texture.FrameBuffer != 0 && texture.IsSmooth != GameWindow.HasSmoothEdges) continue;
            Idle.RemoveAt(i);
            (texture.Filter, texture.Wrap) = (TextureFilter.Linear, TextureWrap.Clamp);
            return texture;
        }
        return new RenderTexture(width, height) { HasDepth = hasDepth, HasSmoothEdges = smoothEdges, Name = "Borrowed" };
    }

    /// <summary>Returns a borrowed texture, whose picture may then be overwritten.</summary>
    public void Return()
    {
        if (IsDestroyed || Idle.Contains(this)) return;
        returnedIn = Clock.FrameCount;
        Idle.Add(this);
    }

    /// <summary>Fills the texture with a picture, using one pass of a material, or unchanged without one.</summary>
    public void Fill(Texture source, Material? material = null, int pass = 0) =>
        Renderer.Fill(this, source, material ?? (copying ??= new Material(Shader.BuiltIn("Copy"))), pass);

    /// <summary>Copies the picture to a texture that keeps its pixels; black without a window.</summary>
    public Texture Read() => new(Width, Height, GpuTargets.ReadPixels(this)) { KeepsPixels = true, Name = Name };

    /// <summary>
    /// An instance for a camera's target, which may be the window. The last image effect draws into it; it can't be read.
    /// </summary>
    internal static RenderTexture StandIn(DrawTarget target)
    {
        (LastTarget.Area, LastTarget.Width, LastTarget.Height) = (target, target.Width, target.Height);
        return LastTarget;
    }

    /// <summary>Frees textures that were not borrowed for a long time.</summary>
    internal static void DropForgotten()
    {
        for (var i = 0; i < Idle.Count; i++)
        {
            if (Clock.FrameCount - Idle[i].returnedIn <= LongestWait) return;
            if (Idle[i].IsWorthKeeping) continue;
            Idle[i].Destroy();
            Idle.RemoveAt(i--);
        }
    }

    private static void DropIdle()
    {
        foreach (var texture in Idle) texture.Destroy();
        Idle.Clear();
    }

    protected override void Release()
    {
        base.Release();
        ReleaseBuffers();
    }

    private void ReleaseBuffers()
    {
        if (FrameBuffer != 0) GpuTrash.FrameBuffers.Enqueue(FrameBuffer);
        if (DepthBuffer != 0) GpuTrash.RenderBuffers.Enqueue(DepthBuffer);
        if (PlainFrameBuffer != 0) GpuTrash.FrameBuffers.Enqueue(PlainFrameBuffer);
        if (SampledBuffer != 0) GpuTrash.RenderBuffers.Enqueue(SampledBuffer);
        FrameBuffer = DepthBuffer = PlainFrameBuffer = SampledBuffer = 0;
    }
}
