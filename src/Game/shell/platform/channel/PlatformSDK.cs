/*
 * Forwards logins, logouts, exits and payments to the channel set in Platform. Without a channel,
 * logins and logouts do nothing, and an exit is answered locally. The calls return no result; the
 * channel's answers come back through EventHandle. A payment is the only call with several steps:
 * it reads the JSON, primes the lifecycle, reports the role and then pays.
 */
using System.Globalization;
using JsonObject = System.Text.Json.Nodes.JsonObject;

/// <summary>Calls the channel's service, whose answers go to <see cref="SDKCallBack"/>.</summary>
public sealed class PlatformSDK : IPlatformSDK
{
    public const int AgentId = 22;

    public void LoginSDK(string customParams) => Platform.Channel?.Login();

    public void LogoutSDK(string customParams) => Platform.Channel?.Logout();

    /// <summary>
    /// Without a channel, or if it has no dialog of its own, the game's own exit answer is sent,
    /// which leads to the game's question. The method name is fixed; the argument isn't used.
    /// </summary>
    public void ExitSDK(string exitCallback)
    {
        if (Platform.Channel is { HasExitDialog: true } channel) channel.ShowExitDialog();
        else SDKCallBack.GetInstance()?.Object.SendText("exitCallback", $$"""{"resultCode":{{SDK.Type_Exit_Game}}}""");
    }

    public void Pay(string payInfo)
    {
        // Order and role are read before the channel is looked up, so faulty JSON throws even
        // without a channel, and before anything has been sent.
        var json = ChannelJson.Parse(payInfo);
        var order = ReadOrder(json);
        var role = ReadRole(json);
        if (Platform.Channel is not { } channel) return;
        ChannelPayLifecyclePrimer.PrimeOnce("pay");
        // A failed report is only logged, so that it can't prevent the purchase.
        try
        {
            channel.Report(ChannelReport.UpdateRole, role);
        }
        catch (Exception exception)
        {
            GameLogManager.Instance.LogWarning(
                GameLogDefine.Default, $"{SDK.LOG_TAG} The role was not reported: {exception.Message}");
        }
        channel.Pay(order, role);
    }

    public void Share(string customParams) => SDK.Log("Share " + customParams);

    public int GetAgentId() => AgentId;

    /// <summary>
    /// All five values are required. The amount must be a JSON whole number: 650 becomes a price of
    /// 6.5, while the text "650" throws.
    /// </summary>
    private static ChannelOrder ReadOrder(JsonObject json) => new(
        GoodsId: ChannelJson.Text(json, "appstoreProductId"),
        GoodsName: ChannelJson.Text(json, "itemName"),
        GameOrderId: ChannelJson.Text(json, "cpOrderId"),
        Extras: ChannelJson.Text(json, "callbackInfo"),
        // The game's amounts are in hundredths.
        Price: ChannelJson.Int(json, "amount") / 100.0);

    /// <summary>
    /// The ids of server and role and the role's name are required; the rest have defaults. A
    /// missing server name is replaced by the server's id, and an empty party name counts as none.
    /// The level may be a number or a text: 35 and "35" both give "35", and anything unreadable
    /// gives "1".
    /// </summary>
    private static ChannelRole ReadRole(JsonObject json)
    {
        var serverId = ChannelJson.Text(json, "serverId");
        return new ChannelRole(
            ServerId: serverId,
            ServerName: ChannelJson.TextOr(json, "serverName", serverId)!,
            RoleId: ChannelJson.Text(json, "roleId"),
            RoleName: ChannelJson.Text(json, "roleName"),
            RoleLevel: ChannelJson.AnyInt(json, "roleLv", 1).ToString(CultureInfo.InvariantCulture),
            VipLevel: ChannelJson.TextOr(json, "vipLv", "0")!,
            PartyName: ChannelJson.TextOr(json, "partyName", null) is { Length: > 0 } party ? party : "无",
            Balance: ChannelJson.TextOr(json, "balance", "0")!,
            CreateTime: ChannelJson.TextOr(json, "roleCreateTime", "")!);
    }
}
