/*
 * Takes the channel SDK through start, login, account change, logout, payment, role reports and
 * exit. Calls go out through SDK and SDKHandler to the channel set in Platform.Channel; answers
 * come back to components on the fixture's host, as direct calls or as JSON text. Start installs
 * the channel and its receivers, and GoOnline also adds the login receiver and waits until the
 * platform is ready. Results are read from the static state of SDK, the recorded channel calls and
 * the script events.
 */
namespace Game.Tests.Shell;

public sealed class ChannelTests : GameTest
{
    /// <summary>
    /// The level is no number, the party is empty and the balance is null, so the expected role
    /// shows the defaults that replace such values.
    /// </summary>
    private const string PayInfo = """
        {"amount":600,"cpOrderId":"g1","serverId":"s1","roleId":"r1","roleName":"阿青","appstoreProductId":"p1","itemName":"元宝",
        "callbackInfo":"back","roleLv":"x","partyName":"","balance":null}
        """;

    private readonly PlatformFixture platform;
    /// <summary>
    /// Gets one entry for each start result reported, so its length reveals a result reported
    /// twice.
    /// </summary>
    private readonly List<bool> starts = [];

    /// <summary>
    /// Created in the constructor body so that GameTest has been constructed first; a field
    /// initialiser would run before it.
    /// </summary>
    public ChannelTests() => platform = new PlatformFixture();

