using JsonObject = System.Text.Json.Nodes.JsonObject;

/// <summary>Takes over what the channel's service says when it has started.</summary>
public interface IPlatformSDKInitCB
{
    void initCallback(JsonObject json);
}
