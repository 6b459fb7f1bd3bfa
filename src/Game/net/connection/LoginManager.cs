/// <summary>The state of the connection for scripts and core.</summary>
[ForScripts]
public sealed class LoginManager : Singleton<LoginManager>
{
    /// <summary>Whether the main connection is open; otherwise no connection sends anything.</summary>
    public bool isConnectSuccess;

    public LoginManager() => Util.DeviceKeyPrefix = ConnectionSettings.Current.DevelopmentTokenPrefix;

    public void EnterGame() => LoginControl.Instance.EnterGame();

    public void Disconnect() => LoginControl.GetInstance()?.Disconnect();

    public void ReturnLogin() => LoginControl.Instance.ResetLogin(null);

    /// <summary>Sends the login of an account. Players of a channel log in with the channel's account instead.</summary>
    public void LoginServer(string account, int server_id)
    {
        var host = ConnectionHost.Current;
        // Called first, since asking for the channel's version can change the account's agent.
        var device = host.DescribeDevice();
        var channel = host.Account;
        LogDevice(device);
        NetAppLayer.Instance.SendTos(new m_client_login_tos
        {
            account = channel.IsUsed ? channel.Uid : account,
            server_id = server_id,
            agent_id = channel.AgentId,
            is_release = channel.IsUsed,
            token = channel.IsUsed ? channel.AccessToken : Util.GetDeviceOnlyKey(),
            channel = channel.IsUsed ? channel.Channel : "",
            channel_uid = channel.IsUsed ? channel.ChannelUid : "",
            product_id = channel.IsUsed ? channel.ProductId : "",
            machine_info = device,
            proto_md5 = host.ReadScriptProtocolMark(),
        });
    }

    private static void LogDevice(p_machine_info device)
    {
        var log = GameLogManager.Instance;
        if (!log.IsEnableLog) return;
        foreach (var field in p_machine_info.Class.Fields)
        {
            // Not logged: with the push token, anyone can send messages to the player.
            if (field.Name == nameof(device.push_device_token)) continue;
            var value = field.Form == FieldForm.Int32 ? field.In<int>(device).ToString() : field.In<string>(device);
            log.Log(GameLogDefine.Default, $"machine_info.{field.Name}:{value}");
        }
    }
}
