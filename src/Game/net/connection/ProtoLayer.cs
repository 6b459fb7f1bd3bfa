using System.Diagnostics;
using GameBase.LogExt;
using LuaSocket;
using PType = Client.CProto.PType;

/// <summary>
/// One connection to a game server that outlives its sockets: both sides count the messages, and after a new connection each
/// side repeats what the other has missed.
/// </summary>
public sealed partial class ProtoLayer : Component
{
    public const int MAX_QUEUE_LEN = 100;

    /// <summary>The largest frame fits.</summary>
    public const int BUFFER_SIZE = CProto.PackHeadSize + ushort.MaxValue;

    /// <summary>A server that sends without a pause must not hold up the frame; the rest is read in the next one.</summary>
    private const int MostBytesInFrame = 16 * BUFFER_SIZE;
    private const double MostMillisecondsInFrame = 4;

    /// <summary>Long frames leave more to read; a share that stayed small would fall behind until the pongs come too late.</summary>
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

    /// <summary>Whether received frames wait for the next call.</summary>
    private bool isBehind;

    /// <summary>Which of the counted frames were written to the present connection.</summary>
    private int writtenPackID;

    /// <summary>Gets the payload of every frame from the socket, and false for "received".</summary>
    public Action<byte[], bool>? packageCB;

    /// <summary>A second source of payloads, asked after the socket until it has none left.</summary>
    public Func<byte[]?>? customReceiver;

    /// <summary>The seed of the mask, given by the server.</summary>
    public int m_packSeedID;

    /// <summary>Counted frames sent since the handshake.</summary>
    public int m_sendPackID;

    /// <summary>Counted frames received since the handshake.</summary>
    public int m_recvPackID;

    /// <summary>Frames leave only while this connection and the main one stand.</summary>
    private bool CanSend => isEstablished && LoginManager.Instance.isConnectSuccess;

    /// <summary>What has arrived still counts when the server has closed.</summary>
    public bool IsConnected() => isBehind || client.Connected;

    public bool IsSocketConnected() => client.IsSocketConnected();

    /// <summary>The payload of a message, or null when it is too long for the wire.</summary>
    public byte[]? ProtoToBytes(BaseToSC message) => proto.ProtoToBytes(message);

    /// <summary>
    /// Sends a payload. With <paramref name="ifSync"/> it is counted and arrives even if the connection breaks before; without,
    /// it is lost while there is none.
    /// </summary>
    public void Send(byte[]? message, bool ifSync)
    {
        if (message is null) return;
        if (message.Length > CProto.LongestPayload)
        {
            GameLogManager.Instance.LogError(GameLogDefine.Default, $"A message of {message.Length} bytes is too long to send.");
            return;
        }
        SendHeldFrames();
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
    /// Reads and routes everything that has arrived. Script messages reach the scripts at once; the others are returned, null
    /// when there are none. The list is good until the next call. Until the handshake is over, what arrives is its reply and is left to it.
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
        SendHeldFrames();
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
    /// False when the time was up before the last frame. Whatever a payload sets off may close the connection: then nothing is left to cut.
    /// </summary>
    private bool CutFrames(long begin)
    {
        var longest = Math.Max(MostMillisecondsInFrame, Clock.UnscaledFrameTime * 1000 * ShareOfFrame);
        while (TakeFrame(m_packSeedID, m_recvPackID) is var (start, length) && length >= 0)
        {
            Count(start, length);
            if (packageCB is not null) ShowToHook(recvBuf.AsSpan(start, length).ToArray());
            Route(recvBuf, start, length);
            if (recvLen > 0 && Stopwatch.GetElapsedTime(begin).TotalMilliseconds > longest) return false;
        }
        return true;
    }

    /// <summary>A recorder that fails, on a full disk say, must not cost the message.</summary>
    private void ShowToHook(byte[] message)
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

    /// <summary>Takes the first frame off the received bytes: where its plain payload lies, or a length of -1 while it is not whole.</summary>
    private (int Start, int Length) TakeFrame(int seed, int counter)
    {
        var length = CProto.UnWrapperBytes(recvBuf, recvLen, seed, counter, recvStart);
        if (length < 0) return (0, -1);
        var start = recvStart + CProto.PackHeadSize;
        recvStart = start + length;
        recvLen -= CProto.PackHeadSize + length;
        return (start, length);
    }

    /// <summary>An error in a message costs that message alone.</summary>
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
    /// Keeps both sides in step, whatever becomes of the message. What a recorder plays was not sent now and does not count.
    /// </summary>
    private void Count(int start, int length)
    {
        if (length == 0 || (PType)recvBuf[start] is not (PType.buff or PType.specpt or PType.lua)) return;
        var id = length > 2 ? CProto.DecodeInt16(recvBuf, start + 1) : 0;
        if (!NetAppLayer.notSyncPackets.Contains(id)) m_recvPackID++;
    }

    /// <summary>What was counted while nothing could leave goes first, in order.</summary>
    private void SendHeldFrames()
    {
        if (writtenPackID == m_sendPackID || !CanSend) return;
        if (m_sendPackID - writtenPackID > m_sendPackQueue.Count)
        {
            NetLog.Step("More frames were held back than can be repeated.");
            Close(resetConnect: false);
            return;
        }
        foreach (var frame in m_sendPackQueue.Skip(m_sendPackQueue.Count - (m_sendPackID - writtenPackID))) client.SendBytesAsync(frame);
        writtenPackID = m_sendPackID;
    }
}
