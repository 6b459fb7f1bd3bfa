using System.Net;
using System.Net.Sockets;
using GameBase.LogExt;

/// <summary>
/// A TCP socket to a game server. It only moves bytes, without knowledge of frames. Pool threads set flags, which <see
/// cref="Update"/> turns into callbacks on the main thread.
/// </summary>
public sealed class SocketLayer
{
    public delegate void ConnectSocketDelegate(bool succeeded);

    private const int TimeOutMilliseconds = 5000;
    private const int KeepAliveSeconds = 5;

    private Link? link;
    private Task<IPAddress[]>? resolving;
    private ConnectSocketDelegate? connectSocketDelegate;

    public string serverHost { get; private set; } = "";

    public int serverPort { get; private set; }

    /// <summary>
    /// Whether the connection is open or has unread bytes. A socket that is readable, but then has no available bytes, was closed
    /// by the peer.
    /// </summary>
    public bool Connected
    {
        get
        {
            if (link is not { Socket: { Connected: true } socket }) return false;
            try
            {
                return !socket.Poll(0, SelectMode.SelectRead) || socket.Available > 0;
            }
            catch (SocketException)
            {
                return false;
            }
        }
    }

    public void SetConnectSocketCallback(ConnectSocketDelegate callback) => connectSocketDelegate = callback;

    /// <summary>Starts to connect. An unknown host name is only logged, since the caller has a time limit.</summary>
    public void Connect(string host, int port)
    {
        Log.InfoVO($"Connect Socket host:{host}, port:{port}");
        Close();
        serverHost = host;
        serverPort = port;
        try
        {
            resolving = Dns.GetHostAddressesAsync(host);
            if (resolving.IsCompleted) Open();
        }
        catch (Exception exception)
        {
            Log.Warn($"Connect:{exception.Message}");
        }
    }

    /// <summary>Called once a frame: reports the result of connecting, and closes a socket that failed to send.</summary>
    public void Update()
    {
        if (resolving is { IsCompleted: true }) Open();
        if (link is { connectback: true } finished)
        {
            finished.connectback = false;
            connectSocketDelegate?.Invoke(finished.connectbackResult);
        }
        if (link is { sendFailure: { } failure })
        {
            link.sendFailure = null;
            ReportFailure(failure);
            // Some bytes may have been sent, after which the server couldn't read any others.
            if (failure.SocketErrorCode == SocketError.TimedOut) Close();
        }
        if (link is { sendException: true })
        {
            Log.Warn("Socket 发送异常");
            Close();
        }
    }

    /// <summary>
    /// Sends in the background like `SendBytesAsync`, but logs failures in full, and closes the connection if the server accepts
    /// nothing for too long.
    /// </summary>
    public void SendBytes(byte[] bytes)
    {
        if (link is { Socket.Connected: true }) _ = SendInTime(link, bytes);
        else ReportFailure(new SocketException((int)SocketError.NotConnected));
    }

    /// <summary>Sends in the background, in the order of the calls. Does nothing without a connection.</summary>
    public void SendBytesAsync(byte[] bytes) => SendBytesAsync(bytes, 0, bytes.Length);

    public void SendBytesAsync(byte[] bytes, int offset, int size)
    {
        if (link is { Socket.Connected: true }) _ = Send(link, bytes.AsMemory(offset, size));
    }

    /// <summary>Reads available bytes without waiting; 0 if there are none.</summary>
    public int Receive(Span<byte> buffer)
    {
        if (link is not { Socket: { Connected: true } socket }) return 0;
        try
        {
            return socket.Available > 0 ? socket.Receive(buffer) : 0;
        }
        catch (SocketException exception)
        {
            Log.Warn($"Receive:{exception.Message}");
            return 0;
        }
    }

    /// <summary>Whether the system could send bytes now.</summary>
    public bool IsSocketConnected()
    {
        if (!Connected) return false;
        var socket = link!.Socket;
        var blocking = socket.Blocking;
        try
        {
            socket.Blocking = false;
            socket.Send(ReadOnlySpan<byte>.Empty);
            return true;
        }
        catch (SocketException exception)
        {
            return exception.SocketErrorCode == SocketError.WouldBlock;
        }
        finally
        {
            socket.Blocking = blocking;
        }
    }

