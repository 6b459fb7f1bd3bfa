/// <summary>The channels that a log line can name. They are labels; nothing is filtered by them.</summary>
public static class GameLogDefine
{
    public const string Default = "Custom_Log_Default";

    public static readonly string[] CustomLogDefine =
    [
        Default, "Custom_Log_Avatar", "YE", "SocketBase", "SocketReceive", "SocketSend", "SocketReceiveLua", "SocketSendLua",
    ];
}
