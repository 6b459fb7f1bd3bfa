using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text.Json;

namespace Pack.Bundles;

/// <summary>
/// Further processes of this program that make files side by side. Threads could not, since the engine belongs to one.
/// </summary>
internal static class Helpers
{
    /// <summary>The third argument of a process that helps.</summary>
    public const string Argument = "--help-another";

    /// <summary>More would only wait for the movie, which takes longest and uses several processors itself.</summary>
    private static readonly int Count = Environment.ProcessorCount switch { < 4 => 0, < 8 => 2, _ => 4 };

    /// <summary>What the helpers made, by the files' keys. Files with a fault are missing.</summary>
    public static IReadOnlyDictionary<string, PackedBundle> Make(string content, string package, IEnumerable<string> keys)
    {
        var (waiting, made) = (new ConcurrentQueue<string>(keys), new ConcurrentDictionary<string, PackedBundle>());
        Task.WaitAll([.. Enumerable.Range(0, Count).Select(_ => Task.Run(LeadOne))]);
        return made;

        void LeadOne()
        {
            string[] command = [typeof(Helpers).Assembly.Location, content, package, Argument];
            using var helper = Process.Start(
                new ProcessStartInfo("dotnet", command) { RedirectStandardInput = true, RedirectStandardOutput = true })!;
            try
            {
                while (waiting.TryDequeue(out var key))
                {
                    helper.StandardInput.WriteLine(key);
                    if (helper.StandardOutput.ReadLine() is not { } answer) return;
                    if (JsonSerializer.Deserialize<PackedBundle>(answer) is { } file) made[key] = file;
                }
                // Without further keys the helper ends.
                helper.StandardInput.Close();
            }
            catch (Exception exception) when (exception is IOException or JsonException)
            {
                // The helper was ended from outside, perhaps in the middle of an answer.
            }
        }
    }

    /// <summary>Reads keys, makes their files, and answers each key with its file, or with null if that has a fault.</summary>
    public static void Serve(Func<string, PackedBundle?> make)
    {
        using var keys = new BlockingCollection<string>();
        Task.Run(() =>
        {
            while (Console.ReadLine() is { } key) keys.Add(key);
            // The other process has no further keys, or was ended: then the file in work is of no use.
            Environment.Exit(0);
        });
        foreach (var key in keys.GetConsumingEnumerable()) Console.WriteLine(JsonSerializer.Serialize(make(key)));
    }
}
