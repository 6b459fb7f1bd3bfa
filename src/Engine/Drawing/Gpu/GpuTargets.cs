/*
 * Manages the framebuffers through which render textures are drawn into, resolved, copied and read
 * back. FrameBufferOf makes them on demand and stores their ids in the RenderTexture, where later
 * calls find them. If the window has smooth edges, drawing to the screen goes into a multisampled
 * texture kept here instead, which ShowScreen resolves and then copies to the window. Methods that
 * bind framebuffers do so directly, past GlState, and therefore tell it to forget the one it
 * knows.
 */
namespace Engine;

/// <summary>Creates framebuffers for textures, and copies between them.</summary>
internal static unsafe class GpuTargets
{
    private const int Samples = 4;

    private static RenderTexture? smoothScreen;

    /// <summary>The framebuffer of a target, created at the first use; null stands for the screen.</summary>
    public static uint FrameBufferOf(RenderTexture? target)
    {
        if (target is null)
        {
            // Framebuffer 0 is the window itself. It is only drawn into directly if no
            // multisampled texture takes its place.
            if (!GameWindow.HasSmoothEdges) return 0;
            target = SmoothScreen();
        }
        if (target.FrameBuffer != 0) return target.FrameBuffer;
        // This comes first because a new texture gets its storage there, and the attachment below
        // needs it.
        var texture = GpuTextures.IdOf(target);
        var frame = Create();
        Gl.FramebufferTexture2D(Gl.FrameBuffer, Gl.ColorAttachment, Gl.Texture2D, texture, 0);
        var samples = target.HasSmoothEdges && GameWindow.HasSmoothEdges ? Samples : 0;
        if (samples > 0)
        {
            // Multisampling takes two framebuffers: the first, which holds the texture, becomes
            // the plain one, and the second gets a multisampled colour buffer. Create leaves the
            // second bound, so the depth buffer below joins it, with the same number of samples,
            // as a complete framebuffer requires.
            target.PlainFrameBuffer = frame;
            frame = Create();
            target.SampledBuffer = Attach(target, samples, Gl.Rgba8, Gl.ColorAttachment);
        }
        if (target.HasDepth) target.DepthBuffer = Attach(target, samples, Gl.Depth24Stencil8, Gl.DepthStencilAttachment);
        // A failure is only logged. The id is stored all the same, so later calls return it
        // without checking again.
        if (Gl.CheckFramebufferStatus(Gl.FrameBuffer) != Gl.FrameBufferComplete)
            EngineLog.Error($"The graphics card cannot draw into {target.Name} of {target.Width} × {target.Height}.");
        GlState.ForgetFrameBuffer();
        target.FrameBuffer = frame;
        return frame;
    }

    /// <summary>Resolves a multisampled target, so that its texture can be read.</summary>
    public static void Smooth(RenderTexture target)
    {
        if (!target.IsSmooth) return;
        Gl.BindFramebuffer(Gl.ReadFrameBuffer, target.FrameBuffer);
        Gl.BindFramebuffer(Gl.DrawFrameBuffer, target.PlainFrameBuffer);
        // Merges the samples of each pixel into the plain framebuffer, whose colour attachment is
        // the texture. Resolving requires areas of equal size.
        Gl.BlitFramebuffer(0, 0, target.Width, target.Height, 0, 0, target.Width, target.Height, Gl.ColorBit, Gl.Nearest);
        GlState.ForgetFrameBuffer();
    }

    /// <summary>Copies the finished screen to the window.</summary>
    public static void ShowScreen()
    {
        if (!GameWindow.HasSmoothEdges) return;
        var screen = SmoothScreen();
        if (!screen.IsSmooth) return;
        Smooth(screen);
        Gl.BindFramebuffer(Gl.ReadFrameBuffer, screen.PlainFrameBuffer);
        Gl.BindFramebuffer(Gl.DrawFrameBuffer, 0);
        Gl.BlitFramebuffer(0, 0, screen.Width, screen.Height, 0, 0, screen.Width, screen.Height, Gl.ColorBit, Gl.Nearest);
        GlState.ForgetFrameBuffer();
    }

