namespace GameBase.UtilsExt;

/// <summary>The game server's clock, carried on by this device between the times the server tells.</summary>
public static class ServerClock
{
    private static int atStart;
    private static readonly bool resets = GameReset.Join(static () => atStart = 0);

    /// <summary>Whole seconds since 1970.</summary>
    public static int Now
    {
        get => atStart + (int)Clock.RealTime;
        set => atStart = value - (int)Clock.RealTime;
    }
}
