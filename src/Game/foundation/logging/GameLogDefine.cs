/// <summary>Names of channels for log lines. They are only labels, without a filter.</summary>
public static class GameLogDefine
{
    public const string Default = "Custom_Log_Default";

    public static readonly string[] CustomLogDefine =
    [
        Default, "Custom_Log_Avatar", "YE", "SocketBase", "SocketReceive", "SocketSend", "SocketReceiveLua", "SocketSendLua",
    ];
}