    /// <summary>Copies the picture so far, also from a multisampled target.</summary>
    public static void Copy(RenderTexture? from, (int X, int Y, int Width, int Height) area, RenderTexture to)
    {
        // Both are found before binding, since creating a framebuffer changes the bindings.
        var (source, into) = (FrameBufferOf(from), FrameBufferOf(to));
        Gl.BindFramebuffer(Gl.ReadFrameBuffer, source);
        Gl.BindFramebuffer(Gl.DrawFrameBuffer, into);
        // Pixels are taken over unchanged if the sizes match, and blended if the area is scaled,
        // such as 800 × 600 into 400 × 300.
        Gl.BlitFramebuffer(area.X, area.Y, area.X + area.Width, area.Y + area.Height, 0, 0, to.Width, to.Height, Gl.ColorBit,
            (area.Width, area.Height) == (to.Width, to.Height) ? Gl.Nearest : Gl.Linear);
        GlState.ForgetFrameBuffer();
    }

    /// <summary>
    /// Reads four bytes for each pixel, rows from top to bottom. With null, reads the window, after `ShowScreen`.
    /// </summary>
    public static byte[] ReadPixels(RenderTexture? source)
    {
        var (width, height) = source is null ? (Screen.PixelWidth, Screen.PixelHeight) : (source.Width, source.Height);
        var pixels = new byte[width * height * 4];
        if (!GameWindow.IsOpen)
        {
            // Without a window the result is opaque black: the array starts as zeros, and each
            // fourth byte, the alpha at 3, 7, 11 and so on, becomes 255.
            for (var i = 3; i < pixels.Length; i += 4) pixels[i] = 255;
            return pixels;
        }
        var frame = source is null ? 0 : FrameBufferOf(source);
        // Pixels can't be read from a multisampled framebuffer, so the plain one is read, with the
        // picture as of the last call of Smooth.
        Gl.BindFramebuffer(Gl.FrameBuffer, source is { IsSmooth: true } ? source.PlainFrameBuffer : frame);
        GlState.ForgetFrameBuffer();
        fixed (byte* data = pixels) Gl.ReadPixels(0, 0, width, height, Gl.Rgba, Gl.UnsignedByte, data);
        var row = new byte[width * 4];
        // OpenGL returns the bottom row first, so rows are swapped in pairs from the outside
        // inwards. With a height of 5, rows 0 and 4 change places, then 1 and 3, and row 2 stays.
        for (var (top, bottom) = (0, height - 1); top < bottom; top++, bottom--)
        {
            var upper = pixels.AsSpan(top * row.Length, row.Length);
            var lower = pixels.AsSpan(bottom * row.Length, row.Length);
            upper.CopyTo(row);
            lower.CopyTo(upper);
            row.CopyTo(lower);
        }
        return pixels;
    }

    /// <summary>The texture that is drawn into instead of the window.</summary>
    private static RenderTexture SmoothScreen()
    {
        // Kept until the window's size in pixels changes. Then it is replaced by an empty one,
        // whose framebuffers FrameBufferOf creates at the next use.
        if (smoothScreen is { } kept && (kept.Width, kept.Height) == (Screen.PixelWidth, Screen.PixelHeight)) return kept;
        smoothScreen?.Destroy();
        return smoothScreen = new RenderTexture(Screen.PixelWidth, Screen.PixelHeight) { HasSmoothEdges = true, Name = "Screen" };
    }

    /// <summary>
    /// Leaves the new framebuffer bound, since attachments go to the bound one.
    /// </summary>
    private static uint Create()
    {
        uint frame;
        Gl.GenFramebuffers(1, &frame);
        Gl.BindFramebuffer(Gl.FrameBuffer, frame);
        return frame;
    }

    /// <summary>
    /// Attaches a new buffer to whichever framebuffer is bound, so it must follow Create. With 0
    /// samples, the buffer is an ordinary one.
    /// </summary>
    private static uint Attach(RenderTexture target, int samples, int format, int place)
    {
        uint buffer;
        Gl.GenRenderbuffers(1, &buffer);
        Gl.BindRenderbuffer(Gl.RenderBuffer, buffer);
        Gl.RenderbufferStorageMultisample(Gl.RenderBuffer, samples, format, target.Width, target.Height);
        Gl.FramebufferRenderbuffer(Gl.FrameBuffer, place, Gl.RenderBuffer, buffer);
        return buffer;
    }
}
