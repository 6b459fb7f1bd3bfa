using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Starts the program again, as it was started, once it has ended.</summary>
public static partial class Relaunch
{
    private static bool isAsked;

    /// <summary>Closes the window first.</summary>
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
            // In place of this process, so a shell that waits for the program goes on waiting.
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
