namespace Engine;

/// <summary>An area of a texture, or of the window if `Texture` is null, in pixels from the lower left.</summary>
internal readonly record struct DrawTarget(RenderTexture? Texture, int X, int Y, int Width, int Height)
{
    public DrawTarget(RenderTexture texture) : this(texture, 0, 0, texture.Width, texture.Height) { }

    public void Use()
    {
        GlState.DrawInto(GpuTargets.FrameBufferOf(Texture), X, Y, Width, Height);
        GlState.HasSamples = Texture is null ? GameWindow.HasSmoothEdges : Texture.IsSmooth;
    }
}
