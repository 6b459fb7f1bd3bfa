/*
 * Starts the program on the present desktop, finds its window through Xlib by the title, and sends
 * it the message of a close button. The test passes if the program then ends by itself with code
 * 0. FindWindow and PressClose share the connection that the test opens and closes.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Tours;

/// <summary>The program as a desktop treats it.</summary>
public class DesktopTours
{
    private const int ClientMessage = 33;
    private const int EventSize = 24;

    [Fact]
    public void The_close_button_ends_the_program()
    {
        using var program = Process.Start("dotnet", [typeof(DesktopTours).Assembly.Location, "space"]);
        // Null stands for the screen named by the variable DISPLAY, which the started program
        // inherits as well.
        var display = XOpenDisplay(null);
        try
        {
            nint window = 0;
            Assert.True(SpinWait.SpinUntil(() => (window = FindWindow(display, XDefaultRootWindow(display), "space")) != 0, 30_000));
            // By then it shows frames.
            Thread.Sleep(1000);
            PressClose(display, window);
            Assert.True(program.WaitForExit(10_000));
            Assert.Equal(0, program.ExitCode);
        }
        finally
        {
            // Stands in the finally block, so a failed assertion does not leave the program
            // running.
            program.Kill();
            _ = XCloseDisplay(display);
        }
    }

    private static nint FindWindow(nint display, nint parent, string title)
    {
        // Searches depth first: the window itself, then its children. XFetchName returns 0 for a
        // window without a name, and 0 as the result means that nothing below bears the title.
        if (XFetchName(display, parent, out var name) != 0 && Marshal.PtrToStringUTF8(name) == title) return parent;
        if (XQueryTree(display, parent, out _, out _, out var children, out var count) == 0) return 0;
        for (var i = 0; i < count; i++)
            if (FindWindow(display, Marshal.ReadIntPtr(children, i * nint.Size), title) is var found and not 0) return found;
        return 0;
    }

    private static void PressClose(nint display, nint window)
    {
        // The words follow XClientMessageEvent on a 64-bit system: type, two left at zero,
        // display, window, message type, format, and then the data.
        var message = new nint[EventSize];
        (message[0], message[3], message[4], message[6]) = (ClientMessage, display, window, 32);
        (message[5], message[7]) = (XInternAtom(display, "WM_PROTOCOLS", false), XInternAtom(display, "WM_DELETE_WINDOW", false));
        _ = XSendEvent(display, window, false, 0, message);
        // Sends the buffered event at once; the connection stays open while the test waits for the
        // end.
        _ = XSync(display, false);
    }

    [DllImport("libX11.so.6")]
    private static extern nint XOpenDisplay(string? name);

    [DllImport("libX11.so.6")]
    private static extern int XCloseDisplay(nint display);

    [DllImport("libX11.so.6")]
    private static extern nint XDefaultRootWindow(nint display);

    [DllImport("libX11.so.6")]
    private static extern int XFetchName(nint display, nint window, out nint name);

    [DllImport("libX11.so.6")]
    private static extern int XQueryTree(nint display, nint window, out nint root, out nint parent, out nint children, out int count);

    [DllImport("libX11.so.6")]
    private static extern nint XInternAtom(nint display, string name, bool onlyIfExists);

    [DllImport("libX11.so.6")]
    private static extern int XSendEvent(nint display, nint window, bool propagates, nint mask, nint[] message);

    [DllImport("libX11.so.6")]
    private static extern int XSync(nint display, bool discards);
}
