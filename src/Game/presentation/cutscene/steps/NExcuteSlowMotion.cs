namespace DAruviva;

/// <summary>Changes the time scale.</summary>
public sealed class NExcuteSlowMotion : NExcuteTimed
{
    private static readonly bool resets = GameReset.Join(static () => running = 0);
    private static int running;

    /// <summary>The time scale before the first of the running steps, and whether it was a timed one.</summary>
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

    /// <summary>Other running steps set their own time scale again in the next frame.</summary>
    protected override void Restore()
    {
        running--;
        Clock.TimeScale = before.IsTimed && !IsTimed ? 1 : before.Scale;
    }
}
