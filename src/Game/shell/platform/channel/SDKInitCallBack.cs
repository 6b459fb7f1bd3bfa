/// <summary>Hears whether the channel's service has started, and tells the start-up.</summary>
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

    /// <summary>Activity and channel both report the start, in any order: only the first success counts, and nothing after it.</summary>
    internal void Report(bool isStarted)
    {
        if (hasStarted) return;
        hasStarted = isStarted;
        InitSdkCallBack?.Invoke(isStarted);
    }
}
