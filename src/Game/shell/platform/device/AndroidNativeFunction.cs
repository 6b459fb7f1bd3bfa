/*
 * Answers questions about the device by passing an operation's name to PluginTool: Ask for values,
 * Tell for commands. NativeFunctionTool creates the instance and forwards its own methods to it.
 * Functions not implemented here, such as GetUdid and ShareWX, keep the defaults of
 * INativeFunction and can be called only through that interface.
 */
using System.Globalization;

/// <summary>Calls the platform's activity, whose operations have the same names.</summary>
public sealed class AndroidNativeFunction : INativeFunction
{
    public string GetSystemAvaialbeMemorySize() => PluginTool.Ask("GetSystemAvaialbeMemorySize", "");

    public string GetRomTotalSize() => PluginTool.Ask("GetRomTotalSize", "");

    public string GetRomAvailableSize() => PluginTool.Ask("GetRomAvailableSize", "");

    public int IsLowMemory() => PluginTool.Ask("IsLowMemory", 0);

    public string GetSDTotalSize() => PluginTool.Ask("GetSDTotalSize", "");

    public string GetSDAvailableSize() => PluginTool.Ask("GetSDAvailableSize", "");

    /// <summary>
    /// The delay in milliseconds travels as text, formatted independently of the machine's culture.
    /// </summary>
    public void Restart(int delay) => PluginTool.Tell("Restart", delay.ToString(CultureInfo.InvariantCulture));

    public void SetScreenBrightness(int value) => PluginTool.Tell("setCurWindowBrightness", value);

    public float GetScreenBrightness() => PluginTool.Ask("getCurWindowBrightness", 0f);

    public string GetNetworkTypeStr() => PluginTool.Ask("GetNetworkType", "");

    public int GetWifiLevel() => PluginTool.Ask("GetWifiLevel", 0);

    /// <summary>
    /// The activity's whole number is a percentage: 85 becomes 0.85. Dividing by the integer 100
    /// would give 0 for everything below full.
    /// </summary>
    public float GetBatteryLevel() => PluginTool.Ask("GetBatteryInfo", 0) / 100f;

    public string GetPushDeviceToken() => PluginTool.Ask("GetDeviceToken", "");

    /// <summary>
    /// The fallback 0 and unknown codes end in the last case.
    /// </summary>
    public string GetCarrierName() => PluginTool.Ask("GetSimOperatorInfo", 0) switch
    {
        1 => "联通",
        2 => "移动",
        3 => "电信",
        _ => "无",
    };

    public string GetBasebandVersion() => PluginTool.Ask("GetBasebandVersion", "");

    public string GetMacAddress() => PluginTool.Ask("GetMacAddress", "");
}
