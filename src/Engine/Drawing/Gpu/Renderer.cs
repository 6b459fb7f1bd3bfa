using System.Diagnostics;
using System.Numerics;

namespace Engine;

/// <summary>Draws the running cameras, in their order. It needs an open window.</summary>
internal static unsafe class Renderer
{
    /// <summary>After so many corners, the processor's other cores begin to draw if there is no graphics card.</summary>
    private const int FirstCorners = 2000;

    /// <summary>
    /// By how much the cores' next portion is larger. Each time they begin, they must fetch the picture so far from each other.
    /// </summary>
    private const float MoreCorners = 1.5f;

    /// <summary>
    /// Seconds after which the shaders' clocks begin anew, since water would stutter at large numbers. The sine of a shader's
    /// time doesn't jump then if the time is multiplied by 0.1, 0.2 and so on.
    /// </summary>
    private const double LongestTime = 20_000 * Math.PI;

    private static readonly List<Camera> InOrder = [];
    private static readonly Mesh WholeTarget =
        new() { Positions = [new(-1, -1, 0), new(-1, 3, 0), new(3, -1, 0)], Indices = [0, 1, 2] };
    private static uint viewBuffer;
    private static bool isDrawing;

    public static void Start()
    {
        GlState.Forget();
        Screen.Resized += GlState.ForgetViewport;
        if (viewBuffer == 0) viewBuffer = GpuMeshes.MakeBuffer();
        Gl.BindBufferBase(Gl.UniformBuffer, 0, viewBuffer);
    }

    public static void DrawFrame()
    {
        RenderTexture.DropForgotten();
        GpuTrash.Empty();
        InOrder.Clear();
        foreach (var camera in Camera.Running) InOrder.Add(camera);
        InOrder.Sort(static (a, b) => a.Order != b.Order ? a.Order.CompareTo(b.Order) : a.Id.CompareTo(b.Id));
        if (!FillsWindow(InOrder.Find(static c => c.Target is null)))
        {
            new DrawTarget(null, 0, 0, Screen.PixelWidth, Screen.PixelHeight).Use();
            GlState.Clear(Gl.ColorBit, Color.Black);
        }
        isDrawing = true;
        try
        {
            FrameGeometry.Begin();
            foreach (var camera in InOrder)
                if (!camera.IsCovered) camera.List.Fill();
            FrameGeometry.Upload();
            foreach (var camera in InOrder) Draw(camera, null, default);
            ReportGlErrors();
        }
        finally
        {
            isDrawing = false;
            InOrder.Clear();
        }
    }

    public static void DrawNow(Camera camera, Shader? replacement, ShaderName tag)
    {
        if (!GameWindow.IsOpen) return;
        if (isDrawing)
        {
            EngineLog.Error("A camera cannot be drawn while the frame is.");
            return;
        }
        isDrawing = true;
        try
        {
            FrameGeometry.Begin();
            camera.List.Fill();
            ShaderGlobals.Limit?.Note(camera.List);
            FrameGeometry.Upload();
            Draw(camera, replacement, tag);
            // The processor's other cores begin to draw while this one goes on.
            Handover.EndPart();
        }
        finally
        {
            isDrawing = false;
        }
    }

    /// <summary>Draws an interface picture in screen units on top of the finished window.</summary>
    public static void DrawOverAll(CanvasDrawing drawing)
    {
        new DrawTarget(null, 0, 0, Screen.PixelWidth, Screen.PixelHeight).Use();
        var block = new ViewBlock
        {
            ViewProjection = new Matrix4x4(2 / Screen.Width, 0, 0, 0, 0, 2 / Screen.Height, 0, 0, 0, 0, 1, 0, -1, -1, 0, 1),
        };
        Send(in block);
        CanvasPainter.Draw(drawing);
    }

