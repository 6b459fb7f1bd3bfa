/// <summary>How an attempt to connect ended.</summary>
[ForScripts]
public enum ConnectResultEnum
{
    Succ = 0,

    /// <summary>No answer, or a wrong one: a new attempt may go on with the session.</summary>
    FailCanReconnect = 1,

    /// <summary>The server refuses to go on with the session.</summary>
    FailCanNotReconnect = 2,

    /// <summary>No TCP connection came about.</summary>
    FailConnectSocket = 3,
}

public delegate void ConnectDelegate(ConnectResultEnum result);
