/// <summary>Data and functions of the device. The defaults are for a device that can't answer.</summary>
public interface INativeFunction
{
    string GetSystemAvaialbeMemorySize() => "";

    string GetRomTotalSize() => "";

    string GetRomAvailableSize() => "";

    /// <summary>Not 0 if memory is low.</summary>
    int IsLowMemory() => 0;

    string GetSDTotalSize() => "";

    string GetSDAvailableSize() => "";

    /// <summary>Restarts the program after some milliseconds.</summary>
    void Restart(int delay) { }

    /// <summary>From 0 to 255.</summary>
    void SetScreenBrightness(int value) { }

    /// <summary>From 0 to 1.</summary>
    float GetScreenBrightness() => 0;

    string GetNetworkTypeStr() => "";

    int GetWifiLevel() => 0;

    /// <summary>From 0 to 1.</summary>
    float GetBatteryLevel() => 0;

    string GetPushDeviceToken() => "";

    string GetCarrierName() => "";

    string GetBasebandVersion() => "";

    string GetMacAddress() => "";

    string GetUdid() => Device.Id;

    bool isWXAppInstalled() => true;

    bool isWXAppSupportApi() => true;

    void ShareWX(string url, int shareType) { }

    void ShareQQ(string url) { }

    int qqSendResult() => 0;
}
