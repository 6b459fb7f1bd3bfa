using GameBase.LogExt;

/// <summary>Handles a decoded message.</summary>
public delegate void TocHandle(BaseToSC message);

/// <summary>
/// The core's access to the game servers: it owns the main connection and the one for fights between servers, chooses one for
/// each message, and passes received messages to their handlers.
/// </summary>
public sealed class NetAppLayer : SingletonComponent<NetAppLayer>
{
    private const int WatchOtherPet = 222;
    private const int MapMove = 403;
    private const int FightMove = 507;
    private const int FightNavmeshPath = 508;
    private const int FightPath = 509;
    private const int FightHit = 511;
    private const int FightRareNotify = 529;
    private const int FightCombineHit = 532;
    private const int FirstFightMessage = 500;
    private const int LastFightMessage = 599;

    /// <summary>Messages that are sent so often that a lost one doesn't matter. The server must have the same list.</summary>
    public static readonly int[] notSyncPackets =
        [MapMove, FightMove, FightNavmeshPath, FightPath, FightHit, FightRareNotify, FightCombineHit];

    private readonly Dictionary<Type, TocHandle> handleDic = [];
    private readonly FaultLog faults = new();

    public ProtoLayer proto { get; private set; } = null!;

    public ProtoLayer crossServerProto { get; private set; } = null!;

    public void ConnectServer(string host, int port) => proto.ConnectServer(host, port);

    /// <summary>Null stands for the main connection, here and below.</summary>
    public bool IsConnected(ProtoLayer? layer = null) => (layer ?? proto).IsConnected();

    public bool IsReconnect(ProtoLayer? layer = null) => (layer ?? proto).IsReconnect();

    public void ResetConnectType(ProtoLayer? layer = null) => (layer ?? proto).ResetConnectType();

    public void SetConnectBack(ConnectDelegate? callback) => proto.SetConnectBack(callback);

    /// <summary>Closes the main connection, which then makes no further reports.</summary>
    public void Close(bool resetConnect)
    {
        proto.SetConnectBack(null);
        proto.Close(resetConnect);
    }

    public void AddTocHandle(Type toc, TocHandle handle)
    {
        if (!handleDic.TryAdd(toc, handle))
        {
            GameLogManager.Instance.LogError(GameLogDefine.Default, $"协议:{toc}重复监听");
            handleDic[toc] = handle;
        }
    }

    /// <summary>Sends a message; throws if the registry lacks its class.</summary>
    public void SendTos(BaseToSC message)
    {
        var id = CProto.IdOf(message);
        var layer = Route(id, null);
        if (id != MapMove) NetLog.Sent(message);
        if (layer.ProtoToBytes(message) is { } payload) layer.Send(payload, !notSyncPackets.Contains(id));
        else GameLogManager.Instance.LogError(GameLogDefine.Default, $"{message.GetType().Name} is too long to send.");
    }

    /// <summary>Sends a complete payload: type, message id and body.</summary>
    public void Send(byte[] payload, ProtoLayer? layer, bool ifSync) =>
        Route(SerializeHelper.ReadInt16(payload, 1), layer).Send(payload, ifSync);

    /// <summary>Receives from the main server and calls the handlers.</summary>
    public List<BaseToSC>? ProcessToc() => Dispatch(proto.RecvAll());

    public List<BaseToSC>? ProcessTocForCrossServer() => Dispatch(crossServerProto.RecvAll());

    protected override void OnCreate()
    {
        base.OnCreate();
        proto = Object.Add<ProtoLayer>();
        crossServerProto = Object.Add<ProtoLayer>();
    }

    private ProtoLayer Route(int id, ProtoLayer? layer)
    {
        var isOfFights = id is WatchOtherPet or >= FirstFightMessage and <= LastFightMessage;
        return isOfFights && CrossServerManager.GetInstance() is { isCrossServer: true } ? crossServerProto : layer ?? proto;
    }

    internal List<BaseToSC>? Dispatch(List<BaseToSC>? messages)
    {
        if (messages is null) return null;
        // A handler may end the session, which empties the list.
        for (var i = 0; i < messages.Count; i++)
        {
            var message = messages[i];
            NetLog.Received(message);
            if (!handleDic.TryGetValue(message.GetType(), out var handle)) continue;
            try
            {
                handle(message);
            }
            catch (Exception exception)
            {
                faults.Write(exception, message.GetType(), $"The handler of {message.GetType().Name} failed");
            }
        }
        return messages;
    }
}
