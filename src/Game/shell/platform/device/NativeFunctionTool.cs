/// <summary>Functions of the device for scripts and core.</summary>
[ForScripts]
public sealed partial class NativeFunctionTool : SingletonComponent<NativeFunctionTool>
{
    private INativeFunction device = null!;

    public string GetSystemAvaialbeMemorySize() => device.GetSystemAvaialbeMemorySize();

    public string GetRomTotalSize() => device.GetRomTotalSize();

    public string GetRomAvailableSize() => device.GetRomAvailableSize();

    /// <summary>Not 0 if memory is low.</summary>
    public int IsLowMemory() => device.IsLowMemory();

    public string GetSDTotalSize() => device.GetSDTotalSize();

    public string GetSDAvailableSize() => device.GetSDAvailableSize();

    /// <summary>Restarts the program after some milliseconds.</summary>
    public void Restart(int delay) => device.Restart(delay);

    /// <summary>From 0 to 255.</summary>
    public void SetScreenBrightness(int value) => device.SetScreenBrightness(value);

    /// <summary>From 0 to 1.</summary>
    public float GetScreenBrightness() => device.GetScreenBrightness();

    [NotForScripts]
    public string GetNetworkTypeStr() => device.GetNetworkTypeStr();

    /// <summary>1 for a local network, 2 to 4 for the generation of a mobile network, otherwise 0.</summary>
    public int GetNetworkType() => GetNetworkTypeStr() switch
    {
        "WIFI" => 1,
        "2G" => 2,
        "3G" => 3,
        "4G" => 4,
        _ => 0,
    };

    public int GetWifiLevel() => device.GetWifiLevel();

    /// <summary>From 0 to 1.</summary>
    public float GetBatteryLevel() => device.GetBatteryLevel();

    public string GetPushDeviceToken() => device.GetPushDeviceToken();

    public string GetCarrierName() => device.GetCarrierName();

    public string GetBasebandVersion() => device.GetBasebandVersion();

    public string GetMacAddress() => device.GetMacAddress();

    public string GetUdid() => device.GetUdid();

    public bool isWXAppInstalled() => device.isWXAppInstalled();

    public bool isWXAppSupportApi() => device.isWXAppSupportApi();

    public int qqSendResult() => device.qqSendResult();

    public void ShareWX(string url, int shareType)
    {
        Log("ShareWXURL " + url);
        Log("ShareWXType " + shareType);
        device.ShareWX(url, shareType);
    }

    public void ShareQQ(string url)
    {
        Log("ShareQQURL " + url);
        device.ShareQQ(url);
    }

    /// <summary>Only logs, since the machines that this client runs on can't vibrate.</summary>
    public void Vibrate() => Log("你的手机正在震动XXOO……");

    public void copyToClipboard(string txt) => Input.Clipboard = txt;

    protected override void OnCreate()
    {
        base.OnCreate();
        device = new AndroidNativeFunction();
    }

    private static void Log(string text) => GameLogManager.Instance.Log(GameLogDefine.Default, text);
}