    public override void Dispose()
    {
        platform.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// The first two cases swap which answer is late. In the third there is no activity, and the
    /// start is reported without waiting 0.5 s for the channel.
    /// </summary>
    [Theory]
    [InlineData(0.1f, 0.5f, true)]
    [InlineData(0.5f, 0.1f, true)]
    [InlineData(0.5f, 0.5f, false)]
    public void The_start_goes_on_once_whether_phone_or_channel_answers_first(
        float activitySeconds, float channelSeconds, bool hasActivity)
    {
        PluginTool.Instance.activity = hasActivity
            ? new SamplePhone(PlatformFixture.Settings with { AnswerSeconds = activitySeconds })
            : null;
        Start(new SampleChannel(PlatformFixture.Settings.Channel, channelSeconds));
        // A second start and a login before the platform is ready must leave no trace: there is
        // still one result and no login after two seconds.
        SDK.Instance.InitSDK();
        SDKHandler.Instance.LoginSDK("too early");
        Assert.Equal(hasActivity ? [] : [true], starts);
        StepFrames(20, 0.1f);
        Assert.Equal([true], starts);
        Assert.Equal((true, "sample"), (SDK.loginPlatform, SDK.Instance.channel));
        Assert.False(SDK.isLogin);
    }

    [Fact]
    public void A_failed_start_is_reported_and_a_later_success_still_counts()
    {
        Start(new RecordingChannel());
        // The game's own logger is still off at the start.
        GameLogManager.Instance.IsEnableLog = false;
        // The failure must reach the log even with the game's logger switched off.
        platform.Host.Get<EventHandle>()!.OnInitializeFailed("closed for today");
        Assert.Contains(Logged, static line => line.Text.Contains("closed for today"));
        Assert.Equal([false], starts);
        Assert.False(SDK.loginPlatform);
        // The same result can also arrive as text; code 2 counts as success and is reported after
        // the earlier failure.
        platform.Host.SendText("initCallback", """{"resultCode":2}""");
        Assert.Equal([false, true], starts);
        Assert.Equal("parent", SDK.Instance.channel);
    }

    [Fact]
    public void A_game_without_a_channel_does_not_call_it()
    {
        // Set before Start, because Start already initialises the SDK.
        GameDefine.IsSdk = false;
        var channel = new RecordingChannel();
        Start(channel);
        Assert.Empty(channel.Calls);
    }

    [Fact]
    public void The_player_logs_in_changes_the_account_and_leaves()
    {
        var settings = PlatformFixture.Settings.Channel;
        GoOnline(new SampleChannel(settings, 0.1f));
        SDKHandler.Instance.LoginSDK("login");
        // Three frames make 0.3 s, enough for the channel's answer after 0.1 s.
        StepFrames(3, 0.1f);
        var sdk = SDK.Instance;
        Assert.True(SDK.isLogin);
        Assert.Equal((settings.Uid, settings.UserName, settings.Token, settings.Version),
            (sdk.uid, sdk.channelUid, sdk.accessToken, sdk.productId));
        Assert.Equal((settings.Name, "sample", 22), (sdk.channelStr, sdk.channel, sdk.agentId));
        Assert.Equal(["ChannelChange", CoreEvent.C2L_SDK_LOGIN_SUCCESS], platform.ScriptEvents.Select(static e => e.Name));

        platform.ScriptEvents.Clear();
        // A switch replaces the account without a logout in between, and the scripts hear of it as
        // one new login.
        platform.Host.Get<EventHandle>()!.OnAccountSwitched(new ChannelUser("other", "小乙", "other-secret"));
        Assert.Equal((true, "other", "other-secret"), (SDK.isLogin, sdk.uid, sdk.accessToken));
        Assert.Single(platform.ScriptEvents, static e => e.Name == CoreEvent.C2L_SDK_LOGIN_SUCCESS);
        Assert.Contains(Logged, static line => line.Text.Contains("小乙"));
        // The user name may appear in the log, but neither account's token may.
        Assert.DoesNotContain(Logged, line => line.Text.Contains(settings.Token) || line.Text.Contains("other-secret"));

        // Both components are added before the logout, whose way back to the login screen ends in
        // the reset event.
        new SceneObject("ClientSocket").Add<NetAppLayer>();
        new SceneObject("Root").Add<LoginControl>();
        SDKHandler.Instance.LogoutSDK("");
        StepFrames(3, 0.1f);
        Assert.Equal((false, null), (SDK.isLogin, sdk.uid));
        Assert.Contains(platform.ScriptEvents, static e => e.Name == CoreEvent.LOGIN_RESET_LOGIN);

        // Without a login at the channel, the game returns to its login by itself.
        platform.ScriptEvents.Clear();
        SDKHandler.Instance.LogoutSDK("");
        // No frame is stepped here, so the event must come within the call itself.
        Assert.Contains(platform.ScriptEvents, static e => e.Name == CoreEvent.LOGIN_RESET_LOGIN);
    }

    [Fact]
    public void A_login_before_the_game_has_started_sets_the_whole_account()
    {
        var settings = PlatformFixture.Settings.Channel;
        // Unlike GoOnline, Start adds no SDKCallBack, so the account has to be filled in without
        // that component.
        Start(new SampleChannel(settings, 0.1f));
        StepFrames(10, 0.1f);
        SDKHandler.Instance.LoginSDK("login");
        StepFrames(3, 0.1f);
        var sdk = SDK.Instance;
        Assert.Equal((true, settings.Uid, settings.Token, settings.UserName, settings.Version),
            (SDK.isLogin, sdk.uid, sdk.accessToken, sdk.channelUid, sdk.productId));
    }

    /// <summary>
    /// Code 3 ends the login and clears the user without an error. An unexpected code, a missing
    /// code or unreadable text logs one error and keeps the account.
    /// </summary>
    [Theory]
    [InlineData("""{"resultCode":3,"msg":"wrong"}""", null)]
    [InlineData("""{"resultCode":4}""", "before")]
    [InlineData("""{"msg":"no code"}""", "before")]
    [InlineData("no json", "before")]
    public void A_faulty_answer_changes_nothing(string answer, string? uid)
    {
        GoOnline(new RecordingChannel());
        (SDK.isLogin, SDK.Instance.uid) = (true, "before");
        platform.Host.SendText("loginCallback", answer);
        Assert.Equal((uid is not null, uid), (SDK.isLogin, SDK.Instance.uid));
        Assert.Equal(uid is null ? 0 : 1, LoggedErrors.Count());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_purchase_gives_the_channel_the_order_and_the_role(bool refusesReports)
    {
        var channel = new RecordingChannel { RefusesReports = refusesReports };
        GoOnline(channel);
        SDKHandler.Instance.Pay(PayInfo);
        // Without a login the purchase does not reach the channel.
        Assert.Null(channel.Sale);

        SDK.isLogin = true;
        SDKHandler.Instance.Pay(PayInfo);
        SDKHandler.Instance.Pay(PayInfo);
        // The amount of 600 becomes a price of 6.0, a hundredth of it.
        Assert.Equal(new ChannelOrder("p1", "元宝", "g1", "back", 6.0), channel.Sale!.Value.Order);
        Assert.Equal(new ChannelRole("s1", "s1", "r1", "阿青", "1", "0", "无", "0", ""), channel.Sale.Value.Role);
        Assert.Equal(["onPause", "onStop", "onRestart", "onStart", "onResume"], channel.Calls[^5..]);
        // Two purchases in a row lead to a single pass through the pause and resume calls.
        Assert.Single(channel.Calls, "onPause");

        // Unlike the role's details, the amount and the order number have no default: a word as
        // amount or a missing cpOrderId throws.
        Assert.Throws<FormatException>(() => SDKHandler.Instance.Pay(PayInfo.Replace("600", "\"six\"")));
        Assert.Throws<FormatException>(() => SDKHandler.Instance.Pay(PayInfo.Replace("cpOrderId", "order")));
    }

    /// <summary>
    /// The action may be a number or a quoted number; 7, which has no kind of its own, is treated
    /// like 2.
    /// </summary>
    [Theory]
    [InlineData("1", ChannelReport.EnterGame)]
    [InlineData("\"3\"", ChannelReport.CreateRole)]
    [InlineData("2", ChannelReport.UpdateRole)]
    [InlineData("7", ChannelReport.UpdateRole)]
    public void A_role_report_takes_any_value_as_text(string action, ChannelReport kind)
    {
        var channel = new RecordingChannel();
        GoOnline(channel);
        // With two dollar signs, double braces insert the action while single braces stay part of
        // the JSON. The numeric role id must come out as text.
        SDKHandler.Instance.SetUserExtInfo($$"""{"ACTION":{{action}},"ROLE_ID":10001,"ROLE_NAME":"阿青","VIP":null}""");
        Assert.Equal((kind, new ChannelRole("", "", "10001", "阿青", "1", "0", "", "0", "")), channel.LastReport);
        SDKHandler.Instance.SetUserExtInfo("no json");
        Assert.Single(LoggedErrors);
    }

    [Fact]
    public void The_channels_own_dialog_ends_the_game()
    {
        var channel = new RecordingChannel { HasExitDialog = true };
        Start(channel);
        SDKHandler.Instance.ExitSDK("exitCallback");
        // The channel has a dialog, but it isn't shown while the platform is not ready.
        Assert.DoesNotContain("ShowExitDialog", channel.Calls);
        SDK.loginPlatform = true;
        platform.Host.Add<SDKCallBack>();
        SDKHandler.Instance.ExitSDK("exitCallback");
        // Code 8 confirms the exit. The text needs the SDKCallBack added above to reach the game,
        // which then tells the channel to end.
        platform.Host.SendText("exitCallback", """{"resultCode":8}""");
        Assert.Equal(["ShowExitDialog", "EndGame"], channel.Calls[^2..]);
    }

    [Fact]
    public void Functions_of_the_channel_answer_the_scripts()
    {
        GoOnline(new SampleChannel(PlatformFixture.Settings.Channel, 0.1f));
        Assert.True(SDKHandler.Instance.isSpecialFunctionOpen(1, ""));
        Assert.False(SDKHandler.Instance.isSpecialFunctionOpen(99, ""));
        SDKHandler.Instance.invokeSpecialFunction(1, "");
        StepFrames(3, 0.1f);
        Assert.Equal([CoreEvent.C2L_SDK_SHARE_SUCCESS], platform.ScriptEvents.Select(static e => e.Name));
    }

    /// <summary>Starts the channel as the start of the client does.</summary>
    private void Start(IChannelSdk channel)
    {
        // The channel and both receivers must be in place before InitSDK, which can report a
        // result at once. The single frame leaves delayed answers still open.
        Platform.Channel = channel;
        platform.Host.Add<SDKInitCallBack>().InitSdkCallBack = starts.Add;
        platform.Host.Add<EventHandle>();
        SDK.Instance.InitSDK();
        StepFrames(1);
    }

    /// <summary>
    /// One second of frames outlasts the answer times used here; the check at the end stops a test
    /// whose start did not succeed.
    /// </summary>
    private void GoOnline(IChannelSdk channel)
    {
        Start(channel);
        platform.Host.Add<SDKCallBack>();
        StepFrames(10, 0.1f);
        Assert.True(SDK.loginPlatform);
    }
}
