/*
 * Tests the phone functions of NativeFunctionTool and the status bar kept by PhoneInfo. Time is
 * under the test's control: Pass moves the real-time clock and then steps one frame of the same
 * length, while "slept" shifts UTC alone. UsePhone sets the answers of a sample phone, and events
 * for the scripts are collected in Lua and read with Take. The clock and battery sources are
 * static, so Dispose resets them.
 */
using System.Text.Json;

namespace Game.Tests.Shell;

public sealed class DeviceTests : ScriptHostTest
{
    /// <summary>
    /// Take returns the events whose text contains the name, joined by commas, and empties the
    /// whole list, so events of other names are lost as well.
    /// </summary>
    private const string Main = """
        events = {}
        function LuaEventDispatch(name, value) events[#events + 1] = name .. ' ' .. tostring(value) end
        function Take(name)
          local taken = {}
          for _, event in ipairs(events) do if event:find(name, 1, true) then taken[#taken + 1] = event end end
          events = {}
          return table.concat(taken, ',')
        end
        """;

    private readonly PlatformFixture platform;
    private double now = 1000;
    /// <summary>
    /// Seconds the computer was asleep: they count for UTC but not for real time.
    /// </summary>
    private double slept;

    public DeviceTests()
    {
        platform = new PlatformFixture();
        Clock.RealTimeSource = () => now;
        // Starts at 09:30:20, since "now" begins at 1000; the next full minute is 40 s away.
        Clock.UtcSource = () => new DateTimeOffset(2026, 5, 1, 9, 30, 20, TimeSpan.Zero).AddSeconds(now + slept - 1000);
        platform.Host.Add<NativeFunctionTool>();
    }

