/// <summary>
/// Receives the channel's answers about accounts, payments and sharing. The texts contain secrets and are never logged.
/// </summary>
public sealed partial class SDKCallBack : SingletonComponent<SDKCallBack>
{
    private readonly PlatformSDKCB answers = new();

    [TextOperation]
    public void loginCallback(string text)
    {
        var answer = ChannelJson.Parse(text);
        var code = ChannelJson.CodeOf(answer);
        answers.loginCallback(answer);
        SDK.isLogin = code == SDK.Type_Login_Success;
        if (SDK.isLogin)
        {
            CoreDispatcher.DispatchToLua(CoreEvent.C2L_SDK_LOGIN_SUCCESS);
            return;
        }
        SDK.Instance.uid = null;
        // A logout at the channel ends the game's session, too.
        if (code != SDK.Type_Login_Fail) LoginControl.GetInstance()?.ResetLogin(null);
    }

    [TextOperation]
    public void payCallback(string text) => answers.payCallback(ChannelJson.Parse(text));

    [TextOperation]
    public void exitCallback(string text) => answers.exitCallback(ChannelJson.Parse(text));

    [TextOperation]
    public void shareCallback(string text) => answers.shareCallback(ChannelJson.Parse(text));

    [TextOperation]
    public void sendBIDataCallback(string text) => SDK.Log("sendBIDataCallback " + text);
}
