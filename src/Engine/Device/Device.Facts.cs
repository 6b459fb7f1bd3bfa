using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Data of the machine.</summary>
public static partial class Device
{
    private const string IdKey = "DeviceId";

    /// <summary>
    /// A random text that is created at the first run and then stays the same. It contains no data of the machine or its owner.
    /// </summary>
    public static string Id
    {
        get
        {
            if (Preferences.GetText(IdKey) is { Length: > 0 } known) return known;
            var fresh = Guid.NewGuid().ToString("N");
            Preferences.Set(IdKey, fresh);
            Preferences.Save();
            return fresh;
        }
    }

    public static string Model => field ??= ReadLine("/sys/class/dmi/id/product_name", "") ?? "PC";

    public static string SystemName => RuntimeInformation.OSDescription;

    public static string Processor =>
        field ??= ReadLine("/proc/cpuinfo", "model name") ?? RuntimeInformation.ProcessArchitecture.ToString();

    public static int MemoryMegabytes => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// <summary>The text after the colon, if any, in the first line with this beginning.</summary>
    private static string? ReadLine(string path, string beginning)
    {
        try
        {
            var line = File.ReadLines(path).FirstOrDefault(line => line.StartsWith(beginning, StringComparison.Ordinal));
            return line?[(line.IndexOf(':') + 1)..].Trim() is { Length: > 0 } value ? value : null;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}
