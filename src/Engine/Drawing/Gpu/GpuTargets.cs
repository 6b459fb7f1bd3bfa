namespace Engine;

/// <summary>The graphics card's side of the textures that are drawn into.</summary>
internal static unsafe class GpuTargets
{
    private const int Samples = 4;

    /// <summary>The framebuffer of a target, made at its first use; 0, the window's, for null.</summary>
    public static uint FrameBufferOf(RenderTexture? target)
    {
        if (target is null) return 0;
        if (target.FrameBuffer != 0) return target.FrameBuffer;
        var texture = GpuTextures.IdOf(target);
        var frame = Create();
        Gl.FramebufferTexture2D(Gl.FrameBuffer, Gl.ColorAttachment, Gl.Texture2D, texture, 0);
        if (target.IsSmooth)
        {
            target.PlainFrameBuffer = frame;
            frame = Create();
            target.SampledBuffer = Attach(target, Gl.Rgba8, Gl.ColorAttachment);
        }
        if (target.HasDepth) target.DepthBuffer = Attach(target, Gl.Depth24Stencil8, Gl.DepthStencilAttachment);
        if (Gl.CheckFramebufferStatus(Gl.FrameBuffer) != Gl.FrameBufferComplete)
            EngineLog.Error($"The graphics card cannot draw into {target.Name} of {target.Width} × {target.Height}.");
        GlState.ForgetFrameBuffer();
        target.FrameBuffer = frame;
        return frame;
    }

    /// <summary>Brings the samples of a smooth target together, so that its texture can be read.</summary>
    public static void Smooth(RenderTexture target)
    {
        if (!target.IsSmooth) return;
        Gl.BindFramebuffer(Gl.ReadFrameBuffer, target.FrameBuffer);
        Gl.BindFramebuffer(Gl.DrawFrameBuffer, target.PlainFrameBuffer);
        Gl.BlitFramebuffer(0, 0, target.Width, target.Height, 0, 0, target.Width, target.Height, Gl.ColorBit, Gl.Nearest);
        GlState.ForgetFrameBuffer();
    }

    /// <summary>Copies what was drawn so far, also out of a smoothed window.</summary>
    public static void Copy(RenderTexture? from, (int X, int Y, int Width, int Height) area, RenderTexture to)
    {
        Gl.BindFramebuffer(Gl.ReadFrameBuffer, FrameBufferOf(from));
        Gl.BindFramebuffer(Gl.DrawFrameBuffer, FrameBufferOf(to));
        // Both bindings again: making a framebuffer above changes them.
        Gl.BindFramebuffer(Gl.ReadFrameBuffer, FrameBufferOf(from));
        Gl.BlitFramebuffer(area.X, area.Y, area.X + area.Width, area.Y + area.Height, 0, 0, to.Width, to.Height, Gl.ColorBit,
            (area.Width, area.Height) == (to.Width, to.Height) ? Gl.Nearest : Gl.Linear);
        GlState.ForgetFrameBuffer();
    }

    /// <summary>Four bytes a pixel, rows from the top down; of the window for null.</summary>
    public static byte[] ReadPixels(RenderTexture? source)
    {
        var (width, height) = source is null ? (Screen.PixelWidth, Screen.PixelHeight) : (source.Width, source.Height);
        var pixels = new byte[width * height * 4];
        if (!GameWindow.IsOpen)
        {
            for (var i = 3; i < pixels.Length; i += 4) pixels[i] = 255;
            return pixels;
        }
        var frame = FrameBufferOf(source);
        Gl.BindFramebuffer(Gl.FrameBuffer, frame);
        GlState.ForgetFrameBuffer();
        fixed (byte* data = pixels) Gl.ReadPixels(0, 0, width, height, Gl.Rgba, Gl.UnsignedByte, data);
        var row = new byte[width * 4];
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

    private static uint Create()
    {
        uint frame;
        Gl.GenFramebuffers(1, &frame);
        Gl.BindFramebuffer(Gl.FrameBuffer, frame);
        return frame;
    }

    private static uint Attach(RenderTexture target, int format, int place)
    {
        uint buffer;
        Gl.GenRenderbuffers(1, &buffer);
        Gl.BindRenderbuffer(Gl.RenderBuffer, buffer);
        Gl.RenderbufferStorageMultisample(Gl.RenderBuffer, target.IsSmooth ? Samples : 0, format, target.Width, target.Height);
        Gl.FramebufferRenderbuffer(Gl.FrameBuffer, place, Gl.RenderBuffer, buffer);
        return buffer;
    }
}
