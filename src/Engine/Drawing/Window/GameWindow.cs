using System.Diagnostics;

namespace Engine;

/// <summary>The one window, and the loop that steps the world and shows it. Everything else works without it too.</summary>
public static class GameWindow
{
    /// <summary>After a long pause the world goes on from where it was instead of catching up.</summary>
    private const double LongestFrame = 1 / 3d;

    private const float ShortestStep = 0.001f;

    private static readonly string[] DrawnByProcessor = ["llvmpipe", "softpipe", "SwiftShader", "GDI Generic"];

    private static NativeWindow? window;
    private static bool mustClose;

    public static bool IsOpen => window is not null;

    /// <summary>Whether keys go to the window; always so without one.</summary>
    public static bool HasFocus => window is null || window.HasFocus;

    /// <summary>Whether the window was put away.</summary>
    public static bool IsHidden => window is { IsPutAway: true };

    /// <summary>Raised once when the window is about to close, by its button or by <see cref="AskToClose"/>.</summary>
    public static event Action? Closing;

    /// <summary>What the driver calls the graphics card; empty without a window.</summary>
    public static string GraphicsCard { get; private set; } = "";

    /// <summary>Whether edges are drawn with several samples a pixel. It can change between two frames.</summary>
    public static bool HasSmoothEdges { get; set; }

    /// <summary>How many frames a second <see cref="Run"/> shows at most.</summary>
    public static int FrameRate
    {
        get;
        set => field = Math.Max(value, 1);
    } = 60;

    /// <summary>Whether the screen stays on without input.</summary>
    public static bool KeepsScreenAwake
    {
        get;
        set
        {
            field = value;
            if (IsOpen) NativeWindow.KeepScreenAwake(value);
        }
    }

    /// <summary>
    /// Opens the window; without a display its frames are drawn unseen. Edges are smooth unless told otherwise or the processor must
    /// draw everything.
    /// </summary>
    public static void Open(string title, int width = (int)Screen.LeastWidth, int height = (int)Screen.LeastHeight,
        bool smoothEdges = true)
    {
        if (IsOpen) throw new InvalidOperationException("There is a window already.");
        window = new NativeWindow(title, width, height);
        GraphicsCard = Gl.RendererName;
        HasSmoothEdges = smoothEdges && !IsDrawnByProcessor(GraphicsCard);
        mustClose = false;
        KeepsScreenAwake = KeepsScreenAwake;
        FollowSize();
        Renderer.Start();
    }

    /// <summary>Ends <see cref="Run"/> after the present frame.</summary>
    public static void AskToClose() => mustClose = true;

    /// <summary>Steps and shows frames until the window is closed; then saves the preferences.</summary>
    public static void Run()
    {
        var due = Stopwatch.GetTimestamp();
        var last = due;
        while (!mustClose)
        {
            var frameLength = 1d / FrameRate;
            var now = Stopwatch.GetTimestamp();
            var seconds = Stopwatch.GetElapsedTime(last, now).TotalSeconds;
            last = now;
            Step((float)Math.Min(seconds > 0 ? seconds : frameLength, LongestFrame));
            CatchUp(now, seconds / 2);
            Draw();
            due += (long)(frameLength * Stopwatch.Frequency);
            // Late frames are not made up for by hurrying the next ones.
            if (due < Stopwatch.GetTimestamp()) due = Stopwatch.GetTimestamp();
            else WaitUntil(due);
        }
        Close();
    }

    /// <summary>One frame of a given length: step, draw, present.</summary>
    public static void ShowFrame(float seconds)
    {
        Step(seconds);
        Draw();
    }

    public static void Close()
    {
        if (!IsOpen) return;
        Listeners.Call(Closing);
        Preferences.Save();
        Screenshot.FinishFiles();
        window!.Dispose();
        window = null;
    }

    private static void Step(float seconds)
    {
        if (window is null) throw new InvalidOperationException("There is no window to show a frame in.");
        Input.Listen(window);
        FollowSize();
        World.Step(seconds);
    }

    /// <summary>
    /// While drawing is slow, several clicks come in a frame, and the world takes them one after the other. They are not left to
    /// later frames if steps alone are quick.
    /// </summary>
    private static void CatchUp(long frameStart, double mostSeconds)
    {
        while (Input.IsBehind && Stopwatch.GetElapsedTime(frameStart).TotalSeconds < mostSeconds)
        {
            ToolGui.RunPass();
            World.Step(ShortestStep);
        }
    }

    private static void Draw()
    {
        Renderer.DrawFrame();
        ToolGui.RunPass();
        if (ToolGui.Finished is { } tools) Renderer.DrawOverAll(tools);
        GpuTargets.ShowScreen();
        Screenshot.SaveWanted();
        World.EndFrame();
        window!.Show();
    }

    /// <summary>Sleeps most of the time, and is awake for the last moment, which the system would oversleep.</summary>
    private static void WaitUntil(long due)
    {
        while (Stopwatch.GetElapsedTime(Stopwatch.GetTimestamp(), due).TotalMilliseconds is var left and > 0)
        {
            if (left < 2) Thread.SpinWait(50);
            else Thread.Sleep(1);
        }
    }

    private static void FollowSize()
    {
        var (width, height) = window!.PixelSize;
        Screen.Resize(width, height);
    }

    private static bool IsDrawnByProcessor(string card) =>
        Array.Exists(DrawnByProcessor, name => card.Contains(name, StringComparison.OrdinalIgnoreCase));
}