    /// <summary>
    /// The static sources would otherwise carry this test's clock into the next one.
    /// </summary>
    public override void Dispose()
    {
        (Clock.RealTimeSource, Clock.UtcSource, Device.BatterySource) = (null, null, null);
        platform.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// Wi-Fi has three steps: -50 is still the best, -51 to -70 the middle, and -71 the lowest. A
    /// network type that isn't recognised, or null, gets the lowest label too.
    /// </summary>
    [Theory]
    [InlineData("\"WIFI\"", -50, "xinhao_3")]
    [InlineData("\"WIFI\"", -51, "xinhao_2")]
    [InlineData("\"WIFI\"", -70, "xinhao_2")]
    [InlineData("\"WIFI\"", -71, "xinhao_1")]
    [InlineData("\"2G\"", -50, "E")]
    [InlineData("\"4G\"", -50, "4G")]
    [InlineData("\"5G\"", -50, "xinhao_1")]
    [InlineData("null", -50, "xinhao_1")]
    public void The_status_bar_shows_the_network(string network, int level, string label)
    {
        UsePhone(("GetNetworkType", network), ("GetWifiLevel", level.ToString()));
        Start(Main);
        platform.Host.Add<PhoneInfo>();
        Pass(1);
        Assert.Equal("C2L_WIFI_INFO " + label, Value("Take 'WIFI'"));
        // Four seconds bring no event and the fifth does, so the network is reported every five
        // seconds.
        Pass(4);
        Assert.Equal("", Value("Take 'WIFI'"));
        Pass(1);
        Assert.Equal("C2L_WIFI_INFO " + label, Value("Take 'WIFI'"));
    }

    [Fact]
    public void Time_and_battery_are_updated_regularly()
    {
        Device.BatterySource = static () => 57;
        Start(Main);
        var phone = platform.Host.Add<PhoneInfo>();
        Pass(1);
        Assert.Equal(0.57f, phone.m_battery);
        Assert.Equal(Clock.UtcNow.ToLocalTime().ToString("HH:mm"), phone.m_time);
        Assert.Equal("C2L_PHONE_INFO nil", Value("Take 'PHONE'"));
        // The clock goes from 09:30:21 to 09:30:59, still the same minute, so no event is due. Two
        // more seconds reach 09:31:01.
        Pass(38);
        Assert.Equal("", Value("Take 'PHONE'"));
        Pass(2);
        Assert.Equal("C2L_PHONE_INFO nil", Value("Take 'PHONE'"));
        Assert.Equal(Clock.UtcNow.ToLocalTime().ToString("HH:mm"), phone.m_time);

        Device.BatterySource = static () => null;
        // Neither the system nor the phone now gives a battery level, so the next reading yields
        // -1 and a log line.
        UsePhone();
        Pass(300);
        Assert.Equal(-1, phone.m_battery);
        Assert.Contains(Logged, static line => line.Text.Contains("Failed to read battery power; "));
    }

    [Fact]
    public void The_time_is_right_again_when_the_computer_wakes_up()
    {
        Start(Main);
        var phone = platform.Host.Add<PhoneInfo>();
        Pass(1);
        // Real time doesn't count while the computer sleeps.
        slept = 3630;
        // The clock jumps from 09:30:21 to 10:30:52. The shown time must follow within this
        // second, and 30 s later it must have passed 10:31, so the wait for the next minute has to
        // be counted anew.
        Pass(1);
        Assert.Equal(Clock.UtcNow.ToLocalTime().ToString("HH:mm"), phone.m_time);
        Pass(30);
        Assert.Equal(Clock.UtcNow.ToLocalTime().ToString("HH:mm"), phone.m_time);
    }

    [Fact]
    public void A_script_error_does_not_stop_the_status_bar()
    {
        Start(Main);
        // The working function is kept in "hear" to be put back later. Value is given an
        // expression, so the assignments are wrapped in a function that is called at once.
        Value("(function() hear = LuaEventDispatch LuaEventDispatch = function() error 'broken' end end)()");
        var phone = platform.Host.Add<PhoneInfo>();
        Pass(1);
        // The dispatch fails again a minute later; the updates must still be running once it is
        // restored.
        Pass(60);
        Value("(function() LuaEventDispatch = hear end)()");
        Pass(60);
        Assert.Equal("C2L_PHONE_INFO nil", Value("Take 'PHONE'"));
        Assert.Equal(Clock.UtcNow.ToLocalTime().ToString("HH:mm"), phone.m_time);
    }

    [Fact]
    public void An_untouched_screen_is_dimmed_once()
    {
        var device = NativeFunctionTool.Instance;
        var phone = platform.Host.Add<PhoneInfo>();
        Pass(1);
        // The first frame starts the wait, so 119 s leave the brightness alone and the 120th dims
        // it to 10 of 255.
        Pass(119);
        Assert.Equal(0.8f, device.GetScreenBrightness());
        Pass(1);
        Assert.Equal(10 / 255f, device.GetScreenBrightness());

        device.SetScreenBrightness(204);
        // Starting again without a stop does not dim a second time, even after 200 s; a stop
        // followed by a start does. The 204 set before is 0.8 of 255.
        phone.StartScreenBringhtnessCall();
        Pass(200);
        Assert.Equal(0.8f, device.GetScreenBrightness());

        phone.StopScreenBringhtnessCall();
        phone.StartScreenBringhtnessCall();
        Pass(121);
        Assert.Equal(10 / 255f, device.GetScreenBrightness());
    }

    [Fact]
    public void Without_an_activity_every_answer_is_neutral()
    {
        PluginTool.Instance.activity = null;
        var device = NativeFunctionTool.Instance;
        device.Restart(1000);
        device.SetScreenBrightness(5);
        Assert.Equal(("", 0, 0f, 0f, "无", 0), (device.GetRomTotalSize(), device.IsLowMemory(), device.GetScreenBrightness(),
            device.GetBatteryLevel(), device.GetCarrierName(), device.GetNetworkType()));
        Assert.NotEmpty(device.GetUdid());
        // The identifier must be the same at each call, even with no phone to ask.
        Assert.Equal(device.GetUdid(), device.GetUdid());
        Assert.Equal(0, platform.Restarts);
    }

    [Fact]
    public void Scripts_can_use_the_device()
    {
        Start(Main);
        // Adding 0.5 before rounding down turns a float close to 0.83 into exactly 83.
        Assert.Equal("移动 1 83", Value("""
            NativeFunctionTool.Instance:GetCarrierName() .. ' ' .. NativeFunctionTool.Instance:GetNetworkType() .. ' '
              .. math.floor(NativeFunctionTool.Instance:GetBatteryLevel() * 100 + 0.5)
            """));
        Assert.Equal("true", Value("tostring(MachineInfo.RatioProduct > 0 and PluginTool.Instance.activity ~= nil)"));
        Value("NativeFunctionTool.Instance:copyToClipboard '青石镇'");
        Assert.Equal("青石镇", Input.Clipboard);
        // The delay of 1000 ms must run in unscaled time: at the lowest time scale nothing happens
        // after 0.9 s, and the restart has come by 1.1 s.
        Clock.TimeScale = Clock.LowestScale;
        Value("NativeFunctionTool.Instance:Restart(1000)");
        StepFrames(9, 0.1f);
        Assert.Equal(0, platform.Restarts);
        StepFrames(2, 0.1f);
        Assert.Equal(1, platform.Restarts);

        platform.Host.Add<NativeFunctionToolCb>();
        platform.Host.SendText("shareCallBack", "done");
        Assert.Equal("C2L_SHARE_CB done", Value("Take 'SHARE'"));
    }

    [Fact]
    public void Pictures_become_files_and_textures()
    {
        Start(Main + "\nfunction Show(picture) shown = picture.Width .. '*' .. picture.Height end");
        var folder = Path.Combine(AppFolders.Persistent, "shots");
        // The one-pixel texture is enlarged to the requested 8 by 4, and the size is read back
        // from the file.
        Assert.True(NativeFunctionTool.Instance.SaveRenderTextureToPNG(new Texture(1, 1, [1, 2, 3, 4]), 8, 4, folder, "small"));
        var saved = PictureFile.Read(File.ReadAllBytes(Path.Combine(folder, "small.png")))!;
        Assert.Equal((8, 4), (saved.Width, saved.Height));

        // LoadSharePic has to remove this old file: File.Copy below does not overwrite and would
        // throw if it were still there.
        File.WriteAllText(Path.Combine(AppFolders.Persistent, "share.png"), "old");
        Value("NativeFunctionTool.Instance:LoadSharePic(Show, 'share.png')");
        StepFrames(3);
        Assert.Null(Value("shown"));
        // Without a window no screenshot is taken, so another picture takes its place.
        File.Copy(Path.Combine(folder, "small.png"), Path.Combine(AppFolders.Persistent, "share.png"));
        // The script's Show is called once a readable picture has appeared under the name, so its
        // size proves which file was loaded.
        StepUntil(static () => Value("shown") is not null);
        Assert.Equal("8*4", Value("shown"));
    }

    /// <summary>
    /// Answers are parsed as JSON, so a text needs its own quotes, as in "\"WIFI\"". An operation
    /// given twice throws, and with no arguments the phone has no answers set.
    /// </summary>
    private void UsePhone(params (string Operation, string Json)[] answers) =>
        PluginTool.Instance.activity = new SamplePhone(PlatformFixture.Settings with
        {
            Answers = answers.ToDictionary(static a => a.Operation, static a => JsonDocument.Parse(a.Json).RootElement),
        });

    private void Pass(double seconds)
    {
        // Real time moves before the frame, so code in the frame sees the new time. The whole span
        // is one long frame, not many short ones.
        now += seconds;
        StepFrames(1, (float)seconds);
    }
}
