/*
 * Starts the sample server as a separate process, waits until it reports that it is ready, sends
 * it SIGTERM and requires it to exit within five seconds.
 */
using System.Diagnostics;

namespace Game.Tests.Net;

public sealed class ServerProcessTests
{
    [Fact]
    public void The_server_ends_at_a_termination_signal()
    {
        var start = new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "SampleServer.dll")])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
        };
        using var server = Process.Start(start)!;
        try
        {
            // Blocks until the server has started; an earlier signal could end the process before
            // its own handling is in place.
            Assert.StartsWith("ready", server.StandardOutput.ReadLine());
            // The shell can do it by itself; a small system has no such program.
            Process.Start("sh", ["-c", $"kill -TERM {server.Id}"]).WaitForExit();
            Assert.True(server.WaitForExit(5000));
        }
        finally
        {
            // Has no effect on a process that has exited, and leaves none running if an assertion
            // failed.
            server.Kill();
        }
    }
}
