using JsonObject = System.Text.Json.Nodes.JsonObject;

/// <summary>Stores the channel's code as soon as its service has started.</summary>
public sealed class PlatformSDKInitCB : IPlatformSDKInitCB
{
    public void initCallback(JsonObject json)
    {
        if (Platform.Channel is { } channel) SDK.Instance.channel = channel.ChannelCode;
    }
}
