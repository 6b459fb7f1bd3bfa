using GameBase.LogExt;

/// <summary>
/// Decides when the main connection is opened, how often that is repeated, and when the player is asked. While the connection is
/// open, it handles all messages of the server.
/// </summary>
public sealed partial class LoginControl : SingletonComponent<LoginControl>
{
    public const int MAX_AUTO_CONNECT_TIMES = 3;
    public const float AUTO_CONNECT_INTERVAL = 4;
    public const int SOCKET_CONNECT_TIME_OUT = 6;

    private readonly LoginManager _loginManager = LoginManager.Instance;
    private ConnectState _curConnectState;
    private double _startConnectTime;

    /// <summary>0 to start the next attempt at once.</summary>
    private double _startAutoConnectTime;
    private bool _isAutoConnect;
    private int _autoConnectCount;
    private bool _canReconnect = true;

    /// <summary>Closes the question how to go on without a connection; null while there is none.</summary>
    private Action? closeQuestion;

    public enum ConnectState
    {
        Disconnect = 0,
        Connecting = 1,
        Listening = 2,
    }

    public ConnectState curConnectState
    {
        get => _curConnectState;
        private set
        {
            _curConnectState = value;
            _loginManager.isConnectSuccess = value == ConnectState.Listening;
        }
    }

    /// <summary>Connects to the chosen server, after closing an existing connection.</summary>
    public void EnterGame()
    {
        NetLog.Step("开始登入伺服器！");
        NetAppLayer.Instance.Close(resetConnect: false);
        ArmRetries();
        Connect();
    }

    public void Disconnect()
    {
        if (curConnectState == ConnectState.Disconnect) return;
        curConnectState = ConnectState.Disconnect;
        NetAppLayer.Instance.Close(resetConnect: false);
    }

    /// <summary>Ends the session and returns to the login.</summary>
    public void ResetLogin(object? _)
    {
        var host = ConnectionHost.Current;
        host.ForgetRole();
        try
        {
            CoreDispatcher.DispatchToLua(CoreEvent.LOGIN_RESET_LOGIN);
        }
        catch (Exception exception)
        {
            // Continue after an exception, since the player has no other way out of a dead connection.
            Log.Exception(exception);
        }
        CoreDispatcher.Dispatch(CoreEvent.LOGIN_RESET_LOGIN);
        curConnectState = ConnectState.Disconnect;
        ArmRetries();
        _isAutoConnect = false;
        NetAppLayer.Instance.Close(resetConnect: true);
        host.ShowLogin();
        CheckVersionSilently();
    }

    protected override void OnStep()
    {
        switch (curConnectState)
        {
            case ConnectState.Disconnect: Retry(); break;
            case ConnectState.Connecting: LimitAttempt(); break;
            case ConnectState.Listening: Listen(); break;
        }
    }

    protected override void OnDestroy()
    {
        curConnectState = ConnectState.Disconnect;
        base.OnDestroy();
    }

    private void Connect()
    {
        curConnectState = ConnectState.Connecting;
        NetAppLayer.Instance.SetConnectBack(ConnectCallback);
        _startConnectTime = Clock.RealTime;
        var chosen = ServerListManager.Instance;
        NetAppLayer.Instance.ConnectServer(chosen.selectIp ?? "", chosen.selectPort);
    }

    private void Retry()
    {
        if (!_canReconnect)
        {
            _canReconnect = true;
            _isAutoConnect = false;
            closeQuestion = ConnectionHost.Current.ShowAlert("网络异常，与伺服器断开连接！", ResetLogin, "重新登入");
            return;
        }
        if (!_isAutoConnect) return;
        if (_autoConnectCount >= MAX_AUTO_CONNECT_TIMES)
        {
            _isAutoConnect = false;
            NetLog.Step($"{_autoConnectCount}次连接失败");
            closeQuestion = ConnectionHost.Current.ShowChoice(
                "您网络已断开，请检查网络！", ResetAutoConnect, ResetLogin, "重新连接", "重新登入", aboveAll: true);
            return;
        }
        if (_startAutoConnectTime != 0 && Clock.RealTime - _startAutoConnectTime < AUTO_CONNECT_INTERVAL) return;
        _autoConnectCount++;
        NetLog.Step($"LoginModel ConnectCallback 第{_autoConnectCount}次重连开始");
        _startAutoConnectTime = Clock.RealTime;
        Connect();
    }

    private void LimitAttempt()
    {
        if (Clock.RealTime - _startConnectTime <= SOCKET_CONNECT_TIME_OUT) return;
        NetLog.Step("连接超时");
        Disconnect();
    }

    private void Listen()
    {
        if (NetAppLayer.GetInstance() is not { } net) return;
        net.ProcessToc();
        // A handler may have replaced this connection by a new one.
        if (curConnectState == ConnectState.Listening && !net.IsConnected()) Disconnect();
    }

    private void ConnectCallback(ConnectResultEnum result)
    {
        NetLog.Step($"LoginControl ConnectCallback result:{result}");
        NetAppLayer.Instance.SetConnectBack(null);
        if (result == ConnectResultEnum.Succ)
        {
            curConnectState = ConnectState.Listening;
            ArmRetries();
            CoreDispatcher.DispatchToLua(CoreEvent.SOCKET_CONNECT_SUCCESS_TO_LUA);
            return;
        }
        _canReconnect = result != ConnectResultEnum.FailCanNotReconnect;
        curConnectState = ConnectState.Disconnect;
        if (result == ConnectResultEnum.FailConnectSocket) NetAppLayer.Instance.Close(resetConnect: false);
    }

    private void ResetAutoConnect(object? _) => ArmRetries();

    private void ArmRetries()
    {
        // A logout at the channel answers the question, too.
        closeQuestion?.Invoke();
        closeQuestion = null;
        _isAutoConnect = true;
        _autoConnectCount = 0;
        _startAutoConnectTime = 0;
    }
}
