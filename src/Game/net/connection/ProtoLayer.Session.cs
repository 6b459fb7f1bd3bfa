/*
 * Runs the handshake that opens or resumes a session on a fresh socket. ConnectServer closes what
 * is open and connects; OnSocketConnected then starts DoConnect or, if an id is held, DoReconnect,
 * and these poll TakeReply once a frame. Success goes through Establish, failure through Fail, and
 * both end in Report, which calls the callback. The frame counters, the queue of sent frames and
 * recvBuf are shared with the sending and receiving code, which leaves the socket alone until
 * isEstablished is set.
 */
using System.Buffers.Binary;
using PType = Client.CProto.PType;

/// <summary>The session: how it starts, continues after a lost socket, and ends.</summary>
public sealed partial class ProtoLayer
{
    public const float ProtoConnect_TimeOut = 4;

    private const int SeedSize = sizeof(int);
    private const int ShortestHandshakeReply = 1 + SeedSize;
    private const int ResumeReplySize = 1 + sizeof(int);

    /// <summary>The session's id. If it is set, the next connection continues the session.</summary>
    private byte[]? m_guid;

    /// <summary>The server that gave the id; other servers don't know it.</summary>
    private (string Host, int Port) home;

    private ConnectDelegate? _connectSocketBack;
    private Routine? greeting;
    private double protoConnectTime;
    private bool isEstablished;

    private enum Reply
    {
        Awaited,
        Here,
        TooLate,
        ConnectionLost,
    }

    public void SetConnectBack(ConnectDelegate? callback) => _connectSocketBack = callback;

    public bool IsReconnect() => m_guid is not null;

    /// <summary>Starts an attempt in place of a running one. The callback gets its result.</summary>
    public void ConnectServer(string host, int port)
    {
        // An id is only kept for the server that gave it: a new host or port drops it, the same
        // pair resumes.
        Close(resetConnect: m_guid is not null && home != (host, port));
        client.Connect(host, port);
    }

    /// <summary>Closes the connection. Unless `resetConnect` is set, the next connection continues the session.</summary>
    public void Close(bool resetConnect)
    {
        NetLog.Step("Proto Close!!!");
        isEstablished = false;
        listenHeartbeat = false;
        sendHeartBeatTime = 0;
        heartbearFailTimes = 0;
        // A handshake left running would take its reply from the next socket. Fail calls this from
        // inside that routine, whose current step still runs to its end.
        greeting?.Stop();
        client.Close();
        recvStart = recvLen = 0;
        isBehind = false;
        if (resetConnect) ResetConnectType();
    }

    /// <summary>Forgets the session, with messages that no handler has got yet.</summary>
    public void ResetConnectType()
    {
        NetLog.Step("重置Proto重连状态");
        m_guid = null;
        // Dispatch may be looping over this list; emptying it ends that loop.
        received.Clear();
        ForgetFrames();
    }

    private void OnSocketConnected(bool succeeded)
    {
        if (!succeeded)
        {
            Report(ConnectResultEnum.FailConnectSocket);
            return;
        }
        protoConnectTime = Clock.RealTime;
        greeting = StartRoutine(m_guid is null ? DoConnect() : DoReconnect(m_guid));
    }

    private IEnumerator<Wait> DoConnect()
    {
        m_packSeedID = 0;
        NetLog.Step("Proto DoConnect");
        recvStart = recvLen = 0;
        client.SendBytes(CProto.WrapperBytes([(byte)PType.connect], 0, 0));
        NetLog.Step("Proto 发送 connect数据帧");

        Reply reply;
        int start, length;
        while ((reply = TakeReply(0, out start, out length)) == Reply.Awaited) yield return Wait.NextFrame;
        if (reply == Reply.ConnectionLost) Fail("Proto DoConnect时Socket断开", ConnectResultEnum.FailCanReconnect);
        else if (reply == Reply.TooLate) Fail("Proto DoConnect超时", ConnectResultEnum.FailCanReconnect);
        else if (length < ShortestHandshakeReply || recvBuf[start] != (byte)PType.connect)
            Fail("Proto DoConnect时接收到非法字节", ConnectResultEnum.FailCanReconnect);
        else
        {
            // Frames queued before this point were masked without the new seed, so they are
            // dropped before it is set.
            ForgetFrames();
            // A reply of 21 bytes, for example, holds the type, 21 - 5 = 16 bytes of id and 4
            // bytes of seed.
            m_guid = recvBuf.AsSpan(start + 1, length - ShortestHandshakeReply).ToArray();
            m_packSeedID = BinaryPrimitives.ReadInt32BigEndian(recvBuf.AsSpan(start + length - SeedSize));
            home = (client.serverHost, client.serverPort);
            NetLog.Step("Proto DoConnect时成功连接");
            Establish();
        }
    }

