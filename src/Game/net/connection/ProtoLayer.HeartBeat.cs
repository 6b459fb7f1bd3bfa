using PType = Client.CProto.PType;

/// <summary>The heartbeat: it finds a server that has fallen silent, and measures how fast it answers.</summary>
public sealed partial class ProtoLayer
{
    public const float HeartBeat_Interval = 5;
    public const float HeartBeat_TimeOut = 4;
    public const int MAX_HEART_BEAT_FAIL_TIME = 3;

    private const int SamplesForInterval = 4;

    private readonly List<float> heartBeatIntervalList = new(SamplesForInterval);
    private readonly ByteStream ping = new();

    /// <summary>0 before the first one of a connection, which leaves at once.</summary>
    private float sendHeartBeatTime;
    private float singleHeartBeatInterval;
    private bool listenHeartbeat;
    private bool isPauseHeartBeat;
    private int heartbearFailTimes;
    private int heartbeatSeq;

    /// <summary>Seconds that the server takes to answer, smoothed.</summary>
    public float HeartBeatInterval { get; private set; } = 0.033f;

    public void PauseHeartBeat()
    {
        listenHeartbeat = false;
        isPauseHeartBeat = true;
    }

    public void ResumeHeartBeat()
    {
        isPauseHeartBeat = false;
        // Its mask counts them.
        SendHeldFrames();
        if (CanSend) SendHeartBeat();
    }

    private void StepHeartBeat()
    {
        if (isPauseHeartBeat || !CanSend) return;
        var passed = Clock.RealTime - sendHeartBeatTime;
        if (sendHeartBeatTime > 0 && passed <= (listenHeartbeat ? HeartBeat_TimeOut : HeartBeat_Interval)) return;
        if (!client.Connected) return;
        if (listenHeartbeat)
        {
            heartbearFailTimes++;
            NetLog.Step($"心跳超时{heartbearFailTimes}");
            if (heartbearFailTimes >= MAX_HEART_BEAT_FAIL_TIME)
            {
                NetLog.Step($"心跳超时{heartbearFailTimes}次，断开连接");
                LoginManager.Instance.Disconnect();
                // The second server's layer too: otherwise it would drop the main connection again and again.
                Close(resetConnect: false);
                return;
            }
        }
        SendHeartBeat();
    }

    private void SendHeartBeat()
    {
        listenHeartbeat = true;
        ping.Clear();
        SerializeHelper.WriteInt8(ping, (byte)PType.ping);
        SerializeHelper.WriteInt8(ping, 1);
        SerializeHelper.WriteInt32(ping, heartbeatSeq++);
        SerializeHelper.WriteInt32(ping, (int)(Clock.RealTime * 1000));
        SerializeHelper.WriteInt32(ping, (int)(Clock.ScaledTime * 1000));
        client.SendBytes(CProto.WrapperBytes(ping.Written, m_packSeedID, m_sendPackID));
        sendHeartBeatTime = Clock.RealTime;
    }

    private void OnPong()
    {
        listenHeartbeat = false;
        heartbearFailTimes = 0;
        singleHeartBeatInterval = Clock.RealTime - sendHeartBeatTime;
        heartBeatIntervalList.Add(singleHeartBeatInterval);
        if (heartBeatIntervalList.Count < SamplesForInterval) return;
        // The fastest and the slowest answer say little.
        heartBeatIntervalList.Sort();
        HeartBeatInterval = (heartBeatIntervalList[1] + heartBeatIntervalList[2]) / 2;
        heartBeatIntervalList.Clear();
    }
}
