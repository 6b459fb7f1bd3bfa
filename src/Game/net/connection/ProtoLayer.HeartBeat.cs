using PType = Client.CProto.PType;

/// <summary>The heartbeat detects a server that no longer answers, and measures the response time.</summary>
public sealed partial class ProtoLayer
{
    public const float HeartBeat_Interval = 5;
    public const float HeartBeat_TimeOut = 4;
    public const int MAX_HEART_BEAT_FAIL_TIME = 3;

    private const int SamplesForInterval = 4;

    private readonly List<float> heartBeatIntervalList = new(SamplesForInterval);
    private readonly ByteStream ping = new();

    /// <summary>0 before the first heartbeat of a connection, which is sent at once.</summary>
    private double sendHeartBeatTime;
    private float singleHeartBeatInterval;
    private bool listenHeartbeat;
    private bool isPauseHeartBeat;
    private int heartbearFailTimes;
    private int heartbeatSeq;

    /// <summary>The server's response time in seconds, smoothed.</summary>
    public float HeartBeatInterval { get; private set; } = 0.033f;

    /// <summary>Whether the server has not answered the latest heartbeat yet.</summary>
    public bool IsAwaitingPong => listenHeartbeat;

    public void PauseHeartBeat()
    {
        listenHeartbeat = false;
        isPauseHeartBeat = true;
    }

    public void ResumeHeartBeat()
    {
        isPauseHeartBeat = false;
        // Held frames first: the heartbeat's mask depends on the number of frames sent.
        SendWaitingFrames();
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
                // Also needed for the second server's layer, which would otherwise drop the main connection again and again.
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
        singleHeartBeatInterval = (float)(Clock.RealTime - sendHeartBeatTime);
        heartBeatIntervalList.Add(singleHeartBeatInterval);
        if (heartBeatIntervalList.Count < SamplesForInterval) return;
        // Only the two middle values count; the fastest and the slowest one say little.
        heartBeatIntervalList.Sort();
        HeartBeatInterval = (heartBeatIntervalList[1] + heartBeatIntervalList[2]) / 2;
        heartBeatIntervalList.Clear();
    }
}
