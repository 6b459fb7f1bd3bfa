using System.Globalization;
using GameBase.LogExt;
using GameUpdate;

/// <summary>Data of the device that the login sends to the server.</summary>
[ForScripts(Only = "PhoneType GraphicsDeviceName IsLowDevice RatioProduct")]
public static class MachineInfo
{
    private static int affiliate = -1;

    public static int Source => 1;

    /// <summary>The network type at the first login.</summary>
    public static int Affiliate => affiliate >= 0 ? affiliate : affiliate = NativeFunctionTool.Instance.GetNetworkType();

    public static string Creative => SDK.loginPlatform ? SDK.Instance.channelStr : "";

    public static string PhoneType => Device.Model;

    public static string PhoneVersion => Device.SystemName;

    /// <summary>The screen's size in pixels when it was first read.</summary>
    public static string Ratio =>
        field ??= string.Create(CultureInfo.InvariantCulture, $"{Screen.PixelWidth}*{Screen.PixelHeight}");

    public static string Service => NativeFunctionTool.Instance.GetCarrierName();

    public static string Udid => NativeFunctionTool.Instance.GetUdid();

    public static string MacAddr => NativeFunctionTool.Instance.GetMacAddress();

    public static string ClientVersion => VersionManager.curVersion.ToString();

    public static string SdkVersion => SDKHandler.Instance.GetSdkVersion();

    public static string Cpu => Device.Processor;

    public static string TotalMem => string.Create(CultureInfo.InvariantCulture, $"{Device.MemoryMegabytes}MB");

    public static string FreeMem => NativeFunctionTool.Instance.GetSystemAvaialbeMemorySize();

    public static int MemEnough => NativeFunctionTool.Instance.IsLowMemory();

    public static string StorageTotal => NativeFunctionTool.Instance.GetRomTotalSize();

    public static string StorageTotalFree => NativeFunctionTool.Instance.GetRomAvailableSize();

    public static string SdStorageTotal => NativeFunctionTool.Instance.GetSDTotalSize();

    public static string SdStorageTotalFree => NativeFunctionTool.Instance.GetSDAvailableSize();

    public static string BaseBand => NativeFunctionTool.Instance.GetBasebandVersion();

    public static string GraphicsDeviceName
    {
        get
        {
            Log.Debug($"GraphicsDeviceName：{GameWindow.GraphicsCard}");
            return GameWindow.GraphicsCard;
        }
    }

    /// <summary>Always false: every machine that can show this window is faster than the devices meant here.</summary>
    public static bool IsLowDevice => false;

    /// <summary>The number of pixels on the screen.</summary>
    public static int RatioProduct => Screen.PixelWidth * Screen.PixelHeight;
}
