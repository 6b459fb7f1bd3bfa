/*
 * Receives the channel's events, updates the login state in SDK, and passes each result on as a
 * JSON text with a resultCode. Send delivers the text by method name to the object that holds
 * SDKInitCallBack or SDKCallBack. State is changed before the message is sent, so receivers find
 * it up to date. OnCreate keeps a single instance across scenes, and OnStart registers it with the
 * channel.
 */
using JsonNode = System.Text.Json.Nodes.JsonNode;
using JsonObject = System.Text.Json.Nodes.JsonObject;

/// <summary>
/// The listener of the channel's service. It turns each call into the text that the platform would send, so that all answers are
/// handled in one way.
/// </summary>
public sealed class EventHandle : Component, IChannelListener
{
    private const string ChannelChange = nameof(ChannelChange);

    private static EventHandle? instance;

    public Action<bool>? InitSdkCallBack { get; set; }

    public void OnInitialized()
    {
        SDK.Log("Initialized");
        // Set before the callback and the message, so that whoever reacts to them already sees the
        // service as started.
        SDK.isInitSucc = true;
        InitSdkCallBack?.Invoke(true);
        Send<SDKInitCallBack>("initCallback", SDK.Type_Init_Success);
    }

    public void OnInitializeFailed(string message)
    {
        SDK.Log("InitializeFailed " + message);
        InitSdkCallBack?.Invoke(false);
        Send<SDKInitCallBack>("initCallback", SDK.Type_Init_Fail, ("msg", message));
    }

    public void OnLoggedIn(ChannelUser user)
    {
        SDK.Log($"LoggedIn {user}");
        // OnStart registers this listener only when a channel is set, so one is expected here.
        var channel = Platform.Channel!;
        var sdk = SDK.Instance;
        // The channel's code must be set before the event goes out, since script handlers may read
        // it at once.
        sdk.channel = channel.ChannelCode;
        CoreDispatcher.DispatchToLua(ChannelChange);
        // Set the whole account here, since during the start-up no component receives the answer yet.
        (sdk.channelStr, sdk.productId) = (channel.ChannelName, channel.ChannelVersion);
        (sdk.uid, sdk.accessToken, sdk.channelUid) = (user.Uid, user.Token, user.UserName);
        SDK.isLogin = true;
        // The keys must match those that PlatformSDKCB.loginCallback reads. It requires all five
        // as texts, so a null value here makes it throw.
        Send<SDKCallBack>("loginCallback", SDK.Type_Login_Success, ("data", new JsonObject
        {
            ["uid"] = user.Uid,
            ["accessToken"] = user.Token,
            ["channel"] = sdk.channel,
            ["productId"] = sdk.productId,
            ["channelUid"] = user.UserName,
        }));
    }

    /// <summary>
    /// Sends no logout message: receivers only get another successful login with the new account's
    /// data.
    /// </summary>
    public void OnAccountSwitched(ChannelUser user)
    {
        SDK.Log("AccountSwitched");
        SDK.isLogin = false;
        OnLoggedIn(user);
    }

    public void OnLoginFailed(string message)
    {
        SDK.Log("LoginFailed " + message);
        ForgetAccount();
        Send<SDKCallBack>("loginCallback", SDK.Type_Login_Fail, ("msg", message));
    }

    public void OnLoggedOut()
    {
        SDK.Log("LoggedOut");
        ForgetAccount();
        Send<SDKCallBack>("loginCallback", SDK.Type_Logout);
    }

    /// <summary>
    /// Missing names are sent as JSON null here, for example "extraParam":null, whereas EndPayment
    /// turns them into empty texts.
    /// </summary>
    public void OnPaid(ChannelPayment payment)
    {
        SDK.Log($"Paid {payment}");
        Send<SDKCallBack>("payCallback", SDK.Type_Pay_Success,
            ("orderId", payment.OrderId), ("cpOrderId", payment.GameOrderId), ("extraParam", payment.Extra));
    }

    public void OnPayFailed(ChannelPayment payment) => EndPayment("PayFailed", payment);

    /// <summary>
    /// Has the same result code as a failure, so only the log tells the two apart.
    /// </summary>
    public void OnPayCancelled(ChannelPayment payment) => EndPayment("PayCancelled", payment);

    /// <summary>
    /// Type_Exit_Channel tells PlatformSDKCB.exitCallback that the player has already agreed, so it
    /// doesn't ask again.
    /// </summary>
    public void OnExitConfirmed()
    {
        SDK.Log("ExitConfirmed");
        Send<SDKCallBack>("exitCallback", SDK.Type_Exit_Channel);
        Platform.Channel?.EndGame();
    }

    /// <summary>
    /// Starts the service; the outcome arrives later through OnInitialized or OnInitializeFailed.
    /// </summary>
    public void OnPrivacyAccepted()
    {
        SDK.Log("PrivacyAccepted");
        Platform.Channel?.Initialize();
    }

    public void OnOther(string call, string details) => SDK.Log($"{call} {details}");

    protected override void OnCreate()
    {
        // A second instance removes its own object and returns before it can replace the first
        // one.
        if (instance.Exists())
        {
            Object.Destroy();
            return;
        }
        instance = this;
        Object.SurvivesSceneChange = true;
    }

    /// <summary>Without a channel in the flags, its service isn't touched.</summary>
    protected override void OnStart()
    {
        if (!GameDefine.IsSdk || Platform.Channel is not { } channel) return;
        // The listener must be set before the start, or the answer to Initialize could be missed.
        // When the platform's activity starts the service itself, a call here would start it a
        // second time.
        channel.SetListener(this);
        if (!channel.IsAutoInitInOnCreateEnabled) channel.Initialize();
    }

    /// <summary>
    /// Clears only the uid and the login mark; the other account fields keep their values until the
    /// next login.
    /// </summary>
    private static void ForgetAccount()
    {
        SDK.Instance.uid = null;
        SDK.isLogin = false;
    }

    private static void EndPayment(string call, ChannelPayment payment)
    {
        SDK.Log($"{call} {payment}");
        Send<SDKCallBack>("payCallback", SDK.Type_Pay_Fail,
            ("orderId", payment.OrderId ?? ""), ("cpOrderId", payment.GameOrderId ?? ""));
    }

    /// <summary>The message is lost if the receiving component doesn't exist yet.</summary>
    private static void Send<T>(string operation, int code, params ReadOnlySpan<(string Key, JsonNode? Value)> more)
        where T : SingletonComponent<T>
    {
        // A repeated key overwrites the earlier value. A node in `more` must not belong to another
        // JSON object yet, because a node can have only one parent.
        var answer = new JsonObject { ["resultCode"] = code };
        foreach (var (key, value) in more) answer[key] = value;
        SingletonComponent<T>.GetInstance()?.Object.SendText(operation, answer.ToJsonString());
    }
}
