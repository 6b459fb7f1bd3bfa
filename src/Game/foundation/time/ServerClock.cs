namespace GameBase.UtilsExt;

/// <summary>The game server's clock, which this device continues between the server's messages.</summary>
public static class ServerClock
{
    private static int atStart;
    private static readonly bool resets = GameReset.Join(static () => atStart = 0);

    /// <summary>The Unix time in whole seconds.</summary>
    public static int Now
    {
        get => atStart + (int)Clock.SleeplessSeconds;
        set => atStart = value - (int)Clock.SleeplessSeconds;
    }
}