    /// <summary>Fills a whole target with a picture, using one pass of a material.</summary>
    public static void Fill(RenderTexture target, Texture source, Material material, int pass)
    {
        if (!GameWindow.IsOpen || target.IsDestroyed) return;
        var passes = material.Shader.CurrentPasses;
        if (pass >= passes.Count) return;
        (target.Area ?? new DrawTarget(target)).Use();
        DrawWhole(passes[pass], material.Shader, material.KeywordBits, material.Values, source);
        GpuTargets.Smooth(target);
    }

    /// <summary>Whether the window's first camera covers the whole previous picture.</summary>
    private static bool FillsWindow(Camera? first) =>
        first is { Clear: ClearMode.Color or ClearMode.Sky } && first.Viewport == new Vector4(0, 0, 1, 1);

    private static void Draw(Camera camera, Shader? replacement, ShaderName tag)
    {
        var target = TargetOf(camera);
        if (target.Width <= 0 || target.Height <= 0 || target.Texture is { IsDestroyed: true }) return;
        var effects = replacement is null ? EffectChain.Count(camera) : 0;
        var into = target;
        if (effects > 0)
        {
            // Where this camera doesn't clear, earlier cameras' pictures must be visible. They can't be copied into a
            // multisampled target.
            var keepsBackground = camera.Clear is ClearMode.Depth or ClearMode.Nothing;
            into = new DrawTarget(
                RenderTexture.Borrow(target.Width, target.Height, hasDepth: true, smoothEdges: !keepsBackground));
            if (keepsBackground)
                GpuTargets.Copy(target.Texture, (target.X, target.Y, target.Width, target.Height), into.Texture!);
        }
        into.Use();
        SendView(camera, into);
        Clear(camera);
        DrawItems(camera, into, replacement, tag);
        camera.RunCommands(DrawStage.AfterEverything, into);
        camera.List.Clear();
        if (effects > 0)
        {
            GpuTargets.Smooth(into.Texture!);
            EffectChain.Run(camera, into.Texture!, effects, target);
            into.Texture!.Return();
        }
        if (target.Texture is not null) GpuTargets.Smooth(target.Texture);
    }

    private static DrawTarget TargetOf(Camera camera)
    {
        var (width, height) = camera.Target is { } t ? (t.Width, t.Height) : (Screen.PixelWidth, Screen.PixelHeight);
        var (left, bottom) = ((int)MathF.Round(camera.Viewport.X * width), (int)MathF.Round(camera.Viewport.Y * height));
        var right = (int)MathF.Round((camera.Viewport.X + camera.Viewport.Z) * width);
        var top = (int)MathF.Round((camera.Viewport.Y + camera.Viewport.W) * height);
        return new DrawTarget(camera.Target, left, bottom, right - left, top - bottom);
    }

    private static void SendView(Camera camera, DrawTarget target)
    {
        var block = new ViewBlock
        {
            View = camera.View,
            Projection = camera.Projection,
            CameraPosition = new Vector4(camera.Object.Position, 1),
            CameraForward = new Vector4(camera.Object.Forward, camera.IsOrthographic ? 1 : 0),
            TargetSize = new Vector4(target.Width, target.Height, 1f / target.Width, 1f / target.Height),
            Time = new Vector4((float)(Clock.ScaledTime % LongestTime), (float)(Clock.UnscaledTime % LongestTime), 0, 0),
        };
        block.ViewProjection = block.View * block.Projection;
        Daylight.Fill(ref block);
        // Orthographic cameras show maps and interfaces from a large distance, without fog.
        if (camera.IsOrthographic) block.FogColor.W = 0;
        Send(in block);
    }

    private static void Send(in ViewBlock block)
    {
        Gl.BindBuffer(Gl.UniformBuffer, viewBuffer);
        fixed (ViewBlock* data = &block) Gl.BufferData(Gl.UniformBuffer, sizeof(ViewBlock), data, Gl.StreamDraw);
    }

