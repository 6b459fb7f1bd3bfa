/// <summary>Starts the channel's service through the platform's activity.</summary>
[ForScripts]
public sealed class PlatformSDKInit : IPlatformSDKInit
{
    /// <summary>Without an activity, the game continues without the channel.</summary>
    public void InitSDK(string initCallback, string loginCallBack, string payCallback, string shareCallback)
    {
        if (PluginTool.Instance.activity is { } activity)
        {
            try
            {
                activity.Call("doInit", initCallback, loginCallBack, payCallback, shareCallback);
                return;
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception);
            }
        }
        SDKInitCallBack.GetInstance()?.Report(isStarted: true);
    }
}
