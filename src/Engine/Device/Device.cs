using System.ComponentModel;
using System.Diagnostics;
using System.Net.NetworkInformation;
using static SDL.SDL3;

namespace Engine;

/// <summary>Data and functions of the machine apart from the window. Tests replace them.</summary>
public static partial class Device
{
    public static Func<NetworkKind>? NetworkSource { get; set; }

    public static Func<int?>? BatterySource { get; set; }

    public static Action<string>? FileOpener { get; set; }

    /// <summary>
    /// The best available network. The machine's loopback network counts, so that a player without another one can reach servers
    /// on the same machine.
    /// </summary>
    public static NetworkKind Network => NetworkSource?.Invoke() ?? NetworkInterface.GetAllNetworkInterfaces()
        .Where(static network => network.OperationalStatus != OperationalStatus.Down)
        .Select(static network => network.NetworkInterfaceType is NetworkInterfaceType.Ppp or NetworkInterfaceType.Wwanpp
            or NetworkInterfaceType.Wwanpp2 ? NetworkKind.Carrier : NetworkKind.Local)
        .DefaultIfEmpty(NetworkKind.None).Max();

    /// <summary>The battery's charge in percent; null without a battery.</summary>
    public static unsafe int? BatteryPercent
    {
        get
        {
            if (BatterySource is not null) return BatterySource();
            int percent;
            SDL_GetPowerInfo(null, &percent);
            return percent >= 0 ? percent : null;
        }
    }

    /// <summary>Opens a file with the system's program for its type.</summary>
    public static void OpenFile(string path)
    {
        if (FileOpener is not null)
        {
            FileOpener(path);
            return;
        }
        try
        {
            Process.Start(new ProcessStartInfo(path) { UseShellExecute = true })?.Dispose();
        }
        catch (Win32Exception exception)
        {
            EngineLog.Error($"Nothing here opens {Path.GetFileName(path)}: {exception.Message}");
        }
    }
}
