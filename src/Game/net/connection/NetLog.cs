/// <summary>The connection's lines in the log. Nothing is put together while logging is off.</summary>
internal static class NetLog
{
    private static readonly Color Yellow = new(1, 0.92f, 0.02f);
    private static readonly Color Cyan = new(0, 1, 1);

    /// <summary>A step of connecting or of the heartbeat.</summary>
    public static void Step(string text) => GameLogManager.Instance.Log("SocketBase", text, Yellow);

    public static void Sent(BaseToSC message) => Write("SocketSend", message);

    public static void Received(BaseToSC message) => Write("SocketReceive", message);

    private static void Write(string channel, BaseToSC message)
    {
        var log = GameLogManager.Instance;
        if (log.IsEnableLog) log.Log(channel, $"{message.GetType().Name} {Util.PrintProto(message)}", Cyan);
    }
}
