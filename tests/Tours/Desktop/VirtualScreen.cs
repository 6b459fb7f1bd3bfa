/*
 * Runs an Xvfb server as a child process and moves its mouse and keys through xdotool. What
 * xdotool is not used for goes straight through Xlib: the message of a close button, and a thread
 * that holds back clicks as a window manager does. Programs join the screen through Name, which is
 * known once the constructor returns. Dispose stops the thread before it kills the server.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Tours.Desktop;

/// <summary>A screen of its own, with a mouse and keys that are moved from outside the program.</summary>
internal sealed class VirtualScreen : IDisposable
{
    /// <summary>Of Xlib's events, in machine words.</summary>
    private const int EventSize = 24;

    private readonly Process server;
    private Thread? manager;
    /// <summary>
    /// Written by Dispose and read by the manager's thread, hence volatile.
    /// </summary>
    private volatile bool isClosed;

    public VirtualScreen(int width = (int)Screen.LeastWidth, int height = (int)Screen.LeastHeight)
    {
        // With -displayfd 1 the server picks a free number itself and writes it to its output when
        // it is ready. So screens can run side by side, and ReadLine also serves as the wait for
        // the start.
        server = Process.Start(new ProcessStartInfo(
            "Xvfb", ["-displayfd", "1", "-screen", "0", $"{width}x{height}x24", "-nolisten", "tcp"])
        { RedirectStandardOutput = true, RedirectStandardError = true })!;
        // Reads the errors away, so that a full pipe cannot stall the server.
        server.BeginErrorReadLine();
        var number = server.StandardOutput.ReadLine() ?? throw new InvalidOperationException("There is no virtual screen.");
        Name = ":" + number;
    }

    /// <summary>The screen's name, for a program's variable `DISPLAY`.</summary>
    public string Name { get; }

    public void Dispose()
    {
        // The thread closes its connection before the server dies, because Xlib by default ends
        // the whole process when a connection breaks.
        isClosed = true;
        manager?.Join();
        server.Kill();
        server.WaitForExit();
        server.Dispose();
    }

    /// <summary>A few moves one after the other, such as "mousemove", "10", "20", "click", "1".</summary>
    public void Do(params string[] moves)
    {
        using var hand = Process.Start(new ProcessStartInfo("xdotool", moves) { Environment = { ["DISPLAY"] = Name } })!;
        hand.WaitForExit();
        Assert.Equal(0, hand.ExitCode);
    }

    public void Click((int X, int Y) place) => Do("mousemove", $"{place.X}", $"{place.Y}", "click", "1");

    public void Type(string text) => Do("type", "--delay", "20", text);

    /// <summary>Sends a program what the close button of its window sends.</summary>
    public void PressClose(string title)
    {
        const int clientMessage = 33;
        using var search = Process.Start(new ProcessStartInfo("xdotool", ["search", "--sync", "--name", $"^{title}$"])
        { Environment = { ["DISPLAY"] = Name }, RedirectStandardOutput = true })!;
        var window = nint.Parse(search.StandardOutput.ReadLine()!);
        var display = XOpenDisplay(Name);
        // Lays out an XClientMessageEvent in 64-bit words: type 0, display 3, window 4, message
        // type 5, format 6, first data word 7. Words 1 and 2 stay zero.
        var message = new nint[EventSize];
        (message[0], message[3], message[4], message[6]) = (clientMessage, display, window, 32);
        (message[5], message[7]) = (XInternAtom(display, "WM_PROTOCOLS", false), XInternAtom(display, "WM_DELETE_WINDOW", false));
        // With an empty mask the event goes to the client that created the window. XCloseDisplay
        // then sends what is still buffered.
        _ = XSendEvent(display, window, false, 0, message);
        _ = XCloseDisplay(display);
    }

    /// <summary>From now on, each click reaches the program a little later, as if a window manager had raised its window.</summary>
    public void AddManager()
    {
        manager = new Thread(PassOnClicks);
        manager.Start();
    }

    private void PassOnClicks()
    {
        const int left = 1, anyModifier = 1 << 15, pressMask = 1 << 2, halts = 0, goesOn = 1, replayPointer = 2;
        var display = XOpenDisplay(Name);
        // A press now freezes the pointer and comes here first. XAllowEvents with replayPointer
        // lets it go on to the window below.
        _ = XGrabButton(display, left, anyModifier, XDefaultRootWindow(display), false, pressMask, halts, goesOn, 0, 0);
        var told = new nint[EventSize];
        while (!isClosed)
        {
            // The nap makes the delay, and polling lets the loop notice isClosed, where XNextEvent
            // alone would block. XAllowEvents stays buffered until the next XPending, so a click
            // waits for one nap or two.
            Thread.Sleep(20);
            if (XPending(display) == 0) continue;
            _ = XNextEvent(display, told);
            _ = XAllowEvents(display, replayPointer, 0);
        }
        _ = XCloseDisplay(display);
    }

    [DllImport("libX11.so.6")]
    private static extern nint XOpenDisplay(string name);

    [DllImport("libX11.so.6")]
    private static extern nint XDefaultRootWindow(nint display);

    [DllImport("libX11.so.6")]
    private static extern int XGrabButton(nint display, uint button, uint modifiers, nint window, bool tellsOwner, uint mask,
        int pointerMode, int keyMode, nint onlyIn, nint cursor);

    [DllImport("libX11.so.6")]
    private static extern int XPending(nint display);

    [DllImport("libX11.so.6")]
    private static extern int XNextEvent(nint display, nint[] told);

    [DllImport("libX11.so.6")]
    private static extern int XAllowEvents(nint display, int mode, nint time);

    [DllImport("libX11.so.6")]
    private static extern int XCloseDisplay(nint display);

    [DllImport("libX11.so.6")]
    private static extern nint XInternAtom(nint display, string name, bool onlyIfExists);

    [DllImport("libX11.so.6")]
    private static extern int XSendEvent(nint display, nint window, bool propagates, nint mask, nint[] message);
}
