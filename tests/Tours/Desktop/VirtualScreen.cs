using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Tours.Desktop;

/// <summary>A screen of its own, with a mouse and keys that are moved from outside the program.</summary>
internal sealed class VirtualScreen : IDisposable
{
    private readonly Process server;

    public VirtualScreen(int width = (int)Screen.LeastWidth, int height = (int)Screen.LeastHeight)
    {
        server = Process.Start(new ProcessStartInfo(
            "Xvfb", ["-displayfd", "1", "-screen", "0", $"{width}x{height}x24", "-nolisten", "tcp"])
        { RedirectStandardOutput = true, RedirectStandardError = true })!;
        server.BeginErrorReadLine();
        var number = server.StandardOutput.ReadLine() ?? throw new InvalidOperationException("There is no virtual screen.");
        Name = ":" + number;
    }

    /// <summary>The screen's name, for a program's variable `DISPLAY`.</summary>
    public string Name { get; }

    public void Dispose()
    {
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
        const int clientMessage = 33, eventSize = 24;
        using var search = Process.Start(new ProcessStartInfo("xdotool", ["search", "--sync", "--name", $"^{title}$"])
        { Environment = { ["DISPLAY"] = Name }, RedirectStandardOutput = true })!;
        var window = nint.Parse(search.StandardOutput.ReadLine()!);
        var display = XOpenDisplay(Name);
        var message = new nint[eventSize];
        (message[0], message[3], message[4], message[6]) = (clientMessage, display, window, 32);
        (message[5], message[7]) = (XInternAtom(display, "WM_PROTOCOLS", false), XInternAtom(display, "WM_DELETE_WINDOW", false));
        _ = XSendEvent(display, window, false, 0, message);
        _ = XCloseDisplay(display);
    }

    [DllImport("libX11.so.6")]
    private static extern nint XOpenDisplay(string name);

    [DllImport("libX11.so.6")]
    private static extern int XCloseDisplay(nint display);

    [DllImport("libX11.so.6")]
    private static extern nint XInternAtom(nint display, string name, bool onlyIfExists);

    [DllImport("libX11.so.6")]
    private static extern int XSendEvent(nint display, nint window, bool propagates, nint mask, nint[] message);
}