    public void Close()
    {
        resolving = null;
        if (link is null) return;
        Log.InfoVO("Socket Close");
        var socket = link.Socket;
        link = null;
        try
        {
            socket.Shutdown(SocketShutdown.Both);
        }
        catch (SocketException)
        {
            // The socket wasn't connected yet, or no longer.
        }
        socket.Dispose();
    }

    private static void ReportFailure(SocketException failure)
    {
        var log = GameLogManager.Instance;
        log.Log(GameLogDefine.Default, failure.ErrorCode);
        log.Log(GameLogDefine.Default, failure.Message);
        log.Log(GameLogDefine.Default, failure.SocketErrorCode);
        log.Log(GameLogDefine.Default, failure.StackTrace);
        Log.Exception(failure);
    }

    private void Open()
    {
        try
        {
            var addresses = resolving!.GetAwaiter().GetResult();
            Log.InfoVO("新建Socket");
            for (var i = 0; i < addresses.Length; i++) Log.InfoVO($"address_{i}====>{addresses[i]}");
            var isV6 = addresses[0].AddressFamily == AddressFamily.InterNetworkV6;
            Log.InfoVO(isV6 ? "新建V6 Socket" : "新建V4 Socket");
            link = new Link(NewSocket(isV6 ? AddressFamily.InterNetworkV6 : AddressFamily.InterNetwork));
            _ = Connect(link, addresses, serverPort);
            Log.InfoVO("Socket BeginConnect开始异步连接");
        }
        catch (Exception exception)
        {
            Log.Warn($"Connect:{exception.Message}");
        }
        finally
        {
            resolving = null;
        }
    }

    private static Socket NewSocket(AddressFamily family)
    {
        var socket = new Socket(family, SocketType.Stream, ProtocolType.Tcp)
        {
            ReceiveTimeout = TimeOutMilliseconds,
            SendTimeout = TimeOutMilliseconds,
            // Messages are small and should be sent at once.
            NoDelay = true,
        };
        // The first address of a name may be IPv6 while the server only listens on IPv4.
        if (family == AddressFamily.InterNetworkV6) socket.DualMode = true;
        socket.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.KeepAlive, true);
        socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveTime, KeepAliveSeconds);
        socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveInterval, KeepAliveSeconds);
        return socket;
    }

    private static async Task Connect(Link link, IPAddress[] addresses, int port)
    {
        try
        {
            await link.Socket.ConnectAsync(addresses, port).ConfigureAwait(false);
            Log.InfoVO($"Socket sucessfully connected to：{link.Socket.RemoteEndPoint}");
            link.connectbackResult = true;
        }
        catch (Exception exception)
        {
            Log.Warn($"ConnectCallback:{exception.Message}");
        }
        link.connectback = true;
    }

    private static async ValueTask Send(Link link, ReadOnlyMemory<byte> bytes)
    {
        try
        {
            await link.Socket.SendAsync(bytes).ConfigureAwait(false);
        }
        catch (Exception exception)
        {
            Log.Warn($"SendCallback:{exception.Message}");
            link.sendException = true;
        }
    }

    private static async Task SendInTime(Link link, byte[] bytes)
    {
        using var limit = new CancellationTokenSource(TimeOutMilliseconds);
        try
        {
            await link.Socket.SendAsync(bytes, limit.Token).ConfigureAwait(false);
        }
        catch (OperationCanceledException)
        {
            link.sendFailure = new SocketException((int)SocketError.TimedOut);
        }
        catch (SocketException exception)
        {
            link.sendFailure = exception;
        }
        catch (ObjectDisposedException)
        {
            // The connection was closed meanwhile, so these bytes are dropped.
        }
    }

    /// <summary>
    /// A socket with the reports of the pool threads about it, so that late reports about an old socket are ignored.
    /// </summary>
    private sealed class Link(Socket socket)
    {
        public readonly Socket Socket = socket;
        public bool connectbackResult;

        // Written after the result, so that a thread that reads true also sees the result.
        public volatile bool connectback;
        public volatile bool sendException;
        public volatile SocketException? sendFailure;
    }
}
