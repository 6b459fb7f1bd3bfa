/*
 * Turns the scripts' role data into reports for the channel, and passes its numbered functions,
 * configuration values and version through. Every call looks up Platform.Channel anew; without
 * one, queries return a neutral value and commands do nothing. Role data is read leniently, unlike
 * in PlatformSDK.Pay, where missing required values throw.
 */
using System.Text.Json;
using JsonObject = System.Text.Json.Nodes.JsonObject;

/// <summary>Reports about roles, and the functions that the channel offers by number.</summary>
public sealed class PlatformSDKExt : IPlatformSDKExt
{
    public override void ShowTip(string tip) => SDK.Log("ShowTip " + tip);

    public override void SetUserExtInfo(string userExtData)
    {
        JsonObject json;
        // Broken JSON throws a JsonException, and valid JSON that is no object, such as [1], a
        // FormatException. Either is logged and the report dropped, so the caller doesn't notice.
        try
        {
            json = ChannelJson.Parse(userExtData);
        }
        catch (Exception exception) when (exception is JsonException or FormatException)
        {
            GameLogManager.Instance.LogError(GameLogDefine.Default, $"{SDK.LOG_TAG} SetUserExtInfo: {exception.Message}");
            return;
        }
        // The action may be a number or a text, so 3 and "3" both report a new role. A missing or
        // unreadable action becomes 0 and, like every number except 1 and 3, counts as an update.
        var report = ChannelJson.AnyInt(json, SDK.ACTION, 0) switch
        {
            1 => ChannelReport.EnterGame,
            3 => ChannelReport.CreateRole,
            _ => ChannelReport.UpdateRole,
        };
        Platform.Channel?.Report(report, ReadRole(json));
    }

    public override string GetSdkVersion() => Platform.Channel?.SdkVersion ?? "";

    public override void releaseResource() => Platform.Channel?.EndGame();

    public override void SendBIData(string callbackMethod, string metric, string jsonString) =>
        SDK.Log($"SendBIData {metric} {jsonString}");

    /// <summary>
    /// Null if there is no channel, or if the channel returns null for the name.
    /// </summary>
    public override string? GetManifestData(string name) => Platform.Channel?.GetConfigValue(name);

    /// <summary>
    /// Only the number decides; the channel argument is ignored, as it is in invokeSpecialFunction.
    /// </summary>
    public override bool isSpecialFunctionOpen(int functionCode, string channel) =>
        Platform.Channel?.IsFunctionSupported(functionCode) ?? false;

    public override void invokeSpecialFunction(int functionCode, string channel) => Platform.Channel?.CallFunction(functionCode);

    /// <summary>
    /// No value is required, and each may have any JSON type: a level of 12 becomes "12". The
    /// defaults apply only to absent or null values; an empty text stays empty.
    /// </summary>
    private static ChannelRole ReadRole(JsonObject json) => new(
        ServerId: ChannelJson.AnyText(json, SDK.ZONE_ID, ""),
        ServerName: ChannelJson.AnyText(json, SDK.ZONE_NAME, ""),
        RoleId: ChannelJson.AnyText(json, SDK.ROLE_ID, ""),
        RoleName: ChannelJson.AnyText(json, SDK.ROLE_NAME, ""),
        RoleLevel: ChannelJson.AnyText(json, SDK.ROLE_LEVEL, "1"),
        VipLevel: ChannelJson.AnyText(json, SDK.VIP, "0"),
        PartyName: ChannelJson.AnyText(json, SDK.PARTYNAME, ""),
        Balance: ChannelJson.AnyText(json, SDK.BALANCE, "0"),
        CreateTime: ChannelJson.AnyText(json, "CREATE_TIME", ""),
        Profession: ChannelJson.AnyText(json, "PROFESSION", ""),
        Gender: ChannelJson.AnyText(json, "GENDER", ""),
        FightPower: ChannelJson.AnyText(json, "FIGHT_POWER", "0"));
}
