/// <summary>Writes the connection's log lines. Texts are only built while logging is on.</summary>
internal static class NetLog
{
    private static readonly Color Yellow = new(1, 0.92f, 0.02f);
    private static readonly Color Cyan = new(0, 1, 1);

    /// <summary>Logs a step of connecting or of the heartbeat.</summary>
    public static void Step(string text) => GameLogManager.Instance.Log("SocketBase", text, Yellow);

    public static void Sent(BaseToSC message) => Write("SocketSend", message);

    public static void Received(BaseToSC message) => Write("SocketReceive", message);

    private static void Write(string channel, BaseToSC message)
    {
        var log = GameLogManager.Instance;
        if (log.IsEnableLog) log.Log(channel, $"{message.GetType().Name} {Util.PrintProto(message)}", Cyan);
    }
}
