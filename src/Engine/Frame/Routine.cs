namespace Engine;

/// <summary>A stepwise operation on the main thread. It is itself something that another routine can wait for.</summary>
public sealed class Routine(IEnumerator<Wait> steps, Component? owner) : IRequest
{
    private double due;
    private Wait wait;

    public bool IsDone { get; private set; }

    internal bool WaitsForFrameEnd => wait.Kind == WaitKind.FrameEnd;

    /// <summary>Ends it for good; a routine may stop itself.</summary>
    public void Stop()
    {
        if (IsDone) return;
        IsDone = true;
        owner?.Forget(this);
    }

    internal void Advance()
    {
        try
        {
            if (!steps.MoveNext())
            {
                Stop();
                return;
            }
            wait = steps.Current;
            due = wait.Length + (wait.Kind == WaitKind.Real ? Clock.RealTime : Clock.ScaledTime);
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception);
            Stop();
        }
    }

    internal bool IsDue() => wait.Kind switch
    {
        WaitKind.Scaled => Clock.ScaledTime >= due,
        WaitKind.Real => Clock.RealTime >= due,
        WaitKind.Request => ((IRequest)wait.Target!).IsDone,
        WaitKind.Condition => ((Func<bool>)wait.Target!)(),
        _ => true,
    };
}
