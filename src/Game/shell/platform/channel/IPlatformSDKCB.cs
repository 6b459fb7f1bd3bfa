/*
 * Declares a handler for each kind of answer, given as parsed JSON with a resultCode.
 */
using JsonObject = System.Text.Json.Nodes.JsonObject;

/// <summary>Handles the channel's answers.</summary>
public interface IPlatformSDKCB
{
    void loginCallback(JsonObject json);

    void exitCallback(JsonObject json);

    void payCallback(JsonObject json);

    void shareCallback(JsonObject json);
}
