namespace Engine;

/// <summary>
/// The present settings of the graphics card. A setting is only sent if it changes, so other code must not set it.
/// </summary>
internal static unsafe class GlState
{
    private const int TextureUnits = 16;

    private static readonly uint[] Textures = new uint[TextureUnits];
    private static DrawState state;
    private static uint program, vertexArray, frameBuffer;
    private static int activeUnit;
    private static bool mirrored;
    private static (int X, int Y, int Width, int Height) viewport;

    /// <summary>Whether the target is multisampled.</summary>
    public static bool HasSamples { get; set; }

    /// <summary>Forgets all settings. Called after the window was opened.</summary>
    public static void Forget()
    {
        ForgetDeleted();
        activeUnit = -1;
        viewport = default;
        mirrored = false;
        Gl.FrontFace(0x0900);
        Gl.Enable(Gl.Multisample);
        Gl.Disable(Gl.ScissorTest);
        state = new DrawState();
        Send(in state);
        Gl.Disable(Gl.Blend);
        Gl.Enable(Gl.DepthTest);
        Gl.Enable(Gl.CullFace);
        Gl.Disable(Gl.StencilTest);
        Gl.Disable(Gl.PolygonOffsetFill);
        Gl.Disable(Gl.AlphaToCoverage);
    }

    public static void Apply(in DrawState next)
    {
        if (next == state) return;
        if (next.Blends != state.Blends) Switch(Gl.Blend, next.Blends);
        if ((next.BlendSource, next.BlendTarget, next.AlphaSource, next.AlphaTarget)
            != (state.BlendSource, state.BlendTarget, state.AlphaSource, state.AlphaTarget))
            Gl.BlendFuncSeparate(next.BlendSource, next.BlendTarget, next.AlphaSource, next.AlphaTarget);
        if (next.DepthTest != state.DepthTest) Gl.DepthFunc(next.DepthTest);
        if (next.DepthWrite != state.DepthWrite) Gl.DepthMask(next.DepthWrite ? (byte)1 : (byte)0);
        if (next.Cull != state.Cull)
        {
            if (next.Cull == 0 || state.Cull == 0) Switch(Gl.CullFace, next.Cull != 0);
            if (next.Cull != 0) Gl.CullMode(next.Cull);
        }
        if (next.Colors != state.Colors) SendColors(next.Colors);
        if (next.UsesStencil != state.UsesStencil) Switch(Gl.StencilTest, next.UsesStencil);
        if (next.UsesStencil)
        {
            Gl.StencilFunc(next.StencilTest, next.StencilValue, 0xFF);
            Gl.StencilOp(DrawState.Keep, DrawState.Keep, next.StencilPass);
        }
        if (next.AlphaCovers != state.AlphaCovers) Switch(Gl.AlphaToCoverage, next.AlphaCovers);
        if ((next.DepthSlope, next.DepthOffset) != (state.DepthSlope, state.DepthOffset))
        {
            Switch(Gl.PolygonOffsetFill, next.DepthSlope != 0 || next.DepthOffset != 0);
            Gl.PolygonOffset(next.DepthSlope, next.DepthOffset);
        }
        state = next;
    }

    /// <summary>Reverses the front side, for meshes with a negative scale.</summary>
    public static void SetMirrored(bool value)
    {
        if (mirrored == value) return;
        mirrored = value;
        Gl.FrontFace(value ? 0x0901 : 0x0900);
    }

    public static void UseProgram(uint id)
    {
        if (program == id) return;
        program = id;
        Gl.UseProgram(id);
    }

    public static void BindVertexArray(uint id)
    {
        if (vertexArray == id) return;
        vertexArray = id;
        Gl.BindVertexArray(id);
    }

    public static void BindTexture(int unit, uint id, int kind = Gl.Texture2D)
    {
        if (Textures[unit] == id) return;
        Textures[unit] = id;
        if (activeUnit != unit) Gl.ActiveTexture(0x84C0 + unit);
        activeUnit = unit;
        Gl.BindTexture(kind, id);
    }

    /// <summary>Selects a texture for uploads and settings.</summary>
    public static void SelectTexture(uint id)
    {
        const int unit = TextureUnits - 2;
        if (activeUnit != unit) Gl.ActiveTexture(0x84C0 + unit);
        activeUnit = unit;
        BindTexture(unit, id);
    }

    public static void DrawInto(uint target, int x, int y, int width, int height)
    {
        if (frameBuffer != target)
        {
            Handover.EndPart();
            Gl.BindFramebuffer(Gl.FrameBuffer, target);
        }
        frameBuffer = target;
        if (viewport == (x, y, width, height)) return;
        viewport = (x, y, width, height);
        Gl.Viewport(x, y, width, height);
    }

    /// <summary>Must be called after framebuffers were bound separately, for copies and reads.</summary>
    public static void ForgetFrameBuffer() => frameBuffer = uint.MaxValue;

    /// <summary>Must be called when the window's size has changed, since the system may have set another viewport.</summary>
    public static void ForgetViewport() => viewport = default;

    /// <summary>Clears the drawn area of the target.</summary>
    public static void Clear(int what, Color color)
    {
        // Clearing is limited by the write masks, so reset them.
        Apply(new DrawState());
        Gl.Enable(Gl.ScissorTest);
        Gl.Scissor(viewport.X, viewport.Y, viewport.Width, viewport.Height);
        Gl.ClearColor(color.R, color.G, color.B, color.A);
        Gl.Clear(what);
        Gl.Disable(Gl.ScissorTest);
    }

    /// <summary>Called after objects were deleted, since the graphics card reuses their numbers.</summary>
    public static void ForgetDeleted()
    {
        Array.Fill(Textures, uint.MaxValue);
        program = vertexArray = frameBuffer = uint.MaxValue;
    }

    private static void Send(in DrawState all)
    {
        Gl.BlendFuncSeparate(all.BlendSource, all.BlendTarget, all.AlphaSource, all.AlphaTarget);
        Gl.DepthFunc(all.DepthTest);
        Gl.DepthMask(all.DepthWrite ? (byte)1 : (byte)0);
        Gl.CullMode(all.Cull);
        SendColors(all.Colors);
    }

    private static void SendColors(int mask) =>
        Gl.ColorMask((byte)(mask & 1), (byte)(mask >> 1 & 1), (byte)(mask >> 2 & 1), (byte)(mask >> 3 & 1));

    private static void Switch(int what, bool on)
    {
        if (on) Gl.Enable(what);
        else Gl.Disable(what);
    }
}
