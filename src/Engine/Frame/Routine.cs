namespace Engine;

/// <summary>A stepwise operation on the main thread. Other routines can wait for it.</summary>
public sealed class Routine(IEnumerator<Wait> steps, Component? owner) : IRequest
{
    private double due;
    private Wait wait;
    private int waitsSince;
    private bool isAdvancing;

    public bool IsDone { get; private set; }

    internal bool WaitsForFrameEnd => wait.Kind == WaitKind.FrameEnd;

    /// <summary>Whether the component was destroyed. It leaves its object only at the frame's end.</summary>
    internal bool HasLostOwner => owner is { IsDestroyed: true };

    /// <summary>Ends the routine for good; it may stop itself.</summary>
    public void Stop()
    {
        if (IsDone) return;
        IsDone = true;
        owner?.Forget(this);
        if (!isAdvancing) Release();
    }

    internal void Advance()
    {
        isAdvancing = true;
        try
        {
            if (steps.MoveNext()) Await(steps.Current);
            else Stop();
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception);
            Stop();
        }
        isAdvancing = false;
        if (IsDone) Release();
    }

    /// <summary>Whether the wait is over. In the frame in which it began, only a wait for the frame's end can be over.</summary>
    internal bool IsDue() => wait.Kind == WaitKind.FrameEnd || (waitsSince != Clock.FrameCount && wait.Kind switch
    {
        WaitKind.Scaled => Clock.ScaledTime >= due,
        WaitKind.Real => Clock.RealSeconds >= due,
        WaitKind.Request => ((IRequest)wait.Target!).IsDone,
        WaitKind.Condition => ((Func<bool>)wait.Target!)(),
        _ => true,
    });

    private void Await(Wait next)
    {
        wait = next;
        waitsSince = Clock.FrameCount;
        due = next.Length + (next.Kind == WaitKind.Real ? Clock.RealSeconds : Clock.ScaledTime);
    }

    /// <summary>Runs the "finally" blocks of a stopped routine.</summary>
    private void Release()
    {
        try
        {
            steps.Dispose();
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception);
        }
    }
}
