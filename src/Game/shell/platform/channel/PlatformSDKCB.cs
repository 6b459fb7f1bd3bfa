using JsonObject = System.Text.Json.Nodes.JsonObject;

/// <summary>Handles the channel's answers.</summary>
public sealed class PlatformSDKCB : IPlatformSDKCB
{
    /// <summary>Only a successful login has an account.</summary>
    public void loginCallback(JsonObject json)
    {
        if (ChannelJson.CodeOf(json) != SDK.Type_Login_Success) return;
        var data = json["data"] as JsonObject ?? throw new FormatException("A login without data.");
        var sdk = SDK.Instance;
        (sdk.uid, sdk.accessToken, sdk.channel, sdk.productId, sdk.channelUid) = (
            ChannelJson.Text(data, "uid"), ChannelJson.Text(data, "accessToken"), ChannelJson.Text(data, "channel"),
            ChannelJson.Text(data, "productId"), ChannelJson.Text(data, "channelUid"));
    }

    /// <summary>Ends the game if the channel has asked the player already; otherwise asks first.</summary>
    public void exitCallback(JsonObject json)
    {
        var handler = SDKHandler.Instance;
        if (ChannelJson.CodeOf(json) == SDK.Type_Exit_Channel)
        {
            handler.ReleaseResource();
            return;
        }
        ExitQuestion.Ask(() =>
        {
            handler.ReleaseResource();
            GameWindow.AskToClose();
        });
    }

    /// <summary>Only logs the result, since the game server delivers what was bought.</summary>
    public void payCallback(JsonObject json) =>
        SDK.Log(ChannelJson.CodeOf(json) == SDK.Type_Pay_Success ? "Pay success" : "Pay failed");

    public void shareCallback(JsonObject json)
    {
        if (ChannelJson.CodeOf(json) == SDK.Type_Share_Success) CoreDispatcher.DispatchToLua(CoreEvent.C2L_SDK_SHARE_SUCCESS);
        else SDK.Log("Share failed");
    }
}
