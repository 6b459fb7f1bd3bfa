/*
 * Starts the client by adding a Driver to the platform's host, then steps frames until an object
 * named UpdateControl exists, which is the sign here that the update has begun. The constructor
 * prepares the layers, platform, channel, version file and update panel. Each test sets its own
 * conditions before it calls Start, because the Driver may read them from its first frame on.
 * Dispose puts back the static network source, preferences and volume, which would otherwise reach
 * later tests.
 */
using GameUpdate;

namespace Game.Tests.Shell;

/// <summary>The start of the client, from its first object to the panel of the update.</summary>
public sealed class DriverTests : GameTest
{
    private readonly PackageFolder package = new();
    private readonly RecordingChannel channel = new();
    private readonly PlatformFixture platform;

    public DriverTests()
    {
        GameLayer.Configure();
        platform = new PlatformFixture();
        // The phone answers only long after the end of the test.
        Platform.Activity = PluginTool.Instance.activity =
            new SamplePhone(PlatformFixture.Settings with { AnswerSeconds = 1000 });
        Platform.Channel = channel;
        File.WriteAllText(ResURL.localVersionFileUrl, "1.2.0.5f\n");
        package.AddUpdatePanel();
    }

    private static bool IsUpdating => World.Find("UpdateControl") is not null;

    public override void Dispose()
    {
        Device.NetworkSource = null;
        Preferences.Open(null);
        SoundMixer.Volume = 1;
        platform.Dispose();
        base.Dispose();
        package.Dispose();
    }

    [Theory]
    [InlineData("IsOpenLog = 1", true, false)]
    [InlineData("IsOpenLog = 0\nIsRecordLog = 1", false, true)]
    public void Without_a_channel_the_update_begins_once_there_is_a_network(string flags, bool hasLog, bool isRecorded)
    {
        // Ten frames without a network must log nothing; the wait for the update only starts after
        // the change to Carrier.
        Device.NetworkSource = static () => NetworkKind.None;
        (GameWindow.FrameRate, GameWindow.KeepsScreenAwake) = (30, false);
        Start(flags);
        StepFrames(10);
        Assert.Empty(Logged);
        Device.NetworkSource = static () => NetworkKind.Carrier;
        StepUntil(static () => IsUpdating);
        Assert.Equal("1.2.0.5f", VersionManager.localVersion.ToString(true));
        Assert.Equal((hasLog, isRecorded), (EngineLog.Enabled, platform.Host.Get<RecordLog>() is { Enabled: true }));
        Assert.Empty(channel.Calls);
        Assert.Equal((60, true), (GameWindow.FrameRate, GameWindow.KeepsScreenAwake));
        Assert.NotNull(World.Find("UpdateWorkPanel2/Splash"));
        Assert.Equal(Color.Black, World.Find("/Camera")!.Get<Camera>()!.ClearColor);
        // The second call finds no camera any more and must not throw.
        Driver.DestroyCamera();
        Driver.DestroyCamera();
        Assert.Null(World.Find("/Camera"));
    }

    [Fact]
    public void The_opening_film_is_as_loud_as_the_player_wants()
    {
        Preferences.Set(LocalPrefs.MUSIC_VOLUME, 0.25f);
        Start("IsOpenLog = 1");
        StepUntil(static () => IsUpdating);
        Assert.Equal(0.25f, SoundMixer.Volume);
    }

    [Fact]
    public void With_a_channel_the_update_waits_for_it_and_the_login_follows()
    {
        Start("IsOpenLog = 1\nIsSdk = 1");
        StepUntil(() => channel.Calls.Count > 0);
        // Result code 1 is logged as a failure and the update stays closed; the later code 2 must
        // still be able to open it.
        platform.Host.SendText("initCallback", """{"resultCode":1}""");
        StepFrames(5);
        Assert.Contains("sdk 初始化失败", LoggedErrors);
        Assert.False(IsUpdating);

        // The success arrives twice, yet there may be only one UpdateControl and one Login call.
        for (var i = 0; i < 2; i++) platform.Host.SendText("initCallback", """{"resultCode":2}""");
        Assert.Single(World.FindAll<UpdateControl>());
        Assert.Single(channel.Calls, nameof(IChannelSdk.Login));
    }

    [Fact]
    public void Without_its_version_the_client_does_not_start()
    {
        File.Delete(ResURL.localVersionFileUrl);
        Start("IsOpenLog = 1");
        StepUntil(() => LoggedErrors.Any());
        // Ten further frames would show an error that is logged again in each frame, which
        // Assert.Single then rejects.
        StepFrames(10);
        Assert.Contains("加载本地版本号失败！！！", Assert.Single(LoggedErrors));
        Assert.Null(platform.Host.Get<GameDefineInitializer>());
    }

    private void Start(string flags)
    {
        // The flags must be on disk before the Driver is added.
        File.WriteAllText(ResURL.localGameDefineUrl, flags);
        platform.Host.Add<Driver>();
    }
}