    private IEnumerator<Wait> DoReconnect(byte[] guid)
    {
        NetLog.Step("Proto DoReconnect");
        recvStart = recvLen = 0;
        var request = new ByteStream();
        SerializeHelper.WriteInt8(request, (byte)PType.connect);
        // Tells the server which frames can be repeated: after 250 counted frames with 100 held it
        // gets 150 and 250, then the number received here.
        SerializeHelper.WriteInt32(request, m_sendPackID - m_sendPackQueue.Count);
        SerializeHelper.WriteInt32(request, m_sendPackID);
        SerializeHelper.WriteInt32(request, m_recvPackID);
        client.SendBytes(CProto.WrapperBytes([.. request.Written, .. guid], 0, 0));
        NetLog.Step($"Proto 发送 connect数据：CSID:{m_sendPackID - m_sendPackQueue.Count},CEID:{m_sendPackID},SID:{m_recvPackID}");
        // Only the length is logged, since the id is as good as a password.
        NetLog.Step($"Proto 发送 connect数据帧 m_guid长度：{guid.Length}");

        // The request is wrapped with seed 0, but the reply is unmasked with the session's seed.
        Reply reply;
        int start, length;
        NetLog.Step("Proto DoReconnect 接收字节");
        while ((reply = TakeReply(m_packSeedID, out start, out length)) == Reply.Awaited) yield return Wait.NextFrame;
        if (reply == Reply.ConnectionLost) Fail("Proto DoReconnect时接收到非法字节", ConnectResultEnum.FailCanReconnect);
        else if (reply == Reply.TooLate) Fail("Proto DoReconnect超时", ConnectResultEnum.FailCanReconnect);
        else if (length != ResumeReplySize || recvBuf[start] != (byte)PType.connect) Refused(start, length);
        else
        {
            var arrived = BinaryPrimitives.ReadInt32BigEndian(recvBuf.AsSpan(start + 1));
            NetLog.Step($"Proto DoReconnect {m_sendPackQueue.Count} frames held, {arrived} of {m_sendPackID} arrived");
            // The count must lie in the range still held. With 250 sent and 100 held, 240 repeats
            // the last 10 frames, while 140 would leave a gap and 251 was never sent.
            if (arrived > m_sendPackID || arrived < m_sendPackID - m_sendPackQueue.Count)
            {
                Refused(start, length);
                yield break;
            }
            foreach (var frame in FramesAfter(arrived)) client.SendBytes(frame);
            NetLog.Step("Proto DoReconnect时成功连接");
            Establish();
        }
    }

    /// <summary>Both requests and both replies are masked with counter 0.</summary>
    private Reply TakeReply(int seed, out int start, out int length)
    {
        Read();
        (start, length) = TakeFrame(seed, 0);
        // The frame is checked before the socket, so a reply still counts if the server closed
        // right after sending it.
        if (length >= 0) return Reply.Here;
        if (!client.Connected) return Reply.ConnectionLost;
        return Clock.RealTime - protoConnectTime < ProtoConnect_TimeOut ? Reply.Awaited : Reply.TooLate;
    }

    private void Establish()
    {
        // Each counted frame has now been written or forgotten; a lower number would make
        // SendWaitingFrames send some twice.
        writtenPackID = m_sendPackID;
        isEstablished = true;
        Report(ConnectResultEnum.Succ);
    }

    private void Refused(int start, int length)
    {
        const string text = "Proto DoReconnect时接收到非法字节或者伺服器已拒绝重连";
        NetLog.Step($"{text} type：{recvBuf[start]}");
        Fail($"{text} size：{length}", ConnectResultEnum.FailCanNotReconnect);
    }

    private void Fail(string text, ConnectResultEnum result)
    {
        NetLog.Step(text);
        // Closing comes before the report, because the callback may start a new attempt, which a
        // later Close would end. The id is kept, even after a refusal, until ResetConnectType is
        // called.
        Close(resetConnect: false);
        Report(result);
    }

    private void Report(ConnectResultEnum result)
    {
        heartbeatSeq = 0;
        sendHeartBeatTime = 0;
        _connectSocketBack?.Invoke(result);
    }

    private void ForgetFrames()
    {
        m_sendPackID = m_recvPackID = writtenPackID = 0;
        m_sendPackQueue.Clear();
    }
}
