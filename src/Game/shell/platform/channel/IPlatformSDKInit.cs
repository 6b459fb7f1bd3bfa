/// <summary>Starts the channel's service.</summary>
public interface IPlatformSDKInit
{
    /// <summary>Each text names the operation that hears the answers of its kind.</summary>
    void InitSDK(string initCallback, string loginCallBack, string payCallback, string shareCallback);
}
