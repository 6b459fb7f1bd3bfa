using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Restarts the program with the same arguments after its end.</summary>
public static partial class Relaunch
{
    private static bool isAsked;

    /// <summary>Closes the window, after which the program restarts.</summary>
    public static void Ask()
    {
        if (!isAsked) AppDomain.CurrentDomain.ProcessExit += static (_, _) => StartAgain();
        isAsked = true;
        GameWindow.AskToClose();
    }

    private static void StartAgain()
    {
        if (OperatingSystem.IsLinux())
        {
            // Replaces this process, so that a shell which waits for the program continues to wait.
            string?[] arguments = [.. File.ReadAllText("/proc/self/cmdline")[..^1].Split('\0'), null];
            _ = Replace("/proc/self/exe", arguments);
        }
        else if (Environment.ProcessPath is { } path)
        {
            Process.Start(path, Environment.GetCommandLineArgs()[1..])?.Dispose();
        }
    }

    [LibraryImport("libc", EntryPoint = "execv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int Replace(string path, string?[] arguments);
}