    private static void Clear(Camera camera)
    {
        switch (camera.Clear)
        {
            case ClearMode.Color:
                GlState.Clear(Gl.ColorBit | Gl.DepthBit | Gl.StencilBit, camera.ClearColor);
                break;
            case ClearMode.Sky:
                GlState.Clear(Gl.ColorBit | Gl.DepthBit | Gl.StencilBit, camera.ClearColor);
                var sky = Shader.BuiltIn("Sky");
                DrawWhole(sky.CurrentPasses[0], sky, 0, sky.Defaults, null);
                break;
            case ClearMode.Depth:
                GlState.Clear(Gl.DepthBit | Gl.StencilBit, default);
                break;
        }
    }

    private static void DrawItems(Camera camera, DrawTarget target, Shader? replacement, ShaderName tag)
    {
        var list = camera.List;
        var solid = 0;
        while (solid < list.Count && !DrawList.IsTransparent(in list[solid])) solid++;
        DrawItems(list, 0, solid, replacement, tag);
        camera.RunCommands(DrawStage.BeforeTransparent, target);
        DrawItems(list, solid, list.Count, replacement, tag);
    }

    /// <summary>Draws the parts; an exception in one, such as a damaged mesh, doesn't affect the others.</summary>
    private static void DrawItems(DrawList list, int next, int end, Shader? replacement, ShaderName tag)
    {
        // Replaced shaders draw a shadow map: so little that beginning several times takes longer than it saves.
        var isAtOnce = GameWindow.HasGraphicsCard || replacement is not null;
        var (handedOver, portion) = (GpuMeshes.CornerCount, (float)FirstCorners);
        while (next < end)
        {
            try
            {
                while (next < end)
                {
                    DrawItem(in list[next++], replacement, tag);
                    if (isAtOnce || GpuMeshes.CornerCount - handedOver < portion) continue;
                    Handover.EndPart();
                    (handedOver, portion) = (GpuMeshes.CornerCount, portion * MoreCorners);
                }
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception);
            }
        }
    }

    private static void DrawItem(in DrawItem item, Shader? replacement, ShaderName tag)
    {
        if (item.Owner.Picture is { } picture)
        {
            if (replacement is null) CanvasPainter.Draw(picture);
        }
        else if (item.Material is { } material)
        {
            if (replacement is not null && tag.Id != 0 && !replacement.Replaces(material.Shader, tag)) return;
            DrawItem(in item, material, replacement ?? material.Shader);
        }
    }

    private static void DrawItem(in DrawItem item, Material material, Shader shader)
    {
        var isReplaced = shader != material.Shader;
        var bits = item.Bits
            | (isReplaced ? ShaderGlobals.Keywords.BitsFor(shader.Keywords) : material.KeywordBits & ~item.Without);
        var canRepeat = !isReplaced && !DrawList.IsTransparent(in item);
        var passes = shader.CurrentPasses;
        for (var i = 0; i < passes.Count; i++)
        {
            // The first time, it is also drawn with the keywords that don't count here. That changes nothing in the picture, but
            // otherwise the picture would stop for the compiler as soon as they count, such as where a shadow falls.
            var all = bits | item.Without;
            if (all != bits && canRepeat && !passes[i].Has(all)) Draw(passes[i], all, in item);
            Draw(passes[i], bits, in item);
        }

        void Draw(ShaderPass pass, ulong keywords, in DrawItem item)
        {
            var program = pass.ProgramFor(keywords, shader);
            GlState.Apply(pass.State);
            program.Use(material.Values, shader.Defaults);
            item.Owner.Draw(program, in item);
        }
    }

    private static void DrawWhole(ShaderPass pass, Shader shader, ulong bits, ShaderValues values, Texture? picture)
    {
        var program = pass.ProgramFor(bits, shader);
        GlState.Apply(pass.State);
        program.Use(values, shader.Defaults, picture);
        GlState.SetMirrored(false);
        GpuMeshes.Draw(WholeTarget);
    }

    /// <summary>
    /// Reports errors of the graphics card. Only called for developers, since some drivers must wait for the answer.
    /// </summary>
    [Conditional("DEBUG")]
    private static void ReportGlErrors()
    {
        if (Gl.GetError() is var error and not 0) EngineLog.Error($"The graphics card refused something: error {error:X}.");
    }
}
