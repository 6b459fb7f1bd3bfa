using System.Text.Json.Nodes;

/// <summary>Takes over what the channel's service says when it has started.</summary>
public interface IPlatformSDKInitCB
{
    void initCallback(JsonObject json);
}
