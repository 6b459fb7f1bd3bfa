/// <summary>The result of an attempt to connect.</summary>
[ForScripts]
public enum ConnectResultEnum
{
    Succ = 0,

    /// <summary>The server gave no answer or a wrong one: the next attempt may continue the session.</summary>
    FailCanReconnect = 1,

    /// <summary>The server refuses to continue the session.</summary>
    FailCanNotReconnect = 2,

    /// <summary>No TCP connection was established.</summary>
    FailConnectSocket = 3,
}

public delegate void ConnectDelegate(ConnectResultEnum result);
