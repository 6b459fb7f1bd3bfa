/// <summary>Receives whether the channel's service has started, and tells the start-up.</summary>
public sealed partial class SDKInitCallBack : SingletonComponent<SDKInitCallBack>
{
    private readonly PlatformSDKInitCB answers = new();
    private bool hasStarted;

    public Action<bool>? InitSdkCallBack { get; set; }

    [TextOperation]
    public void initCallback(string text)
    {
        var answer = ChannelJson.Parse(text);
        var isStarted = ChannelJson.CodeOf(answer) == SDK.Type_Init_Success;
        if (isStarted)
        {
            SDK.loginPlatform = SDK.isInitSucc = true;
            answers.initCallback(answer);
        }
        Report(isStarted);
    }

    /// <summary>
    /// Both the activity and the channel report the start, in any order. Everything after the first success is ignored.
    /// </summary>
    internal void Report(bool isStarted)
    {
        if (hasStarted) return;
        hasStarted = isStarted;
        InitSdkCallBack?.Invoke(isStarted);
    }
}
