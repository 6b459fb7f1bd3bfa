using System.Globalization;

/// <summary>Updates the scripts' status bar, and dims the screen when it isn't touched for a while. Measures real time.</summary>
[ForScripts]
public sealed class PhoneInfo : SingletonComponent<PhoneInfo>
{
    private const float BatteryInterval = 300;
    private const float NetworkInterval = 5;
    private const float IdleTime = 120;
    private const int DimBrightness = 10;

    /// <summary>The local time as hours and minutes.</summary>
    public string m_time = "";

    /// <summary>From 0 to 1; -1 if it can't be read.</summary>
    public float m_battery;

    /// <summary>In dBm; 0 if it can't be read.</summary>
    public int m_wifilevel;

    /// <summary>The server's response time in milliseconds.</summary>
    public double m_heartBeatInterval;

    private bool isStartCall;
    private Routine? dimming;

    private static long Minute => Clock.UtcNow.Ticks / TimeSpan.TicksPerMinute;

    private static bool HasScripts => LuaScrManager.Instance.GetMainState() is not null;

    /// <summary>Dims the screen once if it isn't touched. Further calls do nothing until `StopScreenBringhtnessCall`.</summary>
    public void StartScreenBringhtnessCall()
    {
        if (isStartCall) return;
        isStartCall = true;
        dimming = StartRoutine(DimWhenIdle());
    }

    public void StopScreenBringhtnessCall()
    {
        if (!isStartCall) return;
        isStartCall = false;
        dimming?.Stop();
    }

    protected override void OnStart()
    {
        StartRoutine(UpdateClock());
        StartRoutine(UpdateBattery());
        StartRoutine(UpdateNetwork());
        StartScreenBringhtnessCall();
    }

    protected override void OnStep()
    {
        if (NetAppLayer.GetInstance()?.proto is { } proto) m_heartBeatInterval = MathF.Floor(proto.HeartBeatInterval * 1000);
    }

    private static string SignalOf(int wifiLevel) => wifiLevel switch
    {
        >= -50 => "xinhao_3",
        >= -70 => "xinhao_2",
        _ => "xinhao_1",
    };

    private static T Read<T>(Func<T> read, T failed, string problem)
    {
        try
        {
            return read();
        }
        catch (Exception exception)
        {
            GameLogManager.Instance.Log(GameLogDefine.Default, problem + exception.Message);
            return failed;
        }
    }

    private static void Report(string change, string? value = null)
    {
        if (!HasScripts) return;
        try
        {
            CoreDispatcher.DispatchToLua(change, value);
        }
        catch (Exception exception)
        {
            // It would end the routine, and the status bar would stand still from then on.
            EngineLog.Exception(exception);
        }
    }

    /// <summary>Follows the machine's clock instead of counting seconds, which stop while the computer sleeps.</summary>
    private IEnumerator<Wait> UpdateClock()
    {
        ReadClock();
        while (true)
        {
            var shown = Minute;
            yield return Wait.Until(() => Minute != shown);
            ReadClock();
            Report(CoreEvent.C2L_PHONE_INFO);
        }
    }

    private void ReadClock() => m_time = Clock.UtcNow.ToLocalTime().ToString("HH:mm", CultureInfo.InvariantCulture);

    private IEnumerator<Wait> UpdateBattery()
    {
        while (true)
        {
            m_battery = Read(static () => NativeFunctionTool.Instance.GetBatteryLevel(), -1, "Failed to read battery power; ");
            Report(CoreEvent.C2L_PHONE_INFO);
            yield return Wait.RealSeconds(BatteryInterval);
        }
    }

    private IEnumerator<Wait> UpdateNetwork()
    {
        while (true)
        {
            if (HasScripts) Report(CoreEvent.C2L_WIFI_INFO, ReadSignal());
            yield return Wait.RealSeconds(NetworkInterval);
        }
    }

    /// <summary>The status bar's sign for the network: the name of a sprite, or a text.</summary>
    private string ReadSignal()
    {
        switch (NativeFunctionTool.Instance.GetNetworkType())
        {
            case 1:
                m_wifilevel = Read(static () => NativeFunctionTool.Instance.GetWifiLevel(), 0, "Failed to get wifilevel; ");
                return SignalOf(m_wifilevel);
            case 2: return "E";
            case 3: return "3G";
            case 4: return "4G";
            default: return "xinhao_1";
        }
    }

    private static IEnumerator<Wait> DimWhenIdle()
    {
        yield return Wait.RealSeconds(IdleTime);
        if (Input.Touches.IsEmpty) NativeFunctionTool.Instance.SetScreenBrightness(DimBrightness);
    }
}
