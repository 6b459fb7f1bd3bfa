using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The window, and the loop that updates and draws the world. Everything else also works without a window.</summary>
public static unsafe class GameWindow
{
    /// <summary>After a long interruption, the world continues where it was instead of catching up.</summary>
    private const double LongestFrame = 1 / 3d;

    private const float ShortestStep = 0.001f;

    private static readonly string[] DrawnByProcessor = ["llvmpipe", "softpipe", "SwiftShader", "GDI Generic"];

    private static NativeWindow? window;
    private static volatile bool mustClose;

    /// <summary>Whether a picture is drawn, but not shown yet.</summary>
    private static bool hasPicture;

    public static bool IsOpen => window is not null;

    /// <summary>Whether the window can be seen.</summary>
    public static bool HasDisplay => NativeWindow.HasDisplay;

    /// <summary>Whether keys go to the window; always so without one.</summary>
    public static bool HasFocus => window is null || window.HasFocus;

    /// <summary>Whether the window is minimized.</summary>
    public static bool IsHidden => window is { IsPutAway: true };

    /// <summary>Raised once before the window closes, by its button or by <see cref="AskToClose"/>.</summary>
    public static event Action? Closing;

    /// <summary>
    /// Raised after each frame of <see cref="Run"/> with the milliseconds that its update took, and the whole frame without the
    /// wait for the next one.
    /// </summary>
    public static event Action<double, double>? FrameMeasured;

    /// <summary>The driver's name for the graphics card; empty without a window.</summary>
    public static string GraphicsCard { get; private set; } = "";

    /// <summary>False if the processor draws.</summary>
    internal static bool HasGraphicsCard { get; private set; }

    /// <summary>Whether edges are smoothed by multisampling. It can be changed between two frames.</summary>
    public static bool HasSmoothEdges { get; set; }

    /// <summary>The highest number of frames in a second in <see cref="Run"/>.</summary>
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
    /// Opens the window; without a display its frames are still drawn. Edges are smooth unless `smoothEdges` is false or there is
    /// no graphics card.
    /// </summary>
    public static void Open(string title, int width = (int)Screen.LeastWidth, int height = (int)Screen.LeastHeight,
        bool smoothEdges = true)
    {
        if (IsOpen) throw new InvalidOperationException("There is a window already.");
        window = new NativeWindow(title, width, height);
        GraphicsCard = Gl.RendererName;
        HasGraphicsCard = !Array.Exists(DrawnByProcessor, n => GraphicsCard.Contains(n, StringComparison.OrdinalIgnoreCase));
        HasSmoothEdges = smoothEdges && HasGraphicsCard;
        mustClose = false;
        NativeWindow.KeepScreenAwake(KeepsScreenAwake);
        FollowSize();
        Renderer.Start();
    }

    /// <summary>Ends <see cref="Run"/> after the present frame.</summary>
    public static void AskToClose() => mustClose = true;

    /// <summary>
    /// Updates and draws frames until the window is closed, also by Ctrl+C or a signal; then saves the preferences.
    /// </summary>
    public static void Run()
    {
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, CloseInOrder);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, CloseInOrder);
        using var hangUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, CloseInOrder);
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
            var update = Stopwatch.GetElapsedTime(now).TotalMilliseconds;
            Draw();
            due += (long)(frameLength * Stopwatch.Frequency);
            var isLate = due < Stopwatch.GetTimestamp();
            // Without a graphics card, showing a picture waits for the other cores. Late frames use that time for the next one.
            if (!isLate || HasGraphicsCard) Show();
            FrameMeasured?.Invoke(update, Stopwatch.GetElapsedTime(now).TotalMilliseconds);
            // After a late frame, the next ones keep their normal distance.
            if (isLate) due = Stopwatch.GetTimestamp();
            else WaitUntil(due);
        }
        Close();
    }

    /// <summary>Runs a frame of a given length: updates the world, then draws and shows it.</summary>
    public static void ShowFrame(float seconds)
    {
        Step(seconds);
        Draw();
        Show();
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

    private static void CloseInOrder(PosixSignalContext signal)
    {
        // A second Ctrl+C ends a client that hangs.
        signal.Cancel = !mustClose || signal.Signal != PosixSignal.SIGINT;
        AskToClose();
    }

    private static void Step(float seconds)
    {
        if (window is null) throw new InvalidOperationException("There is no window to show a frame in.");
        Input.Listen(window);
        FollowSize();
        World.StepInParts(seconds);
    }

    /// <summary>
    /// Runs further updates without drawing while input is waiting: if drawing is slow, several clicks can arrive in a frame, and
    /// each needs an update of its own.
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
        Show();
        Renderer.DrawFrame();
        ToolGui.RunPass();
        if (ToolGui.Finished is { } tools) Renderer.DrawOverAll(tools);
        GpuTargets.ShowScreen();
        Handover.EndPart();
        Screenshot.SaveWanted();
        World.EndFrame();
        hasPicture = true;
    }

    /// <summary>Shows the picture that was drawn last, if the player hasn't seen it yet.</summary>
    private static void Show()
    {
        if (!hasPicture) return;
        window!.Show();
        Handover.PictureShown();
        hasPicture = false;
    }

    /// <summary>Sleeps most of the time and then polls the clock, since the system would wake up too late.</summary>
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
}
