using JsonObject = System.Text.Json.Nodes.JsonObject;

/// <summary>Handles the channel's answer to its start.</summary>
public interface IPlatformSDKInitCB
{
    void initCallback(JsonObject json);
}
