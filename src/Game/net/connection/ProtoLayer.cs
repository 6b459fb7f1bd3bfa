using System.Diagnostics;
using GameBase.LogExt;
using LuaSocket;
using PType = Client.CProto.PType;

/// <summary>
/// A connection to a game server that survives lost sockets: both sides count messages, and after reconnecting each side repeats
/// those that the other has missed.
/// </summary>
public sealed partial class ProtoLayer : Component
{
    public const int MAX_QUEUE_LEN = 100;

    /// <summary>Large enough for the longest frame.</summary>
    public const int BUFFER_SIZE = CProto.PackHeadSize + ushort.MaxValue;

    /// <summary>
    /// Limits for one frame: a server that sends without a pause must not block the game. The rest is read in the next frame.
    /// </summary>
    private const int MostBytesInFrame = 16 * BUFFER_SIZE;
    private const double MostMillisecondsInFrame = 4;

    /// <summary>
    /// Long frames leave more to read; a share that stayed small would fall behind until the pongs come too late.
    /// </summary>
    private const double ShareOfFrame = 0.25;

    private readonly SocketLayer client = new();
    private readonly CProto proto = new();
    private readonly byte[] recvBuf = new byte[BUFFER_SIZE];
    private readonly ByteStream payload = new();
    private readonly List<BaseToSC> received = [];
    private readonly Queue<byte[]> m_sendPackQueue = new(MAX_QUEUE_LEN + 1);
    private readonly FaultLog faults = new();
    private int recvStart;
    private int recvLen;

    /// <summary>Whether received frames are waiting for the next call.</summary>
    private bool isBehind;

    /// <summary>The number of counted frames that were written to the present socket.</summary>
    private int writtenPackID;

    /// <summary>Gets the payload of every received frame, with false for "received".</summary>
    public Action<byte[], bool>? packageCB;

    /// <summary>A second source of payloads, called after the socket until it returns null.</summary>
    public Func<byte[]?>? customReceiver;

    /// <summary>The seed of the mask, which the server sets.</summary>
    public int m_packSeedID;

    /// <summary>The number of counted frames sent since the handshake.</summary>
    public int m_sendPackID;

    /// <summary>The number of counted frames received since the handshake.</summary>
    public int m_recvPackID;

    /// <summary>Frames are only sent while both this connection and the main one are open.</summary>
    private bool CanSend => isEstablished && LoginManager.Instance.isConnectSuccess;

    /// <summary>Also true while received frames are unread, even if the server has closed the connection.</summary>
    public bool IsConnected() => isBehind || client.Connected;

    public bool IsSocketConnected() => client.IsSocketConnected();

    /// <summary>The payload of a message; null if it is too long for a frame.</summary>
    public byte[]? ProtoToBytes(BaseToSC message) => proto.ProtoToBytes(message);

    /// <summary>
    /// Sends a payload. With <paramref name="ifSync"/> it is counted, and repeated if the connection breaks; otherwise it is lost
    /// without a connection.
    /// </summary>
    public void Send(byte[]? message, bool ifSync)
    {
        if (message is null) return;
        if (message.Length > CProto.LongestPayload)
        {
            GameLogManager.Instance.LogError(GameLogDefine.Default, $"A message of {message.Length} bytes is too long to send.");
            return;
        }
        SendWaitingFrames();
        var frame = CProto.WrapperBytes(message, m_packSeedID, m_sendPackID);
        if (ifSync)
        {
            m_sendPackID++;
            m_sendPackQueue.Enqueue(frame);
            if (m_sendPackQueue.Count > MAX_QUEUE_LEN) m_sendPackQueue.Dequeue();
        }
        if (!CanSend) return;
        client.SendBytesAsync(frame);
        writtenPackID = m_sendPackID;
    }

    /// <summary>
    /// Reads and handles everything that has arrived. Scripts get their messages at once; the others are returned, or null if
    /// there are none. The list is valid until the next call. Until the handshake has ended, received data is its reply and isn't
    /// read here.
    /// </summary>
    public List<BaseToSC>? RecvAll()
    {
        received.Clear();
        var start = Stopwatch.GetTimestamp();
        for (var budget = isEstablished ? MostBytesInFrame : 0; budget > 0;)
        {
            var count = Read();
            isBehind = !CutFrames(start);
            if (count == 0 || isBehind) break;
            budget -= count;
        }
        while (customReceiver?.Invoke() is { } played) Route(played, 0, played.Length);
        return received.Count > 0 ? received : null;
    }

    protected override void OnCreate()
    {
        client.SetConnectSocketCallback(OnSocketConnected);
        CoreDispatcher.AddEventListener(CoreEvent.SOCKET_PAUSE_HEART_BEAH, PauseHeartBeat);
        CoreDispatcher.AddEventListener(CoreEvent.SOCKET_RESUME_HEART_BEAH, ResumeHeartBeat);
    }

