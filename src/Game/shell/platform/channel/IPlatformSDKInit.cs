/// <summary>Starts the channel's service.</summary>
public interface IPlatformSDKInit
{
    /// <summary>Each text names the method that receives one kind of answers.</summary>
    void InitSDK(string initCallback, string loginCallBack, string payCallback, string shareCallback);
}
