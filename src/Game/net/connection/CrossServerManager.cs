/// <summary>
/// The connection to the server for fights between servers. Scripts open and close it; while it is open, fight messages use it
/// instead of the main connection.
/// </summary>
[ForScripts]
public sealed class CrossServerManager : SingletonComponent<CrossServerManager>
{
    public const int SOCKET_CONNECT_TIME_OUT = 6;

    /// <summary>
    /// Whether fight messages use the second connection. It stays true if the connection is lost, until the scripts close it.
    /// </summary>
    public bool isCrossServer;

    private double startConnectTime;

    public enum ConnectState
    {
        Disconnect = 0,
        Connecting = 1,
        Listening = 2,
    }

    [NotForScripts]
    public ConnectState curConnectState { get; private set; }

    private static ProtoLayer Layer => NetAppLayer.Instance.crossServerProto;

    public void ConnectServer(string host, int port)
    {
        startConnectTime = Clock.RealTime;
        curConnectState = ConnectState.Connecting;
        SetConnectBack(ConnectCallback);
        Layer.ConnectServer(host, port);
    }

    public void Disconnect()
    {
        if (curConnectState == ConnectState.Disconnect) return;
        curConnectState = ConnectState.Disconnect;
        Close(resetConnect: false);
    }

    /// <summary>Closes an established connection; a running attempt continues.</summary>
    public void Close(bool resetConnect)
    {
        if (!isCrossServer) return;
        isCrossServer = false;
        SetConnectBack(null);
        Layer.Close(resetConnect);
    }

    public void SetConnectBack(ConnectDelegate? callback) => Layer.SetConnectBack(callback);

    protected override void OnStep()
    {
        if (curConnectState == ConnectState.Connecting)
        {
            if (Clock.RealTime - startConnectTime > SOCKET_CONNECT_TIME_OUT) Disconnect();
        }
        else if (curConnectState == ConnectState.Listening)
        {
            NetAppLayer.Instance.ProcessTocForCrossServer();
            if (curConnectState == ConnectState.Listening && !Layer.IsConnected()) curConnectState = ConnectState.Disconnect;
        }
    }

    private void ConnectCallback(ConnectResultEnum result)
    {
        SetConnectBack(null);
        switch (result)
        {
            case ConnectResultEnum.Succ:
                isCrossServer = true;
                // Set before the scripts are told, since they may fail or close the connection at once.
                curConnectState = ConnectState.Listening;
                CoreDispatcher.DispatchToLua(CoreEvent.C2L_CROSS_SERVER_CONNECT_SUCCESS);
                break;
            case ConnectResultEnum.FailCanNotReconnect:
                // Forget the session: with its id, the server would refuse all further attempts, too.
                curConnectState = ConnectState.Disconnect;
                Layer.ResetConnectType();
                break;
            case ConnectResultEnum.FailCanReconnect:
                curConnectState = ConnectState.Disconnect;
                break;
            case ConnectResultEnum.FailConnectSocket:
                Disconnect();
                break;
        }
    }
}
