using System.ComponentModel;
using System.Diagnostics;
using System.Net.NetworkInformation;
using static SDL.SDL3;

namespace Engine;

/// <summary>What the machine can tell and do beside the window. Tests put answers of their own in its place.</summary>
public static partial class Device
{
    public static Func<NetworkKind>? NetworkSource { get; set; }

    public static Func<int?>? BatterySource { get; set; }

    public static Action<string>? FileOpener { get; set; }

    /// <summary>
    /// The best network there is. The machine's own one counts, so that a player without any other reaches servers beside the
    /// client.
    /// </summary>
    public static NetworkKind Network => NetworkSource?.Invoke() ?? NetworkInterface.GetAllNetworkInterfaces()
        .Where(static network => network.OperationalStatus != OperationalStatus.Down)
        .Select(static network => network.NetworkInterfaceType is NetworkInterfaceType.Ppp or NetworkInterfaceType.Wwanpp
            or NetworkInterfaceType.Wwanpp2 ? NetworkKind.Carrier : NetworkKind.Local)
        .DefaultIfEmpty(NetworkKind.None).Max();

    /// <summary>How full the battery is; null on a machine without one.</summary>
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

    /// <summary>Opens a file with the program that the system has for it.</summary>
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
