using System.Diagnostics;
using Raylib_cs;

namespace Engine;

/// <summary>The one window, and the loop that steps the world and shows it. Everything else works without it too.</summary>
public static class GameWindow
{
    private const double FrameLength = 1 / 60d;

    /// <summary>After a long pause the world goes on from where it was instead of catching up.</summary>
    private const double LongestFrame = 1 / 3d;

    private static readonly string[] DrawnByProcessor = ["llvmpipe", "softpipe", "SwiftShader", "GDI Generic"];

    private static bool mustClose;

    public static bool IsOpen { get; private set; }

    /// <summary>Whether keys go to the window; always so without one.</summary>
    public static bool HasFocus => !IsOpen || Raylib.IsWindowFocused();

    /// <summary>Whether the window was put away.</summary>
    public static bool IsHidden => IsOpen && Raylib.IsWindowMinimized();

    /// <summary>Raised once when the window is about to close, by its button or by <see cref="AskToClose"/>.</summary>
    public static event Action? Closing;

    /// <summary>What the driver calls the graphics card; empty without a window.</summary>
    public static string GraphicsCard { get; private set; } = "";

    /// <summary>Whether edges are drawn with several samples a pixel. It can change between two frames.</summary>
    public static bool HasSmoothEdges { get; set; }

    /// <summary>
    /// Opens the window, once in a process. Edges are smooth unless told otherwise or the processor must draw all by itself.
    /// </summary>
    public static void Open(string title, int width = (int)Screen.LeastWidth, int height = (int)Screen.LeastHeight,
        bool smoothEdges = true)
    {
        // The window library crashes on a Linux machine without a display: better to say so.
        if (OperatingSystem.IsLinux() && string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY"))
            && string.IsNullOrEmpty(Environment.GetEnvironmentVariable("WAYLAND_DISPLAY")))
            throw new InvalidOperationException("There is no display to open a window on.");
        // Closing the first one unloads the driver, and a second one now and then calls into what is gone.
        if (GraphicsCard.Length > 0) throw new InvalidOperationException("A process can open one window only.");
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow);
        Raylib.InitWindow(width, height, title);
        if (!Raylib.IsWindowReady()) throw new InvalidOperationException("The window cannot be opened.");
        Raylib.SetExitKey(KeyboardKey.Null);
        GraphicsCard = Gl.RendererName;
        HasSmoothEdges = smoothEdges && !IsDrawnByProcessor(GraphicsCard);
        IsOpen = true;
        mustClose = false;
        Screen.Resize(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        Renderer.Start();
    }

    /// <summary>Ends <see cref="Run"/> after the present frame.</summary>
    public static void AskToClose() => mustClose = true;

    /// <summary>Steps and shows frames until the window is closed, at most 60 a second; then saves the preferences.</summary>
    public static void Run()
    {
        var due = Stopwatch.GetTimestamp();
        var last = due;
        while (!mustClose)
        {
            var now = Stopwatch.GetTimestamp();
            var seconds = Stopwatch.GetElapsedTime(last, now).TotalSeconds;
            last = now;
            ShowFrame((float)Math.Min(seconds > 0 ? seconds : FrameLength, LongestFrame));
            due += (long)(FrameLength * Stopwatch.Frequency);
            // Late frames are not made up for by hurrying the next ones.
            if (due < Stopwatch.GetTimestamp()) due = Stopwatch.GetTimestamp();
            else WaitUntil(due);
        }
        Close();
    }

    /// <summary>One frame of a given length: step, draw, present.</summary>
    public static void ShowFrame(float seconds)
    {
        Input.Listen();
        Input.DeliverEnter();
        // The library reports a new size to the first who listens only.
        Screen.Resize(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        World.Step(seconds);
        Input.Listen();
        Renderer.DrawFrame();
        Input.Listen();
        ToolGui.RunPass();
        if (ToolGui.Finished is { } tools) Renderer.DrawOverAll(tools);
        GpuTargets.ShowScreen();
        Screenshot.SaveWanted();
        World.EndFrame();
        Raylib.SwapScreenBuffer();
    }

    public static void Close()
    {
        if (!IsOpen) return;
        Listeners.Call(Closing);
        Preferences.Save();
        Screenshot.FinishFiles();
        IsOpen = false;
        Raylib.CloseWindow();
    }

    /// <summary>Sleeps most of the time and listens to the keys meanwhile, so that a short press is not missed.</summary>
    private static void WaitUntil(long due)
    {
        while (Stopwatch.GetElapsedTime(Stopwatch.GetTimestamp(), due).TotalMilliseconds is var left and > 0)
        {
            if (left < 2)
            {
                Thread.SpinWait(50);
                continue;
            }
            Thread.Sleep(1);
            Input.Listen();
        }
    }

    private static bool IsDrawnByProcessor(string card) =>
        Array.Exists(DrawnByProcessor, name => card.Contains(name, StringComparison.OrdinalIgnoreCase));
}
