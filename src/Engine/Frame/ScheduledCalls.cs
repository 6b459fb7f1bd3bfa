/*
 * Keeps delayed and repeated calls of components in one list, which the frame's step checks
 * against scaled time. Cancelling only marks a call as done; the end of a pass that meets such a
 * call removes it. Calls of a destroyed owner are cancelled instead of run.
 */
namespace Engine;

/// <summary>A delayed or repeated call for a component.</summary>
public sealed class ScheduledCall
{
    internal ScheduledCall(Component owner, Action action) => (Owner, Action) = (owner, action);

    internal Component Owner { get; }

    internal Action Action { get; }

    internal double Due { get; set; }

    /// <summary>Null for a single call; 0 for a call in every frame.</summary>
    internal float? Interval { get; init; }

    public bool IsDone { get; private set; }

    public void Cancel() => IsDone = true;
}

internal static class ScheduledCalls
{
    private static readonly List<ScheduledCall> Waiting = [];

    /// <summary>Shorter intervals count as 0: catching up with every single call would block the frame.</summary>
    private const float ShortestInterval = 0.0001f;

    public static ScheduledCall Add(Component owner, Action action, float delay, float? interval)
    {
        ArgumentNullException.ThrowIfNull(action);
        // The negated comparison also turns NaN into 0.
        if (interval is not null and not >= ShortestInterval) interval = 0;
        var call = new ScheduledCall(owner, action) { Due = Clock.ScaledTime + (delay > 0 ? delay : 0), Interval = interval };
        if (owner.IsDestroyed) call.Cancel();
        else Waiting.Add(call);
        return call;
    }

    public static void CancelAll(Component owner)
    {
        foreach (var call in Waiting)
            if (call.Owner == owner) call.Cancel();
    }

    public static void Step()
    {
        // Actions may add calls during the pass; these wait for the next one, even without a
        // delay.
        var count = Waiting.Count;
        var ended = false;
        for (var i = 0; i < count; i++)
        {
            var call = Waiting[i];
            if (call.Owner.IsDestroyed) call.Cancel();
            // Catches up after a long frame: with Due 1, Interval 0.5 and time 2.2, it runs for 1,
            // 1.5 and 2, then waits for 2.5.
            while (!call.IsDone && Clock.ScaledTime >= call.Due)
            {
                Run(call);
                if (call.Owner.IsDestroyed) call.Cancel();
                // Due doesn't advance at interval 0, so the loop would never end.
                if (call.Interval == 0) break;
            }
            ended |= call.IsDone;
        }
        if (ended) Waiting.RemoveAll(static c => c.IsDone);
    }

    public static void Clear() => Waiting.Clear();

    private static void Run(ScheduledCall call)
    {
        // Comes before the action, so that one that throws is not run again for the same due time.
        if (call.Interval is { } interval) call.Due += interval;
        else call.Cancel();
        try
        {
            call.Action();
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception);
        }
    }
}