    protected override void OnStep()
    {
        client.Update();
        SendWaitingFrames();
        StepHeartBeat();
    }

    protected override void OnDestroy()
    {
        CoreDispatcher.RemoveEventListener(CoreEvent.SOCKET_PAUSE_HEART_BEAH, PauseHeartBeat);
        CoreDispatcher.RemoveEventListener(CoreEvent.SOCKET_RESUME_HEART_BEAH, ResumeHeartBeat);
        customReceiver = null;
        client.Close();
    }

    private int Read()
    {
        if (recvStart > 0)
        {
            recvBuf.AsSpan(recvStart, recvLen).CopyTo(recvBuf);
            recvStart = 0;
        }
        var count = client.Receive(recvBuf.AsSpan(recvLen));
        recvLen += count;
        return count;
    }

    /// <summary>
    /// Handles all complete frames; false if the time limit was reached first. A handler may close the connection, which leaves
    /// no frames.
    /// </summary>
    private bool CutFrames(long begin)
    {
        var longest = Math.Max(MostMillisecondsInFrame, Clock.UnscaledFrameTime * 1000 * ShareOfFrame);
        while (TakeFrame(m_packSeedID, m_recvPackID) is var (start, length) && length >= 0)
        {
            Count(start, length);
            if (packageCB is not null) CallHook(recvBuf.AsSpan(start, length).ToArray());
            Route(recvBuf, start, length);
            if (recvLen > 0 && Stopwatch.GetElapsedTime(begin).TotalMilliseconds > longest) return false;
        }
        return true;
    }

    /// <summary>
    /// Exceptions are caught, since a failing recorder (on a full disk, for example) must not cost the message.
    /// </summary>
    private void CallHook(byte[] message)
    {
        try
        {
            packageCB!(message, false);
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }
    }

    /// <summary>
    /// Removes the first frame from the received bytes. Returns the place of its unmasked payload, or length -1 for an incomplete
    /// frame.
    /// </summary>
    private (int Start, int Length) TakeFrame(int seed, int counter)
    {
        var length = CProto.UnWrapperBytes(recvBuf, recvLen, seed, counter, recvStart);
        if (length < 0) return (0, -1);
        var start = recvStart + CProto.PackHeadSize;
        recvStart = start + length;
        recvLen -= CProto.PackHeadSize + length;
        return (start, length);
    }

    /// <summary>An exception in a message is logged, so that the other messages are handled.</summary>
    private void Route(byte[] buffer, int start, int length)
    {
        if (length == 0) return;
        var type = (PType)buffer[start];
        payload.Open(buffer, start + 1, length - 1);
        try
        {
            switch (type)
            {
                case PType.buff or PType.specpt:
                    if (proto.GetProtoObject(type, payload, out _) is { } message) received.Add(message);
                    break;
                case PType.lua:
                    LuaSocketManager.Instance.ReceiveForLua(buffer.AsSpan(start + 1, length - 1).ToArray());
                    break;
                case PType.pong:
                    OnPong();
                    break;
            }
        }
        catch (Exception exception)
        {
            var id = length > 2 ? CProto.DecodeInt16(buffer, start + 1) : 0;
            faults.Write(exception, id, $"A message of {length} bytes with the id {id} failed");
        }
    }

    /// <summary>
    /// Counts a received message even if handling it failed, so that both sides agree. Played recordings don't count.
    /// </summary>
    private void Count(int start, int length)
    {
        if (length == 0 || (PType)recvBuf[start] is not (PType.buff or PType.specpt or PType.lua)) return;
        var id = length > 2 ? CProto.DecodeInt16(recvBuf, start + 1) : 0;
        if (!NetAppLayer.notSyncPackets.Contains(id)) m_recvPackID++;
    }

    /// <summary>Sends counted frames that had to wait, in order.</summary>
    private void SendWaitingFrames()
    {
        if (writtenPackID == m_sendPackID || !CanSend) return;
        if (m_sendPackID - writtenPackID > m_sendPackQueue.Count)
        {
            NetLog.Step("More frames were held back than can be repeated.");
            Close(resetConnect: false);
            return;
        }
        foreach (var frame in FramesAfter(writtenPackID)) client.SendBytesAsync(frame);
        writtenPackID = m_sendPackID;
    }

    /// <summary>The counted frames after the first `count`, as far as they are still held.</summary>
    private IEnumerable<byte[]> FramesAfter(int count) => m_sendPackQueue.Skip(m_sendPackQueue.Count - (m_sendPackID - count));
}
