/// <summary>
/// Requests of the scripts to the channel. They do nothing until its service has started and the player has logged in there.
/// </summary>
[ForScripts]
public sealed class SDKHandler : Singleton<SDKHandler>
{
    private readonly PlatformSDK platform = new();
    private readonly PlatformSDKExt more = new();

    /// <summary>
    /// Replaces SDK.agentId's default of 1, which the field keeps until this handler is first
    /// created.
    /// </summary>
    public SDKHandler() => SDK.Instance.agentId = PlatformSDK.AgentId;

    public void LoginSDK(string customParams)
    {
        // Checks loginPlatform rather than isLogin, because this request is what leads to a login.
        // SDKInitCallBack.initCallback sets the flag after a successful start; earlier calls are
        // dropped, not queued.
        if (!SDK.loginPlatform) return;
        GameLogManager.Instance.Log(GameLogDefine.Default, "SDKHandler LoginSDK");
        platform.LoginSDK(customParams);
    }

    public void LogoutSDK(string customParams)
    {
        // With a channel login, the channel is asked, and SDKCallBack.loginCallback resets the
        // game's login when an answer such as Type_Logout arrives. Without one, there is no
        // channel session to end, so the game returns to its login directly.
        if (SDK.isLogin) platform.LogoutSDK(customParams);
        else LoginManager.Instance.ReturnLogin();
    }

    public void ExitSDK(string callbackMethod)
    {
        if (SDK.loginPlatform) platform.ExitSDK(callbackMethod);
    }

    public void Pay(string payInfo)
    {
        // A started channel isn't enough: isLogin follows the last answer to loginCallback, so a
        // failed login also blocks payments.
        if (SDK.isLogin) platform.Pay(payInfo);
    }

    public void Share(string customParams)
    {
        if (SDK.isLogin) platform.Share(customParams);
    }

    public void SetUserExtInfo(string userExtData)
    {
        if (SDK.loginPlatform) more.SetUserExtInfo(userExtData);
    }

    public void ShowTip(string info)
    {
        if (SDK.loginPlatform) more.ShowTip(info);
    }

    /// <summary>
    /// Empty rather than null without a channel, since MachineInfo.SdkVersion passes it on as a
    /// non-null string.
    /// </summary>
    public string GetSdkVersion() => SDK.loginPlatform ? more.GetSdkVersion() : "";

    public string? GetManifestData(string name) => SDK.loginPlatform ? more.GetManifestData(name) : null;

    public bool IsVPlusOpen() => more.IsVPlusOpen();

    public bool isQQhulianOpen() => more.isQQhulianOpen();

    public void InvokeVPlusFunction()
    {
        if (SDK.loginPlatform) more.InvokeVPlusFunction();
    }

    public void invokeQQPayFunction(string vipType, string openMonth, string aid)
    {
        if (SDK.loginPlatform) more.invokeQQPayFunction(vipType, openMonth, aid);
    }

    public void shareQQ(string funcCode, string img)
    {
        if (SDK.loginPlatform) more.shareQQ(funcCode, img);
    }

    public bool isSpecialFunctionOpen(int functionCode, string channel) =>
        SDK.loginPlatform && more.isSpecialFunctionOpen(functionCode, channel);

    /// <summary>
    /// Unlike isSpecialFunctionOpen, this doesn't look at loginPlatform, so the call reaches
    /// PlatformSDKExt in every state.
    /// </summary>
    public void invokeSpecialFunction(int functionCode, string channel) => more.invokeSpecialFunction(functionCode, channel);

    public void InvokeCommonFunction(int functionCode, string args) => more.InvokeCommonFunction(functionCode, args);

    public void SendBIData(string callbackMethod, string metric, string jsonString) =>
        more.SendBIData(callbackMethod, metric, jsonString);

    /// <summary>Lets the channel end the game.</summary>
    public void ReleaseResource() => more.releaseResource();
}
