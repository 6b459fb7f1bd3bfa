namespace DAruviva;

/// <summary>Lets time run at another speed.</summary>
public sealed class NExcuteSlowMotion : NExcuteTimed
{
    private static readonly bool resets = GameReset.Join(static () => running = 0);
    private static int running;

    /// <summary>How fast the game ran before the first of those that run, and whether that was to end by itself.</summary>
    private static (float Scale, bool IsTimed) before;

    private float scale;

    private static bool IsTimed => CTimerManager.GetInstance() is { isTimeScale: true };

    public override void Excuting(float deltaTime)
    {
        base.Excuting(deltaTime);
        if (!IsOver) Clock.TimeScale = scale;
    }

    protected override void Begin()
    {
        if (running++ == 0) before = (Clock.TimeScale, IsTimed);
        base.Begin();
        scale = ReadOrEnd(node.value2);
    }

    /// <summary>Whichever still runs sets its own speed again.</summary>
    protected override void Restore()
    {
        running--;
        Clock.TimeScale = before.IsTimed && !IsTimed ? 1 : before.Scale;
    }
}
