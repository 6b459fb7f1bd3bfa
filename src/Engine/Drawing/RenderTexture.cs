namespace Engine;

/// <summary>
/// A texture that cameras and image effects draw into, with depth and stencil of its own unless it does without.
/// </summary>
[Stored]
[ForScripts]
public sealed partial class RenderTexture : Texture
{
    /// <summary>How many frames an idle one waits for the next borrower: sizes that change all the time never come again.</summary>
    private const int LongestWait = 120;

    /// <summary>The one that waits longest comes first.</summary>
    private static readonly List<RenderTexture> Idle = [];
    private static readonly RenderTexture LastTarget = new(1, 1);
    private static Material? copying;

    [Stored] private bool hasDepth = true;
    [Stored] private bool hasSmoothEdges;
    private int returnedIn;

    /// <summary>After the window changed its size no one asks for the old ones again.</summary>
    static RenderTexture() => Screen.Resized += DropIdle;

    public RenderTexture() { }

    public RenderTexture(int width, int height) : base(Math.Max(width, 1), Math.Max(height, 1), null) { }

    ~RenderTexture() => ReleaseBuffers();

    public bool HasDepth
    {
        get => hasDepth;
        init => hasDepth = value;
    }

    /// <summary>
    /// Drawn with several samples a pixel where the window is too: for pictures of figures, not for those that hold data.
    /// </summary>
    public bool HasSmoothEdges
    {
        get => hasSmoothEdges;
        init => hasSmoothEdges = value;
    }

    /// <summary>The part that is drawn into, for those that stand in for a camera's target.</summary>
    internal DrawTarget? Area { get; private set; }

    internal uint FrameBuffer { get; set; }

    internal uint DepthBuffer { get; set; }

    /// <summary>Whether <see cref="GpuTargets.Smooth"/> must bring samples together before the texture can be read.</summary>
    internal bool IsSmooth => SampledBuffer != 0;

    internal uint SampledBuffer { get; set; }

    /// <summary>Leads into the texture itself when the other one holds samples.</summary>
    internal uint PlainFrameBuffer { get; set; }

    /// <summary>One for a short while, mostly within one image effect: give it back with <see cref="Return"/>.</summary>
    public static RenderTexture Borrow(int width, int height, bool hasDepth = false, bool smoothEdges = false)
    {
        for (var i = Idle.Count - 1; i >= 0; i--)
        {
            var texture = Idle[i];
            if (texture.Width != Math.Max(width, 1) || texture.Height != Math.Max(height, 1)
                || texture.hasDepth != hasDepth || texture.hasSmoothEdges != smoothEdges) continue;
            // One from before the window's edges were switched over keeps its own.
            if (smoothEdges && texture.FrameBuffer != 0 && texture.IsSmooth != GameWindow.HasSmoothEdges) continue;
            Idle.RemoveAt(i);
            (texture.Filter, texture.Wrap) = (TextureFilter.Linear, TextureWrap.Clamp);
            return texture;
        }
        return new RenderTexture(width, height) { HasDepth = hasDepth, HasSmoothEdges = smoothEdges, Name = "Borrowed" };
    }

    /// <summary>Its picture may be drawn over from now on.</summary>
    public void Return()
    {
        if (IsDestroyed || Idle.Contains(this)) return;
        returnedIn = Clock.FrameCount;
        Idle.Add(this);
    }

    /// <summary>Draws a picture over the whole of this one, with one pass of a material or as it is.</summary>
    public void Fill(Texture source, Material? material = null, int pass = 0) =>
        Renderer.Fill(this, source, material ?? (copying ??= new Material(Shader.BuiltIn("Copy"))), pass);

    /// <summary>Copies the picture into a plain texture that keeps its pixels; black without a window.</summary>
    public Texture Read() => new(Width, Height, GpuTargets.ReadPixels(this)) { KeepsPixels = true, Name = Name };

    /// <summary>
    /// What the last image effect of a camera draws into: the camera's own target, be it the window. It cannot be read.
    /// </summary>
    internal static RenderTexture StandIn(DrawTarget target)
    {
        (LastTarget.Area, LastTarget.Width, LastTarget.Height) = (target, target.Width, target.Height);
        return LastTarget;
    }

    /// <summary>Frees those that were not borrowed for long.</summary>
    internal static void DropForgotten()
    {
        while (Idle.Count > 0 && Clock.FrameCount - Idle[0].returnedIn > LongestWait)
        {
            Idle[0].Destroy();
            Idle.RemoveAt(0);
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
