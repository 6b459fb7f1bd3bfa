/*
 * Builds the command that runs this program for one bench; under the dotnet host the assembly's
 * path must come before the bench's name.
 */
using System.Diagnostics;

namespace Bench;

/// <summary>Starts this program again for a single bench.</summary>
internal static class OwnProcess
{
    public static ProcessStartInfo Of(string bench)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!);
        if (Path.GetFileNameWithoutExtension(Environment.ProcessPath) == "dotnet")
            start.ArgumentList.Add(typeof(OwnProcess).Assembly.Location);
        start.ArgumentList.Add(bench);
        return start;
    }
}
